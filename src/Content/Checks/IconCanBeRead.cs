namespace Content;

/// <summary>The program's icon is a sound drawing, as every sprite has to be.</summary>
sealed class IconCanBeRead : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        if (File.Exists(Path.Combine(design.Folder, "icon.svg"))) IconStep.Read(design.Folder);
        return [];
    }
}
