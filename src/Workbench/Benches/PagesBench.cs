using System.Diagnostics;

namespace Workbench.Benches;

/// <summary>How long a click waits: every page is opened for the first time in a run, and again, until its frame has been drawn.</summary>
static class PagesBench
{
    const int Named = 3, Settling = 12;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        long since = 0;
        using var visitor = new Visitor(seconds =>
        {
            window.Frame(seconds);
            since = Stopwatch.GetTimestamp(); // what a sample does before its last frame leads to the page, and is no part of the click
        });

        foreach (string opening in (string[])["first", "again"])
        {
            var waits = Samples.All.DistinctBy(static sample => sample.Template).Select(sample => (sample.Name, Ms: Open(sample))).ToList();
            waits.Sort(static (a, b) => b.Ms.CompareTo(a.Ms));
            report($"page-{opening}-median-ms", waits[waits.Count / 2].Ms);
            foreach (var (name, ms) in waits.Take(Named)) report($"page-{opening}-ms {name}", ms);
        }

        double Open(Sample sample)
        {
            Samples.Show(sample with { Open = () => Click(sample) }, visitor);
            window.Frame(Visitor.FrameSeconds);
            return Stopwatch.GetElapsedTime(since).TotalMilliseconds;
        }

        void Click(Sample sample)
        {
            for (int i = 0; i < Settling; i++) visitor.Step();
            sample.Open();
        }
    }
}
