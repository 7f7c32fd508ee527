using System.Numerics;

namespace Content.Cards;

/// <summary>
/// Generates the broken glass of a card: a Voronoi diagram, most of whose cells are cut in two. The camera recognises
/// the card by the corners of the panes.
/// Change nothing here, not even the order of two random numbers: cards already printed would no longer be recognised.
/// </summary>
sealed class GlassPattern(int number)
{
    public const float Width = 480, Height = 672, Edge = 24;
    const int PointCount = 50, CandidateCount = 5;
    const float JointWidth = 12, CentreRadius = 130;

    /// <summary>A piece of glass.</summary>
    /// <param name="Shade">The shade of the card's colour; null for ink.</param>
    public sealed record Pane(Vector2[] Corners, string? Shade);

    /// <summary>The shades in the middle of the card and around it. One that is listed twice is more likely.</summary>
    static readonly string?[] innerShades = ["main", "dark"],
        outerShades = [null, null, "deep", "deep", "dark", "main"];

    ulong state = (ulong)number * 7919;

    /// <summary>Returns a random number from 0 to below 1. System.Random might change in a later version.</summary>
    float NextRandom()
    {
        state = state * 6364136223846793005 + 1442695040888963407;
        return ((state ^ state >> 29) * 0xBF58476D1CE4E5B9 >> 40) / (float)(1 << 24);
    }

    public List<Pane> Generate()
    {
        // each new point is the candidate that is farthest from the others, so that they are spread evenly
        List<Vector2> points = [];
        while (points.Count < PointCount)
        {
            var candidates = Enumerable.Range(0, CandidateCount)
                .Select(_ => new Vector2(
                    Edge + NextRandom() * (Width - 2 * Edge),
                    Edge + NextRandom() * (Height - 2 * Edge)))
                .ToList();
            points.Add(candidates.MaxBy(candidate =>
                points.Select(point => Vector2.Distance(point, candidate)).DefaultIfEmpty().Min()));
        }

        List<Pane> panes = [];
        foreach (var point in points)
        {
            Vector2[] cell =
                [new(Edge, Edge), new(Width - Edge, Edge), new(Width - Edge, Height - Edge), new(Edge, Height - Edge)];
            foreach (var other in points.Where(other => other != point))
                cell = Cut(cell, (point + other) / 2, Vector2.Normalize(point - other));
            if (cell.Length < 3) continue;
            var isInner = Vector2.Distance(point, new(Width / 2, Height / 2)) < CentreRadius;
            var shades = isInner ? innerShades : outerShades;
            foreach (var corners in Halve(cell))
                panes.Add(new(corners, shades[(int)(NextRandom() * shades.Length)]));
        }
        return panes;
    }

    /// <summary>Cuts a pane in two, in a random direction. It stays whole if a half would be too thin.</summary>
    Vector2[][] Halve(Vector2[] pane)
    {
        var middle = pane.Aggregate(Vector2.Add) / pane.Length;
        var (sin, cos) = MathF.SinCos(NextRandom() * MathF.Tau);
        Vector2[] sides = [new(cos, sin), new(-cos, -sin)];
        bool isThin = sides.Any(side =>
            pane.Max(corner => Vector2.Dot(corner - middle, side)) - JointWidth / 2 <= JointWidth);
        return isThin ? [pane] : [.. sides.Select(side => Cut(pane, middle, side))];
    }

    /// <summary>Returns the part of a pane on one side of a line, at least half a joint away from it.</summary>
    /// <param name="through">A point of the line.</param>
    /// <param name="side">The direction from the line to the side that is kept, at right angles to the line.</param>
    static Vector2[] Cut(Vector2[] pane, Vector2 through, Vector2 side)
    {
        List<Vector2> kept = [];
        foreach (var (i, corner) in pane.Index())
        {
            var next = pane[(i + 1) % pane.Length];
            float distance = Vector2.Dot(corner - through, side) - JointWidth / 2;
            float nextDistance = Vector2.Dot(next - through, side) - JointWidth / 2;
            if (distance >= 0) kept.Add(corner);
            if (distance >= 0 != nextDistance >= 0)
                kept.Add(Vector2.Lerp(corner, next, distance / (distance - nextDistance)));
        }
        return [.. kept];
    }
}
