/*
 * Keeps pending calls in one unsorted list, which RunDue scans against Clock.Time, so pauses and
 * slow motion delay them too. An exception in a call goes to Stage.Fail and the scan continues.
 */
namespace Engine;

/// <summary>Timers in game time, one-shot or repeated. Destroying their owner ends them, disabling does not.</summary>
static class DelayedCalls
{
    sealed record Entry(Component? Owner, double Due, float Repeat, Action Call);
    static readonly List<Entry> entries = [];

    public static void Add(Component? owner, float seconds, float repeat, Action call) =>
        entries.Add(new(owner, Clock.Time + seconds, repeat, call));

    /// <summary>
    /// Delegates match by method and target; null removes all entries of this owner.
    /// </summary>
    public static void Cancel(Component owner, Action? call) =>
        entries.RemoveAll(e => ReferenceEquals(e.Owner, owner) && (call is null || e.Call == call));

    public static void RunDue()
    {
        int last = entries.Count; // calls that are added meanwhile wait for the next frame
        for (int i = 0; i < last && i < entries.Count; i++)
        {
            var entry = entries[i];
            if (entry.Owner is { IsDestroyed: true }) { Remove(); continue; }
            if (entry.Due > Clock.Time) continue;
            // Rescheduled before the call, so that the call can cancel itself. Due 1 with repeat
            // 0.5 at time 2.2 becomes due 1.5, and runs again next frame to catch up.
            if (entry.Repeat > 0) entries[i] = entry with { Due = entry.Due + entry.Repeat };
            else Remove();
            try { entry.Call(); }
            catch (Exception error) { Stage.Fail(entry.Owner?.ToString() ?? "delayed call", error); }

            void Remove()
            {
                entries.RemoveAt(i--);
                last--;
            }
        }
    }

    public static void Clear() => entries.Clear();
}
