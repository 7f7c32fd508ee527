using System.Numerics;
using Engine;
using Engine.Models;

namespace Content.Models;

/// <summary>Floors, and the finished models that stand on them.</summary>
static class Scenery
{
    public static void AddFloor(MeshBuilder mesh, FloorItem floor, Colour colour)
    {
        int corners = floor.Radii.X > 6 ? 96 : 40;
        int centre = mesh.Add(floor.At, Vector3.UnitY, colour);
        for (int i = 0; i < corners; i++)
        {
            var (z, x) = MathF.SinCos(i * MathF.Tau / corners);
            mesh.Add(floor.At + new Vector3(x * floor.Radii.X, 0, z * floor.Radii.Y), Vector3.UnitY, colour);
            mesh.Triangle(centre, centre + 1 + (i + 1) % corners, centre + 1 + i);
        }
    }

    public static void Place(MeshBuilder mesh, PlaceItem item, Model model)
    {
        var strewn = new Random(item.Model.Length * 7919 + item.Count * 131 + (int)(item.Near * 17));
        for (int i = 0; i < item.Count; i++)
        {
            var at = item.At;
            float turn = item.Turn, size = item.Size;
            if (item.Far > 0)
            {
                // even steps around the ring, so that nothing clumps
                var (z, x) = MathF.SinCos((i + strewn.NextSingle() * 0.7f) * MathF.Tau / item.Count);
                at += new Vector3(x, 0, z) * (item.Near + (item.Far - item.Near) * strewn.NextSingle());
                turn = strewn.NextSingle() * 360;
                size *= 0.8f + 0.4f * strewn.NextSingle();
            }
            var places = new Vector3[model.Parts.Length];
            for (int p = 0; p < places.Length; p++)
            {
                var part = model.Parts[p];
                places[p] = part.Rest + (part.Parent < 0 ? default : places[part.Parent]);
                var turned = Vector3.Transform(places[p] * size, Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn * MathF.PI / 180));
                if (part.Mesh is not null) mesh.Add(part.Mesh, at + turned, turn, size);
            }
        }
    }
}
