using QZO.TBL;

namespace Content;

/// <summary>All design tables as text, read from the content folder and completed by the rules.</summary>
public sealed class Design
{
    readonly Dictionary<string, Table> tables;
    readonly Dictionary<string, Table> sheets = [];

    /// <summary>
    /// Reads the authored tables and texts only. <see cref="Load"/> also adds the rows of the rules.
    /// </summary>
    public Design(string folder)
    {
        Folder = folder;
        tables = TableFormat.RowTypes.ToDictionary(
            TableFormat.TableName,
            row => new Table(TableFormat.TableName(row), TableFormat.Fields(row).Select(f => f.Name[1..]), Errors));
        foreach (var name in Files("tables"))
            this[Path.GetFileNameWithoutExtension(name)].Read(Open(name));
        foreach (var name in Files("texts"))
            this["table_string"].Read(Open(name, Language));
    }

    public static Design Load(string folder)
    {
        var design = new Design(folder);
        try
        {
            foreach (var rule in Implementations.CreateAll<IRule>().OrderBy(rule => rule.Order))
                rule.Apply(design);
        }
        catch (ContentException e) when (design.Errors.Count > 0)
        {
            throw new ContentException(string.Join('\n', design.Errors.Append(e.Message))); // they may be the cause
        }
        return design;
    }

    /// <summary>The folder "content", where checks find the other authored files.</summary>
    public string Folder { get; }

    /// <summary>Mistakes found while reading, such as duplicate keys.</summary>
    public List<string> Errors { get; } = [];

    public Table this[string table] =>
        tables.GetValueOrDefault(table) ?? throw new ContentException($"There is no table '{table}'");

    /// <summary>Returns the compact sheet content/design/NAME.csv, which may have any columns.</summary>
    public Table Sheet(string name) =>
        sheets.TryGetValue(name, out var sheet) ? sheet : sheets[name] = ReadSheet($"design/{name}.csv");

    public Row AddText(int key, string ko, string en, string source) =>
        this["table_string"].Add(key, source).Set("ko_KR", ko).Set("en_US", en);

    IEnumerable<string> Files(string folder) =>
        Directory.Exists(Path.Combine(Folder, folder))
            ? Directory.GetFiles(Path.Combine(Folder, folder), "*.csv")
                .Order(StringComparer.Ordinal)
                .Select(f => $"{folder}/{Path.GetFileName(f)}")
            : [];

    CsvFile Open(string name, Func<string, string>? column = null) =>
        new(Path.Combine(Folder, name), $"{Path.GetFileName(Folder)}/{name}", column);

    static string Language(string column) =>
        column switch { "ko" => "ko_KR", "en" => "en_US", "ja" => "ja_JP", "zh" => "zh_CN", _ => column };

    Table ReadSheet(string name)
    {
        var file = Open(name);
        var sheet = new Table(name, file.Header, Errors);
        sheet.Read(file);
        // several cards, decorations or packages may have the same image, and words of different kinds the same id
        var shared = Path.GetFileNameWithoutExtension(name) is "cards" or "decorations" or "packages" or "words";
        if (file.Header.Contains("id") && !shared)
            Errors.AddRange(
                from same in sheet.Rows.GroupBy(row => row["id"])
                from row in same.Skip(1)
                select $"{row.Source}: the id '{same.Key}' is already at {same.First().Source}");
        return sheet;
    }
}
