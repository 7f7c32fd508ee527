using System.Security.Cryptography;

namespace Content;

/// <summary>The paths and tables that the steps of a build share.</summary>
public sealed class Build(string content, string output)
{
    Design? design;

    /// <summary>The folder "content" with all authored files.</summary>
    public string Content { get; } = content;

    /// <summary>The output folder. Each step writes only to its own sub-folders and files.</summary>
    public string Output { get; } = output;

    public Design Design => design ??= Design.Load(Content);

    /// <summary>Creates an empty sub-folder of the output, deleting an older one.</summary>
    public string CleanFolder(string name)
    {
        var folder = Path.Combine(Output, name);
        if (Directory.Exists(folder))
            Directory.Delete(folder, true);
        return Directory.CreateDirectory(folder).FullName;
    }

    /// <summary>Returns a relative path with forward slashes on every system, because it may become a name.</summary>
    public static string Relative(string folder, string file) => Path.GetRelativePath(folder, file).Replace('\\', '/');

    /// <summary>
    /// Returns a hash of the C# files directly in these folders of the solution and of the package versions. Caches
    /// depend on it instead of on the whole program, which changes with the game: every model and sprite would be
    /// rendered again each time.
    /// </summary>
    public static string HashSources(params string[] folders)
    {
        var files = folders
            .SelectMany(folder => Directory.GetFiles(Path.Combine(Root, folder), "*.cs"))
            .Order(StringComparer.Ordinal)
            .Append(Path.Combine(Root, "Directory.Packages.props"));
        return Convert.ToHexString(SHA256.HashData([.. files.SelectMany(File.ReadAllBytes)]));
    }

    /// <summary>The folder of the solution, searched upwards from the program.</summary>
    public static string Root
    {
        get
        {
            var folder = AppContext.BaseDirectory;
            while (!File.Exists(Path.Combine(folder, "Roraz.slnx")))
                folder = Path.GetDirectoryName(folder)
                    ?? throw new ContentException("Roraz.slnx was not found in any folder above the program");
            return folder;
        }
    }
}
