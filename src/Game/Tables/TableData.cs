namespace QZO.TBL;

/// <summary>The rows of a design table, in file order and by key.</summary>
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

    /// <summary>Replaces all rows. Readers on other threads never see a half-filled list.</summary>
    internal static void Replace(List<TRow> list, Dictionary<int, TRow> map)
    {
        _map = map;
        _list = list;
    }
}
