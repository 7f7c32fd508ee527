using System.Reflection;
using Engine;
using Engine.Models;
using EventSystem;
using Game;

namespace Tests.Battle.AtRandom;

/// <summary>
/// Battles of every kind, with teams and taps drawn from a seed, before a <see cref="Referee"/>. Some are fought again while somebody
/// watches, and must go the same way. <c>./workbench battles COUNT [FIRST SEED]</c> fights as many as one likes.
/// </summary>
public sealed class RandomBattleTests : StoreTest
{
    const int Usually = 200, WatchedEvery = 25, LastWords = 60;

    static readonly Array bus = (Array)typeof(Handler).GetField("dictionaryListener",
        BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null)!;

    public RandomBattleTests()
    {
        RealTables.Load();
        Templates.Folder = RealTables.Design.Folder;
        Templates.LoadTheme(File.ReadAllText(Path.Combine(Templates.Folder, "theme.xml")));
        ComponentNames.Register(typeof(ObjectPools).Assembly);
        PrefabLoader.Init();
        Figure.Find = static name => new(name, [], new("toy", [new("idle", 0.7f, true, [], []), new("atk", 3, false, [], [])]));
    }

    [Fact]
    public void Every_battle_keeps_the_rules_and_leaves_nothing_behind()
    {
        List<string> faults = [];
        foreach (int seed in Seeds.AskedFor(Usually))
        {
            List<(int Frame, BattleEvent What)> record = [];
            try
            {
                Fight(seed, watched: false, ref record);
                if (seed % WatchedEvery != 0) continue;
                var unseen = record;
                Fight(seed, watched: true, ref record);
                var (first, second) = unseen.Select(Line).Append("").Zip(record.Select(Line).Append(""))
                    .FirstOrDefault(static pair => pair.First != pair.Second);
                Referee.Demand(first is null, $"watching changes nothing; \"{first}\" became \"{second}\"");
            }
            catch (Exception fault)
            {
                faults.Add($"./workbench battles 1 {seed}: {(fault is Xunit.Sdk.FailException ? fault.Message : fault.ToString())}");
                if (Seeds.AskedFor(Usually).Count() == 1) faults.InsertRange(0, record.TakeLast(LastWords).Select(Line));
            }
        }
        if (faults.Count > 0) Assert.Fail(string.Join('\n', faults.Prepend("")));
    }

    static string Line((int Frame, BattleEvent What) entry) => $"{entry.Frame}: {entry.What}";

    static void Fight(int seed, bool watched, ref List<(int, BattleEvent)> record)
    {
        Stage.Reset();
        int listeners = Listeners();
        Lottery lot = new(seed);
        Logger.Write = line => Referee.Demand(lot.IsBroken || !line.StartsWith("error"), line);
        BattleSimulation simulation = new(lot.Setup, watched, lot.Later) { Revivals = lot.Revivals };
        var referee = new Referee(simulation.Battle);
        var fingers = new Fingers(seed, simulation.Battle);
        record = referee.Record;
        BattleEvents.Raised += referee.Hear;
        try
        {
            for (referee.AfterFrame(); !simulation.IsOver; referee.AfterFrame()) Stage.Step(fingers.Play());
            referee.AtTheEnd();
        }
        finally { BattleEvents.Raised -= referee.Hear; }

        if (watched) Frames(25, seconds: 1);
        var glowing = Stage
            .FindAll<Particles>()
            .Find(static particles => particles.Alive && particles.Node.GetInParents<Scenery>() is null);
        Referee.Demand(glowing is null, $"every effect ends; {glowing}");
        Referee.Demand(simulation.Battle.ProjectileManager.Projectiles.Count == 0, "nothing flies at the end");

        simulation.Battle.Node.Destroy();
        if (watched) BattleView.Instance.Node.Destroy();
        Frames();
        Referee.Demand(Listeners() == listeners, "nobody stays on the bus");
        Referee.Demand(Clock.Scale == 1, "time runs as usual afterwards");
        Referee.Demand(Stage.TopNodes.All(static node => node.KeptAcrossScenes)
            && Stage.Find<BaseSkill>(inactive: true) is null,
            "nothing stays on the stage");
    }

    static int Listeners() => bus.OfType<Delegate>().Sum(static chain => chain.GetInvocationList().Length);
}
