using System.Text.RegularExpressions;

namespace Content;

/// <summary>
/// Checks that every visual effect named in a table or in the code has a template. If a name is composed at run time,
/// only its beginning must match.
/// </summary>
sealed partial class VisualEffectsExist : ICheck
{
    static readonly string[] fields = ["invoke_effect_1", "invoke_effect_2", "invoke_effect_3"];

    public IEnumerable<string> Run(Design design)
    {
        var folder = Path.Combine(design.Folder, "Bundle/Effects");
        if (!Directory.Exists(folder)) yield break;
        var effects = Directory.EnumerateFiles(folder, "*.xml").SelectMany(Names).ToHashSet();
        foreach (var row in design["table_roraz_skill_action"].Rows)
            foreach (var field in fields)
                if (row[field] is var name and not ("" or "0") && !effects.Contains(name))
                    yield return row.Problem($"shows the effect {name}, which has no template");

        var code = Path.GetFullPath(Path.Combine(design.Folder, "../src/Game"));
        if (!Directory.Exists(code)) yield break;
        var sounds = Sounds.SoundFiles.Names(Path.Combine(design.Folder, "sounds"));
        foreach (var file in Directory.EnumerateFiles(code, "*.cs", SearchOption.AllDirectories))
            foreach (var (number, line) in File.ReadLines(file).Index())
                foreach (Match match in Literals().Matches(line))
                {
                    var name = match.Groups[1].Value;
                    bool begins = match.Groups[2].Value != "\"";
                    if (!sounds.Contains(name)
                        && !(begins
                            ? effects.Any(effect => effect.StartsWith(name, StringComparison.Ordinal))
                            : effects.Contains(name)))
                    {
                        yield return $"src/Game/{Path.GetRelativePath(code, file)}:{number + 1}: there is no effect {name}";
                    }
                }
    }

    /// <summary>Returns the names of the effects in a file: of the whole file, and of each part.</summary>
    static IEnumerable<string> Names(string file)
    {
        var whole = Engine.Templates.Read(Path.GetFileNameWithoutExtension(file), File.ReadAllText(file), file);
        return whole.Parts.Prepend(whole).Select(static effect => effect.Path);
    }

    // a whole name, or the beginning of a composed one: "ef_x_{n}", "ef_x_" + n
    [GeneratedRegex("""\"((?:ef_|Marks#|CFX|Shadow_|pr_GuideBox)[^"{]*)(\{|"\s*\+|")""")]
    private static partial Regex Literals();
}
