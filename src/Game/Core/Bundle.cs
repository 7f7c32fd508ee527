using System.IO.Compression;
using System.Security.Cryptography;

namespace Game;

/// <summary>Named assets in one file, as the content server hands them out. It is a zip.</summary>
public sealed class Bundle : IDisposable
{
    /// <summary>What bundle names end in.</summary>
    public const string Extension = ".bundle";

    readonly ZipArchive archive;

    /// <exception cref="InvalidDataException">It is no bundle, or damaged.</exception>
    public Bundle(Stream file)
    {
        try { archive = new(file); }
        catch
        {
            file.Dispose(); // while it is open nothing can take its place
            throw;
        }
    }

    public Bundle(string path) : this(File.OpenRead(path)) { }

    public IEnumerable<string> Names => archive.Entries.Select(entry => entry.FullName);

    /// <summary>The bytes of an asset, or null when the bundle has none of that name.</summary>
    public byte[]? Load(string name)
    {
        if (archive.GetEntry(name) is not { } entry)
            return null;
        using var stream = entry.Open();
        var asset = new MemoryStream();
        stream.CopyTo(asset);
        return asset.ToArray();
    }

    public void Dispose() => archive.Dispose();

    /// <summary>Writes a bundle. Equal assets give an equal file, so that nobody downloads it again.</summary>
    public static void Write(string path, IEnumerable<(string Name, byte[] Asset)> assets)
    {
        using var archive = new ZipArchive(File.Create(path), ZipArchiveMode.Create);
        foreach (var (name, asset) in assets)
        {
            var entry = archive.CreateEntry(name);
            entry.LastWriteTime = new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
            using var stream = entry.Open();
            stream.Write(asset);
        }
    }

    /// <summary>The 128-bit hash of a bundle's file, as 32 hexadecimal digits.</summary>
    public static string Hash(string path)
    {
        using var file = File.OpenRead(path);
        return Convert.ToHexStringLower(SHA256.HashData(file).AsSpan(0, 16));
    }
}
