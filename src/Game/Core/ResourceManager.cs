using System.Net.Sockets;
using Engine;

namespace Game;

/// <summary>Loads the bundles of the content server at start-up, and finds everything that the game names by path.</summary>
public sealed partial class ResourceManager : Component
{
    /// <summary>Asks for permission to download so many bundles, or tells that the bundles cannot be had.</summary>
    public delegate void NeedDownloadDelegate(bool broken, int count);

    /// <summary>Base address of the content server.</summary>
    public static string AssetBundleServerURL = "http://127.0.0.1:18080/content/";

    /// <summary>Where the content server keeps its bundles, once it has told.</summary>
    public string bundle_url = "";

    /// <summary>To be set when the bundles that were asked for may be downloaded.</summary>
    public bool isConfirmDownload;

    /// <summary>The bundles cannot be had because nothing can be written here, whatever the network does.</summary>
    public bool IsDiskAtFault { get; private set; }

    /// <summary>Every bundle is open and every table read.</summary>
    public bool loadComplete { get; private set; }

    Dictionary<string, Bundle> bundleResource = [];
    ProgressBar? progressBarLoading;
    Label? progressText;
    NeedDownloadDelegate needDownloadDelegate = static (_, _) => { };
    Routine? loading;

    /// <param name="progressBar">Shows the progress, with a label among its children that tells what is going on.</param>
    public void StartLoadBundles(ProgressBar? progressBar, NeedDownloadDelegate needDownload)
    {
        progressBarLoading = progressBar;
        progressText = progressBar != null ? progressBar.Node.GetInChildren<Label>(inactive: true) : null;
        needDownloadDelegate = needDownload;
        if (!loadComplete && loading is not { Done: false }) loading = StartRoutine(CoLoadAssetBundles());
    }

    IEnumerator<Wait> CoLoadAssetBundles()
    {
        string server = bundle_url != "" ? bundle_url : AssetBundleServerURL;
        Log.Info("serverURL " + server);
        var load = new BundleLoad($"{server}{BundleManifest.Folder}/",
            Path.Combine(Device.DataFolder, "AssetBundles", BundleManifest.Folder));
        var work = Task.Run(load.Run);
        bool asked = isConfirmDownload = false;
        while (!work.IsCompleted)
        {
            if (!asked && load.Waiting > 0)
            {
                asked = true;
                needDownloadDelegate(false, load.Waiting);
            }
            if (isConfirmDownload) load.Confirm();
            Show(load.Now);
            yield return Wait.For(Task.WhenAny(work, Task.Delay(10)));
        }
        try
        {
            bundleResource = work.GetAwaiter().GetResult();
            Show(load.Now);
            ReadTables(load);
            loadComplete = true;
        }
        catch (Exception fault)
        {
            Journal.Warning($"the content cannot be loaded: {fault}");
            IsDiskAtFault = fault is UnauthorizedAccessException
                or IOException { InnerException: not SocketException } and not HttpIOException;
            Close();
            needDownloadDelegate(true, 0);
        }
    }

    void ReadTables(BundleLoad load)
    {
        try
        {
            if (!bundleResource.ContainsKey(TableManager.BundleName)) throw new InvalidDataException("No tables");
            TableManager.Load(name => LoadTextAsset(name, TableManager.BundleName));
        }
        catch
        {
            load.Forget();
            throw;
        }
    }

    void Show(BundleLoad.State now)
    {
        if (now.Phase == BundleLoad.Phase.Begin || progressBarLoading == null) return;
        progressBarLoading.Value = now.Progress;
        if (progressText == null) return;
        string what = now.Phase switch
        {
            BundleLoad.Phase.Download => CommonUtil.ByLanguage("내려받는 중 ", "Downloading "),
            _ => CommonUtil.ByLanguage("로딩중입니다. ", "Loading "),
        };
        progressText.Text = $"{what}({Numbers.Of(now.Current, now.Total)})";
    }

    /// <summary>The bytes of an asset in a loaded bundle, or null.</summary>
    public byte[]? LoadTextAsset(string assetname, string assetbundle_name)
    {
        if (assetname != "") return bundleResource.GetValueOrDefault(assetbundle_name)?.Load(assetname);
        Log.Info("AssetBundle name is null");
        return null;
    }

    void Close()
    {
        foreach (var bundle in bundleResource.Values) bundle.Dispose();
        bundleResource = [];
    }

    protected override void OnDestroy() => Close();
}
