using Game;

namespace Server;

/// <summary>A player's season in the Croud Castle. A season lasts a week.</summary>
[Stored("castle")]
sealed class Castle
{
    /// <summary>The power that a rival needs for each room that it wins in a season.</summary>
    const double PowerPerRoom = 330;

    /// <summary>A rival's result varies at random by up to this many rooms, up or down.</summary>
    const double RandomRooms = 1.5;

    static readonly DateTime firstSeason = new(2026, 1, 5);

    /// <summary>The season of these numbers, the most rooms won in one run, and the runs that have ended.</summary>
    public int Season, BestRooms, Runs;

    /// <summary>The player's rank in the season before; 0 for a player who was not ranked.</summary>
    public int LastSeasonsPlace;

    /// <summary>The current run; null if there is none.</summary>
    public CastleRun? Run;

    public static int SeasonOf(Player player) => SeasonOf(player.Today);

    public static int SeasonOf(DateTime day) => (int)Math.Floor((day - firstSeason).TotalDays / 7) + 1;

    static DateTime LastDayOf(int season) => firstSeason.AddDays(7 * season - 1);

    public static int AllRooms => SystemValues.CroudRooms + SystemValues.CroudBossRooms;

    /// <summary>The strength of the rival's team in a room, counted from 0.</summary>
    static int KeeperPower(int room) => SystemValues.CroudFirstRoomStrength + SystemValues.CroudStrengthPerRoom * room;

    /// <summary>The rivals who defend the rooms before the bosses, each stronger than the one before.</summary>
    public static List<Rival> Keepers(Rivals rivals) =>
        [.. Enumerable.Range(1, SystemValues.CroudRooms)
            .Select(room => rivals.Settled[^(room * Rivals.SettledCount / SystemValues.CroudRooms)])];

    /// <summary>The four monsters with which a rival defends a room, without reserves; others each season.</summary>
    /// <param name="room">The number of the room, from 0.</param>
    public static List<AccountInventoryRorazVO> TeamOf(Rival keeper, int room, int season) =>
        keeper.Team(KeeperPower(room), variant: season);

    /// <summary>Ends a run of an earlier season, if there is one. Returns its rooms and the coins for them.</summary>
    public static (int Rooms, int Coins) EndOldRun(Player player)
    {
        var castle = player.Edit<Castle>();
        if (castle.Run is not { Rooms: var rooms } || castle.Season == SeasonOf(player)) return default;
        return (rooms, castle.EndRun(player));
    }

    /// <summary>Returns the player's castle for changing, and starts the new season if there is one.</summary>
    public static Castle Of(Player player)
    {
        var castle = player.Edit<Castle>();
        int season = SeasonOf(player);
        if (castle.Season != season) castle.EndRun(player);
        castle.EnterSeason(season);
        return castle;
    }

    void EnterSeason(int season)
    {
        if (Season == season) return;
        Season = season;
        BestRooms = 0;
        Runs = 0;
    }

    /// <summary>Ranks players by their best run of a season. Rivals start it with half of their final rooms.</summary>
    public static Ranking Ranking(Player viewer, int season)
    {
        viewer = viewer.AtEndOf(LastDayOf(season));
        var rivals = viewer.Rivals;
        double progress = (1 + rivals.ElapsedFraction(firstSeason.AddDays(7 * (season - 1)), 7)) / 2;
        return new(viewer, rival => (long)(FinalRooms(rival) * progress),
            player => player.ResultOf(Board.Castle, LastDayOf(season)) ?? player.RoomsIn(season));

        double FinalRooms(Rival rival)
        {
            double random = 2 * rivals.Chance(Purpose.Castle, rival.Number, season) - 1;
            return Math.Min(AllRooms, rival.Power / PowerPerRoom + RandomRooms * random);
        }
    }

    /// <summary>True if a shop is open. Two only sell at certain times: between two rooms, and after a run.</summary>
    public bool Sells(ECroudShop shop) => shop switch
    {
        ECroudShop.Battle => Run is { Rooms: > 0, IsInterrupted: false },
        ECroudShop.BattleEnd => Run == null && Runs > 0,
        _ => true,
    };

    /// <summary>The most rooms won in a run of the season, including the current one.</summary>
    public int RoomsIn(int season)
    {
        int rooms = season == Season ? BestRooms : 0;
        if (Run is { } run && (season == Season || season == run.FindLastSeason())) rooms = Math.Max(rooms, run.Rooms);
        return rooms;
    }

