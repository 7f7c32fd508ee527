using System.Collections.Concurrent;

namespace Content;

/// <summary>Records the sources of each built file as a hash, so that unchanged files are not built again.</summary>
sealed class BuildManifest
{
    static readonly string CodeHash = Build.HashSources("src/Content/Sprites", "src/Engine/Sprites");

    readonly string _path;
    readonly HashSet<string> _previousLines;
    readonly ConcurrentBag<string> _lines = [];

    public BuildManifest(string path)
    {
        _path = path;
        _previousLines = File.Exists(path) ? [.. File.ReadLines(path)] : [];
    }

    /// <summary>Records the state of a file's sources; returns true if the file exists and matches it.</summary>
    public bool IsUpToDate(string file, string sourceHash)
    {
        var line = $"{CodeHash} {sourceHash} {file}";
        _lines.Add(line);
        if (_previousLines.Contains(line) && File.Exists(file))
            return true;
        if (_previousLines.Count > 0)
            File.Delete(_path); // in case this build is interrupted
        return false;
    }

    public void Save() => File.WriteAllLines(_path, _lines.Order(StringComparer.Ordinal));
}
