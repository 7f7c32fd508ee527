using QZO.TBL;
using Trigger = Game.PassiveSkill.eStartTypeName;

namespace Game;

/// <summary>
/// An effect of a leader skill, card or scroll: trigger, target, buff, value, and growth per level in 1/10000.
/// </summary>
public readonly record struct PassiveOption(
    int StartType, int Target, string Effect, int Value, int ValueGrowth = 0, int TimeGrowth = 0)
{
    /// <summary>The default duration in 1/100 s. A <see cref="Modifier"/> has no timer and ignores it.</summary>
    public const float DefaultTime = 200;

    public static PassiveOption[] Of(table_roraz_leader_buff.Data.Values row) =>
    [
        new(row._start_type_1, row._target_1, row._option_type_1, row._option_value_1,
            row._lb_up_dam_1, row._lb_up_time_1),
        new(row._start_type_2, row._target_2, row._option_type_2, row._option_value_2,
            row._lb_up_dam_2, row._lb_up_time_2),
    ];

    /// <summary>
    /// True if the effect is of any use when a helper has it, as a helper is never attacked and only uses its skill.
    /// </summary>
    public bool WorksFromHelper =>
        (Trigger)StartType is not (Trigger.critical_succeed_psv or Trigger.health_half_psv
            or Trigger.be_attacked_psv or Trigger.be_attacked_chance_psv)
        && (Target != (int)BaseSkill.eRestricted_target.owner
            || Effect is nameof(roraz_start_cooldown_r) or nameof(roraz_group_mp));

    public int ValueAt(float level) => (int)((level - 1) * (ValueGrowth * 0.0001f) * Value + Value);
    public float TimeAt(float level) => (level - 1) * (TimeGrowth * 0.0001f) * DefaultTime + DefaultTime;
}

/// <summary>Gives a buff when its trigger occurs in the battle.</summary>
public abstract class PassiveSkill : BaseSkill
{
    /// <summary>The triggers, with the names of their classes.</summary>
    public enum eStartTypeName
    {
        none = 0, regular_psv = 1, combat_5s_psv = 15, combat_10s_psv = 20,
        attack_succeed_psv = 30, attack_succeed_chance_psv = 35, critical_succeed_psv = 40, skill_used_psv = 50,
        health_half_psv = 65, be_attacked_psv = 70, be_attacked_chance_psv = 74,
        normal_attack_start_psv = 130, skill_attack_start_psv = 131,
    }

    readonly List<Roraz> skillTargetList = [];
    bool isFiring;

    /// <summary>The effect, with its value at the leader skill's level.</summary>
    public PassiveOption psvTableInfo { get; private set; }
    public eSkillType skillType { get; private set; }
    public eRestricted_target restricted_target => (eRestricted_target)psvTableInfo.Target;
    /// <summary>The duration in 1/100 s, at the leader skill's level.</summary>
    public float fDurationTime { get; private set; } = PassiveOption.DefaultTime;
    /// <summary>The duration of the buff, in 1/100 s.</summary>
    protected virtual float BuffTime => fDurationTime;
    /// <summary>True if the side starts it again in every wave.</summary>
    public virtual bool bLoopWave => false;

    /// <summary>Creates the passive for the option's start type. Null if that is 0.</summary>
    public static PassiveSkill? Create(Roraz owner, PassiveOption option, eSkillType type, BaseSkill? actuator = null)
    {
        if (option.StartType == 0) return null;
        var passive = Skills.Add<PassiveSkill>(((eStartTypeName)option.StartType).ToString(), owner.Node);
        passive?.SetOwner(owner, option, type, actuator);
        return passive;
    }

    public void SetOwner(Roraz owner, PassiveOption option, eSkillType type, BaseSkill? actuator = null)
    {
        this.owner = owner;
        this.actuator = actuator;
        skillType = type;
        float level = type == eSkillType.leader_passive ? owner.LeaderBuffLevel : 1;
        psvTableInfo = option with { Value = option.ValueAt(level) };
        fDurationTime = option.TimeAt(level);
    }

    /// <summary>Starts a passive that needs no trigger.</summary>
    public virtual void OnExecute() { }

    /// <summary>
    /// Gives the buff to the targets. Does not react to its own effects: a heal that causes damage would never end.
    /// </summary>
    /// <param name="other">The unit that "enemy" refers to.</param>
    protected void Fire(Roraz? other = null)
    {
        if (isFiring) return;
        isFiring = true;
        SelectTarget(skillTargetList, other);
        foreach (var unit in skillTargetList)
            if (DeBuff.Give(psvTableInfo.Effect, unit, owner, psvTableInfo.Value, BuffTime) is { } buff)
                OnBuffGiven(buff);
        skillTargetList.Clear();
        isFiring = false;
    }

    protected virtual void OnBuffGiven(DeBuff buff) { }

    protected virtual void SelectTarget(List<Roraz> targets, Roraz? other)
    {
        if (restricted_target == eRestricted_target.owner) targets.Add(owner);
        else if (restricted_target == eRestricted_target.myteam) targets.AddRange(owner.Allies);
        else if (restricted_target == eRestricted_target.enemy && other != null) targets.Add(other);
        else foreach (var enemy in owner.Enemies) if (IsTarget(enemy)) targets.Add(enemy);
    }

    bool IsTarget(Roraz enemy) => restricted_target switch
    {
        eRestricted_target.enemyTeam => true,
        // attributes and classes have the same order here as in their own enums, which start at 1
        >= eRestricted_target.fire and <= eRestricted_target.dark =>
            (int)enemy.Attribute == restricted_target - eRestricted_target.enemy,
        >= eRestricted_target.defense and <= eRestricted_target.support =>
            (int)enemy.Class == restricted_target - eRestricted_target.dark,
        _ => false,
    };
}
