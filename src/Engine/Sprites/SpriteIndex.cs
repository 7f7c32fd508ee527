using System.Globalization;

namespace Engine;

/// <summary>Finds every sprite and picture by name. Each size of the atlas pages has its own index file.</summary>
public sealed class SpriteIndex(IEnumerable<SpriteInfo> sprites)
{
    readonly Dictionary<string, SpriteInfo> _sprites = sprites.ToDictionary(s => s.Name, StringComparer.Ordinal);

    /// <summary>The sprite, or null. A path like "folder/Name" finds "Name".</summary>
    public SpriteInfo? Find(string name) =>
        _sprites.GetValueOrDefault(name)
            ?? (name.LastIndexOf('/') is var slash and >= 0 ? _sprites.GetValueOrDefault(name[(slash + 1)..]) : null);

    public static SpriteIndex Load(string path) => new(File.ReadLines(path).Select(Parse));

    public void Save(string path) =>
        File.WriteAllLines(path, _sprites.Values.OrderBy(s => s.Name, StringComparer.Ordinal).Select(Format));

    static string Format(SpriteInfo s) => string.Create(CultureInfo.InvariantCulture,
        $"{s.Name}\t{s.Page}\t{s.Rect.X}\t{s.Rect.Y}\t{s.Rect.Width}\t{s.Rect.Height}\t{s.Width}\t{s.Height}\t{s.Slice.Left}\t{s.Slice.Top}\t{s.Slice.Right}\t{s.Slice.Bottom}");

    static SpriteInfo Parse(string line)
    {
        var cells = line.Split('\t');
        int At(int i) => int.Parse(cells[i], CultureInfo.InvariantCulture);
        return new(cells[0], cells[1], new(At(2), At(3), At(4), At(5)), At(6), At(7), new(At(8), At(9), At(10), At(11)));
    }
}
