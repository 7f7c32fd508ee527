using Engine;
using GalderEvent;

namespace Tests.Journeys;

/// <summary>How much the running game holds of what could pile up.</summary>
sealed record Footprint(int Nodes, int Listeners, int Routines, long Megabytes, long ProcessMegabytes)
{
    const int Caches = 24;

    /// <summary>A wide map's painted tiles stay until enough frames have been drawn elsewhere.</summary>
    const int LastMap = 24;

    public static Footprint Now() => new(Stage.TopNodes.Sum(Count), EventManager.Instance.ListenerCount + EventSystem.Handler.ListenerCount,
        Routine.Count, GC.GetTotalMemory(forceFullCollection: true) >> 20, Environment.WorkingSet >> 20);

    /// <summary>Of those taken at one place over a long time. Caches of templates and models fill in its first half.</summary>
    public static void AssertNoGrowth(List<Footprint> all)
    {
        var first = all[0];
        var middle = all[all.Count / 2];
        Assert.True(all.TrueForAll(one =>
            one.Nodes <= first.Nodes + 200
                && one.Listeners <= first.Listeners + 2
                && one.Routines <= first.Routines + 6)
            && all[^1].Megabytes <= middle.Megabytes + Caches + LastMap, "It grows:\n" + string.Join('\n', all));
    }

    static int Count(Node node) => 1 + node.Children.Sum(Count);

    public override string ToString() => $"{Nodes} nodes, {Listeners} listeners, {Routines} routines, {Megabytes} MB of {ProcessMegabytes}";
}
