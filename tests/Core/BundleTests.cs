/*
 * Checks the bundle format from both ends: what Bundle.Write stores, a Bundle reads back by name,
 * and what the content build writes, the client can load. The last test follows the whole path,
 * from a CSV table through BundlesStep to the manifest, from there by name and hash to the table
 * bundle, and into TableManager. Files go into the folder of the TempFolder base class.
 */
using System.Text;
using Content;
using Game;
using QZO.TBL;

namespace Tests;

public sealed class BundleTests : TempFolder
{
    [Fact]
    public void A_bundle_returns_its_assets_and_equal_assets_give_the_same_hash()
    {
        (string, byte[])[] assets = [("a", [1, 2, 3]), ("empty", [])];
        var one = Path.Combine(folder, "one");
        var two = Path.Combine(folder, "two");
        Bundle.Write(one, assets);
        Bundle.Write(two, assets);

        using var bundle = new Bundle(one);
        Assert.Equal(["a", "empty"], bundle.Names);
        Assert.Equal([1, 2, 3], bundle.Load("a")!);
        Assert.Empty(bundle.Load("empty")!);
        Assert.Null(bundle.Load("b"));
        Assert.Equal(Bundle.Hash(one), Bundle.Hash(two));
        Assert.Matches("^[0-9a-f]{32}$", Bundle.Hash(one));
    }

    [Fact]
    public void The_file_of_a_damaged_bundle_is_closed_again()
    {
        var path = Path.Combine(folder, "damaged");
        File.WriteAllText(path, "?");
        Assert.Throws<InvalidDataException>(() => new Bundle(path));
        // FileShare.None makes this open fail while another handle to the file exists, so a
        // constructor that throws must have closed its own.
        File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None).Dispose();
    }

    [Theory]
    [InlineData("../x^00")]
    [InlineData("..^00")]
    [InlineData("a/b^00")]
    [InlineData("a\\b^00")]
    [InlineData("ok^00|/etc/x^00")]
    [InlineData("nohash")]
    public void The_manifest_rejects_names_that_lead_out_of_the_folder_and_entries_without_a_hash(string text) =>
        Assert.Throws<InvalidDataException>(() => BundleManifest.Parse(text));

    [Fact]
    public void The_client_can_load_the_bundles_of_the_content_build()
    {
        Write("tables/table_item.csv", "key,icon\n8,egg\n");
        BundlesStep.Write(new Design(folder), folder);

        using var manifest = new Bundle(Path.Combine(folder, "Android.bundle", "Android.bundle"));
        var text = Encoding.UTF8.GetString(manifest.Load("AssetBundleManifest")!);
        var (name, hash) = Assert.Single(BundleManifest.Parse(text).Bundles);
        // With a single bundle the manifest is just name^hash, with no separator or line end
        // around it.
        Assert.Equal($"{name}^{hash}", text);
        var path = Path.Combine(folder, "Android.bundle", name);
        Assert.Equal(hash, Bundle.Hash(path));

        using var tables = new Bundle(path);
        TableManager.Load(tables.Load);
        Assert.Equal("egg", TableManager.GetItem(8)!._icon);
        // The table's rows are static and would otherwise still be there for later tests.
        table_item.Data.Clear();
    }
}
