using System.Numerics;

namespace Content.Models;

/// <summary>Bakes ambient occlusion into vertex colours: surfaces close to each other are darker.</summary>
static class AmbientOcclusion
{
    public static void Shade(List<Piece> pieces)
    {
        var solid = pieces.Where(p => !p.Solid.IsEmpty).ToList();
        foreach (var piece in solid)
        {
            // other parts count half, since animations move them away
            var neighbours = solid.ConvertAll(other => (
                other.Solid,
                ToNeighbour: piece.Transform * Inverse(other.Transform),
                Weight: ReferenceEquals(other, piece) ? 1 : 0.5f));
            piece.Mesh.Shade((position, normal) =>
                Exposure(position, normal, 0.07f) * 0.55f + Exposure(position, normal, 0.2f) * 0.45f);

            // from 0 (covered) to 1 (open), by how near other surfaces are to a point above the position
            float Exposure(Vector3 position, Vector3 normal, float distance)
            {
                float occlusion = 0;
                foreach (var other in neighbours)
                {
                    var point = Vector3.Transform(position + normal * distance, other.ToNeighbour);
                    if (other.Solid.IsNear(point, distance))
                        occlusion = MathF.Max(occlusion,
                            Math.Clamp(1 - other.Solid.Distance(point) / distance, 0, 1) * other.Weight);
                }
                return 1 - occlusion;
            }
        }
    }

    static Matrix4x4 Inverse(Matrix4x4 matrix) =>
        Matrix4x4.Invert(matrix, out var inverse) ? inverse : Matrix4x4.Identity;
}
