using System.Text;
using Engine;

namespace Game;

/// <summary>
/// One start's way from the content server to open bundles. Only new and changed ones are downloaded, and each counts
/// only once it is whole; an index beside them tells what the cache holds. Runs beside the game, which reads its progress.
/// </summary>
sealed class BundleLoad(string server, string folder)
{
    public enum Phase { Begin, Download, Load, LoadCached }

    /// <summary>Where it is: bundle Current of Total, Progress from 0 to 1.</summary>
    public sealed record State(Phase Phase, int Current, int Total, float Progress);

    const int Chunk = 128 * 1024;

    static string ImageTargets => Path.Combine(Device.DataFolder, "ImageTargets");

    /// <summary>Longest silence of the server.</summary>
    internal static TimeSpan Patience = TimeSpan.FromSeconds(15);

    readonly TaskCompletionSource confirmed = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly string index = Path.Combine(folder, BundleManifest.Index);

    volatile State now = new(Phase.Begin, 0, 0, 0);
    public State Now => now;

    /// <summary>How many bundles wait for permission to be downloaded.</summary>
    public volatile int Waiting;

    public void Confirm() => confirmed.TrySetResult();

    public async Task<Dictionary<string, Bundle>> Run()
    {
        Directory.CreateDirectory(folder);
        var manifest = await FetchManifest();
        var held = ReadIndex();
        held.RemoveWhere(bundle => !File.Exists(PathOf(bundle.Name)) || Bundle.Hash(PathOf(bundle.Name)) != bundle.Hash); // damaged since
        var changed = manifest.Bundles.Where(bundle => !held.Contains(bundle)).ToList();
        if (changed.Count > 0)
        {
            Waiting = changed.Count;
            await confirmed.Task;
            for (int i = 0; i < changed.Count; i++) await Download(changed[i].Name, changed[i].Hash, i + 1, changed.Count);
            Files.Write(index, Encoding.UTF8.GetBytes(manifest.ToString()));
        }

        var open = new Dictionary<string, Bundle>();
        try
        {
            Open(changed, Phase.Load, open);
            Open([.. manifest.Bundles.Where(held.Contains)], Phase.LoadCached, open);
            return open;
        }
        catch
        {
            foreach (var bundle in open.Values) bundle.Dispose();
            Forget();
            throw;
        }
    }

    /// <summary>Lets the next start download everything anew.</summary>
    public void Forget() => File.Delete(index);

    async Task<BundleManifest> FetchManifest()
    {
        using var patience = new CancellationTokenSource(Patience);
        var file = await Http.Client.GetByteArrayAsync(server + BundleManifest.Folder, patience.Token);
        using var bundle = new Bundle(new MemoryStream(file));
        return BundleManifest.Parse(Encoding.UTF8.GetString(bundle.Load(BundleManifest.Asset)
            ?? throw new InvalidDataException("No manifest")));
    }

    string PathOf(string name) => Path.Combine(folder, name);

    HashSet<(string Name, string Hash)> ReadIndex()
    {
        try { return File.Exists(index) ? [.. BundleManifest.Parse(File.ReadAllText(index)).Bundles] : []; }
        catch (InvalidDataException) { return []; }
    }

    async Task Download(string name, string hash, int current, int total)
    {
        now = new(Phase.Download, current, total, 0);
        string path = PathOf(name), temporary = path + ".new";
        try
        {
            using var patience = new CancellationTokenSource(Patience);
            using var response = await Http.Client.GetAsync(server + Uri.EscapeDataString(name),
                HttpCompletionOption.ResponseHeadersRead, patience.Token);
            long size = response.EnsureSuccessStatusCode().Content.Headers.ContentLength ?? throw new InvalidDataException("No length");
            await using (var body = await response.Content.ReadAsStreamAsync(patience.Token))
            await using (var file = File.Create(temporary))
            {
                var buffer = new byte[Chunk];
                while (await body.ReadAsync(buffer, patience.Token) is > 0 and var count)
                {
                    await file.WriteAsync(buffer.AsMemory(0, count));
                    now = new(Phase.Download, current, total, (float)file.Length / size);
                    patience.CancelAfter(Patience);
                }
            }
            if (new FileInfo(temporary).Length != size || Bundle.Hash(temporary) != hash)
                throw new InvalidDataException("Not what the manifest promises");
            Files.Replace(path, temporary);
        }
        catch
        {
            Log.Info("bundle download error " + name);
            File.Delete(temporary);
            throw;
        }
    }

    void Open(List<(string Name, string Hash)> bundles, Phase phase, Dictionary<string, Bundle> open)
    {
        for (int i = 0; i < bundles.Count; i++)
        {
            string name = bundles[i].Name;
            now = new(phase, i + 1, bundles.Count, 0);
            var bundle = new Bundle(PathOf(name));
            if (phase == Phase.Load && IsImageTarget(name)) Unpack(bundle);
            else open.Add(name, bundle);
            now = new(phase, i + 1, bundles.Count, 1);
        }
    }

    static bool IsImageTarget(string name) => name == "imgtargetxmls" + Bundle.Extension || name.Contains("imgtargetdat_");

    /// <summary>Keeps the pictures with which a camera's are compared as plain files.</summary>
    static void Unpack(Bundle bundle)
    {
        using (bundle)
            foreach (var asset in bundle.Names)
            {
                var file = Path.GetFileName(asset);
                if (Path.GetExtension(file) == ".bytes") file = Path.ChangeExtension(file, ".dat");
                Files.Write(Files.PathBelow(ImageTargets, file), bundle.Load(asset));
            }
    }
}
