using Engine;

namespace Game;

/// <summary>A small popup that shows a message or asks for confirmation.</summary>
public class UIPopupInvenConfirm : UIBase
{
    [Text] const int OK = 128;

    [Linked] Label m_txtMsg01 = null!, m_txtMsg02 = null!, m_txtConfirm = null!;
    [Linked] UICustomButton m_btnConfirm = null!;
    CallbackFunc? m_OnCallback;
    int m_nIndex;

    public override bool ClosesOnEnter => m_OnCallback is null;

    public static void Notice(string msg)
    {
        var popup = UIManager.Instance.GetUI<UIPopupInvenConfirm>()!;
        popup.SetFrame(confirm: false, null, index: 0);
        popup.SetNoticeMsg(msg);
    }

    /// <summary>Asks the player to confirm something that cannot be undone.</summary>
    public static void ConfirmIrreversible(int question, string details, int button, Action onConfirmed)
    {
        var popup = UIManager.Instance.GetUI<UIPopupInvenConfirm>()!;
        popup.SetFrame(confirm: true, _ => onConfirmed(), index: 0, isDestructive: true);
        popup.SetConfirmMsg(TableManager.GetString(question), details, TableManager.GetString(button));
    }

    /// <summary>Opens the popup. If the player confirms, the callback gets the index.</summary>
    /// <param name="confirm">True to ask for confirmation; false to only show a message.</param>
    /// <param name="isDestructive">True if this cannot be undone: the button is red.</param>
    public void SetFrame(bool confirm, CallbackFunc? OnCallback, int index, bool isDestructive = false)
    {
        m_btnConfirm.SetColour(isDestructive ? "red" : "gold");
        m_OnCallback = confirm ? OnCallback : null;
        m_nIndex = index;
        Show(true);
    }

    public void SetNoticeMsg(string msg) => SetConfirmMsg(msg, TableManager.GetString(OK));
    public void SetConfirmMsg(string msg, string button) => SetConfirmMsg(msg, "", button);

    public void SetConfirmMsg(string first, string second, string button)
    {
        m_txtMsg01.Text = first;
        m_txtMsg02.Text = second;
        m_txtConfirm.Text = button;
        m_txtMsg02.Node.SetActive(second != "");
    }

    public void OnClickConfirm()
    {
        Show(false); // first: the callback may open it again
        m_OnCallback?.Invoke(m_nIndex);
    }
}
