using Game;

namespace Server.Operations;

/// <summary>The Croud Castle as the lobby shows it: the state of a run, opponents and rankings.</summary>
static class CroudOperations
{
    /// <summary>How many seasons older than the world the list of owners is, and its maximum length.</summary>
    const int EarlierOwners = 2, MaxOwners = 12;

    /// <summary>
    /// Returns the state of the castle. The client requests this in the lobby, so an open run was left: it can be
    /// resumed if a room was won, otherwise it is refunded.
    /// </summary>
    public static ResCrowdGetInfo Info(Player player, ReqCrowdGetInfo request)
    {
        bool isCancelled = player.Read<Castle>().Run is { Rooms: 0 };
        // before EndOldRun, which would end the run without a refund
        if (isCancelled) player.Edit<Castle>().Refund(player);
        var (paidRooms, paidCoins) = Castle.EndOldRun(player);
        var castle = Castle.Of(player);
        if (castle.Run is { IsInterrupted: false } run)
        {
            run.IsInterrupted = true;
            run.Interruptions++;
        }

        int first = Math.Clamp(Castle.SeasonOf(player.World.ReadOrBlank<Calendar>(0).FirstDay) - EarlierOwners,
            castle.Season - MaxOwners + 1, castle.Season);
        return new()
        {
            is_undone = isCancelled,
            paid_rooms = paidRooms,
            paid_coins = paidCoins,
            season_id = castle.Season,
            account_sid = player.Sid,
            crowd_ranking = castle.RankOf(player),
            crowd_maxPoint = castle.RoomsIn(castle.Season),
            crowd_gameCount = castle.Runs,
            backWeek_maxCount = castle.LastSeasonsPlace,
            crowd_point = castle.Run?.Rooms ?? 0,
            lost_second = castle.Run?.SecondsUsed ?? 0,
            saveCount = castle.Run?.Interruptions ?? 0,
            roraz_list = DescribeDeck(player),
            topRankerigras_list = DescribeDeck(Castle.OwnerIn(player, castle.Season)),
            rankList = [.. Enumerable.Range(first, castle.Season - first + 1).Select(season =>
                DescribeRow(new(1, Castle.OwnerIn(player, season), 0), season))],
        };
    }

    /// <summary>Returns the rivals in the rooms, the strongest first. The player meets the weakest first.</summary>
    public static ResCrowdMatchList Keepers(Player player, ReqCrowdMatchList request)
    {
        int season = Castle.SeasonOf(player);
        var lastSeason = Castle.Ranking(player, season - 1);
        return new()
        {
            account_sid = player.Sid,
            match_list =
            [
                .. Enumerable.Reverse(Castle.Keepers(player.Rivals)).Select((keeper, index) => new AccountCrowdMatchVO
                {
                    sid = keeper.Sid,
                    season_id = season,
                    account_name = keeper.Name,
                    account_level = keeper.Level,
                    ranking = index + 1,
                    crowd_gamePoint = lastSeason.RowOf(keeper).Figure,
                }),
            ],
        };
    }

    public static ResCrowdNowRankingList Ranking(Player player, ReqCrowdNowRankingList request)
    {
        int season = Castle.SeasonOf(player);
        return new() { rank_list = [.. Castle.Ranking(player, season).Top.Select(row => DescribeRow(row, season))] };
    }

    public static ResCrowdNowPlayerInfo RankedDeck(Player player, ReqCrowdNowPlayerInfo request) =>
        DeckOf<ResCrowdNowPlayerInfo>(player, request.target_sid);

    public static ResCrowdRankerInfo OwnersDeck(Player player, ReqCrowdRankerInfo request) =>
        DeckOf<ResCrowdRankerInfo>(player, request.target_sid);

    static T DeckOf<T>(Player player, long sid) where T : ResCrowdRankerInfo, new() =>
        new()
        {
            account_sid = sid,
            roraz_list = DescribeDeck(player.Find(sid) ?? throw new RefusedException(eResult.NotExist)),
        };

    static AccountCrowdRankVO DescribeRow(Ranking.Row row, int season) => new()
    {
        account_sid = row.Person.Sid,
        season_id = season,
        account_name = row.Person.Name,
        account_level = row.Person.Level,
        avatar_key = row.Person.Avatar,
        ranking = row.Rank,
        crowd_gamepoint = row.Figure,
    };

    /// <summary>The castle deck of a player or rival. Everybody has only one, so it has its owner's sid.</summary>
    static AccountCrowdDeckRorazVO DescribeDeck(IPerson owner)
    {
        List<AccountInventoryRorazVO?> team = owner is Player player
            ? [.. player.ReadOrBlank<Decks>().Castle
                .Select(sid => player.ReadOrBlank<Monsters>().List.Find(monster => monster.sid == sid))]
            : [.. ((Rival)owner).Team(owner.Power, Decks.CastleSize)];
        AccountInventoryRorazVO At(int slot) => team.ElementAtOrDefault(slot) ?? new();
        return new()
        {
            sid = owner.Sid, account_sid = owner.Sid,
            voRoraz1 = At(0), voRoraz2 = At(1), voRoraz3 = At(2), voRoraz4 = At(3), voRoraz5 = At(4),
            voRoraz6 = At(5), voRoraz7 = At(6), voRoraz8 = At(7), voRoraz9 = At(8), voRoraz10 = At(9),
        };
    }
}
