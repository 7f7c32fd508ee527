namespace Content;

/// <summary>The rows of a design table or of a compact sheet, in the order of their writing.</summary>
public sealed class Table(string name, IEnumerable<string> fields, List<string> errors)
{
    readonly HashSet<string> known = [.. fields];
    readonly List<Row> rows = [];
    readonly Dictionary<int, Row> byKey = [];

    public string Name { get; } = name;
    public IReadOnlyList<Row> Rows => rows;

    public Row? Find(int key) => byKey.GetValueOrDefault(key);

    /// <summary>Adds an empty row. A key that is already there is reported with both places.</summary>
    public Row Add(int key, string source)
    {
        var row = new Row(this, source).Set("key", key);
        if (byKey.TryAdd(key, row))
            rows.Add(row);
        else
            errors.Add($"{source}: {Name} {key} is already at {byKey[key].Source}");
        return row;
    }

    /// <summary>Adds the rows of a file. Only tables with a field "key" can be searched by key.</summary>
    internal void Read(CsvFile file)
    {
        var keyed = file.Header.IndexOf("key");
        foreach (var (source, cells) in file.Rows)
        {
            Row row;
            if (keyed < 0)
                rows.Add(row = new Row(this, source));
            else if (int.TryParse(cells[keyed], out var key))
                row = Add(key, source);
            else
                throw new ContentException($"{source}: the key '{cells[keyed]}' is not a whole number");
            for (var i = 0; i < cells.Length; i++)
                row[file.Header[i]] = cells[i];
        }
    }

    internal string Known(string field, Row row) =>
        known.Contains(field) ? field : throw new ContentException($"{row.Source}: {Name} has no field '{field}'");
}
