/*
 * Draws a model into an image with a small rasteriser of its own. Paint moves all parts into view
 * space, fits them into the square and sends each mesh through Rasterise twice, first for the
 * surface and then for a dark outline. Both passes share the depth buffer, so the nearest triangle
 * wins whatever the order of the meshes. There is no perspective: after the view transform, x and
 * y are only shifted and scaled to pixels.
 */
using System.Numerics;
using Engine.Models;
using SkiaSharp;

namespace Content.Cards;

/// <summary>
/// Renders a creature at rest, seen slightly from the side, with the lighting of the game. Works in software, without
/// a window.
/// </summary>
/// <param name="size">The width and height of the image in pixels.</param>
sealed class CreatureRenderer(int size)
{
    static readonly Vector3 eye = new(1.2f, 0.5f, 5);
    /// <summary>
    /// Points towards the light in view space, where negative z is towards the viewer: from the
    /// upper left, in front of the creature.
    /// </summary>
    static readonly Vector3 light = Vector3.Normalize(new(-0.42f, 0.97f, -0.66f));
    static readonly Vector3 halfVector = Vector3.Normalize(light - Vector3.UnitZ);

    readonly float[] depths = new float[size * size];
    /// <summary>
    /// In a new renderer these start out transparent, and pixels that no triangle covers stay so.
    /// </summary>
    readonly SKColor[] pixels = new SKColor[size * size];

    public SKImage Paint(Model model)
    {
        // Depth grows away from the viewer, so the first triangle at a pixel is nearer than this.
        Array.Fill(depths, float.MaxValue);
        var view = Matrix4x4.CreateLookAtLeftHanded(eye, default, Vector3.UnitY);
        var parts = model.Parts
            .Zip(model.PartTransforms(), (part, transform) => (part.Mesh, ToView: transform * view))
            .Where(static part => part.Mesh is not null)
            .ToList();
        var bounds = parts
            .SelectMany(static part => part.Mesh!.Positions.Select(point => Vector3.Transform(point, part.ToView)))
            .Aggregate(Bounds.None, static (bounds, point) => bounds.With(point));
        // At size 800 the longer side takes 776 pixels, which leaves 12 at each end for the
        // outline of 4.8.
        float scale = size * 0.97f / Math.Max(bounds.Size.X, bounds.Size.Y);
        float outline = size * 0.006f;
        foreach (var (mesh, toView) in parts)
        {
            var normals = Array.ConvertAll(mesh!.Normals,
                normal => Vector3.Normalize(Vector3.TransformNormal(normal, toView)));
            // Z is scaled like x and y, so that the outline can be added along the normal in
            // pixels.
            var positions = Array.ConvertAll(mesh.Positions,
                point => (Vector3.Transform(point, toView) - bounds.Centre) * scale + new Vector3(size / 2f));
            Rasterise(mesh, positions, normals, isOutline: false);
            Vector3[] enlarged = [.. positions.Zip(normals, (position, normal) => position + normal * outline)];
            // Back faces of the enlarged mesh lie behind the surface and fail the depth test
            // there, so they show only where they stick out around it.
            Rasterise(mesh, enlarged, normals, isOutline: true);
        }
        using var bitmap = new SKBitmap(size, size) { Pixels = pixels };
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>Rasterises a mesh. The outline consists of the back faces of a slightly larger mesh.</summary>
    void Rasterise(Mesh mesh, Vector3[] positions, Vector3[] normals, bool isOutline)
    {
        for (int t = 0; t < mesh.Triangles.Length; t += 3)
        {
            var i = mesh.Triangles[t];
            var j = mesh.Triangles[t + 1];
            var k = mesh.Triangles[t + 2];
            var a = positions[i].AsVector2();
            var b = positions[j].AsVector2();
            var c = positions[k].AsVector2();
            // Twice the signed area, with y upwards: negative if the corners run clockwise, as on
            // front faces. Zero is skipped, which also avoids a division by zero below.
            float area = Vector2.Cross(b - a, c - a);
            bool isBackFace = area > 0;
            if (area == 0 || isBackFace != isOutline) continue;
            Vector2 low = Vector2.Max(default, Vector2.Min(a, Vector2.Min(b, c)));
            Vector2 high = Vector2.Min(new(size - 1), Vector2.Max(a, Vector2.Max(b, c)));
            for (int y = (int)low.Y; y <= high.Y; y++)
                for (int x = (int)low.X; x <= high.X; x++)
                {
                    // barycentric coordinates: the weights of the corners, negative outside of the triangle
                    Vector2 point = new(x, y);
                    float v = Vector2.Cross(point - a, c - a) / area;
                    float w = Vector2.Cross(b - a, point - a) / area;
                    float u = 1 - v - w;
                    float depth = u * positions[i].Z + v * positions[j].Z + w * positions[k].Z;
                    // Rows are stored from the top but y points up, so at size 800 y = 0 lands in
                    // row 799.
                    int index = (size - 1 - y) * size + x;
                    // The small tolerance keeps rounding from leaving gaps between neighbouring
                    // triangles.
                    if (Math.Min(u, Math.Min(v, w)) < -1e-4f || depth >= depths[index]) continue;
                    var colour = (u * mesh.Colours[i].ToVector() + v * mesh.Colours[j].ToVector()
                        + w * mesh.Colours[k].ToVector()).AsVector3();
                    colour = isOutline ? colour * 0.3f + new Vector3(0.03f, 0.02f, 0.08f)
                        : Shade(colour, Vector3.Normalize(u * normals[i] + v * normals[j] + w * normals[k]));
                    // Shade can exceed 1, which would not fit into a byte.
                    colour = Vector3.Clamp(colour, default, Vector3.One) * 255;
                    depths[index] = depth;
                    pixels[index] = new((byte)colour.X, (byte)colour.Y, (byte)colour.Z);
                }
        }
    }

    /// <summary>
    /// Multiplies the colour by a narrow step from bluish shadow to full light and by a tint that
    /// brightens upwards, then adds a sharp highlight. A surface at right angles to the light is
    /// 0.4 of the way: (0 + 0.08) / 0.2.
    /// </summary>
    static Vector3 Shade(Vector3 colour, Vector3 normal) =>
        colour * Vector3.Lerp(new(0.73f, 0.69f, 0.87f), Vector3.One, Ramp(-0.08f, 0.12f, Vector3.Dot(normal, light)))
        * Vector3.Lerp(new(0.92f, 0.89f, 0.96f), new(1.05f, 1.04f, 1), 0.5f + 0.5f * normal.Y)
        + new Vector3(0.16f * Ramp(0.955f, 0.975f, Vector3.Dot(normal, halfVector)));

    static float Ramp(float from, float to, float value) => Math.Clamp((value - from) / (to - from), 0, 1);
}
