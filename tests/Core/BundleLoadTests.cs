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
    readonly List<(bool Broken, int Count)> told = [];
    ResourceManager resources = null!;
    ProgressBar bar = null!;

    string Cache => Path.Combine(folder, "data/AssetBundles/Android.bundle");
    string Served => Path.Combine(folder, "served/Android.bundle");
    string[] Cached => Directory.Exists(Cache) ? [.. Directory.EnumerateFiles(Cache).Select(Path.GetFileName).Order()!] : [];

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
        Directory.Delete(folder, true);
    }

    void Serve(string item)
    {
        Directory.CreateDirectory(Path.Combine(folder, "tables"));
        File.WriteAllText(Path.Combine(folder, "tables/table_item.csv"), "key,icon\n" + item + "\n");
        BundlesStep.Write(new Design(folder), Path.Combine(folder, "served"));
    }

    /// <summary>Serves bundles of our own making under a manifest that fits them.</summary>
    void Serve(params (string Name, byte[] Table)[] bundles)
    {
        foreach (var (name, table) in bundles) Bundle.Write(Path.Combine(Served, name), [("table_item", table)]);
        ServeManifest(new BundleManifest([.. bundles.Select(b => (b.Name, Bundle.Hash(Path.Combine(Served, b.Name))))]).ToString());
    }

    void ServeManifest(string text) =>
        Bundle.Write(Path.Combine(Served, "Android.bundle"), [("AssetBundleManifest", Encoding.UTF8.GetBytes(text))]);

    /// <summary>Starts the game anew and waits until the bundles are there or cannot be had.</summary>
    bool Start()
    {
        Stage.Reset();
        told.Clear();
        server.Asked.Clear();
        table_item.Data.Clear();
        bar = new Node("bar").Add<ProgressBar>();
        new Node("text", bar.Node).Add<Label>();
        resources = new Node("resources").Add<ResourceManager>();
        resources.bundle_url = server.Address;
        resources.StartLoadBundles(bar, (broken, count) =>
        {
            told.Add((broken, count));
            resources.isConfirmDownload = true;
        });
        WebAgentTests.StepUntil(() => resources.loadComplete || told.Exists(t => t.Broken));
        return resources.loadComplete;
    }

    string BarText => bar.Node.GetInChildren<Label>()!.Text;

    [Fact]
    public void Only_new_and_changed_bundles_are_downloaded()
    {
        Assert.True(Start());
        Assert.Equal("egg", TableManager.GetItem(8)!._icon);
        Assert.Equal([(false, 1)], told);
        Assert.Equal((1, "Loading (1/1)"), (bar.Value, BarText));
        Assert.Equal(["local.bundle", "textassets.bundle"], Cached);

        Assert.True(Start());
        Assert.Equal("egg", TableManager.GetItem(8)!._icon);
        Assert.Empty(told);
        Assert.Equal(["Android.bundle"], server.Asked);
        Assert.Equal("Loading (1/1)", BarText);

        Serve("8,nest");
        Assert.True(Start());
        Assert.Equal("nest", TableManager.GetItem(8)!._icon);
        Assert.Equal([(false, 1)], told);
    }

    static byte[] Answer(string fault, byte[] body) => fault switch
    {
        "cut off" => FileServer.Answer(body.AsSpan(0, body.Length / 2), body.Length),
        "too short a length" => FileServer.Answer(body, body.Length - 1),
        "no length" => FileServer.Answer(body, null),
        "other bytes" => FileServer.Answer(new byte[body.Length], body.Length),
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
    public void A_bad_download_is_told_and_leaves_nothing_behind(string file, string fault)
    {
        server.Fault = (file, body => Answer(fault, body));
        Assert.False(Start());
        Assert.Equal((true, 0), told[^1]);
        Assert.Empty(Cached);

        server.Fault = null;
        Assert.True(Start());
    }

    [Theory]
    [InlineData("Android.bundle")]
    [InlineData("textassets.bundle")]
    public void A_server_that_falls_silent_is_given_up(string file)
    {
        var patience = BundleLoad.Timeout;
        BundleLoad.Timeout = TimeSpan.FromSeconds(0.2);
        server.Fault = (file, CutOff);
        try { Assert.False(Start()); }
        finally { BundleLoad.Timeout = patience; }
        Assert.Equal((true, 0), told[^1]);
        Assert.Empty(Cached);

        byte[] CutOff(byte[] body)
        {
            server.HoldsOn = true;
            return Answer("cut off", body);
        }
    }

    [Theory]
    [InlineData("../../settingInfo.dat^00")]
    [InlineData("local.bundle^00")]
    [InlineData("nowhere.bundle^00")]
    [InlineData("")]
    public void A_bad_manifest_is_told(string manifest)
    {
        ServeManifest(manifest);
        Assert.False(Start());
        Assert.Equal((true, 0), told[^1]);
        Assert.False(File.Exists(Path.Combine(Device.DataFolder, "settingInfo.dat")));
    }

    [Fact]
    public void A_damaged_or_lost_bundle_of_the_cache_is_fetched_again_at_once()
    {
        Assert.True(Start());
        var bundle = Path.Combine(Cache, "textassets.bundle");
        foreach (var damage in new Action[] { () => File.Delete(bundle), () => File.WriteAllText(bundle, "?") })
        {
            Stage.Reset();
            damage();
            Assert.True(Start());
            Assert.Equal([(false, 1)], told);
        }

        Stage.Reset();
        File.WriteAllText(Path.Combine(Cache, "local.bundle"), "textassets.bundle|?");
        Assert.True(Start());
        Assert.Equal([(false, 1)], told);
    }

    [Fact]
    public void Damaged_tables_are_told_and_leave_no_table_half_read()
    {
        Serve(("textassets.bundle", [2, 0, 0, 0, 8, 0, 0, 0]));
        Assert.False(Start());
        Assert.Equal((true, 0), told[^1]);
        Assert.Null(TableManager.GetItem(8));
        Assert.Null(resources.LoadTextAsset("table_item", "textassets.bundle"));
        Assert.DoesNotContain("local.bundle", Cached);
    }

    [Fact]
    public void Image_targets_become_plain_files_inside_their_folder()
    {
        var targets = Path.Combine(Device.DataFolder, "ImageTargets");
        Bundle.Write(Path.Combine(Served, "imgtargetdat_1.bundle"), [("../../a.bytes", [7]), ("b/c.xml", [8])]);
        string[] bundles = ["textassets.bundle", "imgtargetdat_1.bundle"];
        ServeManifest(string.Join('|', bundles.Select(b => $"{b}^{Bundle.Hash(Path.Combine(Served, b))}")));
        Assert.True(Start());
        Assert.Equal(["a.dat", "c.xml"], Directory.EnumerateFiles(targets).Select(Path.GetFileName).Order());
        Assert.Null(resources.LoadTextAsset("b/c.xml", "imgtargetdat_1.bundle"));
    }

    [Fact]
    public void Nothing_is_downloaded_before_it_is_allowed()
    {
        resources = new Node("resources").Add<ResourceManager>();
        resources.bundle_url = server.Address;
        resources.StartLoadBundles(null, (broken, count) => told.Add((broken, count)));
        WebAgentTests.StepUntil(() => told.Count > 0);
        Frames(20);
        Assert.Equal([(false, 1)], told);
        Assert.Equal(["Android.bundle"], server.Asked);
        resources.isConfirmDownload = true;
        WebAgentTests.StepUntil(() => resources.loadComplete);
    }
}
