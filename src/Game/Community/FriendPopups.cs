/*
 * Contains three popups: one searches for a player by name, one offers friendship to a helper
 * after a battle, and one picks a monster or a helper from a list. Each keeps its state in fields
 * that are set before it is shown or refreshed, then sends requests through NetManager. Replies
 * come back later through Then or a routine, so a handler may run when its popup has been closed.
 * The list popup has two modes, and m_OnAgentChanged being null or not decides between them.
 */
using Engine;

namespace Game;

/// <summary>Finds a player by name and asks for their friendship.</summary>
public class UIPopupSearchFriend : UIBase
{
    [Text] const int Nobody = 259, AskedAlready = 260;

    [Linked] TextInput m_Input = null!;
    [Linked] FriendRorazSlot m_Found = null!;
    [Linked] Node m_goDefault = null!;
    [Linked] UICustomButton m_BtnRequest = null!;

    /// <summary>
    /// The result of the last search; null before a search and after one that found nobody.
    /// </summary>
    CUserAccount? m_cAccount;
    /// <summary>They are friends, or a request is on its way.</summary>
    bool m_bAsked;

    /// <summary>
    /// Runs for opening and closing alike, and clears the account before base.Show so that no
    /// earlier result is drawn. m_bAsked may keep its old value, because its readers test
    /// m_cAccount first.
    /// </summary>
    public override void Show(bool show)
    {
        (m_cAccount, m_Input.Value) = (null, "");
        base.Show(show);
        m_Input.IsFocused = show;
    }

    protected override void Refresh()
    {
        m_goDefault.SetActive(m_cAccount is null);
        m_Found.Node.SetActive(m_cAccount is not null);
        // The button stays tappable even when the second argument is false, so that OnClickRequest
        // can tell the player that they have asked already.
        m_BtnRequest.SetEnable(true, m_cAccount is not null && !m_bAsked);
        if (m_cAccount is { } found) m_Found.SetData(found, () => Helpers.LookAt(found, this));
    }

    public void FriendSearchComplete(CUserAccount? user, bool asked)
    {
        (m_cAccount, m_bAsked) = (user, asked);
        Refresh();
    }

    void OnClickSearch()
    {
        string name = m_Input.Value.Trim();
        // An empty name or the player's own ends the search without a request or a notice. The
        // comparison is case-sensitive.
        if (name == "" || name == m_DataManager.GetAccount().strNickname) return;
        m_NetManager.RequestFindFriend(name).Then(this, reply =>
        {
            // The popup may have been closed while the request was under way; without this test a
            // notice could appear over another page.
            if (!IsActivate) return;
            var data = reply.data;
            // The server reports "nobody" as sid 0, which becomes null here. A pending request and
            // an existing friendship both count as asked.
            FriendSearchComplete(data.find_vo.friend_account_sid == 0 ? null : new(data.find_vo), data.mailbox || data.friend);
            if (m_cAccount is null) m_UIManager.Notice(TableManager.GetString(Nobody));
        });
    }

    /// <summary>
    /// Does nothing without a result and shows a notice if the player was asked before. Otherwise
    /// it sends the request, and Show(true) then empties the popup for the next search.
    /// </summary>
    void OnClickRequest()
    {
        if (m_cAccount is null) return;
        if (m_bAsked) m_UIManager.Notice(TableManager.GetString(AskedAlready));
        else m_NetManager.RequestFriend(m_cAccount.nSid).Then(this, _ => { if (IsActivate) Show(true); });
    }
}

/// <summary>Offers to befriend a stranger who has helped, and goes on whatever the answer is.</summary>
public class UIPopupRequestFriend : UIBase
{
    [Linked] FriendRorazSlot m_User = null!;

    /// <summary>
    /// An empty account stands here until Open sets the real one, so the field is not null.
    /// </summary>
    CUserAccount m_cUserInfo = new();
    Action? m_OnCallback;

    public void Open(CUserAccount user, Action goOn)
    {
        (m_cUserInfo, m_OnCallback) = (user, goOn);
        Show(true);
        m_User.SetData(user, () => Helpers.LookAt(user, this));
    }

    void OnClickRequest() => StartRoutine(Ask());

    /// <summary>
    /// Waits for the reply and then closes in the usual way, so the callback runs after the request
    /// is finished rather than beside it.
    /// </summary>
    IEnumerator<Wait> Ask()
    {
        yield return Wait.For(m_NetManager.RequestFriend(m_cUserInfo.nSid));
        OnClickClose();
    }

