using Engine;

namespace Game;

// Passives that their side starts as a round begins.

/// <summary>
/// Gives its buff for good, a moment later, if its own unit is on the field. The bonuses of sets, decorations and the
/// pond come this way too.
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

    /// <summary>The player's reserves count as team.</summary>
    protected override void SelectTarget(List<Roraz> targets, Roraz? other)
    {
        base.SelectTarget(targets, other);
        if (restricted_target == eRestricted_target.myteam && owner.IsMyTeam) targets.AddRange(Battle.rorazPoolMgr.standbyRorazList);
    }
}

/// <summary>
/// Gives its buff in every round and takes it back after so many seconds; one time in a hundred after as many again.
/// The battle counts them: its unit may fall before.
/// </summary>
public abstract class OpeningPassive(float seconds) : PassiveSkill
{
    readonly List<DeBuff> given = [];
    Routine? counting;

    public sealed override bool bLoopWave => true;
    protected sealed override float BuffTime => seconds * 100;

    public sealed override void OnEnter() => OnExecute();

    public sealed override void OnExecute()
    {
        Battle.StopRoutine(counting);
        given.Clear();
        Fire();
        counting = Battle.StartRoutine(Count());
    }

    IEnumerator<Wait> Count()
    {
        do yield return Wait.Seconds(seconds);
        while (given.Count > 0 && Luck.Percent() == 0);
        OnExit();
    }

    protected sealed override void Gave(DeBuff buff) => given.Add(buff);

    public sealed override void OnExit()
    {
        foreach (var buff in given) if (buff != null) buff.OnExit();
        given.Clear();
    }
}

public sealed class combat_5s_psv() : OpeningPassive(seconds: 5);
public sealed class combat_10s_psv() : OpeningPassive(seconds: 10);
