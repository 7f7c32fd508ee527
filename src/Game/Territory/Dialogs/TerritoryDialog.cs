using Engine;

namespace Game;

/// <summary>A short text, and what follows when the player agrees to it. Every opening forgets the one before.</summary>
public abstract class TerritoryDialog : TerritoryPopup
{
    [Linked] Label m_txtMsg = null!;

    Action? m_OnCbOK;

    protected static void Open(EUIPage page, string message, Action? agreed)
    {
        if (UIManager.Instance.GetUI<TerritoryDialog>(page) is not { } dialog) return;
        (dialog.m_txtMsg.Text, dialog.m_OnCbOK) = (message, agreed);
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
    public static void Open(string message, Action? agreed = null) => Open(EUIPage.UIPopupBrakkaMsg, message, agreed);
    public static void Open(int text, Action? agreed = null) => Open(TableManager.GetString(text), agreed);

    /// <summary>Tells that goods of a kind are missing, and leads to the lobby's shop.</summary>
    public static void Lack(EGoodsType type) => Open(CommonUtil.GetLackGoodsStringID(type), () => UIManager.Instance.LeaveForShop(type));
}

public class UIPopupBrakkaConfirm : TerritoryDialog
{
    public static void Open(string message, Action? agreed) => Open(EUIPage.UIPopupBrakkaConfirm, message, agreed);
    public static void Open(int text, Action? agreed) => Open(TableManager.GetString(text), agreed);
}
