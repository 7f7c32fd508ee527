namespace QizoUtilities;

/// <summary>A dictionary with several values per key, sorted by key.</summary>
public sealed class MultiDictionary<TKey, TValue>(IComparer<TKey>? comparer = null) where TKey : notnull
{
    readonly SortedDictionary<TKey, List<TValue>> dic = new(comparer);

    public IEnumerable<TKey> Keys => dic.Keys;

    /// <summary>The stored list of a key's values; for a missing key, a new empty list that is not stored.</summary>
    public List<TValue> this[TKey key] => dic.GetValueOrDefault(key) ?? [];

    public bool ContainsKey(TKey key) => dic.ContainsKey(key);

    public void Add(TKey key, TValue value)
    {
        if (!dic.TryGetValue(key, out var values)) dic[key] = values = [];
        values.Add(value);
    }

    /// <summary>Removes everything. Lists that callers still hold become empty too.</summary>
    public void Clear()
    {
        foreach (var values in dic.Values) values.Clear();
        dic.Clear();
    }
}

public sealed class MultiDictionaryException(string? message = null,
    Exception? inner = null) : Exception(message, inner);
