using System.Numerics;
using Engine;
using EventSystem;
using EventSystem.Msg;

namespace Game;

// The normal attack: its timer, its targets and its hit.
public sealed partial class Roraz
{
    const float BackAwaySpeed = 1.1f;

    bool isAttackTimerRunning;
    /// <summary>The enemy from which the unit backs away, because it is too close.</summary>
    Roraz? overlappedEnemy;
    readonly AttackHited attackHited;

    /// <summary>The nearest enemy, and after a strike all others that were in range.</summary>
    public readonly List<Roraz> TargetRoraz = new((int)eRorazType.Max);
    /// <summary>Real seconds until the next attack.</summary>
    public float fAccumAttackSpeed { get; private set; }
    public float fAnimatorAttackSpeed { get; private set; } = 1;

    public void Start_CoAttackTime()
    {
        if (!IsActiveAndEnabled || IsDummy || Animator == null) return;
        isAttackTimerRunning = true;
        Animator.PlayAnimation2();
        ResetAttackTimer();
    }

    public void Stop_CoAttackTime() => isAttackTimerRunning = false;

    void ResetAttackTimer()
    {
        fAnimatorAttackSpeed = AttackSpeed * Battle.fGameSpeed;
        fAccumAttackSpeed = 1 / fAnimatorAttackSpeed;
    }

    /// <summary>Counts down in real time to the next attack, even during wind-ups, but not during an attack.</summary>
    void CountAttackTime()
    {
        if (!isAttackTimerRunning || Animator!.IsCurrentPlay(RorazAnimationType.atk)) return;
        fAccumAttackSpeed -= Battle.TimeScaler.RealDelta;
        if (fAccumAttackSpeed >= 0 || IsInCrowdControl() || IsStartingSkill) return;
        ResetAttackTimer();
        GetTarget();
        Fsm.ChangeState(eFSM_Roraz_State.NormalAttack);
    }

    /// <summary>
    /// True while the unit starts its skill. It must not attack then: that would cut off the skill's clip, and time
    /// stands still until the end of that clip.
    /// </summary>
    bool IsStartingSkill => ReferenceEquals(Battle.SkillUse.Caster, this);

    public bool IsInCrowdControl()
    {
        foreach (var buff in debuffList) if (buff.controleType == BaseSkill.ControlType.disable) return true;
        return State is eFSM_Roraz_State.NonAction or eFSM_Roraz_State.Tornado or eFSM_Roraz_State.KnockBack;
    }

    /// <summary>Makes the nearest enemy the only target, and returns it.</summary>
    public Roraz? GetTarget()
    {
        TargetRoraz.Clear();
        if (FindNearest(Enemies) is not { } nearest) return null;
        TargetRoraz.Add(nearest);
        return nearest;
    }

    public bool IsExistAliveTarget() => Enemies.Exists(static enemy => enemy.IsFighting);
    public bool IsInAttackRange(Roraz? enemy) =>
        enemy != null && enemy.IsActiveAndEnabled
        && Vector3.Distance(Position, enemy.PositionAtFrameStart) < AttackRange;

    /// <summary>Returns the nearest unit that fights, or the first of several at the same distance.</summary>
    Roraz? FindNearest(List<Roraz> units)
    {
        Roraz? nearest = null;
        float minDistance = float.MaxValue;
        foreach (var unit in units)
            if (unit.IsFighting && DistanceTo(unit) is var distance && distance < minDistance)
            {
                nearest = unit;
                minDistance = distance;
            }
        return nearest;
    }

    /// <summary>
    /// Lands a normal attack: melee units hit all in range, others shoot, and supporters shoot or heal at random.
    /// </summary>
    /// <param name="index">The number of the hit in the attack's clip, from 1.</param>
    internal void Strike(int index)
    {
        if (!IsAlive) return;
        BattleEvents.Raise(new(BattleEventKind.Strikes, this));
        foreach (var enemy in Enemies)
            if (!enemy.IsFriend && IsInAttackRange(enemy) && !TargetRoraz.Contains(enemy)) TargetRoraz.Add(enemy);

        if (Class == ERorazClass.Supporter && BattleRandom.Roll(0, 2) == 1)
        {
            FindWeakestAlly().SetHeal(1, this, rate: true, normalHeal: true);
            return;
        }
        if (IsRanged) Battle.ProjectileManager.ThrowProjectile(this, new Shot(shotEffect));
        else HitTargets(index);
        overlappedEnemy = FindNearest(TargetRoraz);
    }

    void HitTargets(int index)
    {
        var charge = activeSkill is { bAttackOnEnemy: true } ? activeSkill : null;
        foreach (var target in TargetRoraz.Snapshot())
        {
            if (!target.IsActiveAndEnabled) continue;
            if (charge is null) target.SetDamage(this); else charge.ProcessAttackOnEnemy(target);
        }
        BroadcastHit(index, RorazAnimator.NormalHit);
    }

    internal void BroadcastHit(int index, string clipEvent)
    {
        attackHited.EventIndex = index;
        attackHited.EventMax = Animator!.GetEventCount(Animator.GetCurrentAnimType(), clipEvent);
        Handler.Broadcast(attackHited);
    }

    /// <summary>Returns the unit of its side with the lowest fraction of health, which may be itself.</summary>
    Roraz FindWeakestAlly()
    {
        var weakest = this;
        foreach (var ally in Allies) if (ally.IsFighting && ally.HealthRatio < weakest.HealthRatio) weakest = ally;
        return weakest;
    }

    /// <summary>Moves away, after a strike, from an enemy that the unit overlaps.</summary>
    void BackAway()
    {
        if (overlappedEnemy == null) return;
        if (DistanceTo(overlappedEnemy) >= BodyRadius || Advance(-BackAwaySpeed * Clock.Delta)) overlappedEnemy = null;
    }

    /// <param name="damage">The damage of a normal attack. The higher it is, the farther the unit slides.</param>
    public void KnockBack(eKnockType type, int? damage = null)
    {
        ((RorazState_KnockBack)Fsm.GetState(eFSM_Roraz_State.KnockBack)!).Prepare(type, damage);
        Fsm.ChangeState(eFSM_Roraz_State.KnockBack);
    }

    /// <param name="power">The initial speed of a push by a normal attack.</param>
    public void Push(eKnockType type, float power = 8)
    {
        ((RorazState_Normal_Push)Fsm.GetState(eFSM_Roraz_State.Normal_Push)!).Prepare(type, power);
        Fsm.ChangeState(eFSM_Roraz_State.Normal_Push);
    }
}
