using System.Globalization;
using System.Text.Json.Nodes;
using Game;

namespace Library;

/// <summary>Reads the fields of records that arrive as dictionaries.</summary>
static class JsonRows
{
    public static string Text(this IDictionary<string, JsonNode?> row, string name) => row[name]?.ToString() ?? "";
    public static int Number(this IDictionary<string, JsonNode?> row, string name) => (int)row.LongNumber(name);

    /// <summary>Reads a number that may be sent as text, as some servers do.</summary>
    public static long LongNumber(this IDictionary<string, JsonNode?> row, string name) =>
        long.Parse(row.Text(name), CultureInfo.InvariantCulture);
}
