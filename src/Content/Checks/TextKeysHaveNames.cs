using System.Text.RegularExpressions;

namespace Content;

/// <summary>
/// Checks that the code names text keys in marked constants. Literal keys are not checked, and a missing text leaves a
/// label empty.
/// </summary>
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

    // A number that is the whole argument, or one of the two values of a conditional expression.
    [GeneratedRegex(@"(?<=^\s*|[?:]\s*)\d{1,9}(?=\s*$|\s*:)")]
    private static partial Regex Literals();
}
