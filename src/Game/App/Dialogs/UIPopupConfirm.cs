using Engine;

namespace Game;

/// <summary>Asks for one confirmation. It opens empty: whoever uses it sets what shall be seen.</summary>
public class UIPopupConfirm : UIBase
{
    [Linked] Label m_txtTitleName = null!, m_txtValue = null!, m_txtMessage = null!, m_txtConfirm = null!;
    [Linked] Node m_goItemBG = null!;
    [Linked] Picture m_texIcon = null!;
    [Linked] Sprite m_sprIcon = null!;
    [Linked] UICustomButton m_btnConfirm = null!;

    CallbackFunc? m_OnCallback;
    int m_nData;

    public override void Show(bool bShow)
    {
        base.Show(bShow);
        if (bShow) return;
        m_goItemBG.SetActive(false);
        foreach (var part in (ReadOnlySpan<Widget>)[m_txtTitleName, m_texIcon, m_sprIcon, m_txtValue, m_txtMessage, m_txtConfirm])
            part.Node.SetActive(false);
    }

    public void SetTitle(string strTitle) => Set(m_txtTitleName, strTitle);
    public void SetMessage(string strMessage) => Set(m_txtMessage, strMessage);
    public void SetConfirmName(string strName) => Set(m_txtConfirm, strName);
    public void SetValue(int nValue) => Set(m_txtValue, $"X {nValue}");

    static void Set(Label label, string text)
    {
        label.Text = text;
        label.Node.SetActive(true);
    }

    public void SetItemIcon(string strIcon)
    {
        m_goItemBG.SetActive(true);
        m_texIcon.Image = "Bundle/item_icon/" + strIcon;
        m_texIcon.Node.SetActive(true);
    }

    public void SetSpriteIcon(string strIcon)
    {
        m_goItemBG.SetActive(false);
        m_sprIcon.Image = strIcon;
        m_sprIcon.Node.SetActive(true);
    }

    /// <summary>A dimmed button still answers: the callback tells why not.</summary>
    public void SetConfirmState(bool bEnable) => m_btnConfirm.SetEnable(true, bEnable);

    public void SetCallbackFunc(int nData, CallbackFunc? OnCallback)
    {
        m_nData = nData;
        m_OnCallback = OnCallback ?? m_OnCallback;
    }

    public void OnClickConfirm()
    {
        Show(false);
        m_OnCallback?.Invoke(m_nData); // it may ask the next question
    }
}
