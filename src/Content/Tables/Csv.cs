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
        var at = 0;
        while (at < text.Length)
        {
            var start = line;
            if (text[at] is '#' or '\r' or '\n')
            {
                at = text.IndexOf('\n', at) + 1;
                line++;
                if (at == 0)
                    yield break;
                continue;
            }
            var cells = new List<string>();
            while (ReadCell(text, ref at, ref line, cells)) { }
            yield return (start, [.. cells]);
        }
    }

    // True while the row goes on.
    static bool ReadCell(string text, ref int at, ref int line, List<string> cells)
    {
        var cell = new StringBuilder();
        var quoted = false;
        for (; at < text.Length; at++)
        {
            var c = text[at];
            if (c == '"' && quoted && at + 1 < text.Length && text[at + 1] == '"')
                cell.Append(text[++at]);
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
        var more = at < text.Length && text[at] == ',';
        if (!more)
            line++;
        at++;
        return more;
    }
}
