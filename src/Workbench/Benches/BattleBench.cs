using System.Diagnostics;
using System.Globalization;
using Engine;
using Game;
using QZO.TBL;
using static Game.BattleEventKind;

namespace Workbench.Benches;

/// <summary>Measures the battle logic alone, without a window, at 60 simulated frames per second.</summary>
static class BattleBench
{
    public const string OneCore = "adventures";
    const int Runs = 40, Seconds = 180;
    /// <summary>Seconds that do not count: a battle first creates the projectiles that it then reuses.</summary>
    const int UncountedSeconds = 30;
    static readonly TimeSpan warmUp = TimeSpan.FromSeconds(2);
    static readonly TimeSpan measured = TimeSpan.FromSeconds(3);

    public static void Run(Options options, Report report)
    {
        LoadTables();
        // the fastest run counts: the first ones also compile, and other programs only slow it down
        report("battle-speed", Enumerable.Range(0, Runs).Max(static _ => MeasureSpeed()));
        MeasureAllocations(report);
        Stage.Reset();
        report("battles-per-s", MeasureAllCores());
    }

    /// <summary>Measures how many stages per second a core simulates, with a team that completes most.</summary>
    public static void RunOnOneCore(Options options, Report report)
    {
        LoadTables();
        var stages = table_world.Data._list.FindAll(static row => row._type_1 == (int)EWorldType.Normal);
        var best = table_roraz.Data._list.OrderByDescending(static row => row._grade).DistinctBy(static row => row._roraz_class);
        int[] team = [.. best.Select(static row => row._key)];
        int seed = 0;
        BattlesASecond(warmUp);
        report("battles-per-s-and-core", BattlesASecond(measured));

        double BattlesASecond(TimeSpan time)
        {
            var watch = Stopwatch.StartNew();
            var first = seed;
            for (; watch.Elapsed < time; seed++)
                BattleSimulation.Fight(BattleSetup.Adventure(stages[seed % stages.Count]._key, Team.Of(team)) with { Seed = seed });
            return (seed - first) / watch.Elapsed.TotalSeconds;
        }
    }

    public static void LoadTables() =>
        TableManager.Load(static name => File.ReadAllBytes(Path.Combine(Play.ContentFolder, "tables", name + ".tbl")));

    /// <summary>Starts a battle of eight that never fall, each with its own type of skill and four cards.</summary>
    static BattleSimulation StartLongBattle()
    {
        var cards = table_option_card.Data._list.Select(static card => card._key).Chunk(4).ToList();
        var monsters = table_roraz.Data._list.DistinctBy(static row => table_roraz_skill.Data.GetItem(row._skill_key)?._skill_type).Take(8)
            .Select(static row => new CRorazData(row._key, 0)).ToList();
        foreach (var (i, monster) in monsters.Index())
        {
            monster.m_cStat.nHP = 1_000_000;
            monster.SetOptionCard(cards[i * cards.Count / monsters.Count]);
        }
        var setup = BattleSetup.Versus(new Team(monsters[..4]).WithSets(), new Team(monsters[4..]).WithSets()) with { Auto = true };
        setup.Stage.nLimitTime = Seconds * 100;
        BattleSimulation simulation = new(setup);
        return simulation.Run(() => simulation.Battle.IsFighting);
    }

    static double MeasureSpeed()
    {
        var simulation = StartLongBattle();
        var from = Clock.Time;
        var watch = Stopwatch.StartNew();
        simulation.Run();
        return (Clock.Time - from) / watch.Elapsed.TotalSeconds;
    }

    /// <summary>
    /// Measures how many bytes a battle allocates. Only frames in which a skill or a buff begins, or more projectiles
    /// fly than ever before, should allocate any.
    /// </summary>
    static void MeasureAllocations(Report report)
    {
        var simulation = StartLongBattle();
        var battle = simulation.Run(() => simulation.Battle.Clock.AccumConsumeTime > UncountedSeconds).Battle;
        long all = 0, quiet = 0, frames = 0;
        bool mayAllocate = false;
        void OnEvent(BattleEvent e) => mayAllocate |= e.Kind is SkillCalled or SkillBegins or BuffOn or Resisted;
        BattleEvents.Raised += OnEvent;
        int shots = battle.ProjectileManager.Node.Children.Count;
        while (battle.Clock.RemainedTime > 1)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            mayAllocate = false;
            Stage.Step(BattleSimulation.FrameTime);
            long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            all += bytes;
            int previousShots = shots;
            shots = battle.ProjectileManager.Node.Children.Count;
            mayAllocate |= shots > previousShots;
            if (!mayAllocate)
            {
                quiet += bytes;
                frames++;
            }
        }
        BattleEvents.Raised -= OnEvent;
        report("battle-alloc-bytes", (double)quiet / frames);
        report("battle-alloc-bytes-per-s", (double)all / (Seconds - UncountedSeconds));
    }

    static double MeasureAllCores() =>
        WorkerProcesses.Run("bench", OneCore)
            .Sum(static line => double.Parse(line.Split(':')[1], CultureInfo.InvariantCulture));
}
