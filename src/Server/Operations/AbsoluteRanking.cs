using Game;

namespace Server.Operations;

/// <summary>The ranking in which a won challenge takes the loser's place.</summary>
static class AbsoluteRanking
{
    const int MostPlaces = 100, WidestReach = 5, RoundsToWin = 2;

    [Stored("absolute-ranking")]
    sealed class Places
    {
        /// <summary>Accounts, the best first.</summary>
        public List<long> List = [];
    }

    /// <summary>It begins with the computer's players in the order of their altar points.</summary>
    static List<long> List(Player player) => player.World.Glance<Places>(0).List is { Count: > 0 } places ? places
        : [.. Rivals.All(player).Take(MostPlaces).Select(rival => rival.Sid)];

    /// <summary>0 for who is not ranked.</summary>
    public static int PlaceOf(Player player) => List(player).IndexOf(player.Sid) + 1;

    public static ResAbsRankList Ranking(Player player, ReqAbsRankList request) => new()
    {
        my_ranking = PlaceOf(player),
        grandmaster_point = Altar.GrandmasterPoint,
        rank_list = [.. List(player).Select(player.Other).Select((other, above) => new AccountAbsRankVO
        {
            account_sid = other.Sid,
            rank = above + 1,
            account_name = other.Card.CalledName,
            avatar_key = other.Card.Avatar,
            account_level = other.Card.Level,
            point = other.AltarPoint,
        })],
    };

    /// <summary>Up to place 10 one may challenge the next place, up to 20 two, and so on to five. Who is not ranked reaches the last five.</summary>
    public static ResAbsRankBattleStart Start(Player player, ReqAbsRankBattleStart request)
    {
        Refusal.If(!player.Card.HasName || player.Count(AccountGoodsVO.GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT) < SystemValues.WinsForRankingBattles);
        int mine = PlaceOf(player), theirs = PlaceOf(player.Known(request.target_account_sid));
        var (from, reach) = mine == 0 ? (List(player).Count + 1, WidestReach) : (mine, Math.Min((mine + 9) / 10, WidestReach));
        Refusal.If(theirs == 0 || theirs >= from || theirs < from - reach);
        player.NeedDeck(ERorazDeckType.Altar);
        player.BeginBattle(EBattleType.RankBattle, request.target_account_sid);
        return new();
    }

    /// <summary>The winner takes the place that the loser has by now, if that is a better one. Those between move down.</summary>
    [Report]
    public static ResAbsRankBattleFinish Finish(Player player, ReqAbsRankBattleFinish request)
    {
        player.EndBattle(EBattleType.RankBattle, request.target_account_sid, request.win ? RoundsToWin : 0);
        player.DeckThatFought(request.deck_sid, ERorazDeckType.Altar);
        int mine = PlaceOf(player), theirs = PlaceOf(player.Other(request.target_account_sid));
        if (request.win && theirs != 0 && (mine == 0 || theirs < mine))
        {
            var places = List(player).FindAll(sid => sid != player.Sid);
            places.Insert(theirs - 1, player.Sid);
            player.World.Edit<Places>(0).List = [.. places.Take(MostPlaces)];
        }
        return new() { my_ranking = PlaceOf(player) };
    }
}
