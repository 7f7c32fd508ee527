/*
 * Fights one random battle per seed and collects the failures, so that one bad seed does not hide
 * the others. The constructor loads the tables and templates the battles rely on. Fight then
 * builds a RandomBattle, steps its simulation with the input of a RandomPlayer while a checker
 * watches, and afterwards verifies that nothing is left on the stage. For some seeds the recorded
 * events of a run with a view are compared with those of a run without one.
 */
using System.Reflection;
using Engine;
using Engine.Models;
using EventSystem;
using Game;

namespace Tests.Battle.AtRandom;

/// <summary>
/// Runs battles of all types, with random teams and input, under an <see cref="InvariantChecker"/>. Some are repeated
/// with a view, and must have the same events. <c>./workbench battles COUNT [FIRST SEED]</c> runs any number of them.
/// </summary>
public sealed class RandomBattleTests : StoreTest
{
    const int DefaultCount = 200;
    /// <summary>Each battle whose seed is a multiple of this is repeated with a view.</summary>
    const int ViewInterval = 25;
    /// <summary>How many events are printed if a single battle fails.</summary>
    const int PrintedEvents = 60;

    /// <summary>
    /// Reached by reflection, so renaming or retyping that field in Handler breaks this class only
    /// when it runs, not when it is compiled.
    /// </summary>
    static readonly Array listenersByEvent = (Array)typeof(Handler).GetField("dictionaryListener",
        BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null)!;

    public RandomBattleTests()
    {
        RealTables.Load();
        // Has to be set before the next line, which builds the path of the theme from it.
        Templates.Folder = RealTables.Design.Folder;
        Templates.LoadTheme(File.ReadAllText(Path.Combine(Templates.Folder, "theme.xml")));
        ComponentNames.Register(typeof(ObjectPools).Assembly);
        PrefabLoader.Init();
        // Every name gets the same plain figure with the clips idle and atk, so the battles do not
        // depend on real models.
        Figure.Find = static name =>
            new(name, [], new("toy", [new("idle", 0.7f, true, [], []), new("atk", 3, false, [], [])]));
    }

    [Fact]
    public void Every_random_battle_keeps_all_invariants_and_cleans_up()
    {
        List<string> failures = [];
        foreach (int seed in Seeds.ToRun(DefaultCount))
        {
            // Declared outside the try block so that the events up to a failure can still be
            // printed.
            List<(int Frame, BattleEvent Event)> record = [];
            try
            {
                Fight(seed, withView: false, ref record);
                if (seed % ViewInterval != 0) continue;
                // Keeps the first list; the second call to Fight puts a new one into record.
                var withoutView = record;
                Fight(seed, withView: true, ref record);
                // The empty string at both ends exposes a run that merely stops early: with 10 and
                // 12 events, the 11th pair compares "" with an event. If no pair differs, the
                // default pair holds null, which the check below expects.
                var (first, second) = withoutView.Select(FormatEvent).Append("")
                    .Zip(record.Select(FormatEvent).Append(""))
                    .FirstOrDefault(static pair => pair.First != pair.Second);
                InvariantChecker.Check(first is null, $"a view changes nothing; \"{first}\" became \"{second}\"");
            }
            catch (Exception exception)
            {
                // A broken rule explains itself; any other exception is shown with its stack
                // trace.
                string message = exception is Xunit.Sdk.FailException ? exception.Message : exception.ToString();
                failures.Add($"./workbench battles 1 {seed}: {message}");
                if (Seeds.ToRun(DefaultCount).Count() == 1)
                    failures.InsertRange(0, record.TakeLast(PrintedEvents).Select(FormatEvent));
            }
        }
        if (failures.Count > 0) Assert.Fail(string.Join('\n', failures.Prepend("")));
    }

    static string FormatEvent((int Frame, BattleEvent Event) entry) => $"{entry.Frame}: {entry.Event}";

    static void Fight(int seed, bool withView, ref List<(int, BattleEvent)> record)
    {
        Stage.Reset();
        int listeners = CountListeners();
        RandomBattle battle = new(seed);
        // Errors in the log count as failures unless the battle was made broken on purpose.
        Logger.Write = line => InvariantChecker.Check(battle.IsBroken || !line.StartsWith("error"), line);
        var simulation = new BattleSimulation(battle.Setup, withView, battle.LaterOpponents)
        {
            Revivals = battle.Revivals,
        };
        var checker = new InvariantChecker(simulation.Battle);
        var player = new RandomPlayer(seed, simulation.Battle);
        // Handed out before the first frame, so the caller has the events even if a check throws.
        record = checker.Record;
        // Removed again in the finally block; otherwise a failed battle's checker would go on
        // hearing the battles of later seeds.
        BattleEvents.Raised += checker.OnBattleEvent;
        try
        {
            // Checks once before the first step and again after each one, including the step that
            // ends the battle.
            for (checker.CheckFrame(); !simulation.IsOver; checker.CheckFrame()) Stage.Step(player.Play());
            checker.CheckEnd();
        }
        finally { BattleEvents.Raised -= checker.OnBattleEvent; }

        if (withView) Frames(25, seconds: 1);
        var glowing = Stage
            .FindAll<Particles>()
            .Find(static particles => particles.Alive && particles.Node.GetInParents<Scenery>() is null);
        InvariantChecker.Check(glowing is null, $"every effect ends; {glowing}");
        var shots = simulation.Battle.ProjectileManager.Projectiles;
        InvariantChecker.Check(shots.Count == 0, "no shot is left at the end");

        simulation.Battle.Node.Destroy();
        if (withView) BattleView.Instance.Node.Destroy();
        // Listeners and leftover nodes are counted only after these frames, once the destroyed
        // nodes have had time to go.
        Frames();
        InvariantChecker.Check(CountListeners() == listeners, "all listeners are removed");
        InvariantChecker.Check(Clock.Scale == 1, "the time scale is reset");
        InvariantChecker.Check(Stage.TopNodes.All(static node => node.KeptAcrossScenes)
            && Stage.Find<BaseSkill>(inactive: true) is null,
            "the stage is empty afterwards");
    }

    /// <summary>
    /// Counts single handlers instead of chains, so one left on an event that others still use is
    /// noticed: chains of 3 and 1 make 4.
    /// </summary>
    static int CountListeners() =>
        listenersByEvent.OfType<Delegate>().Sum(static chain => chain.GetInvocationList().Length);
}
