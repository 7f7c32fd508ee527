using Engine;

namespace QizoUtilities;

/// <summary>Several values a key, read one after the other through one cursor that all keys share.</summary>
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

    /// <summary>The value after the one read last; the first one when another key was read last, nothing after the last.</summary>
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

    /// <summary>Removes one value. True only when it was the last of its key, which then goes too.</summary>
    public bool Delete(Key KeyElement, Value ValueElement) =>
        Find(KeyElement) is { } values && values.Remove(ValueElement) && values.Count == 0 && dictMultiMap.Remove(KeyElement);

    List<Value>? Find(Key key)
    {
        try { return dictMultiMap.GetValueOrDefault(key); }
        catch (Exception error) { throw new MultiDictionaryException(error.Message, error); }
    }

    /// <summary>Releases the keys and values that can be released, once.</summary>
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
        catch (Exception error) { Journal.Error(error.ToString()); } // nobody else could catch it here
    }
}
