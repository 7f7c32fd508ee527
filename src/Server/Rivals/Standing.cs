using Game;

namespace Server;

/// <summary>What rankings, searches and the map know of a player who has a name, without opening any other document of theirs.</summary>
[Stored("standing", CanBeginAnew = true)]
sealed class Standing
{
    public Figures Figures;

    /// <summary>The documents from which standings are worked out: a change of one brings them up to date.</summary>
    static readonly HashSet<Type> sources =
    [
        typeof(Purse), typeof(DayPurse), typeof(DailyRanking.PastDays), typeof(Castle), typeof(Holdings),
    ];

    /// <summary>As it is at this moment.</summary>
    public static Figures Of(World world, long player)
    {
        var castle = world.Glance<Castle>(player);
        var holdings = world.Glance<Holdings>(player);
        return new()
        {
            AltarPoint = (int)world.Glance<Purse>(player).Counts.GetValueOrDefault(AccountGoodsVO.GOODS_TYPE_ALTAR_POINT),
            Days = DailyRanking.DaysOf(world, player), Results = world.Glance<DailyRanking.PastDays>(player).Results,
            Season = castle.Season, Rooms = castle.RoomsIn(castle.Season),
            Lands = holdings.Held.Count, Home = holdings.Home,
            Kolva = holdings.Earned.Kolva, Coins = holdings.Earned.Coins, DayCoins = holdings.Earned.DayCoins,
            CoinDay = holdings.Earned.Day,
        };
    }

    public static bool FollowsFrom(object document) => sources.Contains(document.GetType());

    /// <summary>Brings a player's up to date. False without a name: nobody knows that player yet.</summary>
    public static bool Follow(World world, long player)
    {
        if (!world.Glance<Profile>(player).HasName) return false;
        world.Edit<Standing>(player).Figures = Of(world, player);
        return true;
    }

    /// <param name="anew">The world comes from an earlier version, and may have none yet.</param>
    public static void Load(World world, bool anew)
    {
        if (anew)
            foreach (var players in world.Owners<Profile>().Chunk(1000))
            {
                foreach (long player in players) Follow(world, player);
                world.Save();
                world.Forget();
            }
        world.ReadAll<Standing>((player, standing) => world.Everybody.Note(player, standing.Figures));
    }
}

/// <summary>The figures of all players, side by side in memory: there may be very many, and lists look through all of them.</summary>
sealed class Everybody
{
    readonly Dictionary<long, Figures> figures = [];

    public Homes Homes { get; } = new();

    public IReadOnlyDictionary<long, Figures> Figures => figures;

    public void Note(long player, Figures now)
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

    /// <summary>In the castle, and the rooms won in it.</summary>
    public int Season, Rooms;

    /// <summary>Held, and what they have brought; the coins also of one day.</summary>
    public int Lands, Kolva, Coins, DayCoins;
    public DateTime CoinDay;

    public AreaTile? Home;

    public readonly int PointsOn(DateTime day) => Days?.Find(one => one.Day == day).Points ?? 0;
    public readonly int RoomsIn(int season) => season == Season ? Rooms : 0;
    public readonly int CoinsOn(DateTime day) => day == CoinDay ? DayCoins : 0;

    /// <summary>
    /// Null while the season that ends with this day is not over for the player; 0 if they had no part in it because they
    /// have only come since.
    /// </summary>
    public readonly int? ResultOf(Board board, DateTime day)
    {
        if (Results?.Find(one => one.Board == board && one.Day == day) is { } result && result.Day == day) return result.Figure;
        bool hasAll = Results?.Count(one => one.Board == board) < Result.Kept; // otherwise the older ones may have gone
        return hasAll && Results!.Find(one => one.Board == board).Day > day ? 0 : null;
    }
}
