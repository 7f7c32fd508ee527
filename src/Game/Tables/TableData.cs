namespace QZO.TBL;

/// <summary>The rows of one design table, in file order and by key. Both hold the same rows.</summary>
public abstract class TableData<TRow> where TRow : TableRow
{
    public static readonly List<TRow> _list = [];
    public static readonly Dictionary<int, TRow> _map = [];

    public static TRow? GetItem(int key) => _map.GetValueOrDefault(key);

    public static void Add(TRow values)
    {
        _list.Add(values);
        _map.Add(values._key, values);
    }

    public static void Clear()
    {
        _list.Clear();
        _map.Clear();
    }
}
