using System.Text.RegularExpressions;

namespace Content;

/// <summary>Code asks for texts by marked constants: nobody checks a bare number, and a missing text leaves an empty label.</summary>
sealed partial class TextKeysHaveNames : ICheck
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
               select $"src/Game/{Path.GetRelativePath(code, file)}:{line.Index + 1}: name this key: [Text] const int … = {literal.Value};";
    }

    [GeneratedRegex(@"\b(?:GetString|Format)\(([^(),]*)[,)]")]
    private static partial Regex Calls();

    // The whole argument, or one of the two that a condition chooses from.
    [GeneratedRegex(@"(?<=^\s*|[?:]\s*)\d{1,9}(?=\s*$|\s*:)")]
    private static partial Regex Literals();
}
