using Engine;

namespace Game;

/// <summary>
/// Shows a text that may contain the player's name. A guide continues with the next text key until there is no text.
/// </summary>
public class UIPopupMessage : UIBase
{
    [Linked] Label m_txtMsg = null!;
    /// <summary>The tick of "do not show again", which only guides have.</summary>
    Node? m_goToggle;

    int m_nTxtID;
    EGuideType m_eGuideType;
    bool m_bHide;

    public override bool ClosesOnEnter => m_eGuideType == EGuideType.None;

    public void Open(int strID, EGuideType type)
    {
        Show(true);
        m_nTxtID = strID;
        m_eGuideType = type;
        SetHide(false);
        SetText();
    }

    void SetText()
    {
        m_txtMsg.Text = CommonUtil.Format(m_nTxtID, m_DataManager.GetAccount().strNickname);
        if (m_txtMsg.Text == "") OnClickSkip();
    }

    void SetHide(bool hide)
    {
        m_bHide = hide;
        m_goToggle?.SetActive(hide);
    }

    public void OnClickNext()
    {
        m_nTxtID++;
        SetText();
    }

    public void OnClickHide() => SetHide(!m_bHide);

    public override void EscapeProc() => OnClickSkip();

    public void OnClickSkip()
    {
        if (m_eGuideType != EGuideType.None)
        {
            GameManagerContainer.Instance.m_SettingInfo.SetGuideHide(m_eGuideType, m_bHide);
            CommonUtil.SaveSettingFile();
        }
        Show(false);
    }
}
