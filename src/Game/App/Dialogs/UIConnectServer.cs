using Engine;

namespace Game;

/// <summary>Keeps pointer and keys from the screen while the server is asked; a slow answer is waited for in sight.</summary>
public class UIConnectServer : UIBase
{
    [Linked] Widget m_Waiting = null!;
    [Linked] Label m_Words = null!;

    protected override void OnEnabled() => Keys.IsCovered = true;

    protected override void OnDisabled() => Keys.IsCovered = false;

    public override void Show(bool show)
    {
        if (show && !IsActivate)
        {
            Appear(m_Waiting, after: 0.4f);
            Appear(m_Words, after: 4);
        }
        base.Show(show);

        static void Appear(Widget sign, float after)
        {
            sign.Alpha = 0;
            Tween.Stop(sign.Node);
            Tween.Alpha(sign.Node, 1, 0.2f).After(after).InRealTime();
        }
    }
}
