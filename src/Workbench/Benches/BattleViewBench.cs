using Engine;
using Game;

namespace Workbench.Benches;

/// <summary>Measures battles as a player sees them, in their scene and with their overlay.</summary>
static class BattleViewBench
{
    const int FirstStage = 10010101, FramesPerSecond = 60, Battles = 10, Samples = 6;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using var window = new GameWindow(540, 960, visible: false);
        int drawInterval = 1;
        using var harness = new GameHarness(seconds =>
        {
            if (Clock.Frame % drawInterval == 0) window.Frame(seconds); else Stage.Step(seconds);
        });
        harness.EnterLobby();
        for (int i = 0; i < FramesPerSecond; i++) harness.Step();

        // from the tap to the battle's first frame; each frame counts for at least 1/60 s, however fast it is drawn
        double start = Time(static () => NetManager.Instance.RequestStageStart(FirstStage, 0));
        while (BattleManager.Existing == null) start += Math.Max(Time(harness.Step), GameHarness.FrameSeconds);
        report("battle-start-s", start + Time(FrameBench.WaitForGpu));

        Fight(harness, BattleFilms.FourAgainstFour()).ReportTo("battle", report);

        drawInterval = 15; // often enough to load everything that is visible
        for (int seed = 0; seed < Battles; seed++) Fight(harness, RandomBattle(seed));
        report("battle-memory-mb", Environment.WorkingSet / 1e6);

        drawInterval = 1;
        report("battle-vs-bare", CompareWithBareLoop(window, harness));
    }

    /// <summary>Measures the frames of a battle, from the entrance until the winners have cheered.</summary>
    static FrameTimes Fight(GameHarness harness, BattleSetup setup)
    {
        var frames = new FrameTimes();
        harness.EnterBattle(setup);
        while (BattleManager.Instance.CurrentStateID != eFSM_Battle_State.BattleEnding) frames.Add(harness.Step);
        return frames;
    }

    /// <summary>
    /// Returns the duration of frames relative to the bare loop's. Every 3 s of a fight, 30 frames are measured, and
    /// 30 of the bare loop, which repeats the one in the middle.
    /// </summary>
    static double CompareWithBareLoop(GameWindow window, GameHarness harness)
    {
        double ours = 0, theirs = 0;
        harness.EnterBattle(BattleFilms.FourAgainstFour());
        harness.Until(static () => BattleManager.Instance.IsFighting);
        for (int sample = 0; sample < Samples; sample++)
        {
            for (int i = 0; i < 3 * FramesPerSecond; i++) Stage.Step(GameHarness.FrameSeconds);
            ours += Frames(harness.Step);
            using var bare = new BareLoop(window);
            bare.Frame();
            theirs += Frames(bare.Frame) + Frames(bare.Frame);
            ours += Frames(harness.Step);
        }
        return ours / theirs;

        static double Frames(Action frame)
        {
            FrameBench.WaitForGpu();
            return Time(() =>
            {
                for (int i = 0; i < FramesPerSecond / 4; i++) frame();
                FrameBench.WaitForGpu();
            });
        }
    }

    /// <summary>Creates a battle at double speed, with other creatures and another ground for each seed.</summary>
    static BattleSetup RandomBattle(int seed)
    {
        var random = new Random(seed);
        var maps = QZO.TBL.table_world.Data._list.DistinctBy(static row => row._map).ToList();
        Team RandomTeam(int grade) =>
            Team.Of(random
                .GetItems([.. QZO.TBL.table_roraz.Data._list.Where(row => row._grade == grade)], 4)
                .Select(static row => row._key));
        return BattleSetup.Versus(RandomTeam(5), RandomTeam(3), EBattleType.Friendly) with
        {
            Stage = new(maps[seed % maps.Count]._key),
            Auto = true,
            SpeedUp = true,
        };
    }

    /// <summary>Returns the duration in seconds.</summary>
    static double Time(Action work) => FrameTimes.Measure(work) / 1000;
}
