using System.IO.Compression;
using System.Security.Cryptography;

namespace Game;

/// <summary>A zip file with named assets, as the content server provides them.</summary>
public sealed class Bundle : IDisposable
{
    /// <summary>Suffix of bundle names.</summary>
    public const string Extension = ".bundle";

    readonly ZipArchive archive;

    /// <exception cref="InvalidDataException">The file is damaged or not a bundle.</exception>
    public Bundle(Stream file)
    {
        try { archive = new(file); }
        catch
        {
            file.Dispose(); // an open file could not be replaced
            throw;
        }
    }

    public Bundle(string path) : this(File.OpenRead(path)) { }

    public IEnumerable<string> Names => archive.Entries.Select(entry => entry.FullName);

    /// <summary>Returns the bytes of an asset; null if the bundle does not contain it.</summary>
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

    /// <summary>Writes a bundle. Equal assets give an identical file, which clients need not download again.</summary>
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

    /// <summary>Returns the 128-bit hash of a bundle's file, as 32 hexadecimal digits.</summary>
    public static string Hash(string path)
    {
        using var file = File.OpenRead(path);
        return Convert.ToHexStringLower(SHA256.HashData(file).AsSpan(0, 16));
    }
}
