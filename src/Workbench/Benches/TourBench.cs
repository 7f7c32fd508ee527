using System.Diagnostics;
using Engine;
using Game;

namespace Workbench.Benches;

/// <summary>
/// The memory of a player who goes through the whole game twice: the most at each place, and what is left of it in the
/// lobby.
/// </summary>
static class TourBench
{
    const int Rounds = 2, Second = 60, DrawnEvery = 6;

    static readonly EUIPage[] pages =
        [
            EUIPage.UIInven, EUIPage.UIArchives, EUIPage.UIAdventure, EUIPage.UIShop, EUIPage.UICraft,
            EUIPage.UICommunity, EUIPage.UIMahaClanMain,
        ];

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        long most = 0;
        using var visitor = new Visitor(seconds =>
        {
            if (Clock.Frame % DrawnEvery == 0) window.Frame(seconds); else Stage.Step(seconds);
            most = Math.Max(most, Environment.WorkingSet);
        });

        Visit("start", visitor.EnterLobby);
        for (int round = 1; round <= Rounds; round++)
        {
            Visit($"{round}-pages", Pages);
            Visit($"{round}-field", Field);
            Visit($"{round}-map", Map);
            Visit($"{round}-battle", Battle);
            Visit($"{round}-cards", Cards);
            visitor.EnterLobby();
            Stay(3);
            report($"tour-{round}-lobby-mb", Environment.WorkingSet / 1e6);
        }
        using var process = Process.GetCurrentProcess();
        report("tour-most-mb", process.PeakWorkingSet64 / 1e6);

        void Visit(string place, Action play)
        {
            most = 0;
            play();
            Stay(1);
            report($"tour-{place}-mb", most / 1e6);
        }

        void Stay(double seconds)
        {
            for (int i = 0; i < seconds * Second; i++) visitor.Step();
        }

        void Pages()
        {
            foreach (var page in pages)
            {
                UIManager.Instance.ShowUIPage(page, true);
                Stay(0.5);
                UIManager.Instance.SetBackButtonProcess(page);
            }
        }

        void Field()
        {
            visitor.EnterField();
            visitor.Until(static () => Stage.Find<Game.Country.Landscape>()!.IsReady);
            var avatar = Stage.Find<FieldAvatar>()!;
            for (int i = 0; i < 20 * Second; i++)
            {
                FieldBench.KeepWalking(avatar);
                visitor.Step();
            }
        }

        void Map()
        {
            var view = visitor.EnterMap().View;
            for (int i = 0; i < MapBench.Seconds * Second; i++)
            {
                MapBench.Move(view, (double)i / Second);
                visitor.Step();
            }
        }

        void Battle()
        {
            visitor.EnterBattle(BattleFilms.Eight());
            visitor.Within(20, static () => BattleManager.Instance.CurrentStateID == eFSM_Battle_State.BattleEnding);
        }

        void Cards()
        {
            visitor.EnterLobby();
            var panel = visitor.EnterCards();
            for (int i = 0; i < 3; i++)
            {
                Stay(1);
                panel.eventPictureClick!(1);
                visitor.Until(static () => Stage.Find<MARCam>()!.Found.Count > 0);
            }
        }
    }
}
