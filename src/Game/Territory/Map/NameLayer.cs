using Engine;
using Game.Country;

namespace Game;

/// <summary>The names of cities, towns and villages, except where the owners of areas stand.</summary>
public sealed class NameLayer : MapLayer<Label>
{
    const float Widest = 300, PinHeight = 110, BelowPin = 70, LineHeight = 40;

    readonly List<MapCell> cells = [];
    readonly Dictionary<PlaceName, string> words = [];

    /// <summary>
    /// Where each name was last put. There are fewer names than places, and no two in one view bear the same.
    /// </summary>
    readonly Dictionary<PlaceName, Geo> bearers = [];
    int zoom, movedNames;

    protected override void Lay()
    {
        int seen = GroundLayer.PictureZoom(View);
        if (seen != zoom) bearers.Clear(); // another picture names other places
        zoom = seen;
        movedNames = 0;
        View.ListCells(zoom, Widest / 2, cells);
        foreach (var cell in cells)
        {
            var names = Painter.NamesOn(cell.Zoom, cell.X, cell.Y);
            for (int i = 0; i < names.Count; i++) Show(names[i]);
        }
    }

    void Show(MapName name)
    {
        var place = View.ToScreen(name.Place);
        bool givesWay = false;
        // the player's pin would stand on the name of their own village
        if (GoogleMap_BrakkaKing.Inst?.currGPSLocationInfo is { } me
            && place - View.ToScreen(me) is { X: > -Widest / 2 and < Widest / 2, Y: > -BelowPin and < PinHeight } off)
        {
            place.Y -= off.Y + BelowPin + movedNames * LineHeight;
            givesWay = true;
        }
        if (!View.Sees(place, Widest) || Owners.Hides(place, Widest / 2)) return;
        if (bearers.TryGetValue(name.Name, out var bearer)
            && bearer != name.Place && View.Sees(View.ToScreen(bearer), Widest))
        {
            return;
        }
        bearers[name.Name] = name.Place;
        if (!words.TryGetValue(name.Name, out var text)) words[name.Name] = text = name.Name.ToString();
        Put(place).Text = text;
        if (givesWay) movedNames++;
    }
}
