namespace Engine;

/// <summary>Deals every number below a count once before any comes again, and none twice in a row.</summary>
public sealed class ShuffledPack(int count)
{
    readonly List<int> left = [];
    int last = -1;

    public int Deal()
    {
        if (left.Count == 0) left.AddRange(Enumerable.Range(0, count));
        int at = Dice.Roll(0, left.Count);
        if (left[at] == last && left.Count > 1) at = (at + 1) % left.Count;
        last = left[at];
        left.RemoveAt(at);
        return last;
    }
}
