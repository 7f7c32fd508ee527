using Engine;

namespace QizoUtilities;

/// <summary>Whole files in one folder, by their path in it.</summary>
public static class FileReadWriter
{
    public static string BasePath => $"{Device.DataFolder}/StreamingAssets/";

    public static void WriteFile(string path, MemoryStream stream) => Files.Write(Files.PathBelow(BasePath, path), stream.ToArray());

    public static byte[]? ReadFile(string path) =>
        Files.PathBelow(BasePath, path) is var file && File.Exists(file) ? File.ReadAllBytes(file) : null;
}
