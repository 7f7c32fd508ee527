namespace Content;

/// <summary>A file of comma-separated text whose first row names the columns.</summary>
sealed class CsvFile
{
    public List<string> Header { get; } = [];
    public List<(string Source, string[] Cells)> Rows { get; } = [];

    /// <param name="name">The name of the file in messages.</param>
    /// <param name="column">Converts a column name in the file to the name of the field; null keeps it.</param>
    public CsvFile(string path, string name, Func<string, string>? column)
    {
        foreach (var (line, cells) in Csv.Read(File.ReadAllText(path)))
            if (Header.Count == 0)
                Header.AddRange(column == null ? cells : cells.Select(column));
            else if (cells.Length <= Header.Count)
                Rows.Add(($"{name}:{line}", cells));
            else
                throw new ContentException(
                    $"{name}:{line}: {cells.Length} cells under {Header.Count} columns; quote a text with commas");
    }
}
