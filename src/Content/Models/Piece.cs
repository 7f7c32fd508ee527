using System.Numerics;

namespace Content.Models;

/// <summary>A part in the making. Solid and mesh lie as the recipe draws them; the stance says where they end up.</summary>
sealed record Piece(string Name, Piece? Parent, Vector3 Pivot, Solid Solid, MeshBuilder Mesh)
{
    public Matrix4x4 Stance = Parent?.Stance ?? Matrix4x4.Identity;
    public Landmark By;

    public Vector3 Place => Vector3.Transform(Pivot, Stance);
    public float Size => Stance.X.Length();
    /// <summary>Whether it is a part of the body or hangs on one, unlike the points that a whole model turns about.</summary>
    public bool OnBody => Mesh.Count > 0 || Parent is { OnBody: true };
}
