using Engine;

namespace Game;

static class ViewTime
{
    /// <summary>Calls a method in every frame for some seconds of view time, with the progress from 0 to 1.</summary>
    public static Wait Animate(this Component host, float seconds, Action<float> step)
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
