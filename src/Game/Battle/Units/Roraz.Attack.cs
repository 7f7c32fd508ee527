using System.Numerics;
using Engine;
using EventSystem;
using EventSystem.Msg;

namespace Game;

// The normal attack: when it comes, whom it is for, and what happens as it lands.
public sealed partial class Roraz
{
    const float BackingSpeed = 1.1f;

    bool attackTimerRuns;
    /// <summary>The enemy that it stands too close to.</summary>
    Roraz? crowding;
    readonly AttackHited attackHited;

    /// <summary>The nearest enemy; after a strike everyone who was in reach.</summary>
    public readonly List<Roraz> TargetRoraz = new((int)eRorazType.Max);
    /// <summary>Real seconds until the next attack.</summary>
    public float fAccumAttackSpeed { get; private set; }
    public float fAnimatorAttackSpeed { get; private set; } = 1;

    public void Start_CoAttackTime()
    {
        if (!IsActiveAndEnabled || IsDummy || Animator == null) return;
        attackTimerRuns = true;
        Animator.PlayAnimation2();
        WindAttackTimer();
    }

    public void Stop_CoAttackTime() => attackTimerRuns = false;

    void WindAttackTimer()
    {
        fAnimatorAttackSpeed = AttackSpeed * Battle.fGameSpeed;
        fAccumAttackSpeed = 1 / fAnimatorAttackSpeed;
    }

    /// <summary>The timer counts real time, also through a skill's wind-up, and holds while an attack plays.</summary>
    void CountAttackTime()
    {
        if (!attackTimerRuns || Animator!.IsCurrentPlay(RorazAnimationType.atk)) return;
        fAccumAttackSpeed -= Battle.TimeScaler.RealDelta;
        if (fAccumAttackSpeed >= 0 || IsInCrowdControl() || IsStartingSkill) return;
        WindAttackTimer();
        GetTarget();
        Fsm.ChangeState(eFSM_Roraz_State.NormalAttack);
    }

    /// <summary>
    /// Nothing else is begun meanwhile: it would cut the skill's clip short, and time would stand still waiting for its
    /// end.
    /// </summary>
    bool IsStartingSkill => ReferenceEquals(Battle.SkillUse.Caster, this);

    public bool IsInCrowdControl()
    {
        foreach (var buff in debuffList) if (buff.controleType == BaseSkill.ControlType.disable) return true;
        return State is eFSM_Roraz_State.NonAction or eFSM_Roraz_State.Tornado or eFSM_Roraz_State.KnockBack;
    }

    /// <summary>Makes the nearest enemy its only target.</summary>
    public Roraz? GetTarget()
    {
        TargetRoraz.Clear();
        if (Nearest(Enemies) is not { } nearest) return null;
        TargetRoraz.Add(nearest);
        return nearest;
    }

    public bool IsExistAliveTarget() => Enemies.Exists(static enemy => enemy.IsFighting);
    public bool IsInAttackRange(Roraz? enemy) =>
        enemy != null && enemy.IsActiveAndEnabled && Vector3.Distance(Position, enemy.SeenAt) < AttackRange;

    /// <summary>The nearest unit; of equally near ones the first.</summary>
    Roraz? Nearest(List<Roraz> units)
    {
        Roraz? nearest = null;
        float least = float.MaxValue;
        foreach (var unit in units)
            if (unit.IsFighting && DistanceTo(unit) is var distance && distance < least)
            {
                nearest = unit;
                least = distance;
            }
        return nearest;
    }

    /// <summary>Fighters hit everyone in reach, shooters shoot, and supporters shoot or heal by the toss of a coin.</summary>
    internal void Strike(int index)
    {
        if (!IsAlive) return;
        BattleEvents.Tell(new(BattleEventKind.Strikes, this));
        foreach (var enemy in Enemies)
            if (!enemy.IsFriend && IsInAttackRange(enemy) && !TargetRoraz.Contains(enemy)) TargetRoraz.Add(enemy);

        if (Class == ERorazClass.Supporter && Luck.Roll(0, 2) == 1)
        {
            Weakest().SetHeal(1, this, rate: true, normalHeal: true);
            return;
        }
        if (IsRanged) Battle.ProjectileManager.ThrowProjectile(this, new Shot(shotEffect));
        else HitTargets(index);
        crowding = Nearest(TargetRoraz);
    }

    void HitTargets(int index)
    {
        var charge = activeSkill is { bAttackOnEnemy: true } ? activeSkill : null;
        foreach (var target in TargetRoraz.Snapshot())
        {
            if (!target.IsActiveAndEnabled) continue;
            if (charge is null) target.SetDamage(this); else charge.ProcessAttackOnEnemy(target);
        }
        TellHit(index, RorazAnimator.NormalHit);
    }

    internal void TellHit(int index, string clipEvent)
    {
        attackHited.EventIndex = index;
        attackHited.EventMax = Animator!.GetEventCount(Animator.GetCurrentAnimType(), clipEvent);
        Handler.Broadcast(attackHited);
    }

    Roraz Weakest()
    {
        var weakest = this;
        foreach (var ally in Allies) if (ally.IsFighting && ally.HealthRatio < weakest.HealthRatio) weakest = ally;
        return weakest;
    }

    /// <summary>After a strike it backs out of the enemy that it stands in.</summary>
    void KeepDistance()
    {
        if (crowding == null) return;
        if (DistanceTo(crowding) >= BodyRadius || Advance(-BackingSpeed * Clock.Delta)) crowding = null;
    }

    /// <param name="damage">Of a normal attack: the harder it hit, the farther the unit slides.</param>
    public void KnockBack(eKnockType type, int? damage = null)
    {
        ((RorazState_KnockBack)Fsm.GetState(eFSM_Roraz_State.KnockBack)!).Expect(type, damage);
        Fsm.ChangeState(eFSM_Roraz_State.KnockBack);
    }

    /// <param name="power">The speed with which a push by a normal attack begins.</param>
    public void Push(eKnockType type, float power = 8)
    {
        ((RorazState_Normal_Push)Fsm.GetState(eFSM_Roraz_State.Normal_Push)!).Expect(type, power);
        Fsm.ChangeState(eFSM_Roraz_State.Normal_Push);
    }
}
