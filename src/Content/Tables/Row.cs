using System.Globalization;

namespace Content;

/// <summary>One row as text cells, which remembers where it was written.</summary>
public sealed class Row(Table table, string source)
{
    readonly Dictionary<string, string> cells = [];

    /// <summary>The place to name in messages, for example "content/tables/table_item.csv:12".</summary>
    public string Source { get; } = source;

    /// <summary>The cell of a field, named without its leading underscore; "" when nothing was written.</summary>
    public string this[string field]
    {
        get => cells.GetValueOrDefault(table.Known(field, this), "");
        set => cells[table.Known(field, this)] = value;
    }

    public int Int(string field) => (int)Value(field, typeof(int));

    public float Float(string field) => (float)Value(field, typeof(float));

    public Row Set(string field, object value)
    {
        this[field] = Convert.ToString(value, CultureInfo.InvariantCulture)!;
        return this;
    }

    /// <summary>A message about this row, starting with its place.</summary>
    public string Problem(string what) => $"{Source}: {table.Name} {this["key"]} {what}";

    internal object Value(string field, Type type)
    {
        var cell = this[field];
        try
        {
            return Convert.ChangeType(cell == "" && type != typeof(string) ? "0" : cell, type, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            throw new ContentException(Problem($"has {field} '{cell}', not a number of type {type.Name}"));
        }
    }
}
