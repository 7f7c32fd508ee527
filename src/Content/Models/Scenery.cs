/*
 * Writes floors and copies of finished models straight into a mesh. Scattered copies get their
 * places, headings and sizes from a generator seeded by the item itself, so the same item gives
 * the same scene each time.
 */
using System.Numerics;
using Engine;
using Engine.Models;

namespace Content.Models;

/// <summary>Adds floors, and finished models that stand on them, to a mesh.</summary>
static class Scenery
{
    public static void AddFloor(MeshBuilder mesh, FloorItem floor, Colour colour)
    {
        int vertexCount = floor.Radii.X > 6 ? 96 : 40;
        int centre = mesh.Add(floor.Position, Vector3.UnitY, colour);
        for (int i = 0; i < vertexCount; i++)
        {
            var (z, x) = MathF.SinCos(i * MathF.Tau / vertexCount);
            mesh.Add(floor.Position + new Vector3(x * floor.Radii.X, 0, z * floor.Radii.Y), Vector3.UnitY, colour);
            // The rim follows the centre without gaps, so its vertex i is centre + 1 + i. The next
            // one is added a round later, and the last triangle wraps to the first: with 40
            // vertices, i = 39 joins rim vertices 39 and 0.
            mesh.Triangle(centre, centre + 1 + (i + 1) % vertexCount, centre + 1 + i);
        }
    }

    public static void AddModels(MeshBuilder mesh, PlaceItem item, Model model)
    {
        var random = new Random(item.Model.Length * 7919 + item.Count * 131 + (int)(item.Near * 17));
        for (int i = 0; i < item.Count; i++)
        {
            var position = item.Position;
            float angle = item.Turn, size = item.Size;
            // A ring needs Far above 0; otherwise the item's own point, turn and size are used.
            if (item.Far > 0)
            {
                // nearly even steps around the ring, so that the copies do not cluster
                var (z, x) = MathF.SinCos((i + random.NextSingle() * 0.7f) * MathF.Tau / item.Count);
                position += new Vector3(x, 0, z) * (item.Near + (item.Far - item.Near) * random.NextSingle());
                angle = random.NextSingle() * 360;
                size *= 0.8f + 0.4f * random.NextSingle();
            }
            var positions = new Vector3[model.Parts.Length];
            for (int p = 0; p < positions.Length; p++)
            {
                var part = model.Parts[p];
                // Rest is relative to the parent, so a parent must come before its children in
                // Parts.
                positions[p] = part.Rest + (part.Parent < 0 ? default : positions[part.Parent]);
                var rotated = Vector3.Transform(positions[p] * size,
                    Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle * MathF.PI / 180));
                if (part.Mesh is not null) mesh.Add(part.Mesh, position + rotated, angle, size);
            }
        }
    }
}
