/*
 * Defines the requests for a ranking and for the deck of a ranked player, ties each to its reply
 * type and address, and sends them through NetManager. The sent request is returned, so a page can
 * wait for it, while NetRanking handles the list replies as well.
 */
namespace Game;

public class ReqRankingList() : ReqBase<CResRankingList>("account/ranking_list.do")
{
    public const int RANKING_TYPE_DAILY = 10, RANKING_TYPE_ALTAR = 20;

    public int ranking_type, list_count;
    public bool is_today;
}

public class ResRankingList : ResBase
{
    /// <summary>
    /// Starts empty, so a reply without rows can still be enumerated.
    /// </summary>
    public List<RankingVO> rank_list = [];
    public int ranking, point;
    /// <summary>
    /// How many of the top altar ranks count as grandmaster.
    /// </summary>
    public long altar_grandmaster_count;
}

public class CResRankingList : ResponseEvent<ReqRankingList, ResRankingList>;

public class ReqRankingDeck() : ReqBase<CResRankingDeck>("account/ranking_deck.do", "g")
{
    public int ranking_type;
    public long target_account_sid;
}

public class ResRankingDeck : ResBase
{
    public AccountDeckRorazVO? deck_vo;
}

public class CResRankingDeck : ResponseEvent<ReqRankingDeck, ResRankingDeck>;

public partial class NetManager
{
    public ReqRankingList RequestRankingList(int rankType, bool today, int reqCount) =>
        Send(new ReqRankingList { ranking_type = rankType, list_count = reqCount, is_today = today });

    public ReqRankingDeck RequestRankingSlotDeck(int rankType, long sid) =>
        Send(new ReqRankingDeck { ranking_type = rankType, target_account_sid = sid });
}
