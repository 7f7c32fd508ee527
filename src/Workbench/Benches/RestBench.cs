using Engine;
using Game;

namespace Workbench.Benches;

/// <summary>
/// Measures the processor load of a visible window, in percent of a core: lobby, map and battle, each also in the
/// background or while a dialog is open.
/// </summary>
static class RestBench
{
    const double Settling = 2, Seconds = 4;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960);
        using var harness = new GameHarness(window.Frame);
        harness.EnterLobby();
        Measure("lobby");
        window.HasFocus = static () => false;
        Measure("lobby-behind");
        window.HasFocus = static () => true;
        harness.EnterMap();
        Measure("map");
        UIManager.Instance.Confirm(81018, static () => { });
        Measure("map-asking");
        harness.EnterBattle(BattleFilms.FourAgainstFour() with { Auto = false });
        harness.Until(static () => BattleManager.Instance.IsFighting);
        Measure("fight");
        Scene_Game.Instance!.ShowMessageBox_Lose();
        Measure("fight-paused");

        void Measure(string name)
        {
            RunFor(Settling);
            var cpuStart = Environment.CpuUsage.TotalTime;
            RunFor(Seconds);
            report($"{name}-core-percent", (Environment.CpuUsage.TotalTime - cpuStart).TotalSeconds / Seconds * 100);
        }

        void RunFor(double seconds)
        {
            for (long start = Environment.TickCount64; Environment.TickCount64 - start < seconds * 1000;)
                harness.Step();
        }
    }
}
