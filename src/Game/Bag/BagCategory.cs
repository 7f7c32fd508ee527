namespace Game;

/// <summary>
/// One category of the bag: monsters or items by their sid, always in the chosen order. Equal ones are sorted by sid,
/// the newest first.
/// </summary>
sealed class BagCategory<T>(IComparer<T> defaultOrder) where T : class
{
    readonly Dictionary<long, T> entries = [];
    IComparer<T> comparer = defaultOrder;
    Func<T, bool>? isFirst;
    List<T>? sorted;

    public int Count => entries.Count;
    public T? this[long sid] => entries.GetValueOrDefault(sid);

    public IReadOnlyList<T> Sorted => sorted ??=
    [
        .. entries.OrderByDescending(entry => isFirst?.Invoke(entry.Value))
            .ThenBy(static entry => entry.Value, comparer)
            .ThenByDescending(static entry => entry.Key)
            .Select(static entry => entry.Value),
    ];

    /// <param name="isFirst">Selects those that come before all others in any order.</param>
    public void Sort(IComparer<T> comparer, Func<T, bool>? isFirst = null)
    {
        this.comparer = comparer;
        this.isFirst = isFirst;
        sorted = null;
    }

    /// <summary>Call this after a change that may affect the order.</summary>
    public void Invalidate() => sorted = null;

    public void Put(long sid, T entry)
    {
        entries[sid] = entry;
        Invalidate();
    }

    public void Remove(long sid)
    {
        if (entries.Remove(sid)) Invalidate();
    }

    public void Clear()
    {
        entries.Clear();
        Invalidate();
    }
}
