using System.Numerics;

namespace Engine.Models;

public readonly record struct Bounds(Vector3 Low, Vector3 High)
{
    public static readonly Bounds None = new(new(float.MaxValue), new(float.MinValue));

    public Vector3 Size => High - Low;
    public Vector3 Centre => (Low + High) / 2;

    public Bounds With(Vector3 point) => new(Vector3.Min(Low, point), Vector3.Max(High, point));
    public Bounds With(Bounds other) => new(Vector3.Min(Low, other.Low), Vector3.Max(High, other.High));
    public Bounds Moved(Vector3 by) => new(Low + by, High + by);
}

/// <summary>A smooth surface with colours at its vertices. Triangles are clockwise as seen from outside.</summary>
public sealed class Mesh
{
    public Mesh(Vector3[] positions, Vector3[] normals, Colour[] colours, ushort[] triangles, bool matte = false)
    {
        Positions = positions;
        Normals = normals;
        Colours = colours;
        Triangles = triangles;
        Matte = matte;
        Bounds = Bounds.None;
        foreach (var position in positions) Bounds = Bounds.With(position);
    }

    public Vector3[] Positions { get; }
    public Vector3[] Normals { get; }
    public Colour[] Colours { get; }
    public ushort[] Triangles { get; }
    /// <summary>Without the highlight that makes models look like vinyl; for scenery.</summary>
    public bool Matte { get; }
    public Bounds Bounds { get; }

    /// <summary>The renderer's GPU buffers for this mesh.</summary>
    public object? GpuBuffers;
}
