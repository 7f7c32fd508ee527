using Engine;

namespace Game;

/// <summary>A message that closes with a button or automatically.</summary>
/// <remarks>The game uses only its subclass <see cref="UIPopupFieldWarning"/> at present.</remarks>
public class UIPopupFieldEnter : FieldPopup
{
    const float AutoCloseSeconds = 2;

    [Linked] Label txtMessage = null!;
    [Linked] UICustomButton btnConfirm = null!;

    Action? mCallbackDismiss;

    public void SetMessage(bool isAutoClose, string msg, string buttonTitle, Action? eventDismissCallback)
    {
        txtMessage.Text = msg;
        mCallbackDismiss = eventDismissCallback;
        btnConfirm.SetBtnText(buttonTitle);
        btnConfirm.Node.SetActive(!isAutoClose);
        CancelCalls();
        if (isAutoClose) CallAfter(AutoCloseSeconds, Dismiss);
    }

    public virtual void Click_Confirm() => Dismiss();
    public override void EscapeProc() => Click_Confirm();

    protected virtual void Dismiss()
    {
        Show(false);
        mCallbackDismiss?.Invoke();
    }
}
