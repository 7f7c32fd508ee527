/*
 * Copies theme.xml and the XML files of a fixed set of folders to the output, keeping their
 * subfolders.
 */
namespace Content;

/// <summary>Copies the templates and the theme, which the game reads as they are.</summary>
sealed class TemplatesStep : IStep
{
    static readonly string[] folders = ["Kit", "Gallery", "Prefabs", "Scenes", "Bundle"];

    public void Run(Build build)
    {
        // The output folder itself is not emptied here, so an older theme must be overwritten.
        File.Copy(Path.Combine(build.Content, "theme.xml"),
            Path.Combine(Directory.CreateDirectory(build.Output).FullName, "theme.xml"), true);
        foreach (var folder in folders)
        {
            var from = Path.Combine(build.Content, folder);
            // Cleaned before the check below, so that a folder removed from the content leaves no
            // old copies.
            var to = build.CleanFolder(folder);
            if (!Directory.Exists(from)) continue;
            foreach (var file in Directory.EnumerateFiles(from, "*.xml", SearchOption.AllDirectories))
            {
                var copy = Path.Combine(to, Path.GetRelativePath(from, file));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.Copy(file, copy);
            }
        }
    }
}
