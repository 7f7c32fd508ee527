namespace QZO.TBL;

/// <summary>Reads and writes the .tbl file of a table: the number of rows, followed by the rows.</summary>
public abstract class TableLoader<TRow> where TRow : TableRow, new()
{
    public static readonly string _fileName = TableFormat.FileName(typeof(TRow));

    static readonly Action<BinaryReader, TRow> readRow = TableFormat.CompileReader<TRow>();

    /// <summary>Replaces the table's rows with those of a file, up to the first damage.</summary>
    public static void ReadTbl(MemoryStream memoryStream)
    {
        var list = new List<TRow>();
        var map = new Dictionary<int, TRow>();
        try
        {
            Read(memoryStream, list, map);
        }
        finally
        {
            TableData<TRow>.Replace(list, map);
        }
    }

    /// <summary>Reads a file without changing the table. The returned action replaces the table's rows.</summary>
    internal static Action Prepare(MemoryStream memoryStream)
    {
        var list = new List<TRow>();
        var map = new Dictionary<int, TRow>();
        Read(memoryStream, list, map);
        return () => TableData<TRow>.Replace(list, map);
    }

    static void Read(MemoryStream memoryStream, List<TRow> list, Dictionary<int, TRow> map)
    {
        using var reader = new BinaryReader(memoryStream);
        for (var remaining = reader.ReadInt32(); remaining > 0; remaining--)
        {
            var row = new TRow();
            readRow(reader, row);
            list.Add(row);
            map.Add(row._key, row);
        }
    }

    public static void ReadTbl(string directoryPath)
    {
        var path = Path.Combine(directoryPath, _fileName);
        if (!File.Exists(path))
            throw new FileNotFoundException("File not found, path : " + path);
        ReadTbl(new MemoryStream(File.ReadAllBytes(path)));
    }

    public static void WriteTbl(string directoryPath)
    {
        var fields = TableFormat.Fields(typeof(TRow));
        var file = TableFormat.Write(TableData<TRow>._list, (row, i) => fields[i].GetValue(row)!, fields.Count);
        File.WriteAllBytes(Path.Combine(directoryPath, _fileName), file);
    }
}
