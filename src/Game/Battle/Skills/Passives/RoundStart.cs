using Engine;

namespace Game;

// Passives that start with a round.

/// <summary>
/// Gives a permanent buff after a moment, if its unit is on the field. Bonuses of sets, decorations and the pond use
/// it too.
/// </summary>
public sealed class regular_psv : PassiveSkill
{
    protected override float BuffTime => float.PositiveInfinity;

    public override void OnEnter() => OnExecute();
    public override void OnExecute() => StartRoutine(WaitForBattleSetting());

    IEnumerator<Wait> WaitForBattleSetting()
    {
        yield return Wait.Seconds(0.1f);
        Fire();
    }

    /// <summary>Includes the player's reserves if the target is the team.</summary>
    protected override void SelectTarget(List<Roraz> targets, Roraz? other)
    {
        base.SelectTarget(targets, other);
        if (restricted_target == eRestricted_target.myteam && owner.IsMyTeam)
            targets.AddRange(Battle.rorazPoolMgr.standbyRorazList);
    }
}

/// <summary>
/// Gives its buff at the start of each round and ends it after some seconds. One time in a hundred, that is delayed by
/// the same time again. The battle runs the coroutine, because the unit may fall before.
/// </summary>
public abstract class RoundStartPassive(float seconds) : PassiveSkill
{
    readonly List<DeBuff> givenBuffs = [];
    Routine? endRoutine;

    public sealed override bool bLoopWave => true;
    protected sealed override float BuffTime => seconds * 100;

    public sealed override void OnEnter() => OnExecute();

    public sealed override void OnExecute()
    {
        Battle.StopRoutine(endRoutine);
        givenBuffs.Clear();
        Fire();
        endRoutine = Battle.StartRoutine(EndAfterTime());
    }

    IEnumerator<Wait> EndAfterTime()
    {
        do yield return Wait.Seconds(seconds);
        while (givenBuffs.Count > 0 && BattleRandom.Percent() == 0);
        OnExit();
    }

    protected sealed override void OnBuffGiven(DeBuff buff) => givenBuffs.Add(buff);

    public sealed override void OnExit()
    {
        foreach (var buff in givenBuffs) if (buff != null) buff.OnExit();
        givenBuffs.Clear();
    }
}

public sealed class combat_5s_psv() : RoundStartPassive(seconds: 5);
public sealed class combat_10s_psv() : RoundStartPassive(seconds: 10);
