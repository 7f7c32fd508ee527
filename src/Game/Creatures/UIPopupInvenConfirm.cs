using Engine;

namespace Game;

/// <summary>The small popup of the bag and of monsters: it tells something, or asks before something is done.</summary>
public class UIPopupInvenConfirm : UIBase
{
    [Text] const int OK = 128;

    [Linked] Label m_txtMsg01 = null!, m_txtMsg02 = null!, m_txtConfirm = null!;
    CallbackFunc? m_OnCallback;
    int m_nIndex;

    public static void Notice(string strMsg)
    {
        var popup = UIManager.Instance.GetUI<UIPopupInvenConfirm>(EUIPage.UIPopupInvenConfirm)!;
        popup.SetFrame(false, null, 0);
        popup.SetNoticeMsg(strMsg);
    }

    /// <summary>Opens it. Only a confirmation calls back, with the index.</summary>
    public void SetFrame(bool bConfirm, CallbackFunc? OnCallback, int nIndex)
    {
        (m_OnCallback, m_nIndex) = (bConfirm ? OnCallback : null, nIndex);
        Show(true);
    }

    public void SetNoticeMsg(string strMsg) => SetConfirmMsg(strMsg, TableManager.GetString(OK));
    public void SetConfirmMsg(string strMsg, string strButton) => SetConfirmMsg(strMsg, "", strButton);

    public void SetConfirmMsg(string strFirst, string strSecond, string strButton)
    {
        (m_txtMsg01.Text, m_txtMsg02.Text, m_txtConfirm.Text) = (strFirst, strSecond, strButton);
        m_txtMsg02.Node.SetActive(strSecond != "");
    }

    public void OnClickConfirm()
    {
        Show(false); // first: the callback may open it again
        m_OnCallback?.Invoke(m_nIndex);
    }
}
