using Engine;

namespace Game;

/// <summary>The player's friends, and the monster that goes out to help them.</summary>
public class UICommunity : UIBase
{
    [Text] const int TimesUsed = 108110, NoAgent = 108111;

    [Linked] RorazSlot m_Agent = null!;
    [Linked] Label m_txtUsedCount = null!, m_txtLeaderBuff = null!, m_txtClassSkill = null!;
    [Linked] Amount m_FriendCount = null!;
    [Linked] UIScrollViewReuse m_ScrollView = null!;

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) return;
        m_ScrollView.ResetPosition();
        m_NetManager.RequestFriendList(hide: false); // somebody may have come or gone
    }

    protected override EData Shows => EData.Friends | EData.Creatures;

    protected override void Refresh()
    {
        var account = m_DataManager.GetAccount();
        var friends = m_DataManager.GetFriendList();
        var agent = m_DataManager.GetInvenRoraz(account.nAgentRorazSID);
        if (agent is null) m_Agent.SetEmpty(OnCallbackMyRorazChange);
        else
            m_Agent.SetData(agent, OnCallbackMyRorazChange,
                () => UIPopupRorazInfo.Open(agent, hideButton: true).SetDisplaySkillLabel(activeSkill: false));
        m_txtUsedCount.Text = CommonUtil.Format(agent is null ? NoAgent : TimesUsed, account.nRorazUsedCount);
        m_txtLeaderBuff.Text = agent?.HelperBonusDesc ?? "";
        m_txtClassSkill.Text = agent?.HelperSkillDesc ?? "";
        foreach (var line in (Label[])[m_txtLeaderBuff, m_txtClassSkill]) line.Node.Parent!.SetActive(line.Text != "");
        m_FriendCount.Show("icon-friends", Numbers.Of(friends.Count, account.nMaxFriend));
        m_ScrollView.Fill(friends, (FriendRorazSlot row, CUserAccount friend) => row.SetData(friend, () => OnCallbackFriendDeck(friend)));
    }

    void OnCallbackMyRorazChange() =>
        UIPopupCommunityRorazEntry.Page.OpenAgent(() =>
            m_EffManager.SetActiveUIPageEffect("ef_ui_003_2", m_Agent.Node));

    void OnCallbackFriendDeck(CUserAccount friend) =>
        friend.WithDeck(this, () => m_UIManager.GetUI<UIPopupDeckInfo>()!.OpenFriend(friend));

    void OnClickSearchFriend() => m_UIManager.OpenPopup(EUIPage.UIPopupSearchFriend);
}

/// <summary>Another player with the monster that they offer, and when they were last seen.</summary>
public class FriendRorazSlot : ListRow
{
    [Text] const int Ago = 255, Days = 353, Hours = 354, HereNow = 108112;

    /// <summary>Minutes for which somebody counts as here.</summary>
    const int Presence = 5;

    [Linked] RorazSlot agent = null!;
    [Linked] Label level = null!, nickname = null!, lastSeen = null!;
    [Linked] Sprite grade = null!;

    Action tap = null!;

    public void SetData(CUserAccount user, Action tap)
    {
        if (user.cAgentRoraz is { } roraz) agent.SetData(roraz, tap);
        else agent.SetEmpty(tap);
        this.tap = tap;
        level.Text = Numbers.Level(user.nLevel);
        nickname.Text = user.strNickname;
        grade.Image = user.eAltarGrade.Emblem();
        var away = TimeSpan.FromSeconds(user.strConnectTime == "" ? 0 : CommonUtil.GetLastTime(user.strConnectTime));
        lastSeen.Text = user.strConnectTime == "" ? ""
            : away.TotalMinutes < Presence ? TableManager.GetString(HereNow)
            : CommonUtil.Format(Ago, away.Days > 0 ? away.Days : Math.Max(1, away.Hours),
                TableManager.GetString(away.Days > 0 ? Days : Hours));
    }

    void OnClick() => tap();
}
