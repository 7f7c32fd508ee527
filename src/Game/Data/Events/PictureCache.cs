using Engine;

namespace Game;

/// <summary>Pictures from the network, kept on the device under the names that their addresses end in.</summary>
public static class PictureCache
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    public static string Folder => Path.Combine(Device.DataFolder, "pictures");

    /// <summary>
    /// The file with the picture of an address, which may be relative to the content server; "" when there is none.
    /// Never fails.
    /// </summary>
    public static async Task<string> Load(string address)
    {
        // a name from outside must not lead out of the folder
        if (!Uri.TryCreate(new Uri(ResourceManager.AssetBundleServerURL), address, out var uri)
            || uri.Scheme is not ("http" or "https"))
        {
            return "";
        }
        string name = Uri.UnescapeDataString(uri.Segments[^1]);
        if (name.Trim('.', ' ') == "" || name.IndexOfAny(['/', '\\', ':', '\0']) >= 0) return "";

        string file = Path.Combine(Folder, name);
        if (File.Exists(file)) return file;
        try
        {
            using var patience = new CancellationTokenSource(Patience);
            var picture = await Http.Client.GetByteArrayAsync(uri, patience.Token);
            if (!IsPicture(picture)) throw new IOException("the answer is no picture");
            Files.Write(file, picture);
            return file;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or IOException or UnauthorizedAccessException)
        {
            Log.Info($"Picture {name}: {e.Message}");
            return "";
        }
    }

    /// <summary>Begins as PNG, JPEG or GIF do; a page that tells of an error does not.</summary>
    static bool IsPicture(ReadOnlySpan<byte> file) =>
        file is [0x89, (byte)'P', (byte)'N', (byte)'G', ..] or [0xFF, 0xD8, 0xFF, ..] || file.StartsWith("GIF8"u8);
}
