/*
 * Holds one text and an optional callback, which runs once the close button has destroyed the
 * dialog's node.
 */
using Engine;

namespace Game;

/// <summary>A message box with only a close button.</summary>
public class Panel_OnlyMessageDialog : Component
{
    [Linked] Label labelTitle = null!, labelMessage = null!;
    MessageDialogCallBack? callbackClose;

    public void SetMessage(string msg, MessageDialogCallBack? callbackClose)
    {
        labelMessage.Text = msg;
        // Null is allowed: closing then only removes the dialog.
        this.callbackClose = callbackClose;
    }

    protected override void OnStart() => labelTitle.Text = CommonUtil.NoticeTitle;

    public void Click_Close()
    {
        Node.Destroy();
        callbackClose?.Invoke();
    }
}
