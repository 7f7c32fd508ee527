using Game;

namespace Server;

/// <summary>
/// A summary of a player's documents, so that rankings, the search for opponents and the map need not load those. Only
/// players with a name have one.
/// </summary>
[Stored("standing", IsExpendable = true)]
sealed class Standing
{
    public Figures Figures;

    /// <summary>The documents that a standing summarises. When one is changed, it is updated.</summary>
    static readonly HashSet<Type> sources =
    [
        typeof(Purse), typeof(DayPurse), typeof(DailyRanking.PastDays), typeof(Castle), typeof(Holdings),
    ];

    /// <summary>Computes a player's current figures from their documents.</summary>
    public static Figures ComputeFigures(World world, long player)
    {
        var castle = world.ReadOrBlank<Castle>(player);
        var holdings = world.ReadOrBlank<Holdings>(player);
        return new()
        {
            AltarPoint = (int)world.ReadOrBlank<Purse>(player).Counts.GetValueOrDefault(AccountGoodsVO.GOODS_TYPE_ALTAR_POINT),
            Days = DailyRanking.DaysOf(world, player),
            Results = world.ReadOrBlank<DailyRanking.PastDays>(player).Results,
            Season = castle.LatestSeason, Rooms = castle.RoomsIn(castle.LatestSeason),
            Lands = holdings.Held.Count, Home = holdings.Home,
            Kolva = holdings.Earned.Kolva, Coins = holdings.Earned.Coins, DayCoins = holdings.Earned.DayCoins,
            CoinDay = holdings.Earned.Day,
        };
    }

    public static bool DependsOn(object document) => sources.Contains(document.GetType());

    /// <summary>Updates a player's standing. Returns false for a player without a name, who has none.</summary>
    public static bool Update(World world, long player)
    {
        if (!world.ReadOrBlank<Profile>(player).HasName) return false;
        world.Edit<Standing>(player).Figures = ComputeFigures(world, player);
        return true;
    }

    /// <param name="rebuild">True to compute all standings first: an older database may have none.</param>
    public static void Load(World world, bool rebuild)
    {
        if (rebuild)
            foreach (var players in world.Owners<Profile>().Chunk(1000))
            {
                foreach (long player in players) Update(world, player);
                world.Save();
                world.EvictAll();
            }
        world.ReadAll<Standing>((player, standing) => world.PlayerStats.Update(player, standing.Figures));
    }
}

/// <summary>The figures of all players. They are always in memory, because rankings go through all of them.</summary>
sealed class PlayerStats
{
    readonly Dictionary<long, Figures> figures = [];

    public Homes Homes { get; } = new();

    public IReadOnlyDictionary<long, Figures> Figures => figures;

    public void Update(long player, Figures now)
    {
        figures[player] = now;
        if (now.Home is { } home) Homes.Add(home);
    }
}

struct Figures
{
    public readonly record struct DayPoints(DateTime Day, int Points);

    public int AltarPoint;
    public List<DayPoints>? Days;
    public List<Result>? Results;

    /// <summary>The player's latest season in the castle, and the most rooms won in it.</summary>
    public int Season, Rooms;

    /// <summary>The number of areas owned, and the income from land: in total, and the coins of CoinDay.</summary>
    public int Lands, Kolva, Coins, DayCoins;
    public DateTime CoinDay;

    public AreaTile? Home;

    public readonly int PointsOn(DateTime day) => Days?.Find(one => one.Day == day).Points ?? 0;
    public readonly int RoomsIn(int season) => season == Season ? Rooms : 0;
    public readonly int CoinsOn(DateTime day) => day == CoinDay ? DayCoins : 0;

    /// <summary>
    /// The player's final figure for the season that ends with this day. Null if it is not recorded yet: then the
    /// current one counts. 0 if the player has only joined after that season.
    /// </summary>
    public readonly int? ResultOf(Board board, DateTime day)
    {
        if (Results?.FindIndex(one => one.Board == board && one.Day == day) is >= 0 and var index)
            return Results[index].Figure;
        // otherwise older results may have been removed
        bool hasAll = Results?.Count(one => one.Board == board) < Result.MaxPerBoard;
        return hasAll && Results!.Find(one => one.Board == board).Day > day ? 0 : null;
    }
}
