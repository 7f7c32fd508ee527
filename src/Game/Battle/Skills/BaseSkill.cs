using Engine;

namespace Game;

/// <summary>
/// The base class of a unit's <see cref="ActiveSkill"/>, <see cref="PassiveSkill"/>s and <see cref="DeBuff"/>s. The
/// battle logic calls the methods below, and a class overrides those that it needs.
/// </summary>
public abstract class BaseSkill : Component
{
    /// <summary>
    /// The targets of a passive. "enemy" is the other unit in the event that triggers it, or the unit itself for
    /// skill_used_psv and health_half_psv; from "fire" on, the values are all enemies of an attribute or a class.
    /// </summary>
    public enum eRestricted_target
    {
        none, owner, myteam, enemyTeam = 50, enemy,
        fire, water, wood, light, dark,
        defense, offense, range, support, max,
    }

    /// <summary>
    /// With duplicate, several buffs of a class can run at the same time. Otherwise, a new one ends the older one.
    /// </summary>
    public enum OverlapType { none, prioritize, overwrite, duplicate }
    /// <summary>A buff that disables keeps its unit from attacking.</summary>
    public enum ControlType { able, disable }
    public enum eSkillType { none, active, passive, option, leader_passive }

    /// <summary>The unit that has the skill. Null for battle items.</summary>
    public Roraz owner { get; internal set; } = null!;
    /// <summary>The battle item that has created it, or null.</summary>
    public BaseSkill? actuator { get; internal set; }
    public string ClassName => GetType().Name;

    protected static BattleManager Battle => BattleManager.Instance;

    public virtual void OnEnter() { }
    public virtual void OnExit() { }

    // Each hit that lands calls these, in this order. Damage over time does not call attack_succeed.

    /// <summary>Called on the attacker's passives from scrolls; for skills after <see cref="be_attacked"/>.</summary>
    public virtual void normal_attack_start(Roraz defender) { }
    public virtual void skill_attack_start(Roraz defender) { }
    /// <summary>Called on the defender's passives, before the damage is calculated.</summary>
    public virtual void be_attacked(Roraz attacker) { }
    /// <summary>Called on the attacker's passives. The defender is null for the hit of a skill.</summary>
    public virtual void critical_succeed(Roraz? defender) { }
    /// <summary>Called on the defender's passives after every hit, whatever its health is.</summary>
    public virtual void health_half(float currHealth, float maxHealth) { }
    /// <summary>Called on the attacker's active skill, passives and buffs.</summary>
    public virtual void attack_succeed(Roraz defender) { }
    /// <summary>Called on the attacker's buffs.</summary>
    public virtual void normal_attack_end(Roraz attacker) { }
    public virtual void skill_attack_end(Roraz attacker) { }

    /// <summary>Called on a unit's passives when its active skill starts.</summary>
    public virtual void skill_used() { }
    /// <summary>Called on a unit's buffs when it is about to fall. Returns true if that saves it.</summary>
    public virtual bool revive_activate() => false;
    /// <summary>Called on the thrower's active skill before a shot hits. Results above 0 replace the damage.</summary>
    public virtual float projectile_post_calc_damage(Roraz defender) => 0;
    public virtual void projectile_attack_succeed(Roraz defender) { }
}
