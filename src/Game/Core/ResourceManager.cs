using System.Net.Sockets;
using Engine;

namespace Game;

/// <summary>Loads the content server's bundles at start-up, and creates models, buildings and maps by name.</summary>
public sealed partial class ResourceManager : Component
{
    /// <summary>Asks for permission to download a number of bundles, or reports that loading has failed.</summary>
    public delegate void NeedDownloadDelegate(bool hasFailed, int count);

    /// <summary>Base address of the content server.</summary>
    public static string AssetBundleServerURL = "http://127.0.0.1:18080/content/";

    /// <summary>
    /// Address of the bundles, once the content server has named it; until then, <see cref="AssetBundleServerURL"/> is
    /// used.
    /// </summary>
    public string bundle_url = "";

    /// <summary>Set this to true to permit the requested download.</summary>
    public bool isConfirmDownload;

    /// <summary>True if loading has failed because files cannot be written here, not because of the network.</summary>
    public bool IsDiskError { get; private set; }

    /// <summary>True once every bundle is open and every table read.</summary>
    public bool loadComplete { get; private set; }

    Dictionary<string, Bundle> bundleResource = [];
    ProgressBar? progressBarLoading;
    Label? progressText;
    NeedDownloadDelegate needDownloadDelegate = static (_, _) => { };
    Routine? loading;

    /// <param name="progressBar">Shows the progress. A label among its children shows the current step.</param>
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
        bool hasAskedPermission = isConfirmDownload = false;
        while (!work.IsCompleted)
        {
            if (!hasAskedPermission && load.WaitingCount > 0)
            {
                hasAskedPermission = true;
                needDownloadDelegate(false, load.WaitingCount);
            }
            if (isConfirmDownload) load.Confirm();
            Show(load.CurrentState);
            yield return Wait.For(Task.WhenAny(work, Task.Delay(10)));
        }
        try
        {
            bundleResource = work.GetAwaiter().GetResult();
            Show(load.CurrentState);
            ReadTables(load);
            loadComplete = true;
        }
        catch (Exception exception)
        {
            Logger.Warning($"the content cannot be loaded: {exception}");
            IsDiskError = exception is UnauthorizedAccessException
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
            load.DeleteIndex();
            throw;
        }
    }

    void Show(BundleLoad.State state)
    {
        if (state.Phase == BundleLoad.Phase.Begin || progressBarLoading == null) return;
        progressBarLoading.Value = state.Progress;
        if (progressText == null) return;
        string action = state.Phase switch
        {
            BundleLoad.Phase.Download => CommonUtil.ByLanguage("내려받는 중 ", "Downloading "),
            _ => CommonUtil.ByLanguage("로딩중입니다. ", "Loading "),
        };
        progressText.Text = $"{action}({NumberFormat.OutOf(state.Current, state.Total)})";
    }

    /// <summary>Returns the bytes of an asset in a loaded bundle, or null.</summary>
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
