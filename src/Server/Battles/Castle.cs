using Game;

namespace Server;

/// <summary>A player's season in the croud castle. A season lasts a week.</summary>
[Stored("castle")]
sealed class Castle
{
    const int RoomCoins = 5, BossCoins = 10, PointsPerRoom = 200;
    static readonly DateTime firstSeason = new(2026, 1, 5);

    public int Season, BestRooms, Runs, LastSeasonsPlace;

    /// <summary>The run that has not ended yet.</summary>
    public CastleRun? Run;

    public static int SeasonOf(Player player) => (player.Today - firstSeason).Days / 7 + 1;

    public static int AllRooms => SystemValues.CroudRooms + SystemValues.CroudBossRooms;

    /// <summary>Who waits in the rooms before the bosses, from the first on: the computer's players, evenly from the weakest to the best.</summary>
    public static List<Player> Keepers(Player player)
    {
        var rivals = Rivals.All(player);
        int rooms = SystemValues.CroudRooms;
        return [.. Enumerable.Range(0, rooms).Select(room => rivals[(rivals.Count - 1) * (rooms - 1 - room) / Math.Max(1, rooms - 1)])];
    }

    /// <summary>The player's castle, with a new season begun if it is time.</summary>
    public static Castle Of(Player player)
    {
        var castle = player.Own<Castle>();
        int season = SeasonOf(player);
        if (castle.Season == season) return castle;
        castle.EndRun(player);
        castle.LastSeasonsPlace = castle.Season == season - 1 ? castle.Place(player) : 0;
        (castle.Season, castle.BestRooms, castle.Runs) = (season, 0, 0);
        return castle;
    }

    public static int RoomsOfComputer(Player rival) => Math.Clamp(rival.AltarPoint / PointsPerRoom - 1, 0, AllRooms);

    /// <summary>By the best run of the season; 0 without a won room.</summary>
    public int Place(Player player) => BestRooms == 0 ? 0 : 1 + player.Everybody.Count(other => RoomsOf(other) > BestRooms);

    int RoomsOf(Player other) =>
        other.IsComputer ? RoomsOfComputer(other) : other.Glance<Castle>() is var theirs && theirs.Season == Season ? theirs.BestRooms : 0;

    /// <summary>However a run ends, its rooms count. Each pays once a day: tells how many castle coins that were.</summary>
    public int EndRun(Player player)
    {
        if (Run is not { Rooms: var rooms }) return 0;
        var day = player.Daily<CastleDay>();
        int coins = 0;
        while (day.PaidRooms < rooms) coins += ++day.PaidRooms > SystemValues.CroudRooms ? BossCoins : RoomCoins;
        player.Add(AccountGoodsVO.GOODS_TYPE_CROWD_COIN, coins);
        (Run, Runs, BestRooms) = (null, Runs + 1, Math.Max(BestRooms, rooms));
        var record = player.Own<Record>();
        record.crowd_max_count = Math.Max(record.crowd_max_count, rooms);
        return coins;
    }
}

sealed class CastleRun
{
    /// <summary>How many are won.</summary>
    public int Rooms;

    public int SecondsUsed, Interruptions;
    public bool IsInterrupted;

    /// <summary>A team is revived once, and once more after each interruption.</summary>
    public bool WasRevived;
}

[Stored("castle-day")]
sealed class CastleDay : Daily
{
    public int PaidRooms;
}
