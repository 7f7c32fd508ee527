using Game;
using Game.Country;
using QZO.TBL;

namespace Server;

/// <summary>Draws who holds an area that nobody has changed. Tile, day and the homes decide, so nothing of it is stored.</summary>
/// <param name="isFromAfar">Only lists are made of it, so it is not worth seeking dry ground for the trees.</param>
sealed class Natives(Player viewer, bool isFromAfar = false)
{
    /// <summary>Things that are drawn are numbered below this.</summary>
    public const int Serials = 16;

    const int Ornaments = 1;

    enum Lot { Phase, Public, Held, Points, Family, East, South, Count, Kind, Who }

    /// <summary>The player's own home, which joins everybody's only after the first block has been answered.</summary>
    readonly AreaTile? ownHome = viewer.Glance<Holdings>().Home;

    double Chance(AreaTile tile, Lot lot, int turn = 0) => viewer.Rivals.Chance(Purpose.Land, tile.Number, turn, (int)lot);

    /// <summary>Each tile is drawn anew on a day of its own.</summary>
    (int Number, DateTime Begin) Round(AreaTile tile)
    {
        int days = SystemValues.LandDrawDays;
        int phase = (int)(Chance(tile, Lot.Phase) * days);
        int round = (DateOnly.FromDateTime(viewer.Now).DayNumber + phase) / days;
        return (round, DateOnly.FromDayNumber(round * days - phase).ToDateTime(default));
    }

    public DateTime NextDraw(AreaTile tile) => Round(tile).Begin.AddDays(SystemValues.LandDrawDays);

    public Plot Draw(AreaTile tile)
    {
        var (round, begin) = Round(tile);
        int distance = Math.Min(viewer.World.Everybody.Homes.DistanceTo(tile), ownHome?.DistanceTo(tile) ?? int.MaxValue);
        double Lasting(Lot lot) => this.Chance(tile, lot);
        double Chance(Lot lot, int serial = 0) => this.Chance(tile, lot, round * Serials + serial);

        var plot = new Plot { Lapses = NextDraw(tile), IsPublic = distance > 0 && Lasting(Lot.Public) * 100 < SystemValues.PublicPercent };
        Thing Add(int kind, long owner, int key, double east, double south)
        {
            var thing = new Thing
            {
                Sid = Thing.SidOf(tile, plot.Things.Count + 1), Kind = kind, Owner = owner, Key = key,
                Harvested = begin,
            };
            (thing.Lat, thing.Lon) = tile.Spot(east, south);
            plot.Things.Add(thing);
            return thing;
        }
        var (east, south) = DrySpot(tile, plot.IsPublic ? 0 : round);
        if (plot.IsPublic) Add(Thing.Tower, 0, Pick(row => row._key >= Building.FirstTower, Lasting(Lot.Kind)), east, south);

        int heldPercent = distance == 0 ? 0 : SystemValues.HeldPercents[Math.Min(distance, SystemValues.HeldPercents.Length) - 1];
        if (Chance(Lot.Held) * 100 >= heldPercent) return plot;
        int points = GuardPoints(distance, Chance(Lot.Points));
        var tenure = plot.Tenure;
        tenure.Holder = viewer.Rivals.Near(points, Chance(Lot.Who)).Sid;
        tenure.Since = begin;
        tenure.Seat = (plot.IsPublic ? plot.Things[0] : Add(Thing.Tree, tenure.Holder, 0, east, south)).Sid;
        if (plot.IsPublic) return plot;

        // ornaments stand to both sides of the tree, the family in a row behind it
        for (int i = 0; i < (int)(Chance(Lot.Count) * Math.Min(distance, 3)); i++)
            Add(Thing.Building, tenure.Holder, Pick(row => row._deco_group == Ornaments, Chance(Lot.Kind, i)),
                east + (i * 2.0 - 1) / AreaTile.Cells, south);
        tenure.AllowsFamily = Chance(Lot.Family) * 100 < SystemValues.FamilyLandPercent;
        for (int i = 0; tenure.AllowsFamily && i < (int)(Chance(Lot.Count, 1) * 3); i++)
            if (viewer.Rivals.Near(points, Chance(Lot.Who, i + 1)).Sid is var kin && plot.Things.TrueForAll(thing => thing.Owner != kin))
                tenure.Family[i] = Add(Thing.Tree, kin, 0, east + (i * 2.0 - 1) / AreaTile.Cells, south - 1.0 / AreaTile.Cells).Sid;
        return plot;
    }

    /// <summary>Where a tree stands in an area that has one.</summary>
    public (double Lat, double Lon) PlaceOfTree(AreaTile tile)
    {
        var (east, south) = DrySpot(tile, Round(tile).Number);
        return tile.Spot(east, south);
    }

    /// <summary>Near the middle of the tile, and farther out where that is water.</summary>
    (double East, double South) DrySpot(AreaTile tile, int round)
    {
        const int Tries = 60;
        for (int turn = 0; ; turn++)
        {
            double Off(Lot lot) => 0.5 + (Chance(tile, lot, round * Tries + turn) - 0.5) * Math.Min(0.25 + 0.05 * turn, 0.85);
            var east = Off(Lot.East);
            var south = Off(Lot.South);
            if (isFromAfar
                || turn == Tries - 1
                || tile.Spot(east, south) is var (lat, lon) && Game.Country.Terrain.IsDry(new Geo(lat, lon)))
            {
                return (east, south);
            }
        }
    }

    static int GuardPoints(int distance, double chance)
    {
        int most = SystemValues.StrongestGuards;
        int least = SystemValues.FarGuards;
        if (distance > SystemValues.HomeReach) return least + (int)(chance * (most - least));
        int usual = SystemValues.HomeGuards + SystemValues.GuardsPerTile * distance;
        return Math.Min(most, usual + (int)((chance * 2 - 1) * SystemValues.GuardSpread));
    }

    static int Pick(Predicate<table_decoopt.Data.Values> fits, double chance)
    {
        var rows = table_decoopt.Data._list.FindAll(fits);
        return rows[(int)(chance * rows.Count)]._key;
    }
}
