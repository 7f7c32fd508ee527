/*
 * Leads one harness through pages, field, map, battle and cards, and returns to the lobby after
 * each round. The harness callback records the highest working set after every frame, and each
 * visit resets that peak before it starts. Comparing the lobby figures of both rounds shows
 * whether memory keeps growing.
 */
using System.Diagnostics;
using Engine;
using Game;

namespace Workbench.Benches;

/// <summary>
/// Measures memory while a player goes through the whole game twice: the peak at each place, and what remains in use
/// back in the lobby.
/// </summary>
static class TourBench
{
    /// <summary>
    /// One frame in six is drawn and the others only step the logic, which shortens the tour but
    /// still loads what is visible.
    /// </summary>
    const int Rounds = 2, FramesPerSecond = 60, DrawInterval = 6;

    static readonly EUIPage[] pages =
        [
            EUIPage.UIInven, EUIPage.UIArchives, EUIPage.UIAdventure, EUIPage.UIShop, EUIPage.UICraft,
            EUIPage.UICommunity, EUIPage.UIMahaClanMain,
        ];

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        long peakMemory = 0;
        using var harness = new GameHarness(seconds =>
        {
            if (Clock.Frame % DrawInterval == 0) window.Frame(seconds); else Stage.Step(seconds);
            peakMemory = Math.Max(peakMemory, Environment.WorkingSet);
        });

        Visit("start", harness.EnterLobby);
        for (int round = 1; round <= Rounds; round++)
        {
            Visit($"{round}-pages", Pages);
            Visit($"{round}-field", Field);
            Visit($"{round}-map", Map);
            Visit($"{round}-battle", Battle);
            Visit($"{round}-cards", Cards);
            harness.EnterLobby();
            // Three seconds to settle; the figure after them is the current use, not a peak.
            RunFor(3);
            report($"tour-{round}-lobby-mb", Environment.WorkingSet / 1e6);
        }
        // The peak of the process over its whole life, so it also includes what came before the
        // first visit.
        using var process = Process.GetCurrentProcess();
        report("tour-most-mb", process.PeakWorkingSet64 / 1e6);

        // The peak includes the way into the place and one more second there.
        void Visit(string place, Action play)
        {
            peakMemory = 0;
            play();
            RunFor(1);
            report($"tour-{place}-mb", peakMemory / 1e6);
        }

        void RunFor(double seconds)
        {
            // Half a second makes 30 steps.
            for (int i = 0; i < seconds * FramesPerSecond; i++) harness.Step();
        }

        void Pages()
        {
            foreach (var page in pages)
            {
                UIManager.Instance.ShowUIPage(page, stack: true);
                RunFor(0.5);
                UIManager.Instance.SetBackButtonProcess(page);
            }
        }

        void Field()
        {
            harness.EnterField();
            // The landscape must be ready before the avatar is sent off.
            harness.Until(static () => Stage.Find<Game.Country.Landscape>()!.IsReady);
            var avatar = Stage.Find<FieldAvatar>()!;
            for (int i = 0; i < 20 * FramesPerSecond; i++)
            {
                // Does nothing while the avatar is under way, so it can be called before each
                // step.
                FieldBench.KeepWalking(avatar);
                harness.Step();
            }
        }

        void Map()
        {
            var view = harness.EnterMap().View;
            // 1200 steps, one full trip from street level to the world and back.
            for (int i = 0; i < MapBench.Seconds * FramesPerSecond; i++)
            {
                MapBench.Move(view, (double)i / FramesPerSecond);
                harness.Step();
            }
        }

        void Battle()
        {
            harness.EnterBattle(BattleFilms.FourAgainstFour());
            // Ends once the battle reaches its ending state.
            harness.Within(20, static () => BattleManager.Instance.CurrentStateID == eFSM_Battle_State.BattleEnding);
        }

        void Cards()
        {
            harness.EnterLobby();
            var panel = harness.EnterCards();
            for (int i = 0; i < 3; i++)
            {
                RunFor(1);
                panel.eventPictureClick!(1);
                // Waits until a card is found before the next picture is chosen.
                harness.Until(static () => Stage.Find<MARCam>()!.Found.Count > 0);
            }
        }
    }
}
