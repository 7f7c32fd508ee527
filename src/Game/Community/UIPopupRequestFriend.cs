using Engine;

namespace Game;

/// <summary>Offers to befriend a stranger who has helped, and goes on whatever the answer is.</summary>
public class UIPopupRequestFriend : UIBase
{
    [Linked] FriendRorazSlot m_User = null!;

    CUserAccount m_cUserInfo = new();
    Action? m_OnCallback;

    public void Open(CUserAccount user, Action goOn)
    {
        m_cUserInfo = user;
        m_OnCallback = goOn;
        Show(true);
        m_User.SetData(user, () => Helpers.LookAt(user, this));
    }

    void OnClickRequest() => StartRoutine(Ask());

    IEnumerator<Wait> Ask()
    {
        yield return Wait.For(m_NetManager.RequestFriend(m_cUserInfo.nSid));
        OnClickClose();
    }

    public override void OnClickClose()
    {
        EscapeProc();
        Show(false);
    }

    public override void EscapeProc() => m_OnCallback?.Invoke();
}
