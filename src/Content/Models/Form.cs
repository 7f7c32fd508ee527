using System.Numerics;
using Engine.Models;

namespace Content.Models;

/// <summary>A shape that is given by a list of points, in a space of its own. Its stretches are bands that may differ in colour.</summary>
abstract class Form
{
    /// <summary>One row of the skin; a single point closes it. The band is that of the stretch before the row.</summary>
    public sealed record Row((Vector3 Place, Vector3 Normal)[] Points, int Band);

    public Bounds Bounds { get; protected init; }
    public float Thickness { get; protected init; }

    public abstract float Distance(Vector3 point);

    /// <summary>The skin from one end to the other, as fine as it must be at that size.</summary>
    public abstract List<Row> Rows(float size);

    /// <summary>So many corners make a circle of this radius look round.</summary>
    public static int Corners(float radius) => Math.Clamp((int)MathF.Round(16 * MathF.Sqrt(radius)) * 2, 6, 24);
}
