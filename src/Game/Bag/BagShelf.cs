namespace Game;

/// <summary>
/// Things by their server id. They stand in the chosen order, whatever comes, changes or goes; of equals the newest
/// first.
/// </summary>
sealed class BagShelf<T>(IComparer<T> byDefault) where T : class
{
    readonly Dictionary<long, T> things = [];
    IComparer<T> comparer = byDefault;
    Func<T, bool>? first;
    List<T>? sorted;

    public int Count => things.Count;
    public T? this[long sid] => things.GetValueOrDefault(sid);

    public IReadOnlyList<T> InOrder => sorted ??=
        [.. things.OrderByDescending(thing => first?.Invoke(thing.Value)).ThenBy(static thing => thing.Value, comparer)
            .ThenByDescending(static thing => thing.Key).Select(static thing => thing.Value)];

    /// <param name="first">Who comes before all others, however they are sorted.</param>
    public void Sort(IComparer<T> comparer, Func<T, bool>? first = null)
    {
        this.comparer = comparer;
        this.first = first;
        sorted = null;
    }

    /// <summary>Something may have another place now.</summary>
    public void Changed() => sorted = null;

    public void Put(long sid, T thing)
    {
        things[sid] = thing;
        Changed();
    }

    public void Remove(long sid)
    {
        if (things.Remove(sid)) Changed();
    }

    public void Clear()
    {
        things.Clear();
        Changed();
    }
}