    /// <summary>The latest season for which rooms count: that of the current run if it goes on in a new one.</summary>
    public int LatestSeason => Math.Max(Season, Run?.FindLastSeason() ?? 0);

    /// <summary>The player's rank in the season; 0 for a player who has won no room.</summary>
    public int RankOf(Player player) => Ranking(player, Season).Mine.Rank;

    /// <summary>
    /// Mails the reward for the season that has just ended, including the rooms of an open run. That run can still be
    /// played to its end.
    /// </summary>
    public static void EndSeason(Player player)
    {
        int season = SeasonOf(player) - 1;
        var castle = player.Edit<Castle>();
        Result.Save(player, Board.Castle, LastDayOf(season), castle.RoomsIn(season));
        castle.LastSeasonsPlace = Ranking(player, season).Mine.Rank;
        Server.Ranking.MailPrize(player, AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_CROWD_RANK,
            SystemValues.CroudRankRewards, castle.LastSeasonsPlace);
    }

    /// <summary>
    /// Returns the owner of the castle in a season: the winner of the season before. The first call decides it for
    /// everybody.
    /// </summary>
    public static IPerson OwnerIn(Player viewer, int season)
    {
        long known = viewer.World.ReadOrBlank<CastleOwners>(0).Players.GetValueOrDefault(season);
        if (viewer.Find(known) is { } owner) return owner;
        var winner = Ranking(viewer, season - 1).Winner;
        viewer.World.Edit<CastleOwners>(0).Players[season] = winner.Sid;
        return winner;
    }

    /// <summary>Removes owners of future seasons that were recorded while the clock was ahead.</summary>
    public static void RemoveFutureOwners(Player player)
    {
        var players = player.World.Edit<CastleOwners>(0).Players;
        var future = players.Keys.Where(season => season > SeasonOf(player)).ToList();
        foreach (int season in future) players.Remove(season);
    }

    /// <summary>The sids of the castle's owners, by season.</summary>
    [Stored("castellans")]
    sealed class CastleOwners
    {
        public Dictionary<int, long> Players = [];
    }

    /// <summary>Cancels a run that was left in its first room, and refunds its price.</summary>
    public void Refund(Player player)
    {
        Run = null;
        player.Add(Player.GoodsKey(CroudRun.EntryGoods), SystemValues.CroudEntryPrice);
    }

    /// <summary>
    /// Ends the run and returns the castle coins for it. Its rooms count however it ends. Each room pays once a day,
    /// namely on the day when the last one was won. If that was in a new season, the run counts for that one too.
    /// </summary>
    public int EndRun(Player player)
    {
        if (Run is not { Rooms: var rooms, Won: var won }) return 0;
        player.CloseBattle(EBattleType.CroudCastle);
        var day = player.At(won == default ? player.Now : won).EditDaily<CastleDay>();
        int coins = 0;
        while (day.PaidRooms < rooms)
        {
            day.PaidRooms++;
            bool isBossRoom = day.PaidRooms > SystemValues.CroudRooms;
            coins += isBossRoom ? SystemValues.CroudBossCoins : SystemValues.CroudRoomCoins;
        }
        player.Add(AccountGoodsVO.GOODS_TYPE_CROWD_COIN, coins);
        int season = SeasonOf(player);
        if (Run.FindLastSeason() == season) EnterSeason(season);
        Run = null;
        Runs++;
        BestRooms = Math.Max(BestRooms, rooms);
        var record = player.Edit<Record>();
        record.crowd_max_count = Math.Max(record.crowd_max_count, rooms);
        return coins;
    }
}

sealed class CastleRun
{
    /// <summary>The number of rooms won.</summary>
    public int Rooms;

    /// <summary>When the last room was won.</summary>
    public DateTime Won;

    public int SecondsUsed, Interruptions;
    public bool IsInterrupted;

    /// <summary>True if the team was revived: possible once, and again after the run was interrupted.</summary>
    public bool WasRevived;

    /// <summary>Returns the season in which the last room was won; 0 if none was.</summary>
    public int FindLastSeason() => Won == default ? 0 : Castle.SeasonOf(Player.DayOf(Won));
}

[Stored("castle-day")]
sealed class CastleDay : Daily
{
    public int PaidRooms;
}
