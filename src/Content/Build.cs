namespace Content;

/// <summary>What the steps of one build share.</summary>
public sealed class Build(string content, string output)
{
    Design? design;

    /// <summary>The folder "content" with everything authored.</summary>
    public string Content { get; } = content;

    /// <summary>The folder to write into; a step keeps to a sub-folder of its own.</summary>
    public string Output { get; } = output;

    public Design Design => design ??= Design.Load(Content);

    /// <summary>Creates a sub-folder of the output, without what an earlier build left there.</summary>
    public string CleanFolder(string name)
    {
        var folder = Path.Combine(Output, name);
        if (Directory.Exists(folder))
            Directory.Delete(folder, true);
        return Directory.CreateDirectory(folder).FullName;
    }

    /// <summary>The way from a folder to a file below it, written alike on every system: such paths become names.</summary>
    public static string Relative(string folder, string file) => Path.GetRelativePath(folder, file).Replace('\\', '/');

    /// <summary>
    /// Changes with the code in these folders of the solution, and with the libraries. The program as a whole is new after every
    /// change to the game, which would shape every toy and paint every sprite again.
    /// </summary>
    public static string CodeState(params string[] folders) => Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(
        [.. folders.SelectMany(folder => Directory.GetFiles(Path.Combine(Root, folder), "*.cs")).Order(StringComparer.Ordinal)
            .Append(Path.Combine(Root, "Directory.Packages.props")).SelectMany(File.ReadAllBytes)]));

    /// <summary>The folder of the solution, found upwards from the program.</summary>
    public static string Root
    {
        get
        {
            var folder = AppContext.BaseDirectory;
            while (!File.Exists(Path.Combine(folder, "Roraz.slnx")))
                folder = Path.GetDirectoryName(folder) ?? throw new ContentException("Roraz.slnx is in no folder above the program");
            return folder;
        }
    }
}
