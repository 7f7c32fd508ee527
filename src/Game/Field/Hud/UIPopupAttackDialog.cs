/*
 * Shows one message or question at a time and reports the answer through callbacks. SetMessage
 * replaces texts, buttons and both callbacks, so nothing remains of the previous question; buttons
 * and the escape key all end in Answer.
 */
using Engine;

namespace Game;

/// <summary>The field's own messages and questions.</summary>
public class UIPopupAttackDialog : FieldPopup
{
    public enum MessageType { OK, YESNO, YESNOICON }

    [Text] const int Caption = 80001, Yes = 85010, No = 85011, Understood = 102000;

    [Linked] Label labelCaptionName = null!, message = null!, subMessage = null!, iconCount = null!;
    [Linked] UICustomButton btnYes = null!, btnYesIcon = null!, btnNo = null!;

    Action? mCallbackOKYes, mCallbackNoCancel;

    /// <summary>
    /// Only a plain OK message has no "no" button, so a question cannot be answered with Enter by
    /// accident.
    /// </summary>
    public override bool ClosesOnEnter => !btnNo.Node.Active;

    public void SetMessage(MessageType messagetype, string? captionName, string msg, string? subMsg,
        Action? eventOKYesCallback, Action? eventNoCancelCallback, string? btnYesTitle, string? btnNoTitle,
        string? btnIconCount)
    {
        mCallbackOKYes = eventOKYesCallback;
        mCallbackNoCancel = eventNoCancelCallback;
        labelCaptionName.Text = captionName ?? TableManager.GetString(Caption);
        message.Text = msg;
        subMessage.Text = subMsg ?? "";
        iconCount.Text = btnIconCount ?? "";
        subMessage.Node.SetActive(subMessage.Text != "");
        btnYesTitle ??= TableManager.GetString(messagetype == MessageType.OK ? Understood : Yes);
        // At most one of the two yes buttons is visible; they share title and callback, and differ
        // in the icon with its count.
        SetButton(btnYes, btnYesTitle, messagetype != MessageType.YESNOICON);
        SetButton(btnYesIcon, btnYesTitle, messagetype == MessageType.YESNOICON);
        SetButton(btnNo, btnNoTitle ?? TableManager.GetString(No), messagetype != MessageType.OK);
    }

    static void SetButton(UICustomButton button, string title, bool offered)
    {
        button.SetBtnText(title);
        button.Node.SetActive(offered);
    }

    public void Click_OK() => Answer(mCallbackOKYes);
    public void Click_Cancel() => Answer(mCallbackNoCancel);
    public override void EscapeProc() => Answer(ClosesOnEnter ? mCallbackOKYes : mCallbackNoCancel);

    void Answer(Action? callback)
    {
        // Hides first, because the callback may ask a further question in this same dialog, as the
        // paid field reset does. Hiding afterwards would close that one.
        Show(false);
        callback?.Invoke();
    }
}
