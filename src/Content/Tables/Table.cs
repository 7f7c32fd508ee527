namespace Content;

/// <summary>The rows of a design table or of a compact sheet, in the order in which they were written.</summary>
public sealed class Table(string name, IEnumerable<string> fields, List<string> errors)
{
    readonly HashSet<string> fieldNames = [.. fields];
    readonly List<Row> rows = [];
    readonly Dictionary<int, Row> byKey = [];

    public string Name { get; } = name;
    public IReadOnlyList<Row> Rows => rows;

    public Row? Find(int key) => byKey.GetValueOrDefault(key);

    /// <summary>
    /// Adds a row with only its key. If the key exists already, this is reported as an error, and the returned row is
    /// not part of the table.
    /// </summary>
    public Row Add(int key, string source)
    {
        var row = new Row(this, source).Set("key", key);
        if (byKey.TryAdd(key, row))
            rows.Add(row);
        else
            errors.Add($"{source}: {Name} {key} is already at {byKey[key].Source}");
        return row;
    }

    /// <summary>Adds the rows of a file. <see cref="Find"/> only works if they have a field "key".</summary>
    internal void Read(CsvFile file)
    {
        var keyColumn = file.Header.IndexOf("key");
        foreach (var (source, cells) in file.Rows)
        {
            Row row;
            if (keyColumn < 0)
                rows.Add(row = new Row(this, source));
            else if (int.TryParse(cells[keyColumn], out var key))
                row = Add(key, source);
            else
                throw new ContentException($"{source}: the key '{cells[keyColumn]}' is not a whole number");
            for (var i = 0; i < cells.Length; i++)
                row[file.Header[i]] = cells[i];
        }
    }

    internal string CheckField(string field, Row row) =>
        fieldNames.Contains(field)
            ? field
            : throw new ContentException($"{row.Source}: {Name} has no field '{field}'");
}
