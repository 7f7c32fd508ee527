namespace QZO.TBL;

/// <summary>The rows of one design table, in file order and by key. Both hold the same rows.</summary>
public abstract class TableData<TRow> where TRow : TableRow
{
    public static List<TRow> _list { get; private set; } = [];
    public static Dictionary<int, TRow> _map { get; private set; } = [];

    public static TRow? GetItem(int key) => _map.GetValueOrDefault(key);

    public static void Add(TRow values)
    {
        _list.Add(values);
        _map.Add(values._key, values);
    }

    public static void Clear() => Replace([], []);

    /// <summary>Puts other rows in place of all, at once for readers on other threads.</summary>
    internal static void Replace(List<TRow> list, Dictionary<int, TRow> map)
    {
        _map = map;
        _list = list;
    }
}
