/*
 * Searches for a player by their exact input and offers to send them a friend request.
 * OnClickSearch passes the reply to FriendSearchComplete, which stores the result and redraws the
 * popup. OnClickRequest then acts on that stored result, and showing or hiding the popup clears
 * it.
 */
using Engine;

namespace Game;

/// <summary>Finds a player by name, and sends them a friend request.</summary>
public class UIPopupSearchFriend : UIBase
{
    [Text] const int PlayerNotFound = 259, AlreadyRequested = 260;

    [Linked] TextInput m_Input = null!;
    [Linked] FriendRorazSlot m_Found = null!;
    [Linked] Node m_goDefault = null!;
    [Linked] UICustomButton m_BtnRequest = null!;

    CUserAccount? m_cAccount;
    /// <summary>True if the player found is a friend already or has a pending friend request.</summary>
    bool m_bRequested;

    public override void Show(bool show)
    {
        // Cleared before base.Show, so that reopening does not bring back the last player.
        m_cAccount = null;
        m_Input.Value = "";
        base.Show(show);
        m_Input.IsFocused = show;
    }

    protected override void Refresh()
    {
        m_goDefault.SetActive(m_cAccount is null);
        m_Found.Node.SetActive(m_cAccount is not null);
        // The collider stays on, so a tap on the disabled button still reaches OnClickRequest and
        // its explanation.
        m_BtnRequest.SetEnable(enableCollider: true, m_cAccount is not null && !m_bRequested);
        if (m_cAccount is { } found) m_Found.SetData(found, () => Helpers.ShowDetails(found, this));
    }

    public void FriendSearchComplete(CUserAccount? user, bool isRequested)
    {
        m_cAccount = user;
        m_bRequested = isRequested;
        Refresh();
    }

    void OnClickSearch()
    {
        m_Input.IsFocused = true; // to type the next name
        string name = m_Input.Value.Trim();
        if (name == "" || name == m_DataManager.GetAccount().strNickname) return;
        m_NetManager.RequestFindFriend(name).Then(this, reply =>
        {
            // A reply that arrives after closing is ignored; it would otherwise fill a hidden
            // popup and could show a notice.
            if (!IsActivate) return;
            var data = reply.data;
            FriendSearchComplete(data.find_vo.friend_account_sid == 0 ? null : new(data.find_vo),
                data.mailbox || data.friend);
            if (m_cAccount is null) m_UIManager.Notice(TableManager.GetString(PlayerNotFound));
        });
    }

    void OnClickRequest()
    {
        if (m_cAccount is null) return;
        // After the reply Show(true) resets the popup, so another name can be entered straight
        // away.
        if (m_bRequested) m_UIManager.Notice(TableManager.GetString(AlreadyRequested));
        else m_NetManager.RequestFriend(m_cAccount.nSid).Then(this, _ => { if (IsActivate) Show(true); });
    }
}
