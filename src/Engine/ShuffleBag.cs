namespace Engine;

/// <summary>
/// Returns items in random order: none repeats before all have had their turn, and none comes twice in a row. The
/// order is kept between runs.
/// </summary>
/// <param name="name">The preference that keeps it between runs.</param>
public sealed class ShuffleBag(string name, params IReadOnlyList<string> items)
{
    /// <summary>
    /// Takes the next item. The preference stores the item that was taken last, followed by those still in the bag.
    /// </summary>
    public string Next()
    {
        string[] saved = Prefs.GetText(name).Split(' ');
        string[] remaining = [.. saved.Skip(1).Intersect(items)];
        if (remaining.Length == 0)
        {
            remaining = [.. items];
            Dice.Source.Shuffle(remaining);
            if (remaining[0] == saved[0]) remaining = [.. remaining[1..], remaining[0]];
        }
        Prefs.Set(name, string.Join(' ', remaining));
        return remaining[0];
    }

    /// <summary>Makes this the next item. The bag is filled and shuffled again after it.</summary>
    public void PutNext(string item) => Prefs.Set(name, $"- {item}");
}
