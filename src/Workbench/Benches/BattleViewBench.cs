using Engine;
using Game;

namespace Workbench.Benches;

/// <summary>Battles as a player sees them, in their scene and with their overlay.</summary>
static class BattleViewBench
{
    const int FirstStage = 10010101, Second = 60, Battles = 10, Samples = 6;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        int drawnEvery = 1;
        using var visitor = new Visitor(seconds => { if (Clock.Frame % drawnEvery == 0) window.Frame(seconds); else Stage.Step(seconds); });
        visitor.EnterLobby();
        for (int i = 0; i < Second; i++) visitor.Step();

        // from the tap to the first picture; a frame takes its sixtieth of a second however fast it is drawn
        double start = Time(static () => NetManager.Instance.RequestStageStart(FirstStage, 0));
        while (BattleManager.Existing == null) start += Math.Max(Time(visitor.Step), Visitor.FrameSeconds);
        report("battle-start-s", start + Time(FrameBench.Finish));

        Fight(visitor, BattleFilms.Eight()).Tell("battle", report);

        drawnEvery = 15; // often enough to load all that is seen
        for (int seed = 0; seed < Battles; seed++) Fight(visitor, AnyEight(seed));
        report("battle-memory-mb", Environment.WorkingSet / 1e6);

        drawnEvery = 1;
        report("battle-vs-bare", AgainstBare(window, visitor));
    }

    /// <summary>The frames from the first step onto the field until the winners have cheered.</summary>
    static FrameTimes Fight(Visitor visitor, BattleOrder order)
    {
        var frames = new FrameTimes();
        visitor.EnterBattle(order);
        while (BattleManager.Instance.CurrentStateID != eFSM_Battle_State.BattleEnding) frames.Add(visitor.Step);
        return frames;
    }

    /// <summary>
    /// Every few seconds of a fight: half a second of its frames against as many of the bare loop, which shows the
    /// middle one.
    /// </summary>
    static double AgainstBare(GameWindow window, Visitor visitor)
    {
        double ours = 0, theirs = 0;
        visitor.EnterBattle(BattleFilms.Eight());
        visitor.Until(static () => BattleManager.Instance.IsFighting);
        for (int sample = 0; sample < Samples; sample++)
        {
            for (int i = 0; i < 3 * Second; i++) Stage.Step(Visitor.FrameSeconds);
            ours += Frames(visitor.Step);
            using var bare = new BareLoop(window);
            bare.Frame();
            theirs += Frames(bare.Frame) + Frames(bare.Frame);
            ours += Frames(visitor.Step);
        }
        return ours / theirs;

        static double Frames(Action frame)
        {
            FrameBench.Finish();
            return Time(() =>
            {
                for (int i = 0; i < Second / 4; i++) frame();
                FrameBench.Finish();
            });
        }
    }

    /// <summary>Other creatures and another ground each time, at double speed.</summary>
    static BattleOrder AnyEight(int seed)
    {
        var random = new Random(seed);
        var places = QZO.TBL.table_world.Data._list.DistinctBy(static row => row._map).ToList();
        Team Any(int grade) =>
            Team.Of(random
                .GetItems([.. QZO.TBL.table_roraz.Data._list.Where(row => row._grade == grade)], 4)
                .Select(static row => row._key));
        return BattleOrder.Versus(Any(5), Any(3), EBattleType.Friendly) with
        {
            Stage = new(places[seed % places.Count]._key),
            Auto = true,
            SpeedUp = true,
        };
    }

    /// <summary>In seconds.</summary>
    static double Time(Action work) => FrameTimes.Of(work) / 1000;
}
