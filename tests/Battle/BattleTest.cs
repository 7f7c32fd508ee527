using Engine;
using Game;
using QZO.TBL;

namespace Tests.Battle;

/// <summary>Whole battles with the game's own tables, each fought from its order alone.</summary>
public abstract class BattleTest : StoreTest
{
    protected const int FirstStage = 10010101, ThreeWaves = 10010104;
    protected static readonly int[] Starters = [1021215, 1041232, 1181322, 1161442];

    protected readonly List<BattleEvent> Events = [];
    /// <summary>Warnings and errors.</summary>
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

    protected IEnumerable<BattleEvent> Told(BattleEventKind kind) => Events.Where(e => e.Kind == kind);

    /// <summary>How each round has ended: "win lose win".</summary>
    protected string Rounds => string.Join(' ', Told(BattleEventKind.RoundEnds).Select(static e => e.Name));

    /// <summary>They win against anybody.</summary>
    protected static Team Strong(int count = 4) => Shaped(count, static stat =>
    {
        stat.nHP = 10_000_000;
        stat.nAtk = 1_000_000;
    });
    /// <summary>They fall at the first blow.</summary>
    protected static Team Weak(int count = 4) => Shaped(count, static stat =>
    {
        stat.nHP = 1;
        stat.nAtk = 1;
        stat.nDef = 1;
    });
    /// <summary>They neither win nor fall by themselves.</summary>
    protected static Team Lasting(int count = 4) => Shaped(count, static stat =>
    {
        stat.nHP = 10_000_000;
        stat.nAtk = 1;
    });

    static Team Shaped(int count, Action<CStat> shape)
    {
        var team = Team.Of(Enumerable.Range(0, count).Select(static slot => Starters[slot % Starters.Length]));
        foreach (var one in team.Slots) shape(one!.m_cStat);
        return team;
    }

    /// <summary>A battle at the moment when its first round begins.</summary>
    protected static BattleSimulation Begin(BattleSetup setup, params Team[] later) =>
        Fighting(new BattleSimulation(setup, later));
    protected static BattleSimulation Fighting(BattleSimulation simulation) =>
        simulation.Run(static () => Battle.IsFighting);

    /// <summary>Lets real seconds pass.</summary>
    protected static void Seconds(float seconds) => Frames((int)MathF.Round(seconds * 60), BattleSimulation.FrameTime);

    internal static void Fell(Summoner side)
    {
        foreach (var unit in side.Igrases.ToArray()) if (unit.IsAlive) unit.Die(force: true);
    }

    /// <summary>Changes a constant of the game for this test.</summary>
    protected static void Set(SystemValue cell, int value) =>
        typeof(table_system_value.Data.Values).GetField($"_value_{cell.Column}")!.SetValue(cell.Row, value);
}
