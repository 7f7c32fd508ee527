using System.Buffers;
using System.Numerics;

namespace Engine.Models;

/// <summary>A corner of a mesh, laid out in memory as the graphics card reads it.</summary>
public struct MeshCorner(Vector3 place, Vector3 normal, Colour colour, float sway = 0)
{
    public Vector3 Place = place;
    public sbyte X = (sbyte)(normal.X * 127);
    public sbyte Y = (sbyte)(normal.Y * 127);
    public sbyte Z = (sbyte)(normal.Z * 127);
    /// <summary>How much the wind moves it.</summary>
    public sbyte Sway = (sbyte)(sway * 127);
    public Colour Colour = colour;
}

/// <summary>
/// A mesh that is made while the game runs, on any thread. Many come and go, so its memory is borrowed until it is
/// disposed.
/// </summary>
public sealed class SceneryMesh : IDisposable
{
    static ArrayPool<MeshCorner> spareCorners = ArrayPool<MeshCorner>.Create();
    static ArrayPool<ushort> spareTriangles = ArrayPool<ushort>.Create();

    MeshCorner[] corners;
    ushort[] triangles;
    int cornerCount, indexCount;

    public SceneryMesh(ReadOnlySpan<MeshCorner> corners, ReadOnlySpan<ushort> triangles)
    {
        cornerCount = corners.Length;
        indexCount = triangles.Length;
        corners.CopyTo(this.corners = spareCorners.Rent(cornerCount));
        triangles.CopyTo(this.triangles = spareTriangles.Rent(indexCount));
        foreach (ref readonly var corner in corners) Bounds = Bounds.With(corner.Place);
    }

    public Span<MeshCorner> Corners => corners.AsSpan(0, cornerCount);
    public ReadOnlySpan<ushort> Triangles => triangles.AsSpan(0, indexCount);
    public Bounds Bounds { get; } = Bounds.None;
    public bool IsDisposed { get; private set; }

    /// <summary>Set by whoever moves corners, cleared when the graphics card has them.</summary>
    public bool Changed;
    /// <summary>What the drawing side keeps for this mesh.</summary>
    public object? Drawn;

    public void Dispose()
    {
        if (IsDisposed) return;
        IsDisposed = true;
        cornerCount = 0;
        indexCount = 0;
        spareCorners.Return(corners);
        spareTriangles.Return(triangles);
        corners = [];
        triangles = [];
    }

    /// <summary>Lets go of the memory that waits for further meshes.</summary>
    public static void DropSpares()
    {
        spareCorners = ArrayPool<MeshCorner>.Create();
        spareTriangles = ArrayPool<ushort>.Create();
    }
}

/// <summary>In the order of drawing: what hides comes before what is hidden, and shade shines through.</summary>
public enum SceneryKind { Things, Ground, Horizon, Shade }

/// <summary>A piece of a wide landscape: plainly lit, hazy in the distance, and drawn only when in view. It owns its mesh.</summary>
public sealed class SceneryPiece : Component
{
    static readonly List<SceneryPiece> all = [];
    public static IReadOnlyList<SceneryPiece> All => all;

    public SceneryMesh Mesh { get; private set; } = null!;
    public SceneryKind Kind { get; private set; }

    public static SceneryPiece On(Node node, SceneryMesh mesh, SceneryKind kind) =>
        (SceneryPiece)node.Add(new SceneryPiece { Mesh = mesh, Kind = kind });

    protected override void OnEnabled() => all.Add(this);
    protected override void OnDisabled() => all.Remove(this);
    protected override void OnDestroy() => Mesh.Dispose();
}
