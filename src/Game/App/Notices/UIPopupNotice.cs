using Engine;

namespace Game;

/// <summary>Shows the web page that its opener names.</summary>
public class UIPopupNotice : UIBase
{
    [Linked] WebView m_webView = null!;

    public string Url = "";

    public override void Show(bool show)
    {
        base.Show(show);
        if (show) m_webView.Load(Url);
    }

    protected override void OnUpdate()
    {
        // in the lobby the page manager answers the back key
        if (Keys.Pressed(Key.Back) && m_UIManager.GetCurrentScene() != eSCENE_TYPE.LOBBY) Show(false);
    }
}
