/*
 * Runs the bundle loading of ResourceManager against a local FileServer and checks what is
 * requested, reported, loaded and kept in the cache. Serve or ServeManifest prepares the served
 * files; Start then builds a new scene and steps it until loading is complete or has failed, while
 * the callback fills reports. The cache outlives Start, so a second Start in the same test acts
 * like a restart of the game with files already there. Device.DataFolder, BundleLoad.Timeout and
 * the data of table_item are static, so they are set, restored or cleared explicitly.
 */
using System.Text;
using Content;
using Engine;
using Game;
using QZO.TBL;
using Tests.Engine;

namespace Tests.Core;

public sealed class BundleLoadTests : StageTest
{
    readonly string folder = Directory.CreateTempSubdirectory("roraz").FullName;
    readonly FileServer server;
    /// <summary>
    /// What the callback was told, in order: (false, 1) announces one bundle to download and waits
    /// for permission, (true, 0) is a failure.
    /// </summary>
    readonly List<(bool HasFailed, int Count)> reports = [];
    ResourceManager resources = null!;
    ProgressBar bar = null!;

    string CacheFolder => Path.Combine(folder, "data/AssetBundles/Android.bundle");
    string ServedFolder => Path.Combine(folder, "served/Android.bundle");
    /// <summary>
    /// Sorted names without folders, to compare with fixed lists; empty as long as the cache folder
    /// does not exist.
    /// </summary>
    string[] CachedFiles => Directory.Exists(CacheFolder)
        ? [.. Directory.EnumerateFiles(CacheFolder).Select(Path.GetFileName).Order()!]
        : [];

