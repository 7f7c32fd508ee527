using Engine;

namespace Game;

/// <summary>Slides across the screen before the first wave.</summary>
public sealed class UIPopupSummonCardStart : Panel_Base
{
    /// <summary>Beyond the window's edge.</summary>
    static float Aside => Camera.ScreenWidth / 2 + 510;

    protected override void OnCreate() => Node.LocalPosition = new(Aside, 0, 0);
    protected override void OnStart() => Tween.MoveX(Node, 0, 0.3f);

    public IEnumerator<Wait> CloseEffect()
    {
        Tween.MoveX(Node, -Aside, 0.2f);
        yield return Wait.Seconds(0.3f);
        Node.Destroy();
    }
}
