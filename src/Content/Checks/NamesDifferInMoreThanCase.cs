namespace Content;

/// <summary>On Windows and macOS, two names that differ only in case refer to the same file.</summary>
sealed class NamesDifferInMoreThanCase : ICheck
{
    public IEnumerable<string> Run(Design design) => Directory
        .EnumerateFiles(design.Folder, "*", SearchOption.AllDirectories)
        .Select(file => Build.Relative(design.Folder, file))
        .Order(StringComparer.Ordinal)
        .GroupBy(static file => file, StringComparer.OrdinalIgnoreCase)
        .Where(static same => same.Count() > 1)
        .Select(static same =>
            $"content/{same.Last()}:1: some systems ignore case, so the name must differ more from {same.First()}");
}
