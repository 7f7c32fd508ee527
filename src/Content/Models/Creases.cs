/*
 * Shades the mesh of each solid piece by probing two points above every surface position, one near
 * and one farther out. Open measures how much the surrounding solids cover such a point, after
 * moving it into each solid's own space.
 */
using System.Numerics;

namespace Content.Models;

/// <summary>Darkens a model where its surfaces lie close to each other.</summary>
static class Creases
{
    public static void Shade(List<Piece> pieces)
    {
        var solid = pieces.Where(p => !p.Solid.IsEmpty).ToList();
        foreach (var piece in solid)
        {
            // other parts count half, since they move away
            var around = solid.ConvertAll(other =>
                (other.Solid, Into: piece.Stance * Inverse(other.Stance), Weight: ReferenceEquals(other, piece) ? 1 : 0.5f));
            piece.Mesh.Shade((at, normal) => Open(at, normal, 0.07f) * 0.55f + Open(at, normal, 0.2f) * 0.45f);

            // Returns 1 for open and less for covered. With far = 0.2, another part 0.05 from the
            // point covers 0.75 * 0.5 = 0.375, which leaves 0.625.
            float Open(Vector3 at, Vector3 normal, float far)
            {
                float covered = 0;
                // The strongest cover counts, not the sum, so many parts together do not turn
                // black.
                foreach (var other in around)
                {
                    var point = Vector3.Transform(at + normal * far, other.Into);
                    if (other.Solid.IsNear(point, far))
                        covered = MathF.Max(covered, Math.Clamp(1 - other.Solid.Distance(point) / far, 0, 1) * other.Weight);
                }
                return 1 - covered;
            }
        }
    }

    /// <summary>
    /// A stance that cannot be inverted, such as one scaled to zero, counts as no transform.
    /// </summary>
    static Matrix4x4 Inverse(Matrix4x4 matrix) => Matrix4x4.Invert(matrix, out var inverse) ? inverse : Matrix4x4.Identity;
}
