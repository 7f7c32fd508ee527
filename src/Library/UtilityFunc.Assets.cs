using System.Numerics;
using System.Text;
using Engine;
using Engine.Models;
using Game;
using QizoUtilities;

namespace Library;

public sealed partial class UtilityFunc
{
    /// <summary>Spawns a copy of a template from the pool "EffectPool", which is created if missing.</summary>
    public static Node GetEffectPoolObject(Template loadobj) => Spawn("EffectPool", loadobj);
    public static Node GetEtcPoolObject(Template loadobj) => Spawn("EtcPool", loadobj);

    static Node Spawn(string pool, Template template)
    {
        var node = GetPool(pool).Spawn(template, Vector3.Zero, Quaternion.Identity);
        node.Name = template.Name;
        return node;
    }

    static Pool GetPool(string name) => Pool.Find(name) ?? Pool.Create(name, Stage.Find(name) ?? new Node(name));

    /// <summary>
    /// Returns a node to the effect pool, or destroys it if it is not from there. If parent is not empty, does so with
    /// all nodes of the tree except those named parent.
    /// </summary>
    public static void RestorePoolObject(string parent, Node parentObj)
    {
        foreach (var node in parent == "" ? [parentObj] : Tree(parentObj).Where(node => node.Name != parent).ToList())
            if (!GetPool("EffectPool").Despawn(node)) node.Destroy();
    }

    /// <summary>Replaces the clip of a state in this animator only.</summary>
    public static void ChangeAnimatorClip(Animator animator, string aniName, Clip aniClip) =>
        animator.Replace(aniName, aniClip);

    /// <summary>Loads the index of a sprite atlas from the game's content; null if there is no such file.</summary>
    public static SpriteIndex? getAtlas(string path) =>
        Files.PathBelow(Templates.Folder, path) is var file && File.Exists(file) ? SpriteIndex.Load(file) : null;

    public static string pathForDocumentsFile(string filename) =>
        Files.PathBelow(Path.Combine(Device.DataFolder, "Texts"), filename);

    // ---- tests of the content server, for developers

    /// <summary>Downloads and opens a bundle, then discards it.</summary>
    public static IEnumerator<Wait> LoadObject(string path)
    {
        var download = Http.Client.GetByteArrayAsync(path);
        yield return Wait.For(download);
        new Bundle(new MemoryStream(download.Result)).Dispose();
    }

    /// <summary>
    /// Shows the template "ABTestPrefab" from the bundle at the address in RORAZ_TEST_BUNDLE, which is downloaded
    /// once.
    /// </summary>
    public static IEnumerator<Wait> LoadBundle()
    {
        string docPath = Path.Combine(Device.DataFolder, "AssetBundles", "test" + Bundle.Extension);
        Log.Info("docPath=" + docPath);
        if (!File.Exists(docPath))
        {
            var download = Http.Client.GetByteArrayAsync(CryptoKeys.Setting("RORAZ_TEST_BUNDLE"));
            yield return Wait.For(download);
            Files.WriteAtomic(docPath, download.Result);
        }
        using var bundle = new Bundle(docPath);
        if (bundle.Load("ABTestPrefab") is { } xml)
            Templates.Read("ABTestPrefab", Encoding.UTF8.GetString(xml), docPath).Instantiate(Stage.Find("Anchor"));
    }
}
