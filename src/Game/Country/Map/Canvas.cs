using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>The pixels of a tile, and shapes with smooth edges to paint on them.</summary>
sealed class Canvas
{
    const int Side = MapTile.Pixels;

    public readonly Colour[] Pixels = new Colour[Side * Side];

    /// <summary>The share of a pixel that is covered when its middle lies so far inside a shape.</summary>
    public static float Cover(float inside) => Math.Clamp(inside + 0.5f, 0, 1);

    public void Disc(Vector2 at, float radius, Colour colour) => Line(at, at, 2 * radius, colour);

    /// <summary>With round ends.</summary>
    public void Line(Vector2 from, Vector2 to, float width, Colour colour)
    {
        var (left, top, right, bottom) = Box(Vector2.Min(from, to), Vector2.Max(from, to), width / 2);
        for (int y = top; y < bottom; y++)
            for (int x = left; x < right; x++)
            {
                Vector2 pixel = new(x + 0.5f, y + 0.5f);
                Blend(x, y, colour, Cover(width / 2 - Vector2.Distance(pixel, Flat.Nearest(pixel, from, to))) * Math.Min(1, width));
            }
    }

    public void Path(float width, Colour colour, params ReadOnlySpan<Vector2> points)
    {
        for (int i = 1; i < points.Length; i++) Line(points[i - 1], points[i], width, colour);
    }

    /// <summary>A convex shape, round in either direction.</summary>
    public void Fill(Colour colour, params ReadOnlySpan<Vector2> outline)
    {
        Span<Vector2> inward = stackalloc Vector2[outline.Length];
        Vector2 low = outline[0], high = outline[0];
        float turn = Vector2.Dot((outline[1] - outline[0]).Left(), outline[2] - outline[0]) < 0 ? -1 : 1;
        for (int i = 0; i < outline.Length; i++)
        {
            low = Vector2.Min(low, outline[i]);
            high = Vector2.Max(high, outline[i]);
            inward[i] = Vector2.Normalize(outline[(i + 1) % outline.Length] - outline[i]).Left() * turn;
        }
        var (left, top, right, bottom) = Box(low, high, 0);
        for (int y = top; y < bottom; y++)
            for (int x = left; x < right; x++)
            {
                float inside = 1;
                for (int i = 0; i < outline.Length; i++)
                    inside = Math.Min(inside, Vector2.Dot(new Vector2(x + 0.5f, y + 0.5f) - outline[i], inward[i]));
                Blend(x, y, colour, Cover(inside));
            }
    }

    static (int Left, int Top, int Right, int Bottom) Box(Vector2 low, Vector2 high, float around) =>
        ((int)Math.Max(0, low.X - around - 1), (int)Math.Max(0, low.Y - around - 1), (int)Math.Min(Side, high.X + around + 2),
            (int)Math.Min(Side, high.Y + around + 2));

    void Blend(int x, int y, Colour colour, float share)
    {
        if (share > 0) Pixels[y * Side + x] = Colour.Lerp(Pixels[y * Side + x], colour with { A = 255 }, share * colour.A / 255);
    }
}
