using System.Numerics;
using Engine;

namespace Game.Country;

/// <summary>The pixels of a tile, and methods to draw anti-aliased shapes on them.</summary>
sealed class Canvas
{
    const int Size = MapTile.Size;

    public readonly Colour[] Pixels = new Colour[Size * Size];

    /// <summary>The fraction of a pixel that a shape covers.</summary>
    /// <param name="depth">Distance in pixels from the shape's edge to the pixel's centre; negative outside.</param>
    public static float Coverage(float depth) => Math.Clamp(depth + 0.5f, 0, 1);

    public void DrawDisc(Vector2 centre, float radius, Colour colour) => DrawLine(centre, centre, 2 * radius, colour);

    /// <summary>Draws a line with round ends.</summary>
    public void DrawLine(Vector2 from, Vector2 to, float width, Colour colour)
    {
        var (left, top, right, bottom) = Bounds(Vector2.Min(from, to), Vector2.Max(from, to), width / 2);
        for (int y = top; y < bottom; y++)
            for (int x = left; x < right; x++)
            {
                Vector2 pixel = new(x + 0.5f, y + 0.5f);
                Blend(x, y, colour, Coverage(width / 2 - Vector2.Distance(pixel, Flat.NearestOnSegment(pixel, from, to)))
                    * Math.Min(1, width));
            }
    }

    /// <summary>Draws lines from each point to the next.</summary>
    public void DrawPath(float width, Colour colour, params ReadOnlySpan<Vector2> points)
    {
        for (int i = 1; i < points.Length; i++) DrawLine(points[i - 1], points[i], width, colour);
    }

    /// <summary>Fills a convex polygon, given clockwise or counter-clockwise.</summary>
    public void FillPolygon(Colour colour, params ReadOnlySpan<Vector2> outline)
    {
        Span<Vector2> inward = stackalloc Vector2[outline.Length];
        Vector2 low = outline[0], high = outline[0];
        float winding = Vector2.Dot((outline[1] - outline[0]).Left(), outline[2] - outline[0]) < 0 ? -1 : 1;
        for (int i = 0; i < outline.Length; i++)
        {
            low = Vector2.Min(low, outline[i]);
            high = Vector2.Max(high, outline[i]);
            inward[i] = Vector2.Normalize(outline[(i + 1) % outline.Length] - outline[i]).Left() * winding;
        }
        var (left, top, right, bottom) = Bounds(low, high, 0);
        for (int y = top; y < bottom; y++)
            for (int x = left; x < right; x++)
            {
                float depth = 1; // any more makes no difference
                for (int i = 0; i < outline.Length; i++)
                    depth = Math.Min(depth, Vector2.Dot(new Vector2(x + 0.5f, y + 0.5f) - outline[i], inward[i]));
                Blend(x, y, colour, Coverage(depth));
            }
    }

    static (int Left, int Top, int Right, int Bottom) Bounds(Vector2 low, Vector2 high, float margin) =>
        ((int)Math.Max(0, low.X - margin - 1), (int)Math.Max(0, low.Y - margin - 1),
            (int)Math.Min(Size, high.X + margin + 2), (int)Math.Min(Size, high.Y + margin + 2));

    /// <summary>Blends a colour over a pixel, as far as a shape covers the pixel and the colour is opaque.</summary>
    void Blend(int x, int y, Colour colour, float coverage)
    {
        if (coverage > 0)
            Pixels[y * Size + x] =
                Colour.Lerp(Pixels[y * Size + x], colour with { A = 255 }, coverage * colour.A / 255);
    }
}
