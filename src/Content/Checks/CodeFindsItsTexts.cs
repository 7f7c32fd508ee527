using System.Text.RegularExpressions;

namespace Content;

/// <summary>A text that code asks for by number must exist: a missing one would leave an empty label.</summary>
sealed partial class CodeFindsItsTexts : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        var code = Path.GetFullPath(Path.Combine(design.Folder, "../src/Game"));
        if (!Directory.Exists(code))
            yield break;
        foreach (var file in Directory.EnumerateFiles(code, "*.cs", SearchOption.AllDirectories))
        {
            var number = 0;
            foreach (var line in File.ReadLines(file))
            {
                number++;
                foreach (Match use in LiteralKey().Matches(line))
                    if (int.Parse(use.Groups[1].Value) is var key and not 0 && design["table_string"].Find(key) == null)
                        yield return $"src/Game/{Path.GetRelativePath(code, file)}:{number}: there is no text {key}";
            }
        }
    }

    [GeneratedRegex(@"\bGetString\(\s*(\d{1,9})\s*\)")]
    private static partial Regex LiteralKey();
}
