using Engine;
using Game;

namespace Workbench.Benches;

/// <summary>
/// What a real window asks of the processor, in hundredths of a core: lobby, map and fight, each beside the same while
/// nobody looks or a box waits for an answer.
/// </summary>
static class RestBench
{
    const double Settling = 2, Seconds = 4;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960);
        using var visitor = new Visitor(window.Frame);
        visitor.EnterLobby();
        Tell("lobby");
        window.HasFocus = static () => false;
        Tell("lobby-behind");
        window.HasFocus = static () => true;
        visitor.EnterMap();
        Tell("map");
        UIManager.Instance.Confirm(81018, static () => { });
        Tell("map-asking");
        visitor.EnterBattle(BattleFilms.Eight() with { Auto = false });
        visitor.Until(static () => BattleManager.Instance.IsFighting);
        Tell("fight");
        Scene_Game.Instance!.ShowMessageBox_Lose();
        Tell("fight-paused");

        void Tell(string name)
        {
            Spend(Settling);
            var begun = Environment.CpuUsage.TotalTime;
            Spend(Seconds);
            report($"{name}-core-percent", (Environment.CpuUsage.TotalTime - begun).TotalSeconds / Seconds * 100);
        }

        void Spend(double seconds)
        {
            for (long start = Environment.TickCount64; Environment.TickCount64 - start < seconds * 1000;) visitor.Step();
        }
    }
}
