using System.Globalization;

namespace Engine;

/// <summary>Finds every sprite and picture by name. Each size of the atlas pages has its own index file.</summary>
public sealed class SpriteIndex(IEnumerable<SpriteInfo> sprites)
{
    readonly Dictionary<string, SpriteInfo> byName = sprites.ToDictionary(s => s.Name, StringComparer.Ordinal);

    /// <summary>The sprite, or null. A path like "folder/Name" finds "Name".</summary>
    public SpriteInfo? Find(string name) =>
        byName.GetValueOrDefault(name)
            ?? (name.LastIndexOf('/') is var slash and >= 0 ? byName.GetValueOrDefault(name[(slash + 1)..]) : null);

    public static SpriteIndex Load(string path) => new(File.ReadLines(path).Select(Parse));

    public void Save(string path) =>
        File.WriteAllLines(path, byName.Values.OrderBy(s => s.Name, StringComparer.Ordinal).Select(Format));

    static string Format(SpriteInfo s) => string.Create(CultureInfo.InvariantCulture,
        $"{s.Name}\t{s.Page}\t{s.Rect.X}\t{s.Rect.Y}\t{s.Rect.Width}\t{s.Rect.Height}\t{s.Width}\t{s.Height}\t{s.Slice.Left}\t{s.Slice.Top}\t{s.Slice.Right}\t{s.Slice.Bottom}");

    static SpriteInfo Parse(string line)
    {
        var cells = line.Split('\t');
        int Number(int i) => int.Parse(cells[i], CultureInfo.InvariantCulture);
        SpriteRect rect = new(Number(2), Number(3), Number(4), Number(5));
        SpriteSlice slice = new(Number(8), Number(9), Number(10), Number(11));
        return new(cells[0], cells[1], rect, Width: Number(6), Height: Number(7), slice);
    }
}
