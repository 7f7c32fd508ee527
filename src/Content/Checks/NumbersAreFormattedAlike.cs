/*
 * Searches the C# files of the game and the CSV texts line by line for hand-made number formats,
 * with one pattern for each kind of file. Only the first match in a line is reported.
 */
using System.Text.RegularExpressions;

namespace Content;

/// <summary>
/// Checks that levels and amounts look the same everywhere: code must use <see cref="Game.NumberFormat"/>, and texts
/// must have the same format.
/// </summary>
sealed partial class NumbersAreFormattedAlike : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        var project = Path.GetFullPath(Path.Combine(design.Folder, ".."));
        return from folder in (string[])["src/Game", "content/texts"]
               where Directory.Exists(Path.Combine(project, folder))
               from file in Directory.EnumerateFiles(Path.Combine(project, folder), "*", SearchOption.AllDirectories)
               where Path.GetExtension(file) is ".cs" or ".csv" && Path.GetFileName(file) != "NumberFormat.cs"
               from line in File.ReadLines(file).Index()
               let fault = (file.EndsWith(".cs") ? InCode() : InTexts()).Match(line.Item)
               where fault.Success
               select $"{Path.GetRelativePath(project, file)}:{line.Index + 1}: {fault.Value}: use NumberFormat for numbers such as Lv.31, ×12 and 21/26";
    }

    /// <summary>
    /// Finds a brace after Lv or after a quote and x, and two placeholders around a slash, as in
    /// {a}/{b}.
    /// </summary>
    [GeneratedRegex("""\bL[Vv]\.? ?\{|"[Xx×] ?\{|\} ?/ ?\{""")]
    private static partial Regex InCode();

    /// <summary>
    /// Texts may hold the format itself: Lv.{0}, ×{0} and {0}/{1} pass, while Lv. {0}, x{0} and {0}
    /// / {1} are reported.
    /// </summary>
    [GeneratedRegex(@"\b(?:LV\.?|Lv(?!\.)|Lv\. |Level|레벨) ?\{|\b[Xx] ?\{|× \{|\} × |\} / \{")]
    private static partial Regex InTexts();
}
