using System.Text;

namespace Content;

/// <summary>
/// Reads comma-separated text: cells may be quoted ("" is a quote), lines starting with # and empty lines are skipped,
/// \n in a cell is a line break.
/// </summary>
static class Csv
{
    public static IEnumerable<(int Line, string[] Cells)> Read(string text)
    {
        var line = 1;
        var position = 0;
        while (position < text.Length)
        {
            if (text[position] is '#' or '\r' or '\n')
            {
                position = text.IndexOf('\n', position) + 1;
                line++;
                if (position == 0)
                    yield break;
                continue;
            }
            var firstLine = line;
            var cells = new List<string>();
            while (ReadCell(text, ref position, ref line, cells)) { }
            yield return (firstLine, [.. cells]);
        }
    }

    // Returns true if the row has another cell.
    static bool ReadCell(string text, ref int position, ref int line, List<string> cells)
    {
        var cell = new StringBuilder();
        var quoted = false;
        for (; position < text.Length; position++)
        {
            var c = text[position];
            if (c == '"' && quoted && position + 1 < text.Length && text[position + 1] == '"')
                cell.Append(text[++position]);
            else if (c == '"')
                quoted = !quoted;
            else if (!quoted && c is ',' or '\n')
                break;
            else if (c != '\r')
                cell.Append(c);
            if (c == '\n')
                line++;
        }
        cells.Add(cell.ToString().Trim().Replace("\\n", "\n"));
        var hasMore = position < text.Length && text[position] == ',';
        if (!hasMore)
            line++;
        position++;
        return hasMore;
    }
}
