using Engine;

namespace Game;

/// <summary>Downloads images and caches them on the device, under the file names in their addresses.</summary>
public static class PictureCache
{
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(10);

    public static string Folder => Path.Combine(Device.DataFolder, "pictures");

    /// <summary>
    /// Returns the cached file of an image, after downloading it if necessary; "" if that fails. The address may be
    /// relative to the content server.
    /// </summary>
    public static async Task<string> Load(string address)
    {
        if (!Uri.TryCreate(new Uri(ResourceManager.AssetBundleServerURL), address, out var uri)
            || uri.Scheme is not ("http" or "https"))
        {
            return "";
        }
        // a file name from outside must not point outside the cache folder
        string name = Uri.UnescapeDataString(uri.Segments[^1]);
        if (name.Trim('.', ' ') == "" || name.IndexOfAny(['/', '\\', ':', '\0']) >= 0) return "";

        string file = Path.Combine(Folder, name);
        if (File.Exists(file)) return file;
        try
        {
            using var timeout = new CancellationTokenSource(Timeout);
            var picture = await Http.Client.GetByteArrayAsync(uri, timeout.Token);
            if (!IsPicture(picture)) throw new IOException("the response is not an image");
            Files.WriteAtomic(file, picture);
            return file;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or IOException or UnauthorizedAccessException)
        {
            Log.Info($"Picture {name}: {e.Message}");
            return "";
        }
    }

    /// <summary>True if the data begins like a PNG, JPEG or GIF file. An error page does not.</summary>
    static bool IsPicture(ReadOnlySpan<byte> file) =>
        file is [0x89, (byte)'P', (byte)'N', (byte)'G', ..] or [0xFF, 0xD8, 0xFF, ..] || file.StartsWith("GIF8"u8);
}
