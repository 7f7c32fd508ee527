/*
 * Draws the grid as stretched sprites in screen coordinates, sized from the zoom of the Centre
 * cell, so the same code serves single areas and the larger cells of an overview. Nothing is drawn
 * while Centre is null.
 */
using System.Numerics;
using Engine;

namespace Game;

/// <summary>The grid of 5 × 5 cells around the selected one, which is highlighted.</summary>
public sealed class AreaGrid : MapLayer<Sprite>
{
    /// <summary>Number of cells on each side of the selected one.</summary>
    public const int Reach = 2;
    const float Thickness = 4, MinSide = 4;

    static readonly Colour outline = new Colour(78, 78, 78).MultiplyAlpha(0.5f);
    static readonly Colour inner = Colour.White.MultiplyAlpha(0.6f);
    static readonly Colour highlight = Colour.White.MultiplyAlpha(0.25f);

    public MapCell? Centre;

    protected override void PlaceItems()
    {
        // Cells of 4 units or less are skipped, as their lines would run together.
        if (Centre is not { } centre || View.CellSideAt(centre.Zoom) is not (> MinSide and var side)) return;
        var middle = View.ToScreen(centre);
        float length = side * (2 * Reach + 1);
        if (!View.IsVisible(middle, length)) return;
        if (side < View.Width / 2)
            PlaceLine(middle, new(side), highlight); // close up, it would only make the streets paler
        // Six lines each way bound five cells. With a side of 100 the offsets run from -250 to
        // 250, and the first and last are the outline.
        for (int i = 0; i <= 2 * Reach + 1; i++)
        {
            bool outer = i is 0 or 2 * Reach + 1;
            float offset = i * side - length / 2;
            // Inner lines thin out below a side of 120: at 60 they are 2 thick.
            float thickness = outer ? Thickness * 1.5f : Math.Min(Thickness, side / 30);
            PlaceLine(middle + new Vector2(offset, 0), new(thickness, length), outer ? outline : inner);
            PlaceLine(middle + new Vector2(0, offset), new(length, thickness), outer ? outline : inner);
        }
    }

    void PlaceLine(Vector2 position, Vector2 size, Colour colour)
    {
        var line = PlaceItem(position);
        line.Size = size;
        line.Colour = colour;
    }
}
