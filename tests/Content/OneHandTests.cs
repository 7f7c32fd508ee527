/*
 * Runs three content checks on a throwaway project and compares whether there is at least one
 * finding with the expected flag. Each theory hands its check, a path relative to the project and
 * the text of one file to Finds, which writes that file and runs the check on a Design of the
 * content folder. xUnit creates a new instance for each case, so a case sees no files of another,
 * and Dispose deletes its folder.
 */
using Content;

namespace Tests;

/// <summary>The checks that keep numbers, buttons and names alike find what strays.</summary>
public sealed class OneHandTests : IDisposable
{
    readonly string project = Directory.CreateTempSubdirectory("hand").FullName;

    public void Dispose() => Directory.Delete(project, true);

    [Theory]
    [InlineData("src/Game/Page.cs", "label.Text = $\"Lv. {level}\";", true)]
    [InlineData("src/Game/Page.cs", "label.Text = $\"x{count}\";", true)]
    [InlineData("src/Game/Page.cs", "label.Text = $\"{held} / {needed}\";", true)]
    [InlineData("src/Game/Page.cs", "label.Text = NumberFormat.OutOf(held, needed);", false)]
    [InlineData("content/texts/a.csv", "1,레벨 {0},Level {0}", true)]
    [InlineData("content/texts/a.csv", "1,알 {0}개,Egg × {0}", true)]
    [InlineData("content/texts/a.csv", "1,Lv.{0} 알 {1}/{2},Lv.{0} egg ×{1}", false)]
    public void Numbers_made_by_hand(string file, string line, bool found) =>
        Assert.Equal(found, Finds(new NumbersAreFormattedAlike(), file, line));

    [Theory]
    [InlineData("content/Prefabs/Page.xml",
        "<use template=\"Kit/SmallButton\" text=\"#1\" colour=\"silver\" click=\"OnClickClose\"/>", true)]
    [InlineData("src/Game/Page.cs", "button.SetColour(\"dead\");", true)]
    [InlineData("content/Prefabs/Page.xml", "<use template=\"Kit/Button\" text=\"#1\" colour=\"paper\" click=\"OnClickClose\"/>", false)]
    public void Live_buttons_in_grey(string file, string line, bool found) =>
        Assert.Equal(found, Finds(new EnabledButtonsAreNotGrey(), file, line));

    /// <summary>
    /// Two English texts for the same Korean one are a finding, unless they differ only in case.
    /// </summary>
    [Theory]
    [InlineData("<label text=\"@전투력|Power\"/><label text=\"@전투력|Battle power\"/>", true)]
    [InlineData("<label text=\"@전투력|Power\"/><label text=\"@전투력|power\"/>", false)]
    public void Things_with_two_names(string template, bool found) =>
        Assert.Equal(found, Finds(new TranslationsAreConsistent(), "content/Prefabs/Page.xml", template));

    bool Finds(ICheck check, string file, string line)
    {
        Directory.CreateDirectory(Path.Combine(project, "content/Prefabs"));
        var path = Path.Combine(project, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // A table line gets a header, so that 1 is the key, the second value the Korean and the
        // third the English text. Other files hold just the given line.
        File.WriteAllText(path, file.EndsWith(".csv") ? $"key,ko,en\n{line}\n" : line);
        return check.Run(new Design(Path.Combine(project, "content"))).Any();
    }
}
