/*
 * Runs one check at a time on a tiny project that holds a single written line, and compares
 * whether it reports anything with what the case expects. The cases come in pairs of a bad line
 * and a similar good one, so they guard against false alarms as well.
 */
using Content;

namespace Tests;

/// <summary>Tests the checks that numbers, buttons and names look the same everywhere.</summary>
public sealed class ConsistencyCheckTests : IDisposable
{
    /// <summary>
    /// The test framework creates the class anew for each case, so each starts with an empty folder
    /// that Dispose removes.
    /// </summary>
    readonly string project = Directory.CreateTempSubdirectory("checks").FullName;

    public void Dispose() => Directory.Delete(project, true);

    [Theory]
    [InlineData("src/Game/Page.cs", "label.Text = $\"Lv. {level}\";", true)]
    [InlineData("src/Game/Page.cs", "label.Text = $\"x{count}\";", true)]
    [InlineData("src/Game/Page.cs", "label.Text = $\"{held} / {needed}\";", true)]
    [InlineData("src/Game/Page.cs", "label.Text = NumberFormat.OutOf(held, needed);", false)]
    [InlineData("content/texts/a.csv", "1,레벨 {0},Level {0}", true)]
    [InlineData("content/texts/a.csv", "1,알 {0}개,Egg × {0}", true)]
    [InlineData("content/texts/a.csv", "1,Lv.{0} 알 {1}/{2},Lv.{0} egg ×{1}", false)]
    public void Numbers_formatted_without_NumberFormat_are_reported(string file, string line, bool isReported) =>
        Assert.Equal(isReported, Reports(new NumbersAreFormattedAlike(), file, line));

    [Theory]
    [InlineData("content/Prefabs/Page.xml",
        "<use template=\"Kit/SmallButton\" text=\"#1\" colour=\"silver\" click=\"OnClickClose\"/>", true)]
    [InlineData("src/Game/Page.cs", "button.SetColour(\"dead\");", true)]
    [InlineData("content/Prefabs/Page.xml", "<use template=\"Kit/Button\" text=\"#1\" colour=\"paper\" click=\"OnClickClose\"/>", false)]
    public void Enabled_buttons_in_grey_are_reported(string file, string line, bool isReported) =>
        Assert.Equal(isReported, Reports(new EnabledButtonsAreNotGrey(), file, line));

    /// <summary>
    /// The same Korean text may differ in the case of its English, but not in its words.
    /// </summary>
    [Theory]
    [InlineData("<label text=\"@전투력|Power\"/><label text=\"@전투력|Battle power\"/>", true)]
    [InlineData("<label text=\"@전투력|Power\"/><label text=\"@전투력|power\"/>", false)]
    public void Texts_with_two_translations_are_reported(string template, bool isReported) =>
        Assert.Equal(isReported, Reports(new TranslationsAreConsistent(), "content/Prefabs/Page.xml", template));

    bool Reports(ICheck check, string file, string line)
    {
        // Exists in each case, so that a check which lists the prefabs meets an empty folder and
        // not a missing one.
        Directory.CreateDirectory(Path.Combine(project, "content/Prefabs"));
        var path = Path.Combine(project, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // A line for a CSV file needs the header to become a row with a key, a Korean and an
        // English text.
        File.WriteAllText(path, file.EndsWith(".csv") ? $"key,ko,en\n{line}\n" : line);
        // The design is given only the content folder, so a check of src has to reach it from
        // there. Any ignores how many messages come.
        return check.Run(new Design(Path.Combine(project, "content"))).Any();
    }
}
