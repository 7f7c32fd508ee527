using System.Diagnostics;
using System.Numerics;
using Engine;
using Game;
using Game.Country;

namespace Workbench.Benches;

/// <summary>
/// The map of a player with 5,000 areas among 25 labels, slid all the time and zoomed from the streets to the world and
/// back.
/// </summary>
static class MapBench
{
    public const int Seconds = 20;
    const int Areas = 5000, Second = 60;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        using var visitor = new Visitor(window.Frame);
        var map = visitor.EnterMap();
        MapSamples.Crowd(map);
        MapSamples.Hold(Areas, apart: 3);
        LobbyBench.Steady("map-still", window, report);

        var cpu = Environment.CpuUsage.TotalTime;
        long most = 0;
        report("map-fps", Enumerable.Range(0, Seconds).Min(second =>
        {
            long start = Stopwatch.GetTimestamp();
            for (int frame = 0; frame < Second; frame++)
            {
                Move(map.View, second + (double)frame / Second);
                window.Frame(Visitor.FrameSeconds);
            }
            most = Math.Max(most, Environment.WorkingSet);
            return Second / Stopwatch.GetElapsedTime(start).TotalSeconds;
        }));
        // with the painting of the tiles
        report("map-cpu-ms", (Environment.CpuUsage.TotalTime - cpu).TotalMilliseconds / (Seconds * Second));
        report("map-memory-mb", most / 1e6);

        long before = Stopwatch.GetTimestamp();
        for (int frame = 0; frame < Seconds * Second; frame++)
        {
            Move(map.View, (double)frame / Second);
            Stage.Step(Visitor.FrameSeconds);
        }
        report("map-logic-ms", Stopwatch.GetElapsedTime(before).TotalMilliseconds / (Seconds * Second));
    }

    public static void Move(MapView view, double time)
    {
        const float Circle = 400;
        double height = (1 - Math.Cos(Math.Tau * time / Seconds)) / 2;
        view.SetMapPosition(Geo.Start, double.Lerp(MapView.Nearest - 1, MapView.Farthest, height));
        view.Slide(new Vector2(MathF.Sin((float)time * 3), MathF.Cos((float)time * 2)) * Circle);
    }
}