    public BundleLoadTests()
    {
        Device.DataFolder = Path.Combine(folder, "data");
        Serve("8,egg");
        server = new(Path.Combine(folder, "served"));
    }

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
        // The folder goes last, when the server no longer reads from it.
        Directory.Delete(folder, true);
    }

    /// <summary>
    /// Serves a table with this single row: 8,egg is item 8 with the icon egg. Calling it again
    /// with another row changes the bundle, which makes the cached one outdated.
    /// </summary>
    void Serve(string item)
    {
        Directory.CreateDirectory(Path.Combine(folder, "tables"));
        File.WriteAllText(Path.Combine(folder, "tables/table_item.csv"), "key,icon\n" + item + "\n");
        BundlesStep.Write(new Design(folder), Path.Combine(folder, "served"));
    }

    /// <summary>Serves these bundles, with a manifest that matches them.</summary>
    void Serve(params (string Name, byte[] Table)[] bundles)
    {
        foreach (var (name, table) in bundles) Bundle.Write(Path.Combine(ServedFolder, name), [("table_item", table)]);
        // The hashes are taken from the written files, so the bundles have to be written first.
        var manifest = bundles.Select(b => (b.Name, Bundle.Hash(Path.Combine(ServedFolder, b.Name))));
        ServeManifest(new BundleManifest([.. manifest]).ToString());
    }

    /// <summary>
    /// The text is served unchecked, so that a test can serve an invalid manifest. Other served
    /// bundles stay as they are.
    /// </summary>
    void ServeManifest(string text) =>
        Bundle.Write(
            Path.Combine(ServedFolder, "Android.bundle"), [("AssetBundleManifest", Encoding.UTF8.GetBytes(text))]);

    /// <summary>Restarts the game and waits until the bundles are loaded or loading has failed.</summary>
    bool Start()
    {
        Stage.Reset();
        reports.Clear();
        server.RequestedFiles.Clear();
        // The table is static. Without this, an item from the previous start could pass for one
        // that was just loaded.
        table_item.Data.Clear();
        bar = new Node("bar").Add<ProgressBar>();
        new Node("text", bar.Node).Add<Label>();
        resources = new Node("resources").Add<ResourceManager>();
        resources.bundle_url = server.Address;
        resources.StartLoadBundles(bar, (hasFailed, count) =>
        {
            reports.Add((hasFailed, count));
            // Gives permission at once, since loading would otherwise wait for it and StepUntil
            // would not see an end.
            resources.isConfirmDownload = true;
        });
        WebAgentTests.StepUntil(() => resources.loadComplete || reports.Exists(report => report.HasFailed));
        return resources.loadComplete;
    }

    string BarText => bar.Node.GetInChildren<Label>()!.Text;

    [Fact]
    public void Only_new_and_changed_bundles_are_downloaded()
    {
        Assert.True(Start());
        Assert.Equal("egg", TableManager.GetItem(8)!._icon);
        Assert.Equal([(false, 1)], reports);
        Assert.Equal((1, "Loading (1/1)"), (bar.Value, BarText));
        // The cache holds the bundle and local.bundle, its own record of what it has, but not the
        // manifest.
        Assert.Equal(["local.bundle", "textassets.bundle"], CachedFiles);

        Assert.True(Start());
        Assert.Equal("egg", TableManager.GetItem(8)!._icon);
        Assert.Empty(reports);
        // An unchanged bundle costs only the request for the manifest, and no permission is asked
        // for.
        Assert.Equal(["Android.bundle"], server.RequestedFiles);
        Assert.Equal("Loading (1/1)", BarText);

        Serve("8,nest");
        Assert.True(Start());
        Assert.Equal("nest", TableManager.GetItem(8)!._icon);
        Assert.Equal([(false, 1)], reports);
    }

    /// <summary>
    /// The second argument is the length that the response claims. The first fault sends half the
    /// body but claims all of it, while the one with other bytes has the right length, so only a
    /// check of the content can find it.
    /// </summary>
    static byte[] CreateResponse(string fault, byte[] body) => fault switch
    {
        "cut off" => FileServer.CreateResponse(body.AsSpan(0, body.Length / 2), body.Length),
        "too short a length" => FileServer.CreateResponse(body, body.Length - 1),
        "no length" => FileServer.CreateResponse(body, null),
        "other bytes" => FileServer.CreateResponse(new byte[body.Length], body.Length),
        "nothing" => [],
        _ => throw new ArgumentException(fault),
    };

    [Theory]
    [InlineData("Android.bundle", "cut off")]
    [InlineData("Android.bundle", "other bytes")]
    [InlineData("Android.bundle", "nothing")]
    [InlineData("textassets.bundle", "cut off")]
    [InlineData("textassets.bundle", "too short a length")]
    [InlineData("textassets.bundle", "no length")]
    [InlineData("textassets.bundle", "other bytes")]
    [InlineData("textassets.bundle", "nothing")]
    public void A_failed_download_is_reported_and_leaves_no_files(string file, string fault)
    {
        server.Fault = (file, body => CreateResponse(fault, body));
        Assert.False(Start());
        // Only the last report counts, because a fault in textassets.bundle comes after the report
        // that asked for permission.
        Assert.Equal((true, 0), reports[^1]);
        Assert.Empty(CachedFiles);

        server.Fault = null;
        // A failure must leave nothing behind that stops the next start from succeeding.
        Assert.True(Start());
    }

    [Theory]
    [InlineData("Android.bundle")]
    [InlineData("textassets.bundle")]
    public void A_download_times_out_when_the_server_stops_sending(string file)
    {
        var timeout = BundleLoad.Timeout;
        BundleLoad.Timeout = TimeSpan.FromSeconds(0.2);
        server.Fault = (file, CutOff);
        try { Assert.False(Start()); }
        finally { BundleLoad.Timeout = timeout; }
        Assert.Equal((true, 0), reports[^1]);
        Assert.Empty(CachedFiles);

        byte[] CutOff(byte[] body)
        {
            // With the connection open and half the body missing, only the timeout can end the
            // wait.
            server.KeepsConnectionOpen = true;
            return CreateResponse("cut off", body);
        }
    }

    /// <summary>
    /// The cases are a path out of the cache folder, the name of the cache's own record, a bundle
    /// that is not served, and an empty manifest.
    /// </summary>
    [Theory]
    [InlineData("../../settingInfo.dat^00")]
    [InlineData("local.bundle^00")]
    [InlineData("nowhere.bundle^00")]
    [InlineData("")]
    public void An_invalid_manifest_is_reported(string manifest)
    {
        ServeManifest(manifest);
        Assert.False(Start());
        Assert.Equal((true, 0), reports[^1]);
        // Two folders up from the cache folder is the data folder, so this is where the first case
        // would have written.
        Assert.False(File.Exists(Path.Combine(Device.DataFolder, "settingInfo.dat")));
    }

    [Fact]
    public void A_damaged_or_missing_bundle_of_the_cache_is_downloaded_again()
    {
        Assert.True(Start());
        var bundle = Path.Combine(CacheFolder, "textassets.bundle");
        foreach (var damage in new Action[] { () => File.Delete(bundle), () => File.WriteAllText(bundle, "?") })
        {
            Stage.Reset();
            damage();
            Assert.True(Start());
            Assert.Equal([(false, 1)], reports);
        }

        Stage.Reset();
        // Here the bundle is intact but its entry in the record does not match, which also has to
        // lead to a download.
        File.WriteAllText(Path.Combine(CacheFolder, "local.bundle"), "textassets.bundle|?");
        Assert.True(Start());
        Assert.Equal([(false, 1)], reports);
    }

    [Fact]
    public void Damaged_tables_are_reported_and_none_is_partly_loaded()
    {
        // The manifest matches these bytes, so the download succeeds and the damage shows only
        // when the table is read.
        Serve(("textassets.bundle", [2, 0, 0, 0, 8, 0, 0, 0])); // two rows, but only the key of the first
        Assert.False(Start());
        Assert.Equal((true, 0), reports[^1]);
        Assert.Null(TableManager.GetItem(8));
        Assert.Null(resources.LoadTextAsset("table_item", "textassets.bundle"));
        // Without the record, the next start does not take the damaged bundle for a finished one.
        Assert.DoesNotContain("local.bundle", CachedFiles);
    }

    [Fact]
    public void Image_targets_become_plain_files_inside_their_folder()
    {
        var targets = Path.Combine(Device.DataFolder, "ImageTargets");
        Bundle.Write(Path.Combine(ServedFolder, "imgtargetdat_1.bundle"), [("../../a.bytes", [7]), ("b/c.xml", [8])]);
        // The first bundle is still served from the constructor; the manifest joins name^hash
        // entries with a bar.
        string[] bundles = ["textassets.bundle", "imgtargetdat_1.bundle"];
        ServeManifest(string.Join('|', bundles.Select(b => $"{b}^{Bundle.Hash(Path.Combine(ServedFolder, b))}")));
        Assert.True(Start());
        // Only the last part of each name is kept, and .bytes becomes .dat: ../../a.bytes ends up
        // as a.dat in the folder.
        Assert.Equal(["a.dat", "c.xml"], Directory.EnumerateFiles(targets).Select(Path.GetFileName).Order());
        Assert.Null(resources.LoadTextAsset("b/c.xml", "imgtargetdat_1.bundle"));
    }

    [Fact]
    public void Nothing_is_downloaded_without_permission()
    {
        // Start is not used here, because its callback gives permission at once. There is also no
        // progress bar.
        resources = new Node("resources").Add<ResourceManager>();
        resources.bundle_url = server.Address;
        resources.StartLoadBundles(null, (hasFailed, count) => reports.Add((hasFailed, count)));
        WebAgentTests.StepUntil(() => reports.Count > 0);
        // The extra frames give an unwanted download time to begin; the manifest must remain the
        // only request.
        Frames(20);
        Assert.Equal([(false, 1)], reports);
        Assert.Equal(["Android.bundle"], server.RequestedFiles);
        resources.isConfirmDownload = true;
        WebAgentTests.StepUntil(() => resources.loadComplete);
    }
}
