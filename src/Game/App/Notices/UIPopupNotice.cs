using Engine;

namespace Game;

/// <summary>Shows the web page at <see cref="Url"/>.</summary>
public class UIPopupNotice : UIBase
{
    [Linked] WebView m_webView = null!;

    /// <summary>Must be set before <see cref="Show"/>.</summary>
    public string Url = "";

    public override void Show(bool show)
    {
        base.Show(show);
        if (show) m_webView.Load(Url);
    }

    protected override void OnUpdate()
    {
        // in the lobby, UIManager handles the back key
        if (Keys.Pressed(Key.Back) && m_UIManager.GetCurrentScene() != eSCENE_TYPE.LOBBY) Show(false);
    }
}
