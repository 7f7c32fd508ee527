using System.Xml.Linq;

namespace Content;

/// <summary>
/// Writes a file for each package that goes out with the program: its makers, its licence, and the notices that it
/// asks to pass on.
/// </summary>
/// <param name="shipped">The folders that the program's files come from, separated by semicolons.</param>
sealed class NoticesStep(string shipped) : IStep
{
    public void Run(Build build)
    {
        var licences = Path.Combine(build.Content, "licences");
        var output = build.CleanFolder("notices");
        foreach (var description in shipped.Split(';').Select(Description).OfType<string>().Distinct())
        {
            var package = XDocument.Load(description).Root!.Elements().First();
            string Field(string name) =>
                package.Elements().FirstOrDefault(field => field.Name.LocalName == name)?.Value ?? "";

            var own = Directory.GetFiles(Path.GetDirectoryName(description)!)
                .Where(file => IsNamed(file, "licen") || IsNamed(file, "notice"))
                .Order(StringComparer.OrdinalIgnoreCase)
                .ToList();
            if (!own.Exists(file => IsNamed(file, "licen")))
                own.Insert(0, Path.Combine(licences, Field("license") + ".txt"));
            // what a package holds of others without saying so in a file
            own.AddRange(Directory.GetFiles(licences, Field("id") + ".txt"));

            if (own.Find(file => !File.Exists(file)) is { } missing)
                throw new ContentException($"{missing} is missing: the licence of {Field("id")}");
            var heading = $"{Field("id")} {Field("version")} by {Field("authors")}\n{Field("copyright")}".TrimEnd();
            var text = string.Join("\n\n", own.Select(File.ReadAllText).Prepend(heading));
            File.WriteAllText(Path.Combine(output, Field("id") + ".txt"), text);
        }
    }

    static bool IsNamed(string file, string part) =>
        Path.GetFileName(file).Contains(part, StringComparison.OrdinalIgnoreCase);

    /// <summary>The file in which a package describes itself. What we have built ourselves has none.</summary>
    static string? Description(string folder)
    {
        for (var above = folder; above != null; above = Path.GetDirectoryName(above))
            if (Directory.GetFiles(above, "*.nuspec") is [var description]) return description;
        return null;
    }
}
