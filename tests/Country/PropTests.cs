/*
 * Looks at the mesh of a prop from eight sides and checks that no back of a face can be seen. Each
 * view turns the vertices so that z points to the viewer; the sign of a triangle's area in x and y
 * then tells fronts from backs. Every back needs fronts before it at its inner points.
 */
using System.Numerics;
using Engine;
using Game.Country;

namespace Tests.Country;

public sealed class PropTests
{
    /// <summary>Only the fronts of faces are drawn: a back that no front hides is a hole.</summary>
    [Theory]
    [InlineData(Prop.Cottage)]
    [InlineData(Prop.Barn)]
    [InlineData(Prop.Reeds)]
    internal void Props_have_no_holes(Prop prop)
    {
        var builder = new PropMeshBuilder();
        PropModels.Add(builder, new(prop, default, Vector2.UnitY, 1, Colour.White, Colour.White));
        using var mesh = builder.Build();
        // The half step keeps the view off the axes, where walls seen edge-on would have no area.
        for (int side = 0; side < 8; side++)
        {
            // from a little above, along z
            var view = Matrix4x4.CreateRotationY((side + 0.5f) / 8 * MathF.Tau)
                * Matrix4x4.CreateRotationX(MathF.Tau / 18);
            var vertices = Array.ConvertAll(mesh.Vertices.ToArray(),
                vertex => Vector3.Transform(vertex.Position, view));
            var faces = mesh.Triangles.ToArray().Chunk(3)
                .Select(face => new Face(vertices[face[0]], vertices[face[1]], vertices[face[2]]))
                .ToList();
            foreach (var back in faces.Where(static face => face.Area < 0))
                Assert.All(back.InnerPoints, point =>
                    Assert.Contains(faces, face => face.Area > 0 && face.Hides(point)));
        }
    }

    readonly record struct Face(Vector3 A, Vector3 B, Vector3 C)
    {
        public float Area => AreaOf(A, B, C);
        /// <summary>Points just inside its corners.</summary>
        public IEnumerable<Vector3> InnerPoints => [Inset(A), Inset(B), Inset(C)];

        public bool Hides(Vector3 point)
        {
            float a = AreaOf(B, C, point);
            float b = AreaOf(C, A, point);
            float c = AreaOf(A, B, point);
            // The three areas add up to Area, so they weigh the corners to give the depth of the
            // face at the point. Callers check for a positive Area first, which also rules out a
            // division by zero.
            return a >= 0 && b >= 0 && c >= 0 && (a * A.Z + b * B.Z + c * C.Z) / Area > point.Z - 0.001f;
        }

        /// <summary>
        /// Exactly at a corner, rounding would decide whether a neighbouring face covers the point.
        /// </summary>
        Vector3 Inset(Vector3 corner) => Vector3.Lerp(corner, (A + B + C) / 3, 0.06f);

        static float AreaOf(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
    }
}
