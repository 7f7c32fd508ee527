using Engine;

namespace QizoUtilities;

/// <summary>A dictionary with several values per key, read one by one with one cursor for all keys.</summary>
public sealed class MultiMap<Key, Value> : IDisposable where Key : notnull
{
    readonly Dictionary<Key, List<Value>> dictMultiMap = [];
    readonly Lock lockThisToDispose = new();
    Key? CurrentKey;
    int CurrentItemIndex;
    bool dispose;

    public MultiMap() { }

    public MultiMap(MultiMap<Key, Value>? other)
    {
        if (other is null) return;
        foreach (var (key, values) in other.dictMultiMap) dictMultiMap[key] = [.. values];
    }

    public void Add(Key KeyElement, Value ValueElement)
    {
        if (Find(KeyElement) is { } values) values.Add(ValueElement);
        else dictMultiMap[KeyElement] = [ValueElement];
    }

    public Value? GetFirstItem(Key ItemToFind)
    {
        if (Find(ItemToFind) is not [var first, ..]) return default;
        CurrentKey = ItemToFind;
        CurrentItemIndex = 1;
        return first;
    }

    /// <summary>Returns the key's next value, or its first if another key was read last; default at the end.</summary>
    public Value? GetNextItem(Key ItemToFind)
    {
        if (Find(ItemToFind) is not { } values) return default;
        if (!EqualityComparer<Key>.Default.Equals(ItemToFind, CurrentKey))
        {
            CurrentKey = ItemToFind;
            CurrentItemIndex = 0;
        }
        return CurrentItemIndex < values.Count ? values[CurrentItemIndex++] : default;
    }

    public Value? Iterate(Key ItemToFind) => GetNextItem(ItemToFind);

    public bool DeleteAll(Key KeyElement) => Find(KeyElement) is not null && dictMultiMap.Remove(KeyElement);

    /// <summary>Removes one value. True only if it was the key's last one; the key is then removed too.</summary>
    public bool Delete(Key KeyElement, Value ValueElement) =>
        Find(KeyElement) is { } values && values.Remove(ValueElement) && values.Count == 0 && dictMultiMap.Remove(KeyElement);

    List<Value>? Find(Key key)
    {
        try { return dictMultiMap.GetValueOrDefault(key); }
        catch (Exception error) { throw new MultiDictionaryException(error.Message, error); } // for a null key
    }

    /// <summary>Disposes all keys and values that are disposable. Further calls do nothing.</summary>
    public void Dispose()
    {
        GC.SuppressFinalize(this);
        lock (lockThisToDispose)
        {
            if (dispose) return;
            dispose = true;
            foreach (var (key, values) in dictMultiMap)
            {
                (key as IDisposable)?.Dispose();
                foreach (var value in values) (value as IDisposable)?.Dispose();
            }
            dictMultiMap.Clear();
        }
    }

    ~MultiMap()
    {
        try { Dispose(); }
        catch (Exception error) { Logger.Error(error.ToString()); } // in a finalizer, it would end the program
    }
}
