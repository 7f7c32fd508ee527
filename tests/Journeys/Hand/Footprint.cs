using Engine;
using GalderEvent;

namespace Tests.Journeys;

/// <summary>Counts what could leak in the running game: nodes, event listeners, coroutines and memory.</summary>
/// <param name="Megabytes">The managed heap, after a garbage collection.</param>
/// <param name="ProcessMegabytes">The working set of the whole process.</param>
sealed record Footprint(int Nodes, int Listeners, int Routines, long Megabytes, long ProcessMegabytes)
{
    /// <summary>Megabytes that the caches of templates and models may still grow.</summary>
    const int CacheGrowth = 24;

    /// <summary>
    /// Megabytes of a wide map's tiles, which stay cached until enough frames have been drawn elsewhere.
    /// </summary>
    const int MapTiles = 24;

    public static Footprint Measure() => new(
        Stage.TopNodes.Sum(Count),
        EventManager.Instance.ListenerCount + EventSystem.Handler.ListenerCount,
        Routine.Count,
        GC.GetTotalMemory(forceFullCollection: true) >> 20,
        Environment.WorkingSet >> 20);

    /// <summary>
    /// Fails if the game has leaked. The measurements must be taken on the same page over a long time. Memory is
    /// compared with the middle one, because the caches fill in the first half.
    /// </summary>
    public static void AssertNoGrowth(List<Footprint> all)
    {
        var first = all[0];
        var middle = all[all.Count / 2];
        Assert.True(all.TrueForAll(one =>
            one.Nodes <= first.Nodes + 200
                && one.Listeners <= first.Listeners + 2
                && one.Routines <= first.Routines + 6)
            && all[^1].Megabytes <= middle.Megabytes + CacheGrowth + MapTiles, "It grows:\n" + string.Join('\n', all));
    }

    static int Count(Node node) => 1 + node.Children.Sum(Count);

    public override string ToString() =>
        $"{Nodes} nodes, {Listeners} listeners, {Routines} routines, {Megabytes} MB of {ProcessMegabytes}";
}
