using System.Buffers;

namespace Game;

/// <summary>A pooled copy of a list, for loops that change it: <c>foreach (var buff in list.Snapshot())</c>.</summary>
public ref struct Snapshot<T>
{
    readonly T[] items;
    readonly int count;
    int index = -1;

    public Snapshot(List<T> list)
    {
        count = list.Count;
        items = ArrayPool<T>.Shared.Rent(count);
        list.CopyTo(items);
    }

    public readonly Snapshot<T> GetEnumerator() => this;
    public readonly T Current => items[index];
    public bool MoveNext() => ++index < count;
    public readonly void Dispose() => ArrayPool<T>.Shared.Return(items, clearArray: true);
}

public static class Snapshots
{
    public static Snapshot<T> Snapshot<T>(this List<T> list) => new(list);
}
