using Engine;

namespace Game;

static class PictureTime
{
    /// <summary>Calls with a share from 0 to 1 in each frame of so many of the picture's seconds.</summary>
    public static Wait Over(this Component host, float seconds, Action<float> step)
    {
        return host.StartRoutine(Steps());

        IEnumerator<Wait> Steps()
        {
            for (float time = 0; time < seconds; time += BattleView.Instance.Delta)
            {
                step(time / seconds);
                yield return Wait.Frame;
            }
            step(1);
        }
    }
}
