using System.Numerics;
using Engine.Models;

namespace Content.Models;

/// <summary>
/// A shape defined by a list of points in its own coordinates. Its segments form bands that may differ in colour.
/// </summary>
abstract class Form
{
    /// <summary>
    /// A row of vertices around the shape; a single vertex closes an end. Band belongs to the segment that ends at
    /// this row.
    /// </summary>
    public sealed record Row((Vector3 Position, Vector3 Normal)[] Points, int Band);

    public Bounds Bounds { get; protected init; }
    /// <summary>About half the thickness, as in <see cref="Shape.Thickness"/>.</summary>
    public float Thickness { get; protected init; }

    public abstract float Distance(Vector3 point);

    /// <summary>Returns the rows of the mesh from one end to the other, as fine as the given scale requires.</summary>
    public abstract List<Row> CreateRows(float scale);

    /// <summary>Returns the number of vertices with which a circle of this radius looks round.</summary>
    public static int CountVertices(float radius) => Math.Clamp((int)MathF.Round(16 * MathF.Sqrt(radius)) * 2, 6, 24);
}
