using System.Collections.Concurrent;

namespace Content;

/// <summary>Remembers from what each file was built.</summary>
sealed class Stamps
{
    static readonly string Program = Build.CodeState("src/Content/Sprites", "src/Engine/Sprites");

    readonly string _path;
    readonly HashSet<string> _before;
    readonly ConcurrentBag<string> _now = [];

    public Stamps(string path)
    {
        _path = path;
        _before = File.Exists(path) ? [.. File.ReadLines(path)] : [];
    }

    /// <summary>True when the file is there and was built from this state.</summary>
    public bool Keeps(string file, string state)
    {
        var line = $"{Program} {state} {file}";
        _now.Add(line);
        return _before.Contains(line) && File.Exists(file);
    }

    public void Save() => File.WriteAllLines(_path, _now.Order(StringComparer.Ordinal));
}
