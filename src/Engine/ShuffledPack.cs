namespace Engine;

/// <summary>
/// Deals cards like a shuffled pack that is kept between runs: none comes again before all have been seen, and none twice in a row.
/// </summary>
/// <param name="name">The preference that keeps it between runs.</param>
public sealed class ShuffledPack(string name, params IReadOnlyList<string> cards)
{
    /// <summary>
    /// Takes the next card. The preference holds the one that was dealt last, then those that are left.
    /// </summary>
    public string Deal()
    {
        string[] kept = Prefs.GetText(name).Split(' ');
        string[] left = [.. kept.Skip(1).Intersect(cards)];
        if (left.Length == 0)
        {
            left = [.. cards];
            Dice.Source.Shuffle(left);
            if (left[0] == kept[0]) left = [.. left[1..], left[0]];
        }
        Prefs.Set(name, string.Join(' ', left));
        return left[0];
    }

    /// <summary>Puts one on top of the pack.</summary>
    public void Stack(string card) => Prefs.Set(name, $"- {card}");
}
