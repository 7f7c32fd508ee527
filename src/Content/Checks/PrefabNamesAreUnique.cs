namespace Content;

/// <summary>Prefabs are found by name, whatever their folder. Checks that no two have the same name.</summary>
sealed class PrefabNamesAreUnique : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        string folder = Path.Combine(design.Folder, Engine.Templates.Prefabs);
        if (!Directory.Exists(folder)) return [];
        return Directory.EnumerateFiles(folder, "*.xml", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(design.Folder, file))
            .Order()
            .GroupBy(Path.GetFileName)
            .SelectMany(same => same.Skip(1).Select(file => $"{file}:1: {same.First()} has this name too"));
    }
}
