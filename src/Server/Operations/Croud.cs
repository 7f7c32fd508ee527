using Game;

namespace Server.Operations;

/// <summary>The croud castle as the lobby shows it.</summary>
static class CroudOperations
{
    const int PastMasters = 3;

    /// <summary>It is asked for in the lobby, so a run that is still open has been left: it waits if it has won a room.</summary>
    public static ResCrowdGetInfo Info(Player player, ReqCrowdGetInfo request)
    {
        var castle = Castle.Of(player);
        if (castle.Run is { Rooms: 0 }) castle.EndRun(player);
        if (castle.Run is { IsInterrupted: false } left) (left.IsInterrupted, left.Interruptions) = (true, left.Interruptions + 1);

        var masters = Rivals.All(player);
        Player MasterOf(int season) => masters[Math.Abs(season) % masters.Count];
        var master = MasterOf(castle.Season - 1);
        return new()
        {
            season_id = castle.Season,
            account_sid = player.Sid,
            crowd_ranking = castle.Place(player),
            crowd_maxPoint = castle.BestRooms,
            crowd_gameCount = castle.Runs,
            backWeek_maxCount = castle.LastSeasonsPlace,
            crowd_point = castle.Run?.Rooms ?? 0,
            lost_second = castle.Run?.SecondsUsed ?? 0,
            saveCount = castle.Run?.Interruptions ?? 0,
            roraz_list = Deck(player, player.Read<Decks>().Castle),
            topRankerigras_list = Deck(master, [.. master.Glance<Monsters>().List.Select(monster => monster.sid)]),
            rankList = [.. Enumerable.Range(castle.Season - PastMasters, PastMasters).Select(past => Row(MasterOf(past), past))],
        };
    }

    /// <summary>The client meets them from the last place up to the first.</summary>
    public static ResCrowdMatchList Keepers(Player player, ReqCrowdMatchList request) => new()
    {
        account_sid = player.Sid,
        match_list = [.. Enumerable.Reverse(Castle.Keepers(player)).Select((keeper, above) => new AccountCrowdMatchVO
        {
            sid = keeper.Sid,
            season_id = Castle.SeasonOf(player),
            account_name = keeper.Card.CalledName,
            account_level = keeper.Card.Level,
            ranking = above + 1,
            crowd_gamePoint = Castle.RoomsOfComputer(keeper),
        })],
    };

    static AccountCrowdRankVO Row(Player master, int season) => new()
    {
        account_sid = master.Sid,
        season_id = season,
        account_name = master.Card.CalledName,
        account_level = master.Card.Level,
        avatar_key = master.Card.Avatar,
        ranking = 1,
    };

    /// <summary>An account has one such deck, which goes by the account's own number.</summary>
    static AccountCrowdDeckRorazVO Deck(Player owner, long[] sids)
    {
        var monsters = owner.Glance<Monsters>().List;
        AccountInventoryRorazVO At(int place) => monsters.Find(monster => monster.sid == sids.ElementAtOrDefault(place)) ?? new();
        return new()
        {
            sid = owner.Sid, account_sid = owner.Sid,
            voRoraz1 = At(0), voRoraz2 = At(1), voRoraz3 = At(2), voRoraz4 = At(3), voRoraz5 = At(4),
            voRoraz6 = At(5), voRoraz7 = At(6), voRoraz8 = At(7), voRoraz9 = At(8), voRoraz10 = At(9),
        };
    }
}
