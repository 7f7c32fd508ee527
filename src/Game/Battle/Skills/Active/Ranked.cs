using Engine;

namespace Game;

/// <summary>Gives its buff at once to the units of one side that rank first: the nearest, the weakest, the strongest.</summary>
public class skill_melee_normal : ActiveSkill
{
    protected sealed override void Begin()
    {
        var row = skillTableInfo;
        var aim = (eSkillTarget)row._target;
        var side = aim == eSkillTarget.enemy
            ? owner.Enemies
            : owner.Allies.Where(ally => aim != eSkillTarget.exceptme_myteam || ally != owner);
        foreach (var target in SkillTargets.Rank(side, (eSearchAnchor)row._hc_value_1, (eApplyAnchor)row._hc_value_2,
            row._target_count, owner.Position))
        {
            TellHit(target);
            Reach(target);
        }
        OnExit();
    }

    protected virtual void Reach(Roraz target) => AddDebuffToObject(target);
}

/// <summary>
/// The one skill of a friend's helper. Its power comes from the helper's stats, weighed by its class, and from nothing
/// else.
/// </summary>
public abstract class FriendSkill(ERorazClass weights) : skill_melee_normal
{
    /// <summary>In 1/100 s.</summary>
    const float BuffTime = 500;

    /// <summary>What its description tells: points, or seconds.</summary>
    public virtual float Value => fAttackDamage;

    protected sealed override (float SP, float CoolTime) Price => (skillTableInfo._cost, skillTableInfo._cooltime * 0.01f + 1);
    protected override (float Damage, float Time) Strength() => (Scale * Power, BuffTime);

    protected float Scale => SystemValues.HelperFactors[(int)weights - 1] * 0.01f;

    protected float Power => Weigh(owner.AttackPower, SystemValues.HelperAttackWeights)
        + Weigh(owner.fMaxHealth, SystemValues.HelperHealthWeights) / 10
        + Weigh(owner.fBaseDefense + owner.fAddedDefense, SystemValues.HelperDefenceWeights)
        + Weigh(owner.AttackSpeed, SystemValues.HelperSpeedWeights);

    float Weigh(float stat, SystemValue[] percents) => stat + stat * (percents[(int)weights - 1] * 0.01f);
}

/// <summary>Its power is the time of its buff.</summary>
public sealed class skill_friend_defense() : FriendSkill(ERorazClass.Defender)
{
    public override float Value => fSkillTime / 100;

    protected override (float Damage, float Time) Strength() => (0, Scale > 0 ? Power / Scale * 100 : 0);

    protected override void Reach(Roraz target)
    {
        if (Scale > 0) base.Reach(target); else Journal.Once($"{ClassName} has no scale");
    }
}

/// <summary>Its power is pure damage, and its buff follows.</summary>
public sealed class skill_friend_offense() : FriendSkill(ERorazClass.Attacker)
{
    protected override void Reach(Roraz target)
    {
        target.SetDamage(owner, fAttackDamage, IsPureDamage: true);
        DeBuff.Give(skillTableInfo._buff_type_1, target, owner, 0, fSkillTime);
    }
}

/// <summary>Its power is pure damage.</summary>
public sealed class skill_friend_range() : FriendSkill(ERorazClass.LongRange)
{
    protected override void Reach(Roraz target) => target.SetDamage(owner, fAttackDamage, IsPureDamage: true);
}

/// <summary>Its power is the strength of its buff.</summary>
public sealed class skill_friend_support() : FriendSkill(ERorazClass.Supporter);
