using System.Numerics;

namespace Game;

/// <summary>A label on every area of the grid that has an owner or is a public zone. From afar only its colour is left.</summary>
public sealed class OwnerLayer : MapLayer<UIBrakkaKingInfo>
{
    const float SmallestSide = 8;

    readonly Dictionary<MapCell, KingAreaVO> areas = [];

    /// <summary>The labels show who owns an area, not only that somebody does.</summary>
    public bool ShowsIcons = true;

    public bool Has(MapCell area) => areas.ContainsKey(area);

    /// <summary>A private area comes before a zone on the same tile.</summary>
    public void Show(MapCell centre, List<KingAreaVO> privateAreas, List<ZoneAreaVO> zones)
    {
        areas.Clear();
        foreach (var zone in zones.Where(static zone => zone.area_condition != (int)EAreaType.Private))
            areas[new(zone.area_x, zone.area_y)] = new() { area_name = zone.area_name, area_condition = (int)EAreaType.Public };
        foreach (var area in privateAreas.Where(static area => area.owner_account_sid != 0)) areas[new(area.area_x, area.area_y)] = area;
        KeepAround(centre);
    }

    /// <summary>What a grid around that area has in common with the last one stays until the server has told the rest.</summary>
    public void KeepAround(MapCell centre)
    {
        foreach (var cell in areas.Keys)
            if (centre.Zoom != cell.Zoom || centre.DistanceTo(cell) > AreaGrid.Reach) areas.Remove(cell);
    }

    /// <summary>Whether a line of words, so far to either side of a place, would run into a label.</summary>
    public bool Hides(Vector2 place, float reach) => ShowsIcons && View.SideOf(MapCell.AreaZoom) > UIBrakkaKingInfo.LeastSideWithWords
        && (Has(MapCell.At(View.ToGeo(place - new Vector2(reach / 2, 0)))) || Has(MapCell.At(View.ToGeo(place + new Vector2(reach / 2, 0)))));

    protected override void Lay()
    {
        float side = View.SideOf(MapCell.AreaZoom);
        if (side < SmallestSide) return;
        foreach (var (cell, area) in areas)
        {
            // each keeps its label while the map moves, so that no words are set anew
            var place = View.ToScreen(cell);
            var label = Put(place);
            label.SetKingAreaInfo(area);
            label.Fit(View.Sees(place, side) ? side : 0, ShowsIcons);
        }
    }
}