    /// <summary>
    /// Runs the callback while the popup is still shown, and hides it afterwards.
    /// </summary>
    public override void OnClickClose()
    {
        EscapeProc();
        Show(false);
    }

    /// <summary>
    /// Only continues with the callback and does not hide the popup; OnClickClose does both.
    /// </summary>
    public override void EscapeProc() => m_OnCallback?.Invoke();
}

/// <summary>Picks the monster that helps others, or the helper who comes along.</summary>
public class UIPopupCommunityRorazEntry : UIBase
{
    [Text] const int ChooseAgent = 358, ChooseHelper = 359, Agent = 356;

    [Linked] Label m_txtTitle = null!, m_txtCount = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;

    /// <summary>Nothing while a helper is picked.</summary>
    Action? m_OnAgentChanged;
    /// <summary>
    /// Order for the helpers; null keeps the order of the list. Open resets it, so a sort lasts for
    /// one visit.
    /// </summary>
    CRorazComparer? m_Sort;

    public static UIPopupCommunityRorazEntry Page => UIManager.Instance.GetUI<UIPopupCommunityRorazEntry>(EUIPage.UIPopupCommunityRorazEntry)!;

    public void OpenAgent(Action changed) => Open(changed);
    public void OpenHelper() => Open(null);

    /// <summary>
    /// Sets the mode before Show, since Refresh reads it to decide which list to fill.
    /// </summary>
    void Open(Action? agentChanged)
    {
        (m_OnAgentChanged, m_Sort) = (agentChanged, null);
        Show(true);
        m_ScrollView.ResetPosition();
    }

    /// <summary>
    /// Names both kinds of data because one mode lists owned monsters and the other lists helpers.
    /// </summary>
    protected override EData Shows => EData.Creatures | EData.Friends;

    protected override void Refresh()
    {
        if (m_OnAgentChanged is { } changed) DisplayRorazAgent(changed);
        else DisplayHelper();
    }

    void DisplayRorazAgent(Action changed)
    {
        var (owned, agent) = (m_DataManager.GetInvenRorazList(), m_DataManager.GetAccount().nAgentRorazSID);
        (m_txtTitle.Text, m_txtCount.Text) = (TableManager.GetString(ChooseAgent), Numbers.Of(owned.Count, m_DataManager.GetMaxInvenSlot(EItemCategory.Roraz)));
        // Puts the current agent first, because false sorts before true. The sort is stable, so
        // sids 5, 8, 9 with agent 8 become 8, 5, 9.
        m_ScrollView.Fill(owned.OrderBy(roraz => roraz.m_nSID != agent), (RorazSlot tile, CRorazData roraz) =>
        {
            tile.SetData(roraz, () =>
            {
                // The popup is hidden at once, while the callback waits for the reply.
                m_NetManager.RequestChangeAgent(roraz.m_nSID).Then(this, _ => changed());
                Show(false);
            }, () => UIPopupRorazInfo.Open(roraz, hideButton: true).SetDisplaySkillLabel(activeSkill: false));
            if (roraz.m_nSID == agent) tile.SetCaption(TableManager.GetString(Agent));
        });
    }

    void DisplayHelper()
    {
        IEnumerable<CUserAccount> helpers = m_DataManager.GetHelperList();
        (m_txtTitle.Text, m_txtCount.Text) = (TableManager.GetString(ChooseHelper), $"{helpers.Count()}");
        // The null-forgiving access relies on DataManager listing helpers only if they have a
        // monster.
        m_ScrollView.Fill(m_Sort is null ? helpers : helpers.OrderBy(static user => user.cAgentRoraz!, m_Sort), (RorazSlot tile, CUserAccount user) =>
        {
            // Helpers.Choose may have to request the monster's details first, so the popup closes
            // only when the helper has been stored.
            tile.SetData(user.cAgentRoraz!, () => Helpers.Choose(user, this, OnClickClose), () => Helpers.LookAt(user, this));
            tile.SetHelper(user.bHelper, user.strNickname, heartVisible: true);
            tile.DisplaySelected(user == m_DataManager.GetHelper());
        });
    }

    /// <summary>The sort popup puts the player's own monsters in order by itself.</summary>
    void OnClickFilter() => m_UIManager.GetUI<UIPopupRorazFilter>(EUIPage.UIPopupRorazFilter)!.OpenFilter(sort =>
    {
        // The order must be stored before Refresh, which reads it to fill the list.
        m_Sort = sort;
        Refresh();
        m_ScrollView.ResetPosition();
    });
}
