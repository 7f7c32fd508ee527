using Engine;

namespace Game;

/// <summary>Keeps pointer and keys from the screen while the server is asked; a slow answer is waited for in sight.</summary>
public class UIConnectServer : UIBase
{
    [Linked] Widget m_Waiting = null!;

    protected override void OnEnabled() => Keys.IsCovered = true;

    protected override void OnDisabled() => Keys.IsCovered = false;

    public override void Show(bool show)
    {
        if (show && !IsActivate)
        {
            m_Waiting.Alpha = 0;
            Tween.Stop(m_Waiting.Node);
            Tween.Alpha(m_Waiting.Node, 1, 0.2f).After(0.4f).InRealTime();
        }
        base.Show(show);
    }
}
