using System.Numerics;
using System.Text;
using Engine;
using Engine.Models;
using Game;
using QizoUtilities;

namespace Library;

public sealed partial class UtilityFunc
{
    /// <summary>A copy of a template out of the pool under the scene's node "EffectPool" or "EtcPool".</summary>
    public static Node GetEffectPoolObject(Template loadobj) => Spawn("EffectPool", loadobj);
    public static Node GetEtcPoolObject(Template loadobj) => Spawn("EtcPool", loadobj);

    static Node Spawn(string pool, Template template)
    {
        var node = PoolOf(pool).Spawn(template, Vector3.Zero, Quaternion.Identity);
        node.Name = template.Name;
        return node;
    }

    static Pool PoolOf(string name) => Pool.Find(name) ?? Pool.Create(name, Stage.Find(name) ?? new Node(name));

    /// <summary>
    /// Gives an effect back to its pool and destroys what has none; with a name, everything in the tree save what is
    /// named so.
    /// </summary>
    public static void RestorePoolObject(string parent, Node parentObj)
    {
        foreach (var node in parent == "" ? [parentObj] : Tree(parentObj).Where(node => node.Name != parent).ToList())
            if (!PoolOf("EffectPool").Despawn(node)) node.Destroy();
    }

    /// <summary>Lets this animator alone show another clip for a state.</summary>
    public static void ChangeAnimatorClip(Animator animator, string aniName, Clip aniClip) => animator.Replace(aniName, aniClip);

    /// <summary>The index of an atlas among the content, or null.</summary>
    public static SpriteIndex? getAtlas(string path) =>
        Files.PathBelow(Templates.Folder, path) is var file && File.Exists(file) ? SpriteIndex.Load(file) : null;

    public static string pathForDocumentsFile(string filename) => Files.PathBelow(Path.Combine(Device.DataFolder, "Texts"), filename);

    // ---- trials of the content server, for developers

    /// <summary>Fetches a bundle and lets it go again.</summary>
    public static IEnumerator<Wait> LoadObject(string path)
    {
        var fetch = Http.Client.GetByteArrayAsync(path);
        yield return Wait.For(fetch);
        new Bundle(new MemoryStream(fetch.Result)).Dispose();
    }

    /// <summary>Shows the template "ABTestPrefab" of the bundle at RORAZ_TEST_BUNDLE, which is fetched once.</summary>
    public static IEnumerator<Wait> LoadBundle()
    {
        string docPath = Path.Combine(Device.DataFolder, "AssetBundles", "test" + Bundle.Extension);
        Log.Info("docPath=" + docPath);
        if (!File.Exists(docPath))
        {
            var fetch = Http.Client.GetByteArrayAsync(CryptoKeys.Setting("RORAZ_TEST_BUNDLE"));
            yield return Wait.For(fetch);
            Files.Write(docPath, fetch.Result);
        }
        using var bundle = new Bundle(docPath);
        if (bundle.Load("ABTestPrefab") is { } xml)
            Templates.Read("ABTestPrefab", Encoding.UTF8.GetString(xml), docPath).Instantiate(Stage.Find("Anchor"));
    }
}
