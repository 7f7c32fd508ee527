namespace QizoUtilities;

/// <summary>Several values a key, in the order of the keys.</summary>
public sealed class MultiDictionary<TKey, TValue>(IComparer<TKey>? comparer = null) where TKey : notnull
{
    readonly SortedDictionary<TKey, List<TValue>> dic = new(comparer);

    public IEnumerable<TKey> Keys => dic.Keys;

    /// <summary>The key's own list; for an absent key an empty one that belongs to nobody.</summary>
    public List<TValue> this[TKey key] => dic.GetValueOrDefault(key) ?? [];

    public bool ContainsKey(TKey key) => dic.ContainsKey(key);

    public void Add(TKey key, TValue value)
    {
        if (!dic.TryGetValue(key, out var values)) dic[key] = values = [];
        values.Add(value);
    }

    /// <summary>Also empties the lists that others still hold.</summary>
    public void Clear()
    {
        foreach (var values in dic.Values) values.Clear();
        dic.Clear();
    }
}

public sealed class MultiDictionaryException(string? message = null, Exception? inner = null) : Exception(message, inner);
