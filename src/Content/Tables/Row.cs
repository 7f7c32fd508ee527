using System.Globalization;

namespace Content;

/// <summary>A row of text cells that knows where it was written.</summary>
public sealed class Row(Table table, string source)
{
    readonly Dictionary<string, string> cells = [];

    /// <summary>Where the row was written, for messages; for example "content/tables/table_item.csv:12".</summary>
    public string Source { get; } = source;

    /// <summary>The cell of a field, named without its leading underscore; "" if it is empty.</summary>
    public string this[string field]
    {
        get => cells.GetValueOrDefault(table.CheckField(field, this), "");
        set => cells[table.CheckField(field, this)] = value;
    }

    public int Int(string field) => (int)Value(field, typeof(int));

    public float Float(string field) => (float)Value(field, typeof(float));

    public Row Set(string field, object value)
    {
        this[field] = Convert.ToString(value, CultureInfo.InvariantCulture)!;
        return this;
    }

    /// <summary>Returns a message about this row that starts with its source.</summary>
    public string Problem(string description) => $"{Source}: {table.Name} {this["key"]} {description}";

    /// <summary>Converts a cell to a number or text. An empty cell is 0 or "".</summary>
    internal object Value(string field, Type type)
    {
        var cell = this[field];
        try
        {
            var value = cell == "" && type != typeof(string) ? "0" : cell;
            return Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            throw new ContentException(Problem($"has {field} '{cell}', not a number of type {type.Name}"));
        }
    }
}
