/*
 * Brings the local bundles in line with the server's manifest and opens them. Run fetches the
 * manifest, checks the cached files against the index and their hashes, and downloads what
 * differs, after Confirm has given permission. It then writes the new index and returns the open
 * bundles by name. The game follows along through CurrentState and WaitingCount while Run works on
 * another thread. Newly downloaded image targets are unpacked to plain files instead of being
 * returned.
 */
using System.Text;
using Engine;

namespace Game;

/// <summary>
/// Loads the bundles at start-up. Downloads only new and changed ones, each as an atomic write; an index beside them
/// lists what the cache holds. Runs on a worker thread, while the game reads its progress.
/// </summary>
sealed class BundleLoad(string server, string folder)
{
    /// <summary>
    /// Load is for bundles downloaded in this run and LoadCached for those that were already there;
    /// Open treats image targets differently in the two.
    /// </summary>
    public enum Phase { Begin, Download, Load, LoadCached }

    /// <summary>The current progress: bundle Current of Total, and Progress within it from 0 to 1.</summary>
    public sealed record State(Phase Phase, int Current, int Total, float Progress);

    const int ChunkSize = 128 * 1024;

    static string ImageTargets => Path.Combine(Device.DataFolder, "ImageTargets");

    /// <summary>Timeout while the server sends no data.</summary>
    internal static TimeSpan Timeout = TimeSpan.FromSeconds(15);

    /// <summary>
    /// The option keeps the rest of Run, with its downloads, off the thread that calls Confirm.
    /// </summary>
    readonly TaskCompletionSource confirmed = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly string index = Path.Combine(folder, BundleManifest.Index);

    /// <summary>
    /// A state is replaced as a whole and not edited, so a reader on another thread gets four
    /// values that belong together.
    /// </summary>
    volatile State state = new(Phase.Begin, 0, 0, 0);
    public State CurrentState => state;

    /// <summary>Number of bundles that wait for permission to be downloaded.</summary>
    public volatile int WaitingCount;

    /// <summary>
    /// Can be called more than once, and also before Run waits; the permission is remembered.
    /// </summary>
    public void Confirm() => confirmed.TrySetResult();

    /// <summary>
    /// The caller owns the returned bundles and has to dispose them. If opening fails, Run disposes
    /// those already open.
    /// </summary>
    public async Task<Dictionary<string, Bundle>> Run()
    {
        Directory.CreateDirectory(folder);
        var manifest = await FetchManifest();
        var cached = ReadIndex();
        // files that are missing or have been damaged since their download
        cached.RemoveWhere(bundle =>
            !File.Exists(PathOf(bundle.Name)) || Bundle.Hash(PathOf(bundle.Name)) != bundle.Hash);
        // Name and hash must both match. A bundle cached with hash h1 and listed with h2 counts as
        // changed, just like a new name.
        var changed = manifest.Bundles.Where(bundle => !cached.Contains(bundle)).ToList();
        if (changed.Count > 0)
        {
            // Set before the wait, so the game can see that it must ask. If nothing has changed,
            // the count stays 0 and no confirmation is needed.
            WaitingCount = changed.Count;
            await confirmed.Task;
            for (int i = 0; i < changed.Count; i++)
                await Download(changed[i].Name, changed[i].Hash, i + 1, changed.Count);
            // Written only when all downloads have succeeded. If the second of two fails, the old
            // index remains; the first file no longer matches it and is downloaded again next
            // time.
            Files.WriteAtomic(index, Encoding.UTF8.GetBytes(manifest.ToString()));
        }

        var open = new Dictionary<string, Bundle>();
        try
        {
            Open(changed, Phase.Load, open);
            Open([.. manifest.Bundles.Where(cached.Contains)], Phase.LoadCached, open);
            return open;
        }
        catch
        {
            // Frees the files that are open, and then drops the index. Otherwise an image target
            // whose unpacking failed would count as cached next time and would not be unpacked
            // again.
            foreach (var bundle in open.Values) bundle.Dispose();
            DeleteIndex();
            throw;
        }
    }

    /// <summary>Makes the next start download everything again.</summary>
    public void DeleteIndex() => File.Delete(index);

