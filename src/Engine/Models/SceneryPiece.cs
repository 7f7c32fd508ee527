using System.Buffers;
using System.Numerics;

namespace Engine.Models;

/// <summary>A vertex, laid out in memory as the graphics card reads it.</summary>
public struct Vertex(Vector3 position, Vector3 normal, Colour colour, float sway = 0)
{
    public Vector3 Position = position;
    public sbyte X = (sbyte)(normal.X * 127);
    public sbyte Y = (sbyte)(normal.Y * 127);
    public sbyte Z = (sbyte)(normal.Z * 127);
    /// <summary>How much the wind moves it.</summary>
    public sbyte Sway = (sbyte)(sway * 127);
    public Colour Colour = colour;
}

/// <summary>
/// A mesh that is generated while the game runs, on any thread. Many come and go, so its memory is taken from a pool
/// and returned when it is disposed.
/// </summary>
public sealed class SceneryMesh : IDisposable
{
    static ArrayPool<Vertex> vertexPool = ArrayPool<Vertex>.Create();
    static ArrayPool<ushort> trianglePool = ArrayPool<ushort>.Create();

    Vertex[] vertices;
    ushort[] triangles;
    int vertexCount, indexCount;

    public SceneryMesh(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> triangles)
    {
        vertexCount = vertices.Length;
        indexCount = triangles.Length;
        vertices.CopyTo(this.vertices = vertexPool.Rent(vertexCount));
        triangles.CopyTo(this.triangles = trianglePool.Rent(indexCount));
        foreach (ref readonly var vertex in vertices) Bounds = Bounds.With(vertex.Position);
    }

    public Span<Vertex> Vertices => vertices.AsSpan(0, vertexCount);
    public ReadOnlySpan<ushort> Triangles => triangles.AsSpan(0, indexCount);
    public Bounds Bounds { get; } = Bounds.None;
    public bool IsDisposed { get; private set; }

    /// <summary>Set this after moving vertices; the renderer clears it when it has uploaded them.</summary>
    public bool Changed;
    /// <summary>The renderer's GPU buffers for this mesh.</summary>
    public object? GpuBuffers;

    public void Dispose()
    {
        if (IsDisposed) return;
        IsDisposed = true;
        vertexCount = 0;
        indexCount = 0;
        vertexPool.Return(vertices);
        trianglePool.Return(triangles);
        vertices = [];
        triangles = [];
    }

    /// <summary>Frees the pooled memory that no mesh uses.</summary>
    public static void TrimPool()
    {
        vertexPool = ArrayPool<Vertex>.Create();
        trianglePool = ArrayPool<ushort>.Create();
    }
}

/// <summary>In drawing order: roughly front to back, since hidden pixels are cheap; translucent shade last.</summary>
public enum SceneryKind { Things, Ground, Horizon, Shade }

/// <summary>
/// A piece of a large landscape: lit without highlights, hazy in the distance, and culled when out of view. It owns
/// its mesh.
/// </summary>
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
