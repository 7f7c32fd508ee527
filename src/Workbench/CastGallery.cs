/*
 * Renders contact sheets of the models to PNG files. Draw selects creatures and people from the
 * store by their names and clips, and describes each picture as a Cell with pose and angle. Its
 * local Sheet skips sheets whose path does not contain the wanted text, and Save lays the cells
 * out in a grid, renders them with one shared ToonRenderer and writes the file. The window must be
 * open already, since Raylib needs its graphics context.
 */
using System.Numerics;
using Desktop.Toon;
using Engine;
using Engine.Models;
using Raylib_cs;
using Model = Engine.Models.Model;

namespace Workbench;

/// <summary>
/// Draws sheets of the creatures: all together in colour, in black, and from above as in a battle; ten per page; and
/// the clips of each as a film strip. Also draws the people, large and from all sides.
/// </summary>
static class CastGallery
{
    /// <summary>
    /// Clips and times of the frames in a film strip. Their number is also the number of columns.
    /// </summary>
    static readonly (string Clip, float Time)[] strip =
    [
        ("idle", 0.3f), ("move", 0), ("move", 0.35f), ("move", 0.75f), ("atk", 0.34f), ("atk", 0.6f), ("skilla", 0.6f), ("dam", 0.2f),
        ("stun", 0.2f), ("dam2", 1), ("win", 0.72f),
    ];

    static readonly (string Clip, float Time, float Yaw)[] around =
    [
        ("", 0, 0), ("", 0, 90), ("", 0, 160), ("move", 0.25f, 70), ("anim_cheer", 0.2f, 20),
    ];

    /// <summary>Width and height of a creature's cell, in world units.</summary>
    const float CellSize = 2.6f;

    /// <summary>A model with a negative Yaw is mirrored, so that its large part does not hide the rest.</summary>
    sealed record Cell(Model Model, string Label, string Clip = "", float Time = 0, float Yaw = 28, float Pitch = 8);

    public static void Draw(ModelStore models, string wanted, string folder)
    {
        using var toon = new ToonRenderer();
        // Names that end in an underscore and a digit are shapes of one creature: "abc_1" and
        // "abc_2" would form the group "abc". Sorting puts the lowest digit first, and that
        // shape's attack clip decides whether the group counts as a creature.
        var creatures = models.Names.Where(n => n.Length > 2 && n[^2] == '_' && char.IsDigit(n[^1])).GroupBy(n => n[..^2])
            .Select(names => names.Order().Select(n => models.Find(n)!).ToArray())
            .Where(shapes => shapes[0].Clips.Find("atk") is not null)
            .ToList();
        // The cells are built lazily, so a sheet that is not wanted costs nothing here.
        static IEnumerable<Cell> Resting(IEnumerable<Model[]> some) =>
            some.SelectMany(shapes => shapes).Select(model => new Cell(model, model.Name));

        Sheet("everyone", Resting(creatures), 15, 150);
        Sheet("everyone-black", Resting(creatures), 21, 80, black: true);
        foreach (var (side, yaw) in (ReadOnlySpan<(string, float)>)[("ours", 42), ("theirs", -42), ("striking", 74)])
            Sheet("above-" + side, Resting(creatures).Select(cell => cell with { Yaw = yaw, Pitch = 32 }), 15, 150);
        foreach (var (index, ten) in creatures.Chunk(10).Index()) Sheet($"page-{index + 1}", Resting(ten), 6, 290);
        var people = models.Names.Select(n => models.Find(n)!)
            .Where(model => model.Clips.Find("anim_summons") is not null).ToList();
        Sheet("people", people.Select(Person), 5, 400);
        // One row per view and one column per person, since the people are the inner loop and
        // their count is the number of columns.
        Sheet("people-around",
            around.SelectMany(view => people.Select(model => new Cell(model, "", view.Clip, view.Time, view.Yaw))),
            people.Count, 170);
        // the strips take half a minute, so they are drawn only on request
        if ("creatures/".Contains(wanted, StringComparison.OrdinalIgnoreCase)) return;
        // Reached only if the wanted text is not part of "creatures/", such as "film"; an empty
        // text has already returned.
        foreach (var shapes in creatures)
        {
            // Each shape fills exactly one row.
            var frames = shapes.SelectMany(model =>
                strip.Select(s => new Cell(model, $"{s.Clip} {s.Time}", s.Clip, s.Time, Yaw: 48)));
            Sheet("film-" + shapes[0].Name[..^2], frames, strip.Length, 170);
        }

        void Sheet(string name, IEnumerable<Cell> cells, int columns, int pixels, bool black = false)
        {
            if ($"creatures/{name}".Contains(wanted, StringComparison.OrdinalIgnoreCase))
                Save(toon, [.. cells], columns, pixels, black, Path.Combine(folder, "creatures", name + ".png"));
        }
    }

