using Engine;

namespace QizoUtilities;

/// <summary>Reads and writes whole files in the folder StreamingAssets, by relative path.</summary>
public static class FileReadWriter
{
    public static string BasePath => $"{Device.DataFolder}/StreamingAssets/";

    public static void WriteFile(string path, MemoryStream stream) =>
        Files.WriteAtomic(Files.PathBelow(BasePath, path), stream.ToArray());

    public static byte[]? ReadFile(string path) =>
        Files.PathBelow(BasePath, path) is var file && File.Exists(file) ? File.ReadAllBytes(file) : null;
}
