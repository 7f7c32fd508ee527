/*
 * Keeps versions by name in memory and stores them in a binary file: a count, then a name and a
 * version string for each entry. Open fills the map from the file, and ReplaceVersion changes only
 * the map until Save writes it out. Read and Save must keep the same order and types of fields.
 */
using Engine;
using Game;

namespace Library;

/// <summary>A small file that stores a version for each name.</summary>
public sealed class VersionFilerHelper
{
    readonly string _filePath;
    readonly Dictionary<string, string> _versionInfos = [];

    VersionFilerHelper(string filePath) => _filePath = filePath;

    /// <summary>Opens a version file. One that is missing or damaged contains no versions.</summary>
    public static VersionFilerHelper Open(string filePath)
    {
        var versions = new VersionFilerHelper(filePath);
        if (File.Exists(filePath)) versions.Read();
        return versions;
    }

    void Read()
    {
        using var file = new BinaryReader(File.OpenRead(_filePath));
        try
        {
            for (int remaining = file.ReadInt32(); remaining > 0; remaining--)
                ReplaceVersion(file.ReadString(), file.ReadString());
        }
        catch (Exception error) when (error is EndOfStreamException or FormatException)
        {
            Logger.Warning($"{_filePath} is damaged: {error.Message}");
            // Drops the entries read before the damage, so that callers never see part of a file.
            _versionInfos.Clear();
        }
    }

    public void Save()
    {
        using var bytes = new MemoryStream();
        using var file = new BinaryWriter(bytes);
        file.Write(_versionInfos.Count);
        foreach (var (name, version) in _versionInfos)
        {
            file.Write(name);
            file.Write(version);
        }
        Files.WriteAtomic(_filePath, bytes.ToArray());
    }

    /// <summary>
    /// An unknown name gives an empty string, not null.
    /// </summary>
    public string GetVersion(string name) => _versionInfos.GetValueOrDefault(name, "");

    public void ReplaceVersion(string name, string version) => _versionInfos[name] = version;
}
