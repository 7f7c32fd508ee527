using Engine;

namespace Game;

/// <summary>A message with nothing but a way to close it.</summary>
public class Panel_OnlyMessageDialog : Component
{
    [Linked] Label labelMessage = null!;
    MessageDialogCallBack? callbackClose;

    public void SetMessage(string msg, MessageDialogCallBack? callbackClose)
    {
        labelMessage.Text = msg;
        this.callbackClose = callbackClose;
    }

    public void Click_Close()
    {
        Node.Destroy();
        callbackClose?.Invoke();
    }
}
