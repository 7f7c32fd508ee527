using Engine;

namespace Game;

/// <summary>
/// Blocks pointer and keys while a request is pending. If that takes longer, first a waiting sign and then a text
/// appears.
/// </summary>
public class UIConnectServer : UIBase
{
    [Linked] Widget m_Waiting = null!;
    [Linked] Label m_Words = null!;

    protected override void OnEnabled() => Keys.IsBlocked = true;

    protected override void OnDisabled() => Keys.IsBlocked = false;

    public override void Show(bool show)
    {
        if (show && !IsActivate)
        {
            Appear(m_Waiting, delay: 0.4f);
            Appear(m_Words, delay: 4);
        }
        base.Show(show);

        static void Appear(Widget widget, float delay)
        {
            widget.Alpha = 0;
            Tween.Stop(widget.Node);
            Tween.Alpha(widget.Node, 1, 0.2f).After(delay).InRealTime();
        }
    }
}
