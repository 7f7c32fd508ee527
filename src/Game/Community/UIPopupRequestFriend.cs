/*
 * Shows a helper with a button for a friend request, and calls m_OnCallback on closing, whether or
 * not a request was sent.
 */
using Engine;

namespace Game;

/// <summary>Offers to send a friend request to a stranger who has helped, and continues either way.</summary>
public class UIPopupRequestFriend : UIBase
{
    [Linked] FriendRorazSlot m_User = null!;

    CUserAccount m_cUserInfo = new();
    Action? m_OnCallback;

    public void Open(CUserAccount user, Action onClosed)
    {
        m_cUserInfo = user;
        m_OnCallback = onClosed;
        Show(true);
        m_User.SetData(user, () => Helpers.ShowDetails(user, this));
    }

    void OnClickRequest() => StartRoutine(SendRequest());

    IEnumerator<Wait> SendRequest()
    {
        // Closing waits for the reply, so the callback does not start the next step while the
        // request is still open.
        yield return Wait.For(m_NetManager.RequestFriend(m_cUserInfo.nSid));
        OnClickClose();
    }

    public override void OnClickClose()
    {
        EscapeProc();
        Show(false);
    }

    /// <summary>
    /// Leaves the popup visible; OnClickClose hides it after this call.
    /// </summary>
    public override void EscapeProc() => m_OnCallback?.Invoke();
}
