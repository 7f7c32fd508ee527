namespace Game;

/// <summary>The bundles of a content server or of the local cache, with their hashes: "name^hash|name^hash".</summary>
public sealed record BundleManifest(IReadOnlyList<(string Name, string Hash)> Bundles)
{
    /// <summary>The server's folder of all bundles, and the name of the bundle in it that has the manifest.</summary>
    public const string Folder = "Android" + Bundle.Extension;

    public const string Asset = "AssetBundleManifest";

    /// <summary>Name of the index file, which lists the cached bundles. No bundle may have this name.</summary>
    public const string Index = "local" + Bundle.Extension;

    /// <exception cref="InvalidDataException">The text is damaged, or a name leads out of the folder.</exception>
    public static BundleManifest Parse(string text) =>
        new([.. text.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(ParseBundle)]);

    public override string ToString() => string.Join('|', Bundles.Select(bundle => $"{bundle.Name}^{bundle.Hash}"));

    static (string, string) ParseBundle(string text)
    {
        var parts = text.Split('^');
        bool isFileName = parts[0] is not ("" or "." or ".." or Index)
            && !parts[0].AsSpan().ContainsAny('/', '\\', ':');
        if (parts.Length != 2 || !isFileName) throw new InvalidDataException($"Not a bundle: '{text}'");
        return (parts[0], parts[1]);
    }
}
