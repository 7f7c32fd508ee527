using System.Diagnostics;

namespace Workbench.Benches;

/// <summary>
/// Measures the time from a click until its page is drawn, for the first and the second opening of every page.
/// </summary>
static class PagesBench
{
    const int Listed = 3, SettleFrames = 12;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        long start = 0;
        using var harness = new GameHarness(seconds =>
        {
            window.Frame(seconds);
            start = Stopwatch.GetTimestamp(); // the frames that lead to the page do not count
        });

        foreach (string opening in (string[])["first", "again"])
        {
            var waits = Samples.All.DistinctBy(static sample => sample.Template)
                .Select(sample => (sample.Name, Ms: Open(sample))).ToList();
            waits.Sort(static (a, b) => b.Ms.CompareTo(a.Ms));
            report($"page-{opening}-median-ms", waits[waits.Count / 2].Ms);
            foreach (var (name, ms) in waits.Take(Listed)) report($"page-{opening}-ms {name}", ms);
        }

        double Open(Sample sample)
        {
            Samples.Show(sample with { Open = () => Click(sample) }, harness);
            window.Frame(GameHarness.FrameSeconds);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        void Click(Sample sample)
        {
            for (int i = 0; i < SettleFrames; i++) harness.Step();
            sample.Open();
        }
    }
}
