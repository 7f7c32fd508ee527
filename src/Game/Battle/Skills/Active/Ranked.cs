using Engine;

namespace Game;

/// <summary>Immediately gives its buff to the first units in a ranking, such as the nearest or weakest.</summary>
public class skill_melee_normal : ActiveSkill
{
    protected sealed override void Begin()
    {
        var row = skillTableInfo;
        var targetSide = (eSkillTarget)row._target;
        var anchor = (eSearchAnchor)row._hc_value_1;
        var side = targetSide == eSkillTarget.enemy
            ? owner.Enemies
            : owner.Allies.Where(ally => targetSide != eSkillTarget.exceptme_myteam || ally != owner);
        // the unit itself is the nearest, even if others were knocked to the same place
        if (anchor == eSearchAnchor.distance) side = side.OrderBy(unit => unit != owner);
        foreach (var target in SkillTargets.Rank(
            side, anchor, (eApplyAnchor)row._hc_value_2, row._target_count, owner.Position))
        {
            RaiseHit(target);
            ApplyTo(target);
        }
        OnExit();
    }

    protected virtual void ApplyTo(Roraz target) => AddDebuffToObject(target);
}

/// <summary>The skill of a helper. Its power depends only on the helper's stats, weighted by class.</summary>
public abstract class FriendSkill(ERorazClass helperClass) : skill_melee_normal
{
    /// <summary>In 1/100 s.</summary>
    const float BuffTime = 500;

    /// <summary>The number in the skill's description: points, or seconds.</summary>
    public virtual float Value => fAttackDamage;

    protected sealed override (float SP, float CoolTime) CostAndCooldown =>
        (skillTableInfo._cost, skillTableInfo._cooltime * 0.01f + 1);
    protected override (float Damage, float Time) Strength() => (Scale * Power, BuffTime);

    protected float Scale => SystemValues.HelperFactors[(int)helperClass - 1] * 0.01f;

    protected float Power => Weigh(owner.AttackPower, SystemValues.HelperAttackWeights)
        + Weigh(owner.fMaxHealth, SystemValues.HelperHealthWeights) / 10
        + Weigh(owner.fBaseDefense + owner.fAddedDefense, SystemValues.HelperDefenceWeights)
        + Weigh(owner.AttackSpeed, SystemValues.HelperSpeedWeights);

    float Weigh(float stat, SystemValue[] percents) => stat + stat * (percents[(int)helperClass - 1] * 0.01f);
}

/// <summary>Gives a buff whose duration depends on the power.</summary>
public sealed class skill_friend_defense() : FriendSkill(ERorazClass.Defender)
{
    public override float Value => fSkillTime / 100;

    protected override (float Damage, float Time) Strength() => (0, Scale > 0 ? Power / Scale * 100 : 0);

    protected override void ApplyTo(Roraz target)
    {
        if (Scale > 0) base.ApplyTo(target); else Logger.WarnOnce($"{ClassName} has no factor for its power");
    }
}

/// <summary>Deals the power as pure damage, then gives its buff.</summary>
public sealed class skill_friend_offense() : FriendSkill(ERorazClass.Attacker)
{
    protected override void ApplyTo(Roraz target)
    {
        target.SetDamage(owner, fAttackDamage, IsPureDamage: true);
        DeBuff.Give(skillTableInfo._buff_type_1, target, owner, 0, fSkillTime);
    }
}

/// <summary>Deals the power as pure damage.</summary>
public sealed class skill_friend_range() : FriendSkill(ERorazClass.LongRange)
{
    protected override void ApplyTo(Roraz target) => target.SetDamage(owner, fAttackDamage, IsPureDamage: true);
}

/// <summary>Gives a buff whose strength is the power.</summary>
public sealed class skill_friend_support() : FriendSkill(ERorazClass.Supporter);
