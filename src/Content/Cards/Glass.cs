using System.Numerics;

namespace Content.Cards;

/// <summary>
/// How the glass of a card is broken; the camera knows the card by the corners of its panes.
/// Change nothing here, not even the order of two draws: cards that have been printed would no longer be known.
/// </summary>
sealed class Glass(int number)
{
    public const float Width = 480, Height = 672, Edge = 24;
    const int Points = 50, Candidates = 5;
    const float Joint = 12, Heart = 130;

    /// <param name="Shade">Of the card's colour; none for ink.</param>
    public sealed record Pane(Vector2[] Corners, string? Shade);

    static readonly string?[] inner = ["main", "dark"];
    static readonly string?[] outer = [null, null, "deep", "deep", "dark", "main"];

    ulong state = (ulong)number * 7919;

    /// <summary>From 0 to below 1. A generator of its own, since the platform's may change.</summary>
    float Draw()
    {
        state = state * 6364136223846793005 + 1442695040888963407;
        return ((state ^ state >> 29) * 0xBF58476D1CE4E5B9 >> 40) / (float)(1 << 24);
    }

    public List<Pane> Break()
    {
        List<Vector2> points = [];
        while (points.Count < Points)
            points.Add(Enumerable.Range(0, Candidates)
                .Select(_ => new Vector2(Edge + Draw() * (Width - 2 * Edge), Edge + Draw() * (Height - 2 * Edge)))
                .ToList().MaxBy(candidate => points.Select(point => Vector2.Distance(point, candidate)).DefaultIfEmpty().Min()));

        List<Pane> panes = [];
        foreach (var point in points)
        {
            Vector2[] whole = [new(Edge, Edge), new(Width - Edge, Edge), new(Width - Edge, Height - Edge), new(Edge, Height - Edge)];
            foreach (var other in points.Where(other => other != point))
                whole = Cut(whole, (point + other) / 2, Vector2.Normalize(point - other));
            if (whole.Length < 3) continue;
            var shades = Vector2.Distance(point, new(Width / 2, Height / 2)) < Heart ? inner : outer;
            foreach (var piece in Halve(whole)) panes.Add(new(piece, shades[(int)(Draw() * shades.Length)]));
        }
        return panes;
    }

    Vector2[][] Halve(Vector2[] pane)
    {
        var middle = pane.Aggregate(Vector2.Add) / pane.Length;
        var (sin, cos) = MathF.SinCos(Draw() * MathF.Tau);
        Vector2[] sides = [new(cos, sin), new(-cos, -sin)];
        bool isThin = sides.Any(side => pane.Max(corner => Vector2.Dot(corner - middle, side)) - Joint / 2 <= Joint);
        return isThin ? [pane] : [.. sides.Select(side => Cut(pane, middle, side))];
    }

    /// <summary>What lies more than half a joint beyond a line, towards that side.</summary>
    static Vector2[] Cut(Vector2[] pane, Vector2 through, Vector2 side)
    {
        List<Vector2> kept = [];
        foreach (var (i, corner) in pane.Index())
        {
            var next = pane[(i + 1) % pane.Length];
            float here = Vector2.Dot(corner - through, side) - Joint / 2;
            float there = Vector2.Dot(next - through, side) - Joint / 2;
            if (here >= 0) kept.Add(corner);
            if (here >= 0 != there >= 0) kept.Add(Vector2.Lerp(corner, next, here / (here - there)));
        }
        return [.. kept];
    }
}
