using System.Diagnostics;
using System.Globalization;
using Engine;
using Game;
using QZO.TBL;
using static Game.BattleEventKind;

namespace Workbench.Benches;

/// <summary>The rules of the battle alone, without a window, at 60 frames a second.</summary>
static class BattleBench
{
    public const string OneCore = "adventures";
    const int Runs = 40, Seconds = 180;
    /// <summary>In its first seconds a battle makes the shots that it then uses again and again.</summary>
    const int Filling = 30;
    static readonly TimeSpan warmUp = TimeSpan.FromSeconds(2);
    static readonly TimeSpan counted = TimeSpan.FromSeconds(3);

    public static void Run(Options options, Report report)
    {
        LoadTables();
        // the fastest run: the first ones compile, and other programs only add
        report("battle-speed", Enumerable.Range(0, Runs).Max(static _ => Speed()));
        Allocations(report);
        Stage.Reset();
        report("battles-per-s", OnAllCores());
    }

    /// <summary>Whole stages, one after another, by a team that gets to the end of most.</summary>
    public static void RunOnOneCore(Options options, Report report)
    {
        LoadTables();
        var stages = table_world.Data._list.FindAll(static row => row._type_1 == (int)EWorldType.Normal);
        var best = table_roraz.Data._list.OrderByDescending(static row => row._grade).DistinctBy(static row => row._roraz_class);
        int[] team = [.. best.Select(static row => row._key)];
        int seed = 0;
        BattlesASecond(warmUp);
        report("battles-per-s-and-core", BattlesASecond(counted));

        double BattlesASecond(TimeSpan time)
        {
            var watch = Stopwatch.StartNew();
            var first = seed;
            for (; watch.Elapsed < time; seed++)
                Bout.Fight(BattleOrder.Adventure(stages[seed % stages.Count]._key, Team.Of(team)) with { Seed = seed });
            return (seed - first) / watch.Elapsed.TotalSeconds;
        }
    }

    public static void LoadTables() =>
        TableManager.Load(static name => File.ReadAllBytes(Path.Combine(Play.ContentFolder, "tables", name + ".tbl")));

    /// <summary>Eight who never fall, each with another kind of skill and four cards, as the round begins.</summary>
    static Bout LongBattle()
    {
        var cards = table_option_card.Data._list.Select(static card => card._key).Chunk(4).ToList();
        var monsters = table_roraz.Data._list.DistinctBy(static row => table_roraz_skill.Data.GetItem(row._skill_key)?._skill_type).Take(8)
            .Select(static row => new CRorazData(row._key, 0)).ToList();
        foreach (var (i, monster) in monsters.Index())
        {
            monster.m_cStat.nHP = 1_000_000;
            monster.SetOptionCard(cards[i * cards.Count / monsters.Count]);
        }
        var order = BattleOrder.Versus(new Team(monsters[..4]).WithSets(), new Team(monsters[4..]).WithSets()) with { Auto = true };
        order.Stage.nLimitTime = Seconds * 100;
        Bout bout = new(order);
        return bout.Run(() => bout.Battle.IsFighting);
    }

    static double Speed()
    {
        var bout = LongBattle();
        var from = Clock.Time;
        var watch = Stopwatch.StartNew();
        bout.Run();
        return (Clock.Time - from) / watch.Elapsed.TotalSeconds;
    }

    /// <summary>
    /// A skill's routine and a buff are objects, and so is a shot when more fly than ever before; all other frames
    /// should make none.
    /// </summary>
    static void Allocations(Report report)
    {
        var bout = LongBattle();
        var battle = bout.Run(() => bout.Battle.Clock.AccumConsumeTime > Filling).Battle;
        long all = 0, quiet = 0, frames = 0;
        bool begins = false;
        void Hear(BattleEvent e) => begins |= e.Kind is SkillCalled or SkillBegins or BuffOn or Resisted;
        BattleEvents.Heard += Hear;
        int shots = battle.ProjectileManager.Node.Children.Count;
        while (battle.Clock.RemainedTime > 1)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            begins = false;
            Stage.Step(Bout.FrameTime);
            long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            all += bytes;
            begins |= shots < (shots = battle.ProjectileManager.Node.Children.Count);
            if (!begins)
            {
                quiet += bytes;
                frames++;
            }
        }
        BattleEvents.Heard -= Hear;
        report("battle-alloc-bytes", (double)quiet / frames);
        report("battle-alloc-bytes-per-s", (double)all / (Seconds - Filling));
    }

    static double OnAllCores() =>
        Cores.Run("bench", OneCore).Sum(static line => double.Parse(line.Split(':')[1], CultureInfo.InvariantCulture));
}
