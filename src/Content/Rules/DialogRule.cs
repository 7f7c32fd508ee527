/*
 * Copies each row of the dialog sheet into table_dialog and adds its text.
 */
using Game;

namespace Content;

/// <summary>The dialogue lines of the lessons, with their speakers and moods.</summary>
sealed class DialogRule : IRule
{
    public int Order => 0;

    public void Apply(Design design)
    {
        // The row has a single mood, which is applied to the left and the right speaker alike.
        foreach (var line in design.Sheet("dialog").Rows)
            design["table_dialog"].Add(line.Int("key"), line.Source)
                .Set("string", SheetTexts.Add(design, SheetTexts.Dialog, line))
                .Set("left", Speech.InMood(line.Int("left"), line["mood"]))
                .Set("right", Speech.InMood(line.Int("right"), line["mood"]))
                .Set("firecracker", line["firecracker"]);
    }
}
