using Engine;

namespace Game;

/// <summary>Slides across the screen before the first wave.</summary>
public sealed class UIPopupSummonCardStart : Panel_Base
{
    /// <summary>Horizontal position just outside the window.</summary>
    static float OffScreenX => Camera.ScreenWidth / 2 + 510;

    protected override void OnCreate() => Node.LocalPosition = new(OffScreenX, 0, 0);
    protected override void OnStart() => Tween.MoveX(Node, 0, 0.3f);

    public IEnumerator<Wait> CloseEffect()
    {
        Tween.MoveX(Node, -OffScreenX, 0.2f);
        yield return Wait.Seconds(0.3f);
        Node.Destroy();
    }
}
