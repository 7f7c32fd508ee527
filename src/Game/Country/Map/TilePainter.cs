using Engine;

namespace Game.Country;

public readonly record struct MapName(Geo Place, PlaceName Name, SettlementRank Rank);

/// <summary>The pictures of the flat map. So far it paints none.</summary>
public sealed class TilePainter : Component
{
    public void Show(Picture picture, int zoom, int x, int y) => picture.Bitmap = null;
    public IReadOnlyList<MapName> NamesOn(int zoom, int x, int y) => [];
}
