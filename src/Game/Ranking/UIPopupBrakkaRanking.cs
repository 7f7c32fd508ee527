/*
 * Shows four rankings in one page, where the chosen tab decides everything: the request, the rule
 * text, the season and the rewards. RankingPage calls RequestList when the page is shown, and asks
 * for the rule and season once the reply is there. The order of ELandRanking has to match the
 * tabs, the rule texts and the numbers that the request sends.
 */
using Engine;

namespace Game;

/// <summary>The four rankings of the territory.</summary>
public class UIPopupBrakkaRanking : RankingPage
{
    [Text(Count = 4)] const int FirstRule = 106013;

    [Linked] Choice m_Tabs = null!;

    ELandRanking Chosen => (ELandRanking)m_Tabs.Chosen;

    public override void Show(bool show)
    {
        // Set before the base call, which requests the list of the chosen tab.
        if (show) m_Tabs.Chosen = 0;
        base.Show(show);
    }

    /// <summary>
    /// The third tab, with index 2, gets text 106015.
    /// </summary>
    protected override int Rule => FirstRule + m_Tabs.Chosen;

    protected override ESeason? Season => Chosen.Season();

    protected override IEnumerable<RankReward> Rewards => RankReward.Of(Chosen.Rewards());

    /// <summary>
    /// The player's own entry comes from the reply, but the rows come from the data manager, so
    /// they are read only after the reply has arrived.
    /// </summary>
    protected override void RequestList() => Load(m_NetManager.RequestKingMyRanking(m_Tabs.Chosen), reply => new(
        new(reply.data.kingMyRanking.ranking, reply.data.kingMyRanking.game_point),
        m_DataManager.GetBrakkaRankingList()
            .Select(static user => (user, new RankingEntry(user.nBrakkaKingRank, user.nBrakkaRankGamePoint)))));
}

/// <summary>The territory's rankings: by number of areas, today's tax, all tax, and all harvested Kolva.</summary>
public enum ELandRanking { BrakkaKing, DailyCoin, TotalCoin, TotalKolva }

public static class LandRankings
{
    public static ESeason Season(this ELandRanking list) =>
        list == ELandRanking.DailyCoin ? ESeason.Day : ESeason.Week;

    /// <summary>
    /// BrakkaKing takes the default arm.
    /// </summary>
    public static SystemValue[] Rewards(this ELandRanking list) => list switch
    {
        ELandRanking.DailyCoin => SystemValues.DailyCoinRankRewards,
        ELandRanking.TotalCoin => SystemValues.TotalCoinRankRewards,
        ELandRanking.TotalKolva => SystemValues.TotalKolvaRankRewards,
        _ => SystemValues.KingRankRewards,
    };
}
