namespace Content;

/// <summary>The named colours, each in four shades.</summary>
sealed class Palette
{
    readonly Dictionary<string, Dictionary<string, string>> _colours = [];

    public Palette(string path)
    {
        var file = new CsvFile(path, Path.GetFileName(path), null);
        foreach (var (_, cells) in file.Rows)
            _colours[cells[0]] = file.Header.Skip(1).Zip(cells.Skip(1)).ToDictionary(c => c.First, c => c.Second);
    }

    /// <summary>Returns the shades of a colour by name: light, main, dark and deep.</summary>
    public IReadOnlyDictionary<string, string> Shades(string colour, string file) =>
        _colours.GetValueOrDefault(colour)
            ?? throw new ContentException($"{file}:1: no colour '{colour}' in the palette");
}
