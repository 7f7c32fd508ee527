/*
 * Shows the daily, altar and absolute rankings in one page, with a switch between today and
 * yesterday on the daily tab. Tab and switch together select the request, season, rewards and rule
 * text. RequestList sends the request and hands Load a function that turns the reply into a
 * RankingList, which the base class displays. The altar and absolute lists take the player's own
 * line from the account and not from the reply.
 */
using Engine;
using static Game.ReqRankingList;

namespace Game;

/// <summary>The daily ranking, the altar ranking and the absolute ranking.</summary>
public class UIPopupRanking : RankingPage
{
    /// <summary>
    /// The values are the indexes of the tabs and are added to FirstRule, so their order matters.
    /// </summary>
    public enum ETabButton { Daily, Altar, Absolute }

    [Text] const int SeeYesterday = 194, SeeToday = 195;
    [Text(Count = 3)] const int FirstRule = 106010;
    const int MaxRows = 100;

    [Linked] Choice m_Tabs = null!;
    [Linked] Node m_goViewRanking = null!;
    [Linked] Label m_txtViewRanking = null!;

    /// <summary>False if the daily tab shows yesterday's ranking.</summary>
    bool m_bViewCurRanking = true;

    ETabButton Chosen => (ETabButton)m_Tabs.Chosen;
    CPlayerAccount Account => m_DataManager.GetAccount();

    public static void Open(ETabButton tab)
    {
        var page = UIManager.Instance.GetUI<UIPopupRanking>()!;
        // Tab and switch are set before Show, which requests the list that they select.
        page.m_Tabs.Chosen = (int)tab;
        page.m_bViewCurRanking = true;
        page.Show(true);
    }

    protected override int Rule => FirstRule + m_Tabs.Chosen;

    /// <summary>
    /// Yesterday's ranking has no season, which hides the countdown.
    /// </summary>
    protected override ESeason? Season => Chosen switch
    {
        ETabButton.Altar => ESeason.Month,
        ETabButton.Absolute => ESeason.Week,
        _ => m_bViewCurRanking ? ESeason.Day : null,
    };

    protected override IEnumerable<RankReward> Rewards => Chosen switch
    {
        ETabButton.Altar => RankReward.Altar,
        ETabButton.Absolute => RankReward.Of(SystemValues.AbsoluteRankRewards),
        _ => RankReward.Daily,
    };

    /// <summary>
    /// The absolute ranking asks for altar decks too.
    /// </summary>
    protected override int DeckRankingType => Chosen == ETabButton.Daily ? RANKING_TYPE_DAILY : RANKING_TYPE_ALTAR;

    protected override string RankText(int rank) =>
        Chosen == ETabButton.Absolute && rank == 1 ? AltarRules.AbsoluteTitle(rank) : base.RankText(rank);

    protected override void RequestList()
    {
        m_goViewRanking.SetActive(Chosen == ETabButton.Daily);
        // The label names the list that a tap leads to, not the one in view.
        m_txtViewRanking.Text = TableManager.GetString(m_bViewCurRanking ? SeeYesterday : SeeToday);
        // The reply itself is ignored, since the rows are read from the data manager once it has
        // arrived.
        if (Chosen == ETabButton.Absolute) Load(m_NetManager.RequestAbsRankingList(), _ => AbsoluteList());
        else if (Chosen == ETabButton.Altar)
            Load(m_NetManager.RequestRankingList(RANKING_TYPE_ALTAR, true, MaxRows), reply => AltarList(reply.data));
        else
        {
            var request = m_NetManager.RequestRankingList(RANKING_TYPE_DAILY, m_bViewCurRanking, MaxRows);
            Load(request, static reply => DailyList(reply.data));
        }
    }

    /// <summary>
    /// Entries have no grade here, so the rows show faces.
    /// </summary>
    static RankingList DailyList(ResRankingList list) => new(new(list.ranking, list.point),
        list.rank_list.Select(static vo =>
            (new CUserAccount(vo, RANKING_TYPE_DAILY), new RankingEntry((int)vo.ranking, vo.point))));

    RankingList AltarList(ResRankingList list) => new(
        new(Account.nAltarRanking, Account.nAltarPoint, Account.eAltarGrade),
        list.rank_list.Select((vo, index) =>
        {
            var user = new CUserAccount(vo, RANKING_TYPE_ALTAR);
            // The index starts at 0, so a count of 3 marks the first three rows. This must precede
            // the entry, which copies the grade.
            if (index < list.altar_grandmaster_count) user.SetGrandMaster();
            return (user, new RankingEntry(user.nAltarRanking, user.nAltarPoint, user.eAltarGrade));
        }));

    /// <summary>
    /// Only the order counts here, so the score is null and its label stays blank.
    /// </summary>
    RankingList AbsoluteList() => new(new(Account.nAbsoluteRank, null),
        m_DataManager.GetAbsoluteRankingList()
            .Select(static user => (user, new RankingEntry(user.nAbsoluteRank, null, user.eAltarGrade))));

    void OnClickRankTab()
    {
        // A tap on a tab leads back to today's list, even if yesterday's was open.
        m_bViewCurRanking = true;
        RequestList();
    }

    void OnClickViewRanking()
    {
        m_bViewCurRanking = !m_bViewCurRanking;
        RequestList();
    }
}
