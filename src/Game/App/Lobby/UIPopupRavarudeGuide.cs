/*
 * Opens a web page with a check box for hiding the guide. The box flips m_bHide, and Close, which
 * EscapeProc also calls, saves the choice.
 */
using Engine;

namespace Game;

/// <summary>Shows the online guide, presented by Ravarude, until the player hides it for good.</summary>
public class UIPopupRavarudeGuide : UIBase
{
    [Linked] WebView webView = null!;
    [Linked] Node m_goCheck = null!;
    bool m_bHide;

    public void Open(string url)
    {
        Show(true);
        webView.Load(url);
        SetHide(false);
    }

    public void OnClickCheck() => SetHide(!m_bHide);

    void SetHide(bool hide)
    {
        m_bHide = hide;
        m_goCheck.SetActive(hide);
    }

    public override void EscapeProc() => Close();

    public void Close()
    {
        // If the box is not checked, the stored setting stays as it was.
        if (m_bHide)
        {
            GameManagerContainer.Instance.m_SettingInfo.SetGuideHide(EGuideType.Ravarude, true);
            CommonUtil.SaveSettingFile();
        }
        Show(false);
    }
}
