using System.Numerics;
using Engine;

namespace Game;

/// <summary>The lines of five by five cells around the one that was tapped, which is lit.</summary>
public sealed class AreaGrid : MapLayer<Sprite>
{
    /// <summary>Cells to either side of the middle one.</summary>
    public const int Reach = 2;
    const float Thickness = 4, SmallestSide = 4;

    static readonly Colour outline = new Colour(78, 78, 78).Fade(0.5f);
    static readonly Colour inner = Colour.White.Fade(0.6f);
    static readonly Colour lit = Colour.White.Fade(0.25f);

    public MapCell? Centre;

    protected override void Lay()
    {
        if (Centre is not { } centre || View.SideOf(centre.Zoom) is not (> SmallestSide and var side)) return;
        var middle = View.ToScreen(centre);
        float length = side * (2 * Reach + 1);
        if (!View.Sees(middle, length)) return;
        if (side < View.Width / 2) Line(middle, new(side), lit); // from near it would only bleach the streets
        for (int i = 0; i <= 2 * Reach + 1; i++)
        {
            bool outer = i is 0 or 2 * Reach + 1;
            float aside = i * side - length / 2;
            float thickness = outer ? Thickness * 1.5f : Math.Min(Thickness, side / 30);
            Line(middle + new Vector2(aside, 0), new(thickness, length), outer ? outline : inner);
            Line(middle + new Vector2(0, aside), new(length, thickness), outer ? outline : inner);
        }
    }

    void Line(Vector2 place, Vector2 size, Colour colour)
    {
        var line = Put(place);
        line.Size = size;
        line.Colour = colour;
    }
}
