using Game;
using Game.Country;
using QZO.TBL;

namespace Server;

/// <summary>
/// Generates the areas that no player has changed: who owns them, with which trees and buildings. The result depends
/// only on the world's seed, the tile, the day and the players' homes, so it is not stored.
/// </summary>
/// <param name="skipTerrain">True for lists and maps: it skips the slow search for dry ground for the trees.</param>
sealed class LandGenerator(Player viewer, bool skipTerrain = false)
{
    /// <summary>Generated things have serial numbers below this, all others from here on.</summary>
    public const int GeneratedSerials = 16;

    /// <summary>The group of ornaments in table_decoopt.</summary>
    const int Ornaments = 1;

    /// <summary>What the random numbers of an area decide. They are seeded by this order: never change it.</summary>
    enum Roll { Phase, IsPublic, HasOwner, GuardStrength, AllowsFamily, East, South, Count, BuildingKind, RivalChoice }

    /// <summary>The viewer's own home, since a new one is only added to all homes when the request is saved.</summary>
    readonly AreaTile? ownHome = viewer.ReadOrBlank<Holdings>().Home;

    double Chance(AreaTile tile, Roll roll, int variant = 0) =>
        viewer.Rivals.Chance(Purpose.Land, tile.Number, variant, (int)roll);

    /// <summary>The current period of a tile. With each new one, every few weeks, the area is regenerated.</summary>
    (int Number, DateTime Begin) PeriodOf(AreaTile tile)
    {
        int days = SystemValues.LandRegenerationDays;
        int phase = (int)(Chance(tile, Roll.Phase) * days);
        int period = (DateOnly.FromDateTime(viewer.Now).DayNumber + phase) / days;
        return (period, DateOnly.FromDayNumber(period * days - phase).ToDateTime(default));
    }

    public DateTime NextRegeneration(AreaTile tile) => PeriodOf(tile).Begin.AddDays(SystemValues.LandRegenerationDays);

    public Plot Generate(AreaTile tile)
    {
        var (period, begin) = PeriodOf(tile);
        int distance =
            Math.Min(viewer.World.PlayerStats.Homes.DistanceTo(tile), ownHome?.DistanceTo(tile) ?? int.MaxValue);
        double ConstantChance(Roll roll) => this.Chance(tile, roll);
        double Chance(Roll roll, int serial = 0) => this.Chance(tile, roll, period * GeneratedSerials + serial);

        bool isPublic = distance > 0 && ConstantChance(Roll.IsPublic) * 100 < SystemValues.PublicPercent;
        var plot = new Plot { Lapses = NextRegeneration(tile), IsPublic = isPublic };
        Thing Add(int kind, long owner, int key, double east, double south)
        {
            var thing = new Thing
            {
                Sid = Thing.SidOf(tile, plot.Things.Count + 1), Kind = kind, Owner = owner, Key = key,
                Harvested = begin,
            };
            (thing.Lat, thing.Lon) = tile.PointAt(east, south);
            plot.Things.Add(thing);
            return thing;
        }
        var (east, south) = FindDryGround(tile, plot.IsPublic ? 0 : period);
        if (isPublic)
        {
            int tower = PickBuilding(row => row._key >= Building.FirstTower, ConstantChance(Roll.BuildingKind));
            Add(Thing.Tower, 0, tower, east, south);
        }

        // the last percentage also counts for all areas that are farther away
        int ownedPercent = distance == 0
            ? 0
            : SystemValues.OwnedPercents[Math.Min(distance, SystemValues.OwnedPercents.Length) - 1];
        if (Chance(Roll.HasOwner) * 100 >= ownedPercent) return plot;
        int points = GuardPoints(distance, Chance(Roll.GuardStrength));
        var tenure = plot.Tenure;
        tenure.Holder = viewer.Rivals.PickNear(points, Chance(Roll.RivalChoice)).Sid;
        tenure.Since = begin;
        tenure.Seat = (plot.IsPublic ? plot.Things[0] : Add(Thing.Tree, tenure.Holder, 0, east, south)).Sid;
        if (plot.IsPublic) return plot;

        // ornaments go on both sides of the tree, the family's trees into a row behind it
        for (int i = 0; i < (int)(Chance(Roll.Count) * Math.Min(distance, 3)); i++)
        {
            int ornament = PickBuilding(row => row._deco_group == Ornaments, Chance(Roll.BuildingKind, i));
            Add(Thing.Building, tenure.Holder, ornament, east + (i * 2.0 - 1) / AreaTile.CellsPerSide, south);
        }
        tenure.AllowsFamily = Chance(Roll.AllowsFamily) * 100 < SystemValues.FamilyLandPercent;
        for (int i = 0; tenure.AllowsFamily && i < (int)(Chance(Roll.Count, 1) * 3); i++)
        {
            long member = viewer.Rivals.PickNear(points, Chance(Roll.RivalChoice, i + 1)).Sid;
            if (plot.Things.Exists(thing => thing.Owner == member)) continue;
            double treeEast = east + (i * 2.0 - 1) / AreaTile.CellsPerSide;
            tenure.Family[i] = Add(Thing.Tree, member, 0, treeEast, south - 1.0 / AreaTile.CellsPerSide).Sid;
        }
        return plot;
    }

    /// <summary>Where the owner's tree is in a generated area, if it has one.</summary>
    public (double Lat, double Lon) TreePosition(AreaTile tile)
    {
        var (east, south) = FindDryGround(tile, PeriodOf(tile).Number);
        return tile.PointAt(east, south);
    }

    /// <summary>Finds dry ground near the middle of the tile, or farther out if that is water.</summary>
    (double East, double South) FindDryGround(AreaTile tile, int period)
    {
        const int Tries = 60;
        for (int attempt = 0; ; attempt++)
        {
            double range = Math.Min(0.25 + 0.05 * attempt, 0.85);
            double Position(Roll roll) => 0.5 + (Chance(tile, roll, period * Tries + attempt) - 0.5) * range;
            var east = Position(Roll.East);
            var south = Position(Roll.South);
            if (skipTerrain
                || attempt == Tries - 1
                || tile.PointAt(east, south) is var (lat, lon) && Game.Country.Terrain.IsDry(new Geo(lat, lon)))
            {
                return (east, south);
            }
        }
    }

    /// <summary>The strength of the guards at this distance from the nearest player's home, in tiles.</summary>
    static int GuardPoints(int distance, double chance)
    {
        int max = SystemValues.MaxGuardStrength;
        int min = SystemValues.FarGuardMinStrength;
        if (distance > SystemValues.HomeRadius) return min + (int)(chance * (max - min));
        int average = SystemValues.HomeGuardStrength + SystemValues.GuardStrengthPerTile * distance;
        return Math.Min(max, average + (int)((chance * 2 - 1) * SystemValues.GuardSpread));
    }

    static int PickBuilding(Predicate<table_decoopt.Data.Values> fits, double chance)
    {
        var rows = table_decoopt.Data._list.FindAll(fits);
        return rows[(int)(chance * rows.Count)]._key;
    }
}
