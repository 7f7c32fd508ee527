using System.Text.RegularExpressions;

namespace Content;

/// <summary>A text that code asks for by number must exist: a missing one would leave an empty label.</summary>
sealed partial class CodeFindsItsTexts : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        var code = Path.GetFullPath(Path.Combine(design.Folder, "../src/Game"));
        if (!Directory.Exists(code))
            return [];
        return from file in Directory.EnumerateFiles(code, "*.cs", SearchOption.AllDirectories)
               from line in File.ReadLines(file).Index()
               from call in Calls().Matches(line.Item)
               from literal in Literals().Matches(call.Groups[1].Value)
               let key = int.Parse(literal.Value)
               where key != 0 && design["table_string"].Find(key) == null
               select $"src/Game/{Path.GetRelativePath(code, file)}:{line.Index + 1}: there is no text {key}";
    }

    [GeneratedRegex(@"\b(?:GetString|Format)\(([^(),]*)[,)]")]
    private static partial Regex Calls();

    // The whole argument, or one of the two that a condition chooses from.
    [GeneratedRegex(@"(?<=^\s*|[?:]\s*)\d{1,9}(?=\s*$|\s*:)")]
    private static partial Regex Literals();
}
