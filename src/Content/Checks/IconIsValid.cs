namespace Content;

/// <summary>Checks that the program's icon is a valid drawing. Otherwise reading it throws.</summary>
sealed class IconIsValid : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        if (File.Exists(Path.Combine(design.Folder, "icon.svg"))) IconStep.Read(design.Folder);
        return [];
    }
}
