namespace Game.Country;

/// <summary>A settlement's label on the map, with the name of the area that contains its centre.</summary>
public readonly record struct MapName(Geo Position, PlaceName Name, SettlementRank Rank)
{
    /// <summary>Minimum distance between two names in pixels, sideways and upwards.</summary>
    const int MinDistanceX = 104, MinDistanceY = 56;

    internal static List<MapName> FindOn(TileLand land)
    {
        int zoom = land.Tile.Zoom;
        List<MapName> names = [];
        if (zoom < 6) return names;
        var minRank = zoom >= 13 ? SettlementRank.Village : zoom >= 10 ? SettlementRank.Town : SettlementRank.City;
        for (var rank = minRank; rank <= SettlementRank.City; rank++)
            foreach (var settlement in land.Settlements(rank))
            {
                var (x, y) = WarpedGrid.Warp(new(settlement.U, settlement.V));
                if (WarpedGrid.Cell(x, land.Tile.GridUnits) != land.Tile.X
                    || WarpedGrid.Cell(y, land.Tile.GridUnits) != land.Tile.Y) continue;
                if (!HasRoom(settlement, land.GridUnitsPerPixel)
                    || new Terrain(new(settlement.U, settlement.V, zoom)).Shore <= 0) continue;
                int area = 1 << WarpedGrid.Zoom - PlaceName.AreaZoom;
                names.Add(new(Geo.OfTile(x, y, WarpedGrid.Zoom),
                    PlaceName.OfArea(WarpedGrid.Cell(x, area), WarpedGrid.Cell(y, area)), rank));
            }
        return names;
    }

    /// <summary>True if no larger settlement's name would overlap this one. All tiles get the same result.</summary>
    internal static bool HasRoom(Settlement settlement, double gridUnitsPerPixel)
    {
        double distanceU = MinDistanceX * gridUnitsPerPixel;
        double distanceV = MinDistanceY * gridUnitsPerPixel;
        for (var rank = settlement.Rank; rank <= SettlementRank.City; rank++)
            foreach (var other in Settlement.Within(rank, settlement.U - distanceU, settlement.V - distanceV,
                settlement.U + distanceU, settlement.V + distanceV))
            {
                if (other.Radius > settlement.Radius && Math.Abs(other.U - settlement.U) < distanceU
                    && Math.Abs(other.V - settlement.V) < distanceV)
                    return false;
            }
        return true;
    }
}
