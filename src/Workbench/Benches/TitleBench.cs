using System.Diagnostics;
using Engine;
using Game;

namespace Workbench.Benches;

/// <summary>Measures the time from the splash screen's end to the title, at the very first start and later.</summary>
static class TitleBench
{
    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var harness = new GameHarness(window.Frame);
        report("title-first-s", Start(window)); // downloads the content
        report("title-s", Start(window));
        LobbyBench.MeasureScene("title", window, report);
    }

    /// <summary>Returns the seconds until the game waits for the tap that begins it.</summary>
    static double Start(GameWindow window)
    {
        Stage.Reset();
        Session.End();
        Device.SignIn = static () => GameHarness.Id;
        Stage.LoadScene("Scene_Loading");
        var watch = Stopwatch.StartNew();
        for (double last = 0; !IsTitle;)
        {
            double now = watch.Elapsed.TotalSeconds;
            window.Frame((float)(now - last));
            last = now;
        }
        return watch.Elapsed.TotalSeconds;
    }

    /// <summary>True once the panel that waits for the tap has risen to its place, at -150.</summary>
    static bool IsTitle => Stage.Find<Panel_Intro>() is { } intro && intro.Node.Position.Y is > -160 and < -140;
}
