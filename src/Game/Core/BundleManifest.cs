namespace Game;

/// <summary>The bundles of a content server or of the local cache with their hashes, in order: "name^hash|name^hash".</summary>
public sealed record BundleManifest(IReadOnlyList<(string Name, string Hash)> Bundles)
{
    /// <summary>The folder of all bundles on the server, and the name of the bundle there that holds the manifest.</summary>
    public const string Folder = "Android" + Bundle.Extension;

    public const string Asset = "AssetBundleManifest";

    /// <summary>Tells in the local cache which bundles it holds; no bundle may take its name.</summary>
    public const string Index = "local" + Bundle.Extension;

    /// <exception cref="InvalidDataException">The text is damaged, or a name would lead out of the bundles' folder.</exception>
    public static BundleManifest Parse(string text) =>
        new([.. text.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(ParseBundle)]);

    public override string ToString() => string.Join('|', Bundles.Select(bundle => $"{bundle.Name}^{bundle.Hash}"));

    static (string, string) ParseBundle(string text)
    {
        var parts = text.Split('^');
        if (parts.Length != 2 || parts[0] is "" or "." or ".." or Index || parts[0].AsSpan().ContainsAny('/', '\\', ':'))
            throw new InvalidDataException($"Not a bundle: '{text}'");
        return (parts[0], parts[1]);
    }
}
