/*
 * Stores files in two places below the device's data folder. Files in the data folder itself get
 * the ending ".dat", and their errors reach the caller. Cache and thumbnail files keep their names
 * and go through Try, which turns an exception into a log entry and a default result.
 */
using Engine;

namespace QizoUtilities;

public static partial class GameUtils
{
    static string Cache => Path.Combine(Device.DataFolder, "cache");
    static string Thumbnails => Path.Combine(Cache, "thumbnail");

    /// <summary>Returns the folder for the library's files; empty if it does not exist yet.</summary>
    public static string GetStreamingAssetFolder() => Directory.Exists(Device.DataFolder) ? Device.DataFolder : "";
    public static string GetDBPath() => GetStreamingAssetFolder() + "/";

    public static bool ExistFileInDataPath(string filename)
    {
        string path = DataPath(filename);
        Game.Log.Info("ExistFileInDataPath " + path);
        return File.Exists(path);
    }

    public static void CopyFileToDataPath(byte[] bytes, string filename) =>
        Files.WriteAtomic(DataPath(filename), bytes);

    /// <summary>Copies files that came with the game to the data folder, where they can be changed.</summary>
    public static void CopyFileToDataPath(string[] files, bool overwrite)
    {
        // Without overwrite, a file that already exists is kept, and with it any changes made
        // since it was copied. A name with no packaged file is skipped silently.
        foreach (var name in files)
        {
            if (!overwrite && ExistFileInDataPath(name)) continue;
            // The packaged file is looked up by its bare name, while the copy gets the ending:
            // "items" becomes "items.dat".
            string packaged = Files.PathBelow(Path.Combine(Templates.Folder, "Data"), name);
            if (File.Exists(packaged)) CopyFileToDataPath(File.ReadAllBytes(packaged), name);
        }
    }

    static string DataPath(string filename) => Files.PathBelow(Device.DataFolder, filename + ".dat");

    // The methods below log every exception and then act as if the file did not exist.

    public static bool ExistFile(string path, string file) => Try(() => File.Exists(Files.PathBelow(path, file)));

    public static bool ExistFileInCache(string filename) => ExistFile(Cache, filename);
    /// <summary>
    /// The true only gives Try a value to return; callers can't tell whether a file was deleted.
    /// </summary>
    public static void DeleteFileInCache(string filename) =>
        Try(() => { if (ExistFileInCache(filename)) File.Delete(Files.PathBelow(Cache, filename)); return true; });
    public static void WriteFileInCache(string filename, byte[] data) => Write(Cache, filename, data);
    public static byte[]? ReadFileInCache(string filename) => Read(Cache, filename);
    public static void WriteFileInThumbnail(string filename, byte[] data) => Write(Thumbnails, filename, data);
    public static byte[]? ReadFileInThumbnail(string filename) => Read(Thumbnails, filename);

    static void Write(string folder, string name, byte[] data) =>
        Try(() => { Files.WriteAtomic(Files.PathBelow(folder, name), data); return true; });
    /// <summary>
    /// A missing file makes ReadAllBytes throw, so it is logged as an error and gives null, just
    /// like a failed read.
    /// </summary>
    static byte[]? Read(string folder, string name) => Try(() => File.ReadAllBytes(Files.PathBelow(folder, name)));

    /// <summary>
    /// On an exception the result is false for the bool calls and null for the byte arrays.
    /// </summary>
    static T? Try<T>(Func<T> work)
    {
        try { return work(); }
        catch (Exception error)
        {
            Logger.Error(error.Message);
            return default;
        }
    }
}
