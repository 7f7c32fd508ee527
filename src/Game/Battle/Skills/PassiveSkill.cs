using QZO.TBL;
using Moment = Game.PassiveSkill.eStartTypeName;

namespace Game;

/// <summary>
/// One line of a leader skill, a card or a scroll: when, on whom, which buff, how much, and its growth a level in
/// 1/10000.
/// </summary>
public readonly record struct PassiveOption(int StartType, int Target, string Effect, int Value, int ValueGrowth = 0, int TimeGrowth = 0)
{
    /// <summary>In 1/100 s, for buffs with a clock. A <see cref="Modifier"/> has none and holds on.</summary>
    public const float UsualTime = 200;

    public static PassiveOption[] Of(table_roraz_leader_buff.Data.Values row) =>
    [
        new(row._start_type_1, row._target_1, row._option_type_1, row._option_value_1, row._lb_up_dam_1, row._lb_up_time_1),
        new(row._start_type_2, row._target_2, row._option_type_2, row._option_value_2, row._lb_up_dam_2, row._lb_up_time_2),
    ];

    /// <summary>
    /// Whether a team has anything of it from a helper, who stands outside the field: nobody strikes it there, and all it
    /// does is to use its skill.
    /// </summary>
    public bool ServesFromHelper =>
        (Moment)StartType is not (Moment.critical_succeed_psv or Moment.health_half_psv
            or Moment.be_attacked_psv or Moment.be_attacked_chance_psv)
        && (Target != (int)BaseSkill.eRestricted_target.owner
            || Effect is nameof(roraz_start_cooldown_r) or nameof(roraz_group_mp));

    public int ValueAt(float level) => (int)((level - 1) * (ValueGrowth * 0.0001f) * Value + Value);
    public float TimeAt(float level) => (level - 1) * (TimeGrowth * 0.0001f) * UsualTime + UsualTime;
}

/// <summary>Waits for its moment in its unit's battle, then gives a buff.</summary>
public abstract class PassiveSkill : BaseSkill
{
    /// <summary>The moments, named as their classes.</summary>
    public enum eStartTypeName
    {
        none = 0, regular_psv = 1, combat_5s_psv = 15, combat_10s_psv = 20, attack_succeed_psv = 30, attack_succeed_chance_psv = 35,
        critical_succeed_psv = 40, skill_used_psv = 50, health_half_psv = 65, be_attacked_psv = 70, be_attacked_chance_psv = 74,
        normal_attack_start_psv = 130, skill_attack_start_psv = 131,
    }

    readonly List<Roraz> skillTargetList = [];
    bool firing;

    /// <summary>Its option, with the value grown by the leader's level.</summary>
    public PassiveOption psvTableInfo { get; private set; }
    public eSkillType skillType { get; private set; }
    public eRestricted_target restricted_target => (eRestricted_target)psvTableInfo.Target;
    /// <summary>In 1/100 s, grown by the leader's level.</summary>
    public float fDurationTime { get; private set; } = PassiveOption.UsualTime;
    /// <summary>The time that its buff is given for.</summary>
    protected virtual float BuffTime => fDurationTime;
    /// <summary>Its side executes it again in every wave.</summary>
    public virtual bool bLoopWave => false;

    /// <summary>Adds the passive that the option's start type names; none for start type 0.</summary>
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

    /// <summary>Starts one that waits for no moment of the fight.</summary>
    public virtual void OnExecute() { }

    /// <summary>Gives its buff to its targets. What that sets off does not fire it again: a heal that hurts would never end.</summary>
    /// <param name="other">Who "the enemy" is at this moment.</param>
    protected void Fire(Roraz? other = null)
    {
        if (firing) return;
        firing = true;
        SelectTarget(skillTargetList, other);
        foreach (var unit in skillTargetList)
            if (DeBuff.Give(psvTableInfo.Effect, unit, owner, psvTableInfo.Value, BuffTime) is { } buff) Gave(buff);
        skillTargetList.Clear();
        firing = false;
    }

    protected virtual void Gave(DeBuff buff) { }

    protected virtual void SelectTarget(List<Roraz> targets, Roraz? other)
    {
        if (restricted_target == eRestricted_target.owner) targets.Add(owner);
        else if (restricted_target == eRestricted_target.myteam) targets.AddRange(owner.Allies);
        else if (restricted_target == eRestricted_target.enemy && other != null) targets.Add(other);
        else foreach (var enemy in owner.Enemies) if (AimsAt(enemy)) targets.Add(enemy);
    }

    bool AimsAt(Roraz enemy) => restricted_target switch
    {
        eRestricted_target.enemyTeam => true,
        >= eRestricted_target.fire and <= eRestricted_target.dark => (int)enemy.Attribute == restricted_target - eRestricted_target.enemy,
        >= eRestricted_target.defense and <= eRestricted_target.support => (int)enemy.Class == restricted_target - eRestricted_target.dark,
        _ => false,
    };
}
