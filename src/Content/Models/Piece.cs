using System.Numerics;

namespace Content.Models;

/// <summary>A part under construction. Transform converts coordinates of its solid and mesh to the model's.</summary>
sealed record Piece(string Name, Piece? Parent, Vector3 Pivot, SignedDistanceField Solid, MeshBuilder Mesh)
{
    public Matrix4x4 Transform = Parent?.Transform ?? Matrix4x4.Identity;
    public Landmark Landmark;

    public Vector3 Position => Vector3.Transform(Pivot, Transform);
    public float Size => Transform.X.Length();
    /// <summary>True if it or an ancestor has a mesh, unlike the pivots about which the whole model turns.</summary>
    public bool IsOnBody => Mesh.Count > 0 || Parent is { IsOnBody: true };
}
