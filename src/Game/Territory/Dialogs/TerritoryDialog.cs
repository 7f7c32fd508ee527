using Engine;

namespace Game;

/// <summary>A short text, and what follows when the player agrees to it. Every opening forgets the one before.</summary>
public abstract class TerritoryDialog : TerritoryPopup
{
    [Linked] Label m_txtMsg = null!;

    Action? m_OnCbOK;

    protected static void Open(EUIPage ePage, string strMessage, Action? agreed)
    {
        if (UIManager.Instance.GetUI<TerritoryDialog>(ePage) is not { } dialog) return;
        (dialog.m_txtMsg.Text, dialog.m_OnCbOK) = (strMessage, agreed);
        dialog.Show(true);
    }

    public void OnClickOK()
    {
        Show(false);
        m_OnCbOK?.Invoke(); // it may ask the next question
    }
}

public class UIPopupBrakkaMsg : TerritoryDialog
{
    public static void Open(string strMessage, Action? agreed = null) => Open(EUIPage.UIPopupBrakkaMsg, strMessage, agreed);
    public static void Open(int nText, Action? agreed = null) => Open(TableManager.GetString(nText), agreed);

    /// <summary>Tells that goods of a kind are missing, and leads to the lobby's shop.</summary>
    public static void Lack(EGoodsType eType) => Open(CommonUtil.GetLackGoodsStringID(eType), () => UIManager.Instance.LeaveForShop(eType));
}

public class UIPopupBrakkaConfirm : TerritoryDialog
{
    public static void Open(string strMessage, Action? agreed) => Open(EUIPage.UIPopupBrakkaConfirm, strMessage, agreed);
    public static void Open(int nText, Action? agreed) => Open(TableManager.GetString(nText), agreed);
}
