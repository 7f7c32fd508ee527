namespace Content;

/// <summary>A lesson names the first line of a dialogue, which goes on until a key is missing.</summary>
sealed class LessonsHaveTheirDialogues : ICheck
{
    static readonly int[] dialogues =
    [
        .. Steps(2110, 2160), .. Steps(2480, 2500), 2600, .. Steps(2700, 2760), .. Steps(2770, 2830), .. Steps(2850, 2890),
        .. Steps(3100, 3290), .. Steps(3300, 3600), .. Steps(3620, 3680),
    ];

    public IEnumerable<string> Run(Design design)
    {
        var lines = design["table_dialog"];
        if (lines.Rows.Count == 0)
            yield break;
        foreach (var first in dialogues)
        {
            if (lines.Find(first) == null)
                yield return $"{lines.Name}: a lesson begins a dialogue at {first}";
            if (lines.Find(first - 1) is { } before)
                yield return before.Problem($"runs on into the dialogue {first}");
        }

        // The last line of the first meeting has a button of its own.
        if (lines.Find(2703) == null || lines.Find(2704) != null)
            yield return $"{lines.Name}: dialogue 2700 has to end with line 2703";
    }

    static IEnumerable<int> Steps(int first, int last) => Enumerable.Range(0, (last - first) / 10 + 1).Select(i => first + 10 * i);
}
