/*
 * Shows the community page, with the envoy and its bonuses at the top and the friends below.
 * Refresh draws from DataManager and the account, so the page can appear at once with the data in
 * memory while Show requests a newer list. Tapping the envoy opens the page that picks another
 * one, and tapping a friend loads their deck and then shows it. FriendRorazSlot draws one player
 * and also serves the friend popups.
 */
using Engine;

namespace Game;

/// <summary>The player's friends, and the envoy (in older names the agent): the monster that helps others.</summary>
public class UICommunity : UIBase
{
    [Text] const int TimesUsed = 108110, NoEnvoy = 108111;

    [Linked] RorazSlot m_Agent = null!;
    [Linked] Label m_txtUsedCount = null!, m_txtLeaderBuff = null!, m_txtClassSkill = null!;
    [Linked] Amount m_FriendCount = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) return;
        m_ScrollView.ResetPosition();
        m_NetManager.RequestFriendList(blocksInput: false); // friends may have been added or removed
    }

    protected override EData Shows => EData.Friends | EData.Creatures;

    protected override void Refresh()
    {
        var account = m_DataManager.GetAccount();
        var friends = m_DataManager.GetFriendList();
        // Null if no owned monster has the stored sid. The slot is then empty but can still be
        // tapped to choose an envoy.
        var envoy = m_DataManager.GetInvenRoraz(account.nAgentRorazSID);
        if (envoy is null) m_Agent.SetEmpty(OnCallbackMyRorazChange);
        else
            m_Agent.SetData(envoy, OnCallbackMyRorazChange,
                () => UIPopupRorazInfo.Open(envoy, hideButton: true).SetDisplaySkillLabel(activeSkill: false));
        m_txtUsedCount.Text = CommonUtil.Format(envoy is null ? NoEnvoy : TimesUsed, account.nRorazUsedCount);
        m_txtLeaderBuff.Text = envoy?.HelperBonusDesc ?? "";
        m_txtClassSkill.Text = envoy?.HelperSkillDesc ?? "";
        // Switches the parent node, so that whatever surrounds a label disappears with its text.
        // Without an envoy both texts are empty and both parents are hidden.
        foreach (var label in (Label[])[m_txtLeaderBuff, m_txtClassSkill])
            label.Node.Parent!.SetActive(label.Text != "");
        m_FriendCount.Show("icon-friends", NumberFormat.OutOf(friends.Count, account.nMaxFriend));
        m_ScrollView.Fill(friends, (FriendRorazSlot row, CUserAccount friend) =>
            row.SetData(friend, () => OnCallbackFriendDeck(friend)));
    }

    /// <summary>
    /// The highlight is passed along as a callback, which runs when the reply to the change has
    /// arrived.
    /// </summary>
    void OnCallbackMyRorazChange() =>
        UIPopupCommunityRorazEntry.Page.OpenAgent(() => m_EffManager.HighlightSlot(m_Agent.Node));

    /// <summary>
    /// The popup opens from the callback, because it needs the deck that LoadDeck provides.
    /// </summary>
    void OnCallbackFriendDeck(CUserAccount friend) =>
        friend.LoadDeck(this, () => m_UIManager.GetUI<UIPopupDeckInfo>()!.OpenFriend(friend));

    void OnClickSearchFriend() => m_UIManager.OpenPopup(EUIPage.UIPopupSearchFriend);
}

/// <summary>A row with another player, the monster that they offer, and when they were last online.</summary>
public class FriendRorazSlot : ListRow
{
    [Text] const int Ago = 255, Days = 353, Hours = 354, OnlineNow = 108112;

    /// <summary>Minutes for which players count as online after they were last seen.</summary>
    const int OnlineMinutes = 5;

    [Linked] RorazSlot agent = null!;
    [Linked] Label level = null!, nickname = null!, lastSeen = null!;
    [Linked] Sprite grade = null!;

    /// <summary>
    /// Has no value until SetData, which must therefore run before the row can be tapped.
    /// </summary>
    Action onTap = null!;

    /// <summary>
    /// The scroll view reuses its rows, so each part is set again, even to empty; otherwise a row
    /// would keep the monster or time of an earlier player.
    /// </summary>
    public void SetData(CUserAccount user, Action onTap)
    {
        if (user.cAgentRoraz is { } roraz) agent.SetData(roraz, onTap);
        else agent.SetEmpty(onTap);
        this.onTap = onTap;
        level.Text = NumberFormat.Level(user.nLevel);
        nickname.Text = user.strNickname;
        grade.Image = user.eAltarGrade.Emblem();
        // An empty time leaves the label blank and is not parsed.
        lastSeen.Text = user.strConnectTime == "" ? "" : DescribeLastSeen(user.strConnectTime);
    }

    /// <summary>
    /// Picks the largest fitting unit and drops the rest. 299 seconds is under 5 minutes and counts
    /// as online; 300 seconds has 0 full hours, which Math.Max raises to 1 hour; 47 hours becomes 1
    /// day.
    /// </summary>
    static string DescribeLastSeen(string time)
    {
        var elapsed = TimeSpan.FromSeconds(CommonUtil.GetLastTime(time));
        if (elapsed.TotalMinutes < OnlineMinutes) return TableManager.GetString(OnlineNow);
        return elapsed.Days > 0
            ? CommonUtil.Format(Ago, elapsed.Days, TableManager.GetString(Days))
            : CommonUtil.Format(Ago, Math.Max(1, elapsed.Hours), TableManager.GetString(Hours));
    }

    void OnClick() => onTap();
}
