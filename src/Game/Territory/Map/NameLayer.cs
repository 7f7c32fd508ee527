using Engine;
using Game.Country;

namespace Game;

/// <summary>The names of cities, towns and villages, except where there are labels of owners.</summary>
public sealed class NameLayer : MapLayer<Label>
{
    const float MaxWidth = 300, PinHeight = 110, BelowPin = 70, LineHeight = 40;

    readonly List<MapCell> cells = [];
    readonly Dictionary<PlaceName, string> texts = [];

    /// <summary>Where each name was last shown. Settlements can share a name, but a view shows it only once.</summary>
    readonly Dictionary<PlaceName, Geo> shownPositions = [];
    int zoom, movedNames;

    protected override void PlaceItems()
    {
        int tileZoom = GroundLayer.TileZoom(View);
        if (tileZoom != zoom) shownPositions.Clear(); // tiles of another zoom have other names
        zoom = tileZoom;
        movedNames = 0;
        View.ListCells(zoom, MaxWidth / 2, cells);
        foreach (var cell in cells)
        {
            var names = Painter.NamesOn(cell.Zoom, cell.X, cell.Y);
            for (int i = 0; i < names.Count; i++) Show(names[i]);
        }
    }

    void Show(MapName name)
    {
        var position = View.ToScreen(name.Position);
        bool isMoved = false;
        // names move away from the player's pin, which would cover the name of their own village
        if (GoogleMap_BrakkaKing.Inst?.currGPSLocationInfo is { } me
            && position - View.ToScreen(me) is var offset
            && Math.Abs(offset.X) < MaxWidth / 2
            && offset.Y is > -BelowPin and < PinHeight)
        {
            position.Y -= offset.Y + BelowPin + movedNames * LineHeight;
            isMoved = true;
        }
        if (!View.IsVisible(position, MaxWidth) || Owners.CoversLabel(position, MaxWidth / 2)) return;
        if (shownPositions.TryGetValue(name.Name, out var shownPosition)
            && shownPosition != name.Position && View.IsVisible(View.ToScreen(shownPosition), MaxWidth))
        {
            return;
        }
        shownPositions[name.Name] = name.Position;
        if (!texts.TryGetValue(name.Name, out var text)) texts[name.Name] = text = name.Name.ToString();
        PlaceItem(position).Text = text;
        if (isMoved) movedNames++;
    }
}
