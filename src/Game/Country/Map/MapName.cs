namespace Game.Country;

/// <summary>A settlement that is labelled on the map. It is called as the area in which its square lies.</summary>
public readonly record struct MapName(Geo Place, PlaceName Name, SettlementRank Rank)
{
    /// <summary>Pixels that a name needs beside and above itself.</summary>
    const int Wide = 104, High = 56;

    internal static List<MapName> On(TileLand land)
    {
        int zoom = land.Tile.Zoom;
        List<MapName> names = [];
        if (zoom < 6) return names;
        var least = zoom >= 13 ? SettlementRank.Village : zoom >= 10 ? SettlementRank.Town : SettlementRank.City;
        for (var rank = least; rank <= SettlementRank.City; rank++)
            foreach (var settlement in land.Settlements(rank))
            {
                var site = new Site(settlement.U, settlement.V);
                var (x, y) = Cloth.Crumple(site);
                if (Cloth.Cell(x, land.Tile.Threads) != land.Tile.X || Cloth.Cell(y, land.Tile.Threads) != land.Tile.Y) continue;
                if (!StandsOut(settlement, land.ThreadsAPixel) || new Terrain(new(site.U, site.V, zoom)).Shore <= 0) continue;
                int area = 1 << Cloth.Zoom - PlaceName.AreaZoom;
                names.Add(new(Geo.OfTile(x, y, Cloth.Zoom), PlaceName.OfArea(Cloth.Cell(x, area), Cloth.Cell(y, area)), rank));
            }
        return names;
    }

    /// <summary>No greater one is close enough for their names to meet. Every tile comes to the same answer.</summary>
    internal static bool StandsOut(Settlement settlement, double threadsAPixel)
    {
        double wide = Wide * threadsAPixel;
        double high = High * threadsAPixel;
        for (var rank = settlement.Rank; rank <= SettlementRank.City; rank++)
            foreach (var other in Settlement.Within(rank, settlement.U - wide, settlement.V - high,
                settlement.U + wide, settlement.V + high))
            {
                if (other.Radius > settlement.Radius && Math.Abs(other.U - settlement.U) < wide && Math.Abs(other.V - settlement.V) < high)
                    return false;
            }
        return true;
    }
}
