/*
 * Turns the SVG drawings below sprites and pictures into Sprite records. Load goes through the
 * lists first: each row names a drawing by its kind and yields one sprite, with the row's cells as
 * the drawing's values. Drawings that no list used then become one sprite each under their file
 * name. Both ways end in Create, which reads size, folder and borders from the loaded drawing.
 * Names must be unique across all sources, otherwise Load throws.
 */
using System.Globalization;
using System.Xml.Linq;
using Engine;

namespace Content;

/// <summary>
/// Loads all sprites. A drawing becomes one sprite with the name of its file, unless a list (columns name, kind and
/// the values to set) creates sprites from it.
/// </summary>
static class SpriteList
{
    // drawings that are only included in others
    const string Parts = "sprites/parts/";

    static readonly (string File, string DrawingFolder)[] Lists =
    [
        ("sprites/names.csv", "sprites"), ("design/item_icons.csv", "sprites/item_icon"),
        ("pictures/eggs/eggs.csv", "pictures/eggs"),
    ];

    public static List<Sprite> Load(string content)
    {
        var svg = new SvgFolder(content, new Palette(Path.Combine(content, "sprites/colours.csv")));
        // Ordinal order makes the result, and the file that a duplicate message names, independent
        // of the file system and the culture.
        var files = new[] { "sprites", "pictures" }
            .SelectMany(folder =>
                Directory.EnumerateFiles(Path.Combine(content, folder), "*.svg", SearchOption.AllDirectories))
            .Select(path => Build.Relative(content, path)).Order(StringComparer.Ordinal).ToList();
        var listedDrawings = new HashSet<string>();
        var sprites = new List<Sprite>();
        foreach (var (list, drawingFolder) in Lists.Where(list => File.Exists(Path.Combine(content, list.File))))
        {
            var rows = new CsvFile(Path.Combine(content, list), list, null);
            foreach (var (source, cells) in rows.Rows)
            {
                // Zip stops at the shorter side, so a column that a short row leaves out gets no
                // entry, and the drawing's default applies.
                var values = rows.Header.Zip(cells).ToDictionary(c => c.First, c => c.Second);
                var file = $"{drawingFolder}/{values["kind"]}.svg";
                if (!files.Contains(file))
                    throw new ContentException($"{source}: there is no {file}");
                listedDrawings.Add(file);
                sprites.Add(Create(values["name"], source, svg.Load(file, values), file));
            }
        }
        foreach (var file in files.Where(f => !listedDrawings.Contains(f)))
        {
            // parts are loaded too, so that their mistakes are found
            var drawing = svg.Load(file, new Dictionary<string, string>());
            var sprite = Create(Path.GetFileNameWithoutExtension(file), file, drawing, file);
            if (!file.StartsWith(Parts, StringComparison.Ordinal))
                sprites.Add(sprite);
        }

        var duplicates = sprites.GroupBy(s => s.Name).Where(g => g.Count() > 1)
            .Select(g => $"{g.Last().File}: '{g.Key}' is also in {g.First().File}").ToList();
        return duplicates.Count == 0 ? sprites : throw new ContentException(string.Join('\n', duplicates));
    }

    static Sprite Create(string name, string source, XElement drawing, string file)
    {
        var (width, height) = SvgFolder.Size(drawing, file);
        // Drops the top folder and the file name: sprites/item_icon/sword.svg gives item_icon,
        // sprites/logo.svg gives an empty folder.
        var folder = string.Join('/', file.Split('/')[1..^1]);
        var svg = drawing.ToString(SaveOptions.DisableFormatting);
        return new(name, source, folder, svg, width, height, ReadSlice(drawing, file));
    }

    // data-slice="left top right bottom"
    static SpriteSlice ReadSlice(XElement drawing, string file)
    {
        if ((string?)drawing.Attribute("data-slice") is not { } text)
            return default;
        // A word that is no integer becomes -1, which the pattern below rejects like a negative
        // border. So "8 0 8 0" passes, while "8 8" and "8 x 8 8" throw.
        var borders = text
            .Split(' ')
            .Select(word => int.TryParse(word, CultureInfo.InvariantCulture, out var border) ? border : -1)
            .ToArray();
        return borders is [>= 0, >= 0, >= 0, >= 0]
            ? new(borders[0], borders[1], borders[2], borders[3])
            : throw new ContentException($"{file}:1: data-slice needs four numbers: left top right bottom");
    }
}
