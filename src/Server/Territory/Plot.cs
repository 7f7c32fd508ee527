using Game;

namespace Server;

/// <summary>The state of an area, from the <see cref="LandGenerator"/> and stored once it has been changed.</summary>
[Stored("plot")]
sealed class Plot
{
    public const int FamilySlots = 4;

    /// <summary>When the area is regenerated; DateTime.MaxValue while a player owns it.</summary>
    public DateTime Lapses;

    /// <summary>
    /// True for a square: a public area, whose owner has its tower instead of a tree. Nothing can be planted or built
    /// there.
    /// </summary>
    public bool IsPublic;

    public Tenure Tenure = new();
    public List<Thing> Things = [];

    /// <summary>How many things were ever added to the generated ones: the source of their serial numbers.</summary>
    public int Made;
}

/// <summary>The state of an area that is reset when its owner changes.</summary>
sealed class Tenure
{
    /// <summary>Account sid of the area's owner; 0 if there is none.</summary>
    public long Holder;

    /// <summary>The sid of the owner's tree or tower, for which challengers fight.</summary>
    public long Seat;

    public DateTime Since;
    public int DeckIndex, Defences;
    public string Name = "";
    public int Renames;
    public bool AllowsFamily;

    /// <summary>The sids of the family's trees; 0 for a free slot.</summary>
    public long[] Family = new long[Plot.FamilySlots];

    /// <summary>Who has beaten the guards (0 for nobody), and when only they can take the area.</summary>
    public long Winner;
    public DateTime GuardStart, GuardEnd;

    public DateTime HiddenUntil;
}

/// <summary>A tree, a building or a tower. Its sid contains the tile of its area.</summary>
sealed class Thing
{
    public const int Tree = 1, Building = 2, Tower = 3;
    const int SerialBits = 20;

    public long Sid, Owner;
    public int Kind, Key, Angle, Renames;
    public double Lat, Lon;
    public string Name = "";

    public DateTime Harvested, Taxed;

    /// <summary>Kolva that the thing's owner has harvested, and tax that it has earned for the area's owner.</summary>
    public Earnings Earned = new();

    /// <param name="serial">The number of a thing in its area, from 1; 0 gives a sid for the area itself.</param>
    public static long SidOf(AreaTile tile, int serial) => (tile.Number + 1L) << SerialBits | (uint)serial;

    public static AreaTile TileOf(long sid) =>
        sid >> SerialBits is > 0 and <= (long)AreaTile.TilesPerSide * AreaTile.TilesPerSide and var number
            ? AreaTile.OfNumber(number - 1)
            : throw new RefusedException(eResult.NotExist);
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

/// <summary>A player's home and land on the map, and the income from it.</summary>
[Stored("holdings")]
sealed class Holdings
{
    /// <summary>The first area that the player entered, or had in the middle of the map; null before that.</summary>
    public AreaTile? Home;

    /// <summary>The areas that the player owns, and those of others where they have a tree in the family.</summary>
    public List<AreaTile> Held = [], Joined = [];

    public Earnings Earned = new();

    /// <summary>Times of today's challenges by rivals, and of areas lost to them since the last visit.</summary>
    public List<DateTime> Challenged = [], Lost = [];
}
