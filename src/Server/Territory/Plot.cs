using Game;

namespace Server;

/// <summary>How an area stands: drawn by <see cref="Natives"/>, and stored once somebody has changed it.</summary>
[Stored("plot")]
sealed class Plot
{
    public const int FamilyPlaces = 4;

    /// <summary>From then on the area is drawn anew. Never while a person holds it.</summary>
    public DateTime Lapses;

    /// <summary>A square, held by its tower. Nothing is planted or built there.</summary>
    public bool IsPublic;

    public Tenure Tenure = new();
    public List<Thing> Things = [];

    /// <summary>How many numbers have been given out here since the first draw.</summary>
    public int Made;
}

/// <summary>What begins anew with each holder.</summary>
sealed class Tenure
{
    public long Holder;

    /// <summary>The tree or tower for which a challenger fights.</summary>
    public long Seat;

    public DateTime Since;
    public int DeckIndex, Defences;
    public string Name = "";
    public int Renames;
    public bool AllowsFamily;

    /// <summary>The trees of the family, 0 in a free place.</summary>
    public long[] Family = new long[Plot.FamilyPlaces];

    /// <summary>Who has beaten the guards, and the time in which they may take the area.</summary>
    public long Winner;
    public DateTime GuardStart, GuardEnd;

    public DateTime HiddenUntil;
}

/// <summary>A tree, a building or a tower. Its number tells in which area it stands.</summary>
sealed class Thing
{
    public const int Tree = 1, Building = 2, Tower = 3;
    const int SerialBits = 20;

    public long Sid, Owner;
    public int Kind, Key, Angle, Renames;
    public double Lat, Lon;
    public string Name = "";

    public DateTime Harvested, Taxed;

    /// <summary>The Kolva that its owner has picked from it, and the tax that it has brought the holder.</summary>
    public Earnings Earned = new();

    public static long SidOf(AreaTile tile, int serial) => (tile.Number + 1L) << SerialBits | (uint)serial;

    public static AreaTile TileOf(long sid) => sid >> SerialBits is > 0 and <= (long)AreaTile.Across * AreaTile.Across and var number
        ? AreaTile.Numbered(number - 1) : throw new Refusal(eResult.NotExist);
}

sealed class Earnings
{
    public int Kolva, Coins, DayCoins;
    public DateTime Day;

    public int CoinsOn(DateTime day) => Day == day ? DayCoins : 0;

    public void AddCoins(int coins, DateTime day)
    {
        Coins += coins;
        DayCoins = CoinsOn(day) + coins;
        Day = day;
    }
}

/// <summary>What a player has on the map.</summary>
[Stored("holdings")]
sealed class Holdings
{
    /// <summary>Where they first stood.</summary>
    public AreaTile? Home;

    /// <summary>The areas that they hold, and those of others in which a tree of theirs grows.</summary>
    public List<AreaTile> Held = [], Joined = [];

    public Earnings Earned = new();

    /// <summary>When rivals last challenged them, and last took an area.</summary>
    public List<DateTime> Challenged = [], Lost = [];
}
