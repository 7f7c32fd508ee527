/*
 * Compiles the design tables, packs those that TableManager names into one bundle, then writes a
 * second bundle with the manifest that holds the first one's hash.
 */
using System.Text;
using Game;

namespace Content;

/// <summary>Packs the tables that the game downloads, in the folder layout of the content server.</summary>
sealed class BundlesStep : IStep
{
    public void Run(Build build) => Write(build.Design, build.CleanFolder("bundles"));

    public static void Write(Design design, string folder)
    {
        folder = Directory.CreateDirectory(Path.Combine(folder, BundleManifest.Folder)).FullName;
        var loaded = TableManager.AssetNames.ToHashSet();
        var tables = Path.Combine(folder, TableManager.BundleName);
        Bundle.Write(tables, TablesStep.Compile(design).Where(table => loaded.Contains(table.Name)));

        // The hash is taken from the written file, so the tables must be packed before this.
        var manifest = new BundleManifest([(TableManager.BundleName, Bundle.Hash(tables))]);
        var manifestBytes = Encoding.UTF8.GetBytes(manifest.ToString());
        Bundle.Write(Path.Combine(folder, BundleManifest.Folder), [(BundleManifest.Asset, manifestBytes)]);
    }
}
