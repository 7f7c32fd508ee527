using Engine;
using EventSystem;

namespace Game;

public enum eFSM_Battle_State { ReadyToGame, RoundStarting, Battle, ForceDraw, RoundEnding, BattleEnding }

/// <summary>A phase of the battle. Its coroutines stop when it ends.</summary>
public abstract class BattleState : GameBattle.FSMState<eFSM_Battle_State>
{
    protected BattleManager battle = null!;

    protected BattleRoundEndChecker Checker => battle.battleRoundEndChecker;

    protected override void OnCreate() => battle = Get<BattleManager>()!;
    protected override void RoundEnded(EventSystem.Msg.Base msg) => Fsm.ChangeState(eFSM_Battle_State.RoundEnding);

    public override void Exit()
    {
        base.Exit();
        StopAllRoutines();
    }
}

/// <summary>The teams are being created.</summary>
public sealed class BattleState_ReadyToGame : BattleState;

/// <summary>Announces the round, and starts it once all units are in position.</summary>
public sealed class BattleState_RoundStarting : BattleState
{
    /// <summary>Seconds for which the banner with the round's number is shown.</summary>
    public const float RoundBanner = 2.51f;
    /// <summary>Seconds for which the banner is shown if the rounds have no number.</summary>
    public const float FightBanner = 1.91f;
    const float SettleTime = 0.25f;

    bool AreInPosition => battle.Mine.IsInPosition() && battle.Opponent.IsInPosition();

    public override void Enter(object? param1, object? param2, object? param3)
    {
        Handler.RegListner(OnEvent, eType.RoundEnded);
        battle.TimeScaler.DefaultTimeScale = battle.fGameSpeed;
        Checker.InitBattleRound();
        Handler.Broadcast(new EventSystem.Msg.RoundReady(battle.nCurrWave));
        StartRoutine(CompleteReadyToFight());
    }

    IEnumerator<Wait> CompleteReadyToFight()
    {
        yield return Wait.Seconds(battle.IsShowRound ? RoundBanner : FightBanner);
        Checker.OnRoundStarting();
        // a unit that is held up must not delay the round for long
        float timeLeft = battle.fGameSpeed > 1 ? 9 : 4.5f;
        for (; timeLeft > 0 && !AreInPosition; timeLeft -= battle.TimeScaler.RealDelta) yield return Wait.Frame;
        yield return Wait.Seconds(SettleTime);
        if (Checker.battle_winType != eWinType.none) yield break;
        battle.EnforcePassiveSkill();
        Fsm.ChangeState(eFSM_Battle_State.Battle);
        BattleEvents.Raise(new(BattleEventKind.RoundBegins, Amount: battle.nCurrWave));
        Handler.Broadcast(new EventSystem.Msg.RoundStarted());
        battle.SetSkillCooltimer(true);
    }
}

/// <summary>The units fight until the checker ends the round.</summary>
public sealed class BattleState_Battle : BattleState
{
    public override void Enter(object? param1, object? param2, object? param3)
    {
        Handler.RegListner(OnEvent, eType.RoundEnded);
        Handler.RegListner(OnEvent, eType.ProjectileHited);
    }

    /// <summary>
    /// Applies the damage of a shot that was aimed at one unit. Projectiles deal their damage themselves and do not
    /// send this message.
    /// </summary>
    protected override void ProjectileHited(EventSystem.Msg.Base msg)
    {
        if (msg is EventSystem.Msg.ProjectileHited { pProjectile: { Target: { } target, Thrower: var thrower } })
            DoDamage([target], thrower, 1);
    }

    /// <summary>Deals attack minus defence, divided among the hits of one attack.</summary>
    public static void DoDamage(IEnumerable<Roraz> targets, Roraz attacker, int eventMax)
    {
        float power = attacker.AttackPower;
        foreach (var target in targets) target.SetDamage((int)((power - target.Defense) / eventMax));
    }
}

/// <summary>A moment of slow motion, after which the round continues.</summary>
public sealed class BattleState_ForceDraw : BattleState
{
    public override void Enter(object? param1, object? param2, object? param3)
    {
        Handler.RegListner(OnEvent, eType.RoundEnded);
        StartRoutine(CoDirectionTimeScale());
    }

    IEnumerator<Wait> CoDirectionTimeScale()
    {
        float slowScale = Math.Max(0, battle.TimeScaler.DefaultTimeScale - 1) + 0.1f;
        bool isDone = false;
        battle.TimeScaler.Set_ForDuration_Slowly(slowScale, hold: 1.3f, ramp: 0.3f, () => isDone = true);
        yield return Wait.Until(() => isDone);
        Fsm.ChangeState(eFSM_Battle_State.Battle);
    }
}

/// <summary>Continues with the next round, or ends the battle.</summary>
public sealed class BattleState_RoundEnding : BattleState
{
    public override void Enter(object? param1, object? param2, object? param3) =>
        Fsm.ChangeState(Checker.battle_winType == eWinType.keepgoing
            ? eFSM_Battle_State.RoundStarting
            : eFSM_Battle_State.BattleEnding);
}

/// <summary>Shows the result for a moment, then notifies the battle's host.</summary>
public sealed class BattleState_BattleEnding : BattleState
{
    const float ResultTime = 1.5f;

    public override void Enter(object? param1, object? param2, object? param3)
    {
        battle.ResetIgrases();
        Handler.Broadcast(new EventSystem.Msg.BattleFinished());
        StartRoutine(Loop());
    }

    IEnumerator<Wait> Loop()
    {
        yield return Wait.Seconds(ResultTime);
        bool won = Checker.battle_winType == eWinType.win;
        if (won) battle.Mine.AnimateWin();
        battle.Host.Finish();
    }
}
