/*
 * Fills the map with areas and measures it first at rest, then along a fixed path, and then along
 * the same path without drawing. The path depends on time alone, so the drawn and the undrawn pass
 * make the same movements and their figures can be compared.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Game;
using Game.Country;

namespace Workbench.Benches;

/// <summary>
/// Measures the map of a player with 5,000 areas and 25 labels, while it is dragged and zoomed from street level to
/// the world and back.
/// </summary>
static class MapBench
{
    /// <summary>
    /// One full trip out and back; the tour uses it too, to run exactly one.
    /// </summary>
    public const int Seconds = 20;
    const int Areas = 5000, FramesPerSecond = 60;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var harness = new GameHarness(window.Frame);
        var map = harness.EnterMap();
        MapSamples.ShowAreas(map);
        MapSamples.AddAreas(Areas, spacing: 3);
        LobbyBench.MeasureScene("map-still", window, report);

        var cpu = Environment.CpuUsage.TotalTime;
        long peakMemory = 0;
        // The slowest second counts: if its 60 frames take 1.5 seconds, the figure is 40.
        report("map-fps", Enumerable.Range(0, Seconds).Min(second =>
        {
            long start = Stopwatch.GetTimestamp();
            for (int frame = 0; frame < FramesPerSecond; frame++)
            {
                Move(map.View, second + (double)frame / FramesPerSecond);
                window.Frame(GameHarness.FrameSeconds);
            }
            peakMemory = Math.Max(peakMemory, Environment.WorkingSet);
            return FramesPerSecond / Stopwatch.GetElapsedTime(start).TotalSeconds;
        }));
        // includes painting the tiles
        report("map-cpu-ms", (Environment.CpuUsage.TotalTime - cpu).TotalMilliseconds / (Seconds * FramesPerSecond));
        report("map-memory-mb", peakMemory / 1e6);

        // Steps the stage only, which separates the cost of the logic from that of drawing.
        long before = Stopwatch.GetTimestamp();
        for (int frame = 0; frame < Seconds * FramesPerSecond; frame++)
        {
            Move(map.View, (double)frame / FramesPerSecond);
            Stage.Step(GameHarness.FrameSeconds);
        }
        report("map-logic-ms", Stopwatch.GetElapsedTime(before).TotalMilliseconds / (Seconds * FramesPerSecond));
    }

    public static void Move(MapView view, double time)
    {
        const float Circle = 400;
        // Rises smoothly from 0 to 1 and back: 0 at the start, 0.5 after 5 seconds, 1 after 10 and
        // 0 again after 20.
        double height = (1 - Math.Cos(Math.Tau * time / Seconds)) / 2;
        view.SetMapPosition(Geo.Start, double.Lerp(MapView.MaxZoom - 1, MapView.MinZoom, height));
        // The position is set anew before each pan, so the offsets of up to 400 on each axis do
        // not add up.
        view.Pan(new Vector2(MathF.Sin((float)time * 3), MathF.Cos((float)time * 2)) * Circle);
    }
}
