/*
 * Searches the game's code and the interface templates for buttons that are given a grey colour by
 * hand, and reports file and line.
 */
using System.Text.RegularExpressions;

namespace Content;

/// <summary>Checks that only disabled buttons are grey. They get the colour automatically.</summary>
sealed partial class EnabledButtonsAreNotGrey : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        string project = Path.GetFullPath(Path.Combine(design.Folder, ".."));
        // Folders that do not exist are skipped, so the check also runs where only the content is
        // present.
        return from folder in (string[])["src/Game", "content/Prefabs", "content/Kit"]
               where Directory.Exists(Path.Combine(project, folder))
               from file in Directory.EnumerateFiles(Path.Combine(project, folder), "*", SearchOption.AllDirectories)
               where Path.GetExtension(file) is ".cs" or ".xml"
               from line in File.ReadLines(file).Index()
               let grey = Grey().Match(line.Item)
               where grey.Success
               select $"{Path.GetRelativePath(project, file)}:{line.Index + 1}: {grey.Value} looks disabled: leave that to SetEnable, and use paper for an inconspicuous button";
    }

    /// <summary>
    /// Matches a Kit button template with such a colour later in the same tag, or a SetColour call
    /// with the literal name. Lines are searched singly, so both attributes must share a line.
    /// </summary>
    [GeneratedRegex("""template="Kit/\w*Button"[^>]*\bcolour="(?:dead|grey|silver)"|\bSetColour\("(?:dead|grey|silver)"\)""")]
    private static partial Regex Grey();
}
