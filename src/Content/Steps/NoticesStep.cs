using System.Xml.Linq;

namespace Content;

/// <summary>
/// Writes a text file for each package that is shipped with the program, with its authors, its licence and the notices
/// that must accompany it.
/// </summary>
/// <param name="shipped">The folders that the program's files come from, separated by semicolons.</param>
sealed class NoticesStep(string shipped) : IStep
{
    public void Run(Build build)
    {
        var licences = Path.Combine(build.Content, "licences");
        var output = build.CleanFolder("notices");
        foreach (var description in shipped.Split(';').Select(FindPackageFile).OfType<string>().Distinct())
        {
            var package = XDocument.Load(description).Root!.Elements().First();
            string Field(string name) =>
                package.Elements().FirstOrDefault(field => field.Name.LocalName == name)?.Value ?? "";

            var texts = Directory.GetFiles(Path.GetDirectoryName(description)!)
                .Where(file => IsNamed(file, "licen") || IsNamed(file, "notice"))
                .Order(StringComparer.OrdinalIgnoreCase)
                .ToList();
            if (!texts.Exists(file => IsNamed(file, "licen")))
                texts.Insert(0, Path.Combine(licences, Field("license") + ".txt"));
            // notices of third-party code that the package contains without mentioning it in a file
            texts.AddRange(Directory.GetFiles(licences, Field("id") + ".txt"));

            if (texts.Find(file => !File.Exists(file)) is { } missing)
                throw new ContentException($"the licence of {Field("id")} is missing: add it as {missing}");
            var heading = $"{Field("id")} {Field("version")} by {Field("authors")}\n{Field("copyright")}".TrimEnd();
            var text = string.Join("\n\n", texts.Select(File.ReadAllText).Prepend(heading));
            File.WriteAllText(Path.Combine(output, Field("id") + ".txt"), text);
        }
    }

    static bool IsNamed(string file, string part) =>
        Path.GetFileName(file).Contains(part, StringComparison.OrdinalIgnoreCase);

    /// <summary>Finds the .nuspec file of the package that a folder belongs to; null for our own projects.</summary>
    static string? FindPackageFile(string folder)
    {
        for (var above = folder; above != null; above = Path.GetDirectoryName(above))
            if (Directory.GetFiles(above, "*.nuspec") is [var description]) return description;
        return null;
    }
}