    static Cell Person(Model model) =>
        new(model, $"{model.Name}: {model.Parts.Sum(part => part.Mesh?.Positions.Length ?? 0)} vertices");

    static void Save(ToonRenderer toon, Cell[] cells, int columns, int pixels, bool black, string path)
    {
        // drawn at twice the size and then scaled down, for smooth edges
        int rows = (cells.Length + columns - 1) / columns;
        int width = columns * pixels;
        int height = rows * pixels;
        var sheet = Raylib.LoadRenderTexture(width * 2, height * 2);
        Raylib.BeginTextureMode(sheet);
        Raylib.ClearBackground(black ? Color.White : new Color(0xD9, 0xEA, 0xD6));
        // The floor covers the lowest tenth of each row. It starts at 0.9 of the cell's height,
        // the same 0.9 at which the placement below puts the models' origin, so the two must
        // change together.
        for (int row = 0; row < rows && !black; row++)
            Raylib.DrawRectangle(0, (int)((row + 0.9f) * pixels * 2), width * 2, pixels / 5,
                new Color(0xC4, 0xDC, 0xC0));
        // Everything is moved to a depth of 500, in the middle between the planes at 490 and 510,
        // so models may reach 10 units to the front and back. The view is as wide as all columns,
        // which makes one cell exactly CellSize.
        toon.Begin(Matrix4x4.CreateTranslation(0, 0, 500),
            Matrix4x4.CreateOrthographicLeftHanded(columns * CellSize, rows * CellSize, 490, 510));
        if (black) toon.Flash(Colour.Black);
        // Example for the black sheet: 80 pixels show 2.6 units, so 60 pixels are 1.95 units,
        // which is divided by the model's width or height, whichever is larger.
        foreach (var (i, cell) in cells.Index())
        {
            // in black, all are 60 pixels in size, so that they differ only in their outlines
            float size = black
                ? CellSize * 60 / pixels / Math.Max(cell.Model.Bounds.Size.X, cell.Model.Bounds.High.Y)
                : cell.Clip == "" ? 1 : 0.85f;
            // Scaled first, then rotated, then moved to the cell. A negative x scale does the
            // mirroring. Row 0 is at the top, so y falls as the index grows.
            var placement = Matrix4x4.CreateScale(cell.Yaw < 0 ? -size : size, size, size)
                * Matrix4x4.CreateFromQuaternion(Rotations.FromEuler(new(-cell.Pitch, 0, 0))
                    * Rotations.FromEuler(new(0, 180 - cell.Yaw, 0)))
                * Matrix4x4.CreateTranslation(
                    (i % columns + 0.54f - columns / 2f) * CellSize, (rows / 2f - i / columns - 0.9f) * CellSize, 0);
            var transforms = cell.Model.PartTransforms(cell.Model.Clips.Find(cell.Clip), cell.Time);
            foreach (var (p, part) in cell.Model.Parts.Index())
            {
                // Parts without a mesh are skipped but still counted, because the transforms are
                // indexed by part.
                if (part.Mesh is null) continue;
                toon.DrawPart(part.Mesh, transforms[p] * placement);
                if (!black) toon.DrawOutline(part.Mesh, transforms[p] * placement);
            }
        }
        toon.End();
        // Text uses pixels of the doubled sheet, so the label starts 10 pixels above the cell's
        // bottom in the finished picture.
        foreach (var (i, cell) in cells.Index())
            Raylib.DrawText(cell.Label, i % columns * pixels * 2 + 8, (i / columns + 1) * pixels * 2 - 20, 20,
                Color.DarkGray);
        Raylib.EndTextureMode();

        var image = Raylib.LoadImageFromTexture(sheet.Texture);
        // Render textures are stored bottom row first.
        Raylib.ImageFlipVertical(ref image);
        // Drops the alpha channel, so that the file has no transparent spots.
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8);
        Raylib.ImageResize(ref image, width, height);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Raylib.ExportImage(image, path);
        // Raylib's images and textures live in native memory, which the garbage collector does not
        // free.
        Raylib.UnloadImage(image);
        Raylib.UnloadRenderTexture(sheet);
    }
}
