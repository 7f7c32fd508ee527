using Engine;
using Game;
using QZO.TBL;

namespace Tests.Battle;

/// <summary>Base class of tests that run whole battles from a setup, with the game's real tables.</summary>
public abstract class BattleTest : StoreTest
{
    protected const int FirstStage = 10010101, ThreeWaves = 10010104;
    protected static readonly int[] Starters = [1021215, 1041232, 1181322, 1161442];

    protected readonly List<BattleEvent> Events = [];
    /// <summary>The logged warnings and errors.</summary>
    protected readonly List<string> Logged = [];

    protected static BattleManager Battle => BattleManager.Instance;

    protected BattleTest()
    {
        RealTables.Load();
        BattleEvents.Raised += Events.Add;
        Logger.Write = line => { if (line.StartsWith("warning") || line.StartsWith("error")) Logged.Add(line); };
    }

    public override void Dispose()
    {
        BattleEvents.Raised -= Events.Add;
        base.Dispose();
    }

    protected IEnumerable<BattleEvent> EventsOf(BattleEventKind kind) => Events.Where(e => e.Kind == kind);

    /// <summary>How each round has ended: "win lose win".</summary>
    protected string Rounds => string.Join(' ', EventsOf(BattleEventKind.RoundEnds).Select(static e => e.Name));

    /// <summary>A team that defeats any other.</summary>
    protected static Team Strong(int count = 4) => CreateTeam(count, static stat =>
    {
        stat.nHP = 10_000_000;
        stat.nAtk = 1_000_000;
    });
    /// <summary>A team whose units fall at the first hit.</summary>
    protected static Team Weak(int count = 4) => CreateTeam(count, static stat =>
    {
        stat.nHP = 1;
        stat.nAtk = 1;
        stat.nDef = 1;
    });
    /// <summary>A team that neither wins nor falls in a normal fight.</summary>
    protected static Team Durable(int count = 4) => CreateTeam(count, static stat =>
    {
        stat.nHP = 10_000_000;
        stat.nAtk = 1;
    });

    static Team CreateTeam(int count, Action<CStat> changeStats)
    {
        var team = Team.Of(Enumerable.Range(0, count).Select(static slot => Starters[slot % Starters.Length]));
        foreach (var one in team.Slots) changeStats(one!.m_cStat);
        return team;
    }

    /// <summary>Starts a battle, and runs it until its first round begins.</summary>
    protected static BattleSimulation Begin(BattleSetup setup, params Team[] laterOpponents) =>
        UntilFighting(new BattleSimulation(setup, laterOpponents));
    protected static BattleSimulation UntilFighting(BattleSimulation simulation) =>
        simulation.Run(static () => Battle.IsFighting);

    /// <summary>Runs the battle for some real seconds.</summary>
    protected static void Seconds(float seconds) => Frames((int)MathF.Round(seconds * 60), BattleSimulation.FrameTime);

    internal static void Defeat(Summoner side)
    {
        foreach (var unit in side.Igrases.ToArray()) if (unit.IsAlive) unit.Die(force: true);
    }

    /// <summary>Changes a constant of the game for this test.</summary>
    protected static void Set(SystemValue cell, int value) =>
        typeof(table_system_value.Data.Values).GetField($"_value_{cell.Column}")!.SetValue(cell.Row, value);
}
