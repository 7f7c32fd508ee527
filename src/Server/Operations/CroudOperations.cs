using Game;

namespace Server.Operations;

/// <summary>The croud castle as the lobby shows it.</summary>
static class CroudOperations
{
    /// <summary>The list of castellans begins some seasons before the world, and keeps the latest.</summary>
    const int EarlierCastellans = 2, MostCastellans = 12;

    /// <summary>It is asked for in the lobby, so a run that is still open has been left: it waits if it has won a room.</summary>
    public static ResCrowdGetInfo Info(Player player, ReqCrowdGetInfo request)
    {
        bool isUndone = player.Read<Castle>().Run is { Rooms: 0 };
        if (isUndone) player.Own<Castle>().Refund(player); // before a new season would end the run
        var (paidRooms, paidCoins) = Castle.EndOldRun(player);
        var castle = Castle.Of(player);
        if (castle.Run is { IsInterrupted: false } left)
        {
            left.IsInterrupted = true;
            left.Interruptions++;
        }

        int first = Math.Clamp(Castle.SeasonOf(player.World.Glance<Calendar>(0).FirstDay) - EarlierCastellans,
            castle.Season - MostCastellans + 1, castle.Season);
        return new()
        {
            is_undone = isUndone,
            paid_rooms = paidRooms,
            paid_coins = paidCoins,
            season_id = castle.Season,
            account_sid = player.Sid,
            crowd_ranking = castle.Place(player),
            crowd_maxPoint = castle.RoomsIn(castle.Season),
            crowd_gameCount = castle.Runs,
            backWeek_maxCount = castle.LastSeasonsPlace,
            crowd_point = castle.Run?.Rooms ?? 0,
            lost_second = castle.Run?.SecondsUsed ?? 0,
            saveCount = castle.Run?.Interruptions ?? 0,
            roraz_list = Deck(player),
            topRankerigras_list = Deck(Castle.Castellan(player, castle.Season)),
            rankList = [.. Enumerable.Range(first, castle.Season - first + 1).Select(season =>
                Row(new(1, Castle.Castellan(player, season), 0), season))],
        };
    }

    /// <summary>The client meets them from the last place up to the first.</summary>
    public static ResCrowdMatchList Keepers(Player player, ReqCrowdMatchList request)
    {
        int season = Castle.SeasonOf(player);
        var before = Castle.Ranking(player, season - 1);
        return new()
        {
            account_sid = player.Sid,
            match_list = [.. Enumerable.Reverse(Castle.Keepers(player.Rivals)).Select((keeper, above) => new AccountCrowdMatchVO
            {
                sid = keeper.Sid,
                season_id = season,
                account_name = keeper.Name,
                account_level = keeper.Level,
                ranking = above + 1,
                crowd_gamePoint = before.Of(keeper).Figure,
            })],
        };
    }

    public static ResCrowdNowRankingList Ranking(Player player, ReqCrowdNowRankingList request) =>
        new() { rank_list = [.. Castle.Ranking(player, Castle.SeasonOf(player)).Top.Select(row => Row(row, Castle.SeasonOf(player)))] };

    public static ResCrowdNowPlayerInfo Ranker(Player player, ReqCrowdNowPlayerInfo request) =>
        DeckOf<ResCrowdNowPlayerInfo>(player, request.target_sid);

    public static ResCrowdRankerInfo Castellan(Player player, ReqCrowdRankerInfo request) =>
        DeckOf<ResCrowdRankerInfo>(player, request.target_sid);

    static T DeckOf<T>(Player player, long sid) where T : ResCrowdRankerInfo, new() =>
        new() { account_sid = sid, roraz_list = Deck(player.Find(sid) ?? throw new Refusal(eResult.NotExist)) };

    static AccountCrowdRankVO Row(Ranking.Row row, int season) => new()
    {
        account_sid = row.Person.Sid,
        season_id = season,
        account_name = row.Person.Name,
        account_level = row.Person.Level,
        avatar_key = row.Person.Avatar,
        ranking = row.Place,
        crowd_gamepoint = row.Figure,
    };

    /// <summary>Everybody has one such deck, which goes by their own number.</summary>
    static AccountCrowdDeckRorazVO Deck(IPerson owner)
    {
        List<AccountInventoryRorazVO?> team = owner is Player player
            ? [.. player.Glance<Decks>().Castle.Select(sid => player.Glance<Monsters>().List.Find(monster => monster.sid == sid))]
            : [.. ((Rival)owner).Team(owner.Power, Decks.CastleSize)];
        AccountInventoryRorazVO At(int place) => team.ElementAtOrDefault(place) ?? new();
        return new()
        {
            sid = owner.Sid, account_sid = owner.Sid,
            voRoraz1 = At(0), voRoraz2 = At(1), voRoraz3 = At(2), voRoraz4 = At(3), voRoraz5 = At(4),
            voRoraz6 = At(5), voRoraz7 = At(6), voRoraz8 = At(7), voRoraz9 = At(8), voRoraz10 = At(9),
        };
    }
}
