using Engine;

namespace Game;

/// <summary>A short text with a button. Opening it again replaces the text and the action.</summary>
public abstract class TerritoryDialog : TerritoryPopup
{
    [Text] protected const int OK = 128;

    [Linked] Label m_txtMsg = null!, m_txtOK = null!;

    Action? m_OnCbOK;

    public override bool ClosesOnEnter => m_OnCbOK is null;

    protected static void Open(EUIPage page, string message, Action? onOK, int button)
    {
        if (UIManager.Instance.GetUI<TerritoryDialog>(page) is not { } dialog) return;
        dialog.m_txtMsg.Text = message;
        dialog.m_txtOK.Text = TableManager.GetString(button);
        dialog.m_OnCbOK = onOK;
        dialog.Show(true);
    }

    public void OnClickOK()
    {
        Show(false);
        m_OnCbOK?.Invoke(); // after closing, as it may open this dialog again
    }
}

public class UIPopupBrakkaMsg : TerritoryDialog
{
    public static void Open(string message) => Open(EUIPage.UIPopupBrakkaMsg, message, null, OK);
    public static void Open(int text) => Open(TableManager.GetString(text));

    /// <summary>Says that the player does not have enough of some goods, and leads to the shop.</summary>
    public static void Lack(EGoodsType type) => Open(EUIPage.UIPopupBrakkaMsg,
        BrakkaAttackContainer.Instance.WithLeaveWarning(TableManager.GetString(CommonUtil.GetLackGoodsStringID(type))),
        () => UIManager.Instance.LeaveForShop(type), ButtonWords.ToTheShop);
}

public class UIPopupBrakkaConfirm : TerritoryDialog
{
    [Linked] UICustomButton m_btnOK = null!;

    /// <param name="button">Text of the button, which names the action.</param>
    /// <param name="loses">True if something is lost for good: the button is then red.</param>
    public static void Open(string message, int button, Action? onOK, bool loses = false)
    {
        Open(EUIPage.UIPopupBrakkaConfirm, message, onOK, button);
        UIManager.Instance.GetUI<UIPopupBrakkaConfirm>()?.m_btnOK.SetColour(loses ? "red" : "gold");
    }
}
