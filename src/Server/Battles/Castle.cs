using Game;

namespace Server;

/// <summary>A player's season in the croud castle. A season lasts a week.</summary>
[Stored("castle")]
sealed class Castle
{
    /// <summary>A rival wins a room for so many points, give or take some rooms by the week.</summary>
    const double PointsPerRoom = 330, Luck = 1.5;

    static readonly DateTime firstSeason = new(2026, 1, 5);

    public int Season, BestRooms, Runs, LastSeasonsPlace;

    /// <summary>The run that has not ended yet.</summary>
    public CastleRun? Run;

    public static int SeasonOf(Player player) => SeasonOf(player.Today);

    public static int SeasonOf(DateTime day) => (int)Math.Floor((day - firstSeason).TotalDays / 7) + 1;

    static DateTime LastDayOf(int season) => firstSeason.AddDays(7 * season - 1);

    public static int AllRooms => SystemValues.CroudRooms + SystemValues.CroudBossRooms;

    static int PointsOfRoom(int room) => SystemValues.CroudFirstKeeper + SystemValues.CroudKeeperStep * room;

    /// <summary>Who waits in the rooms before the bosses, from the first on: ever better rivals.</summary>
    public static List<Rival> Keepers(Rivals rivals) =>
        [.. Enumerable.Range(1, SystemValues.CroudRooms)
            .Select(room => rivals.Settled[^(room * Rivals.SettledCount / SystemValues.CroudRooms)])];

    /// <summary>
    /// The team with which a keeper waits in a room: without reserves, and of other creatures each season.
    /// </summary>
    /// <param name="room">From 0.</param>
    public static List<AccountInventoryRorazVO> TeamOf(Rival keeper, int room, int season) =>
        keeper.Team(PointsOfRoom(room), variant: season);

    /// <summary>Ends a run that has outlasted its season. Tells its rooms, and the coins for them.</summary>
    public static (int Rooms, int Coins) EndOldRun(Player player)
    {
        var castle = player.Own<Castle>();
        if (castle.Run is not { Rooms: var rooms } || castle.Season == SeasonOf(player)) return default;
        return (rooms, castle.EndRun(player));
    }

    /// <summary>The player's castle, with a new season begun if it is time.</summary>
    public static Castle Of(Player player)
    {
        var castle = player.Own<Castle>();
        int season = SeasonOf(player);
        if (castle.Season == season) return castle;
        castle.EndRun(player);
        castle.Season = season;
        castle.BestRooms = 0;
        castle.Runs = 0;
        return castle;
    }

    /// <summary>
    /// Ranks players by their best run of a season. Rivals begin it with half of the rooms that they will win.
    /// </summary>
    public static Ranking Ranking(Player viewer, int season)
    {
        var rivals = viewer.Rivals;
        double done = (1 + rivals.Passed(firstSeason.AddDays(7 * (season - 1)), 7)) / 2;
        return new(viewer, rival => (long)(Aim(rival) * done),
            player => player.ResultOf(Board.Castle, LastDayOf(season)) ?? player.RoomsIn(season));

        double Aim(Rival rival) =>
            Math.Min(AllRooms, rival.Power / PointsPerRoom + Luck * (2 * rivals.Chance(Purpose.Castle, rival.Number, season) - 1));
    }

    /// <summary>Two of its shops open only between the rooms, and after a run.</summary>
    public bool Sells(ECroudShop shop) => shop switch
    {
        ECroudShop.Battle => Run is { Rooms: > 0, IsInterrupted: false },
        ECroudShop.BattleEnd => Run == null && Runs > 0,
        _ => true,
    };

    public int RoomsIn(int season) => season == Season ? Math.Max(BestRooms, Run?.Rooms ?? 0) : 0;

    /// <summary>The player's place in the season's ranking; 0 for who has won no room.</summary>
    public int Place(Player player) => Ranking(player, Season).Mine.Place;

    /// <summary>Pays for the week that has just ended, with the rooms of an open run. That run may be fought to its end.</summary>
    public static void EndSeason(Player player)
    {
        int season = SeasonOf(player) - 1;
        var castle = player.Own<Castle>();
        Result.Keep(player, Board.Castle, LastDayOf(season), castle.RoomsIn(season));
        castle.LastSeasonsPlace = Ranking(player, season).Mine.Place;
        Server.Ranking.Pay(player, AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_CROWD_RANK, SystemValues.CroudRankRewards,
            castle.LastSeasonsPlace);
    }

    /// <summary>The castle belongs to who won the season before. Whoever asks first settles it for all.</summary>
    public static IPerson Castellan(Player viewer, int season)
    {
        if (viewer.Find(viewer.World.Glance<Castellans>(0).Players.GetValueOrDefault(season)) is { } known) return known;
        var winner = Ranking(viewer, season - 1).Winner;
        viewer.World.Edit<Castellans>(0).Players[season] = winner.Sid;
        return winner;
    }

    /// <summary>Leaves open whose the castle will be in seasons that only a clock has begun that was ahead.</summary>
    public static void ForgetAhead(Player player)
    {
        var players = player.World.Edit<Castellans>(0).Players;
        foreach (int ahead in players.Keys.Where(season => season > SeasonOf(player)).ToList()) players.Remove(ahead);
    }

    /// <summary>Whose the castle was in each season.</summary>
    [Stored("castellans")]
    sealed class Castellans
    {
        public Dictionary<int, long> Players = [];
    }

    /// <summary>A run that was broken off in its first room has not taken place, and costs nothing.</summary>
    public void Refund(Player player)
    {
        Run = null;
        player.Add(Player.Counter(CroudRun.EntryGoods), SystemValues.CroudEntryPrice);
    }

    /// <summary>
    /// However a run ends, its rooms count. Each pays once a day, by the day on which the last of them was won: tells how
    /// many castle coins that were.
    /// </summary>
    public int EndRun(Player player)
    {
        if (Run is not { Rooms: var rooms, Won: var won }) return 0;
        player.CloseBattle(EBattleType.CroudCastle);
        var day = player.At(won == default ? player.Now : won).Daily<CastleDay>();
        int coins = 0;
        while (day.PaidRooms < rooms)
            coins += ++day.PaidRooms > SystemValues.CroudRooms ? SystemValues.CroudBossCoins : SystemValues.CroudRoomCoins;
        player.Add(AccountGoodsVO.GOODS_TYPE_CROWD_COIN, coins);
        Run = null;
        Runs++;
        BestRooms = Math.Max(BestRooms, rooms);
        var record = player.Own<Record>();
        record.crowd_max_count = Math.Max(record.crowd_max_count, rooms);
        return coins;
    }
}

sealed class CastleRun
{
    /// <summary>How many are won.</summary>
    public int Rooms;

    /// <summary>When the last of them was.</summary>
    public DateTime Won;

    public int SecondsUsed, Interruptions;
    public bool IsInterrupted;

    /// <summary>A team is revived once, and once more whenever its run is taken up again.</summary>
    public bool WasRevived;
}

[Stored("castle-day")]
sealed class CastleDay : Daily
{
    public int PaidRooms;
}
