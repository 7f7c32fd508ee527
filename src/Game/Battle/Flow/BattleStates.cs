using Engine;
using EventSystem;

namespace Game;

public enum eFSM_Battle_State { ReadyToGame, RoundStarting, Battle, ForceDraw, RoundEnding, BattleEnding }

/// <summary>A phase of the battle. What it has begun ends when it is left.</summary>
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

/// <summary>The teams are being set up.</summary>
public sealed class BattleState_ReadyToGame : BattleState;

/// <summary>The round is announced, and begins when all stand in their places.</summary>
public sealed class BattleState_RoundStarting : BattleState
{
    /// <summary>How long the banner with the round's number shows, and the one that only calls to fight.</summary>
    public const float RoundBanner = 2.51f, FightBanner = 1.91f;
    const float Settling = 0.25f;

    bool AreInPlace => battle.Mine.IsInPlace() && battle.Opponent.IsInPlace();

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
        // whoever is held up on the way does not hold up the battle
        for (float left = battle.fGameSpeed > 1 ? 9 : 4.5f; left > 0 && !AreInPlace; left -= battle.TimeScaler.RealDelta)
            yield return Wait.Frame;
        yield return Wait.Seconds(Settling);
        if (Checker.battle_winType != eWinType.none) yield break;
        battle.EnforcePassiveSkill();
        Fsm.ChangeState(eFSM_Battle_State.Battle);
        BattleEvents.Tell(new(BattleEventKind.RoundBegins, Amount: battle.nCurrWave));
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

    /// <summary>An aimed shot is reported as a hit.</summary>
    protected override void ProjectileHited(EventSystem.Msg.Base msg)
    {
        if (msg is EventSystem.Msg.ProjectileHited { pProjectile: { Target: { } target, Thrower: var thrower } })
            DoDamage([target], thrower, 1);
    }

    /// <summary>Attack less defence, shared out among the hits of one blow.</summary>
    public static void DoDamage(IEnumerable<Roraz> targets, Roraz attacker, int eventMax)
    {
        float power = attacker.AttackPower;
        foreach (var target in targets) target.SetDamage((int)((power - target.Defense) / eventMax));
    }
}

/// <summary>A moment of slow motion, from which the fight picks up again.</summary>
public sealed class BattleState_ForceDraw : BattleState
{
    public override void Enter(object? param1, object? param2, object? param3)
    {
        Handler.RegListner(OnEvent, eType.RoundEnded);
        StartRoutine(CoDirectionTimeScale());
    }

    IEnumerator<Wait> CoDirectionTimeScale()
    {
        float slow = Math.Max(0, battle.TimeScaler.DefaultTimeScale - 1) + 0.1f;
        bool back = false;
        battle.TimeScaler.Set_ForDuration_Slowly(slow, hold: 1.3f, ramp: 0.3f, () => back = true);
        yield return Wait.Until(() => back);
        Fsm.ChangeState(eFSM_Battle_State.Battle);
    }
}

/// <summary>Leads to the next round, or settles the result.</summary>
public sealed class BattleState_RoundEnding : BattleState
{
    public override void Enter(object? param1, object? param2, object? param3) =>
        Fsm.ChangeState(Checker.battle_winType == eWinType.keepgoing ? eFSM_Battle_State.RoundStarting : eFSM_Battle_State.BattleEnding);
}

/// <summary>Shows the result for a moment, and hands the battle back to its host.</summary>
public sealed class BattleState_BattleEnding : BattleState
{
    const float Shown = 1.5f;

    public override void Enter(object? param1, object? param2, object? param3)
    {
        battle.ResetIgrases();
        Handler.Broadcast(new EventSystem.Msg.BattleFinished());
        StartRoutine(Loop());
    }

    IEnumerator<Wait> Loop()
    {
        yield return Wait.Seconds(Shown);
        bool won = Checker.battle_winType == eWinType.win;
        if (won) battle.Mine.AnimateWin();
        battle.Host.Finish();
    }
}
