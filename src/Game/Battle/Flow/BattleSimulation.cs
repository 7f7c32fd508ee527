using Engine;

namespace Game;

/// <summary>
/// A battle without scene, server or player, which needs only the tables:
/// <c>BattleSimulation.Fight(BattleSetup.Adventure(10010101, Team.Of(1021216, 1041232))).Won</c>. It resets the stage
/// first, and leaves the battle there to be inspected.
/// </summary>
public sealed class BattleSimulation : IBattleHost
{
    public const float FrameTime = 1 / 60f;

    readonly Queue<Team> opponents;

    public BattleManager Battle { get; }
    public bool IsOver { get; private set; }
    public bool Won => Battle.battleRoundEndChecker.battle_winType == eWinType.win;
    /// <summary>The real seconds that the battle would have taken a player.</summary>
    public float Seconds => (float)Clock.RealTime;
    /// <summary>The fraction of its full health that the player's team has left.</summary>
    public float HealthLeft => Battle.Mine.HealthFraction();
    /// <summary>How many more times the fallen team will be revived.</summary>
    public int Revivals { get; set; }

    /// <summary>Creates and starts the battle. It advances only when the stage is stepped.</summary>
    /// <param name="laterOpponents">
    /// The opponents after the one in the setup. When they run out, the castle continues with its bosses, and a run at
    /// the pond ends as won.
    /// </param>
    public BattleSimulation(BattleSetup setup, params IEnumerable<Team> laterOpponents)
        : this(setup, withView: false, laterOpponents) { }

    /// <param name="withView">Whether to show the battle, with models, effects and sounds.</param>
    public BattleSimulation(BattleSetup setup, bool withView, IEnumerable<Team> laterOpponents)
    {
        opponents = new(laterOpponents);
        Stage.Reset();
        if (withView) Templates.Find("Kit/Battlefield")!.Instantiate();
        Battle = BattleManager.ReadyBattle(setup, this);
        Battle.StartBattle();
    }

    /// <summary>Runs a battle to its end, with auto battle on.</summary>
    public static BattleSimulation Fight(BattleSetup setup, params IEnumerable<Team> laterOpponents) =>
        new BattleSimulation(setup with { Auto = true }, laterOpponents).Run();

    /// <summary>Steps until the battle is over or the condition holds.</summary>
    /// <exception cref="TimeoutException">Neither has happened after two simulated hours.</exception>
    public BattleSimulation Run(Func<bool>? until = null, float frameTime = FrameTime)
    {
        for (double limit = Clock.RealTime + 7200; !IsOver && until?.Invoke() != true; Stage.Step(frameTime))
            if (Clock.RealTime > limit) throw new TimeoutException($"the battle hangs in {Battle.CurrentStateID}");
        return this;
    }

    Wait IBattleHost.WaitBeforeRound() => Wait.Frame;
    void IBattleHost.OnRoundDecided() { }
    void IBattleHost.Finish() => IsOver = true;

    void IBattleHost.OfferRevival()
    {
        if (Revivals > 0)
        {
            Revivals--;
            Battle.Revive_MyTeam();
        }
        else Battle.SurrenderBattle();
    }

    void IBattleHost.RequestNextOpponent()
    {
        var setup = Battle.Setup with { Opponent = opponents.TryDequeue(out var next) ? next : null };
        if (setup.Type == EBattleType.CroudCastle)
        {
            // when no team is left, the castle continues with the rooms of its bosses
            int clearedRooms = next is null ? Math.Max(Battle.nCurrWave, SystemValues.CroudRooms) : Battle.nCurrWave;
            Battle.battleRoundEndChecker.SetOpponentDeck(setup with { CroudPoint = clearedRooms });
        }
        else if (next is null) IsOver = true;
        else Battle.battleRoundEndChecker.SetOpponentDeck(setup);
    }
}