    async Task<BundleManifest> FetchManifest()
    {
        // Covers the whole request, since it is not extended as in Download.
        using var timeout = new CancellationTokenSource(Timeout);
        var file = await Http.Client.GetByteArrayAsync(server + BundleManifest.Folder, timeout.Token);
        using var bundle = new Bundle(new MemoryStream(file));
        return BundleManifest.Parse(Encoding.UTF8.GetString(bundle.Load(BundleManifest.Asset)
            ?? throw new InvalidDataException("No manifest")));
    }

    string PathOf(string name) => Path.Combine(folder, name);

    HashSet<(string Name, string Hash)> ReadIndex()
    {
        // A missing or unreadable index counts as empty, so that everything is downloaded again
        // instead of the start failing.
        try { return File.Exists(index) ? [.. BundleManifest.Parse(File.ReadAllText(index)).Bundles] : []; }
        catch (InvalidDataException) { return []; }
    }

    /// <summary>
    /// Writes to a file ending in ".new" and replaces the real one only after the checks, so a
    /// broken transfer leaves the earlier bundle in place.
    /// </summary>
    async Task Download(string name, string hash, int current, int total)
    {
        state = new(Phase.Download, current, total, 0);
        string path = PathOf(name), temporary = path + ".new";
        try
        {
            using var timeout = new CancellationTokenSource(Timeout);
            // Returns as soon as the headers are there, so that the body can be streamed to disk
            // with progress instead of being held in memory.
            using var response = await Http.Client.GetAsync(server + Uri.EscapeDataString(name),
                HttpCompletionOption.ResponseHeadersRead, timeout.Token);
            // The size is needed for the progress and for the check at the end, so a reply without
            // it is refused.
            long size = response.EnsureSuccessStatusCode().Content.Headers.ContentLength
                ?? throw new InvalidDataException("No content length");
            // The inner block closes the file before it is measured, hashed and moved.
            await using (var body = await response.Content.ReadAsStreamAsync(timeout.Token))
            await using (var file = File.Create(temporary))
            {
                var buffer = new byte[ChunkSize];
                // A read may fill only part of the buffer, so just count bytes are written; 0
                // means the end.
                while (await body.ReadAsync(buffer, timeout.Token) is > 0 and var count)
                {
                    await file.WriteAsync(buffer.AsMemory(0, count));
                    // With a size of 512 KB, the progress is 0.25 once 128 KB have been written.
                    state = new(Phase.Download, current, total, (float)file.Length / size);
                    // Starts the time limit again after each piece, so a slow download may take
                    // long in total, but 15 seconds of silence cancel it.
                    timeout.CancelAfter(Timeout);
                }
            }
            if (new FileInfo(temporary).Length != size || Bundle.Hash(temporary) != hash)
                throw new InvalidDataException("Size or hash differ from the manifest");
            Files.Replace(path, temporary);
        }
        catch
        {
            Log.Info("bundle download error " + name);
            // Does not fail if the download stopped before the file was created, so the first
            // exception is the one passed on.
            File.Delete(temporary);
            throw;
        }
    }

    void Open(List<(string Name, string Hash)> bundles, Phase phase, Dictionary<string, Bundle> open)
    {
        for (int i = 0; i < bundles.Count; i++)
        {
            string name = bundles[i].Name;
            state = new(phase, i + 1, bundles.Count, 0);
            var bundle = new Bundle(PathOf(name));
            // Image targets are unpacked in the run that downloads them. In later runs they are
            // cached, and are opened and returned like other bundles.
            if (phase == Phase.Load && IsImageTarget(name)) Unpack(bundle);
            else open.Add(name, bundle);
            state = new(phase, i + 1, bundles.Count, 1);
        }
    }

    static bool IsImageTarget(string name) =>
        name == "imgtargetxmls" + Bundle.Extension || name.Contains("imgtargetdat_");

    /// <summary>Extracts the reference data for recognising images in the camera as plain files.</summary>
    static void Unpack(Bundle bundle)
    {
        // Disposed here because an unpacked bundle is not added to the open ones, which Run and
        // its caller look after.
        using (bundle)
            foreach (var asset in bundle.Names)
            {
                // Drops the folders of the asset's name and changes only the ending ".bytes":
                // "a/b/c.bytes" is written as "c.dat", and "a/d.xml" as "d.xml". Assets in
                // different folders therefore need different file names.
                var file = Path.GetFileName(asset);
                if (Path.GetExtension(file) == ".bytes") file = Path.ChangeExtension(file, ".dat");
                Files.WriteAtomic(Files.PathBelow(ImageTargets, file), bundle.Load(asset));
            }
    }
}
