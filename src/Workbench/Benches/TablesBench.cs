/*
 * Loads all tables twice from the same bundle and times each pass, then looks up every creature
 * and its name repeatedly and counts the bytes this allocates.
 */
using System.Diagnostics;
using Game;
using QZO.TBL;

namespace Workbench.Benches;

/// <summary>Measures how long the design tables take to load, and what lookups in them allocate.</summary>
static class TablesBench
{
    public static void Run(Options options, Report report)
    {
        using var bundle =
            new Bundle(Path.Combine(Play.ContentFolder, "bundles", BundleManifest.Folder, TableManager.BundleName));
        // the first time also compiles their readers
        foreach (string figure in (string[])["tables-first-ms", "tables-ms"])
        {
            var watch = Stopwatch.StartNew();
            TableManager.Load(bundle.Load);
            report(figure, watch.Elapsed.TotalMilliseconds);
        }

        var monsters = table_roraz.Data._list;
        // One pass before counting keeps one-time allocations of the first lookups out of the
        // figure.
        int found = LookUp(monsters);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) found += LookUp(monsters);
        // The total of 100 passes over the whole list, not an average per lookup.
        report("lookup-alloc-bytes", GC.GetAllocatedBytesForCurrentThread() - before);
        if (found == 0) throw new InvalidDataException("lookups in the tables found nothing");
    }

    /// <summary>
    /// Every key must be found, since a missing creature would throw here.
    /// </summary>
    static int LookUp(List<table_roraz.Data.Values> monsters)
    {
        int found = 0;
        foreach (var monster in monsters)
        {
            found += TableManager.GetRoraz(monster._key)!._grade;
            found += TableManager.GetString(monster._name_key).Length;
        }
        return found;
    }
}
