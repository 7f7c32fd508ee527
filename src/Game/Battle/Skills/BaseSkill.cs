using Engine;

namespace Game;

/// <summary>
/// Whatever a unit carries into battle: its <see cref="ActiveSkill"/>, each <see cref="PassiveSkill"/> and each <see cref="DeBuff"/>.
/// The rules know them only by the hooks below; a class answers those that it cares about.
/// </summary>
public abstract class BaseSkill : Component
{
    /// <summary>Whom a passive acts on. "enemy" is the other unit of its moment; from "fire" on, all enemies of that kind.</summary>
    public enum eRestricted_target
    {
        none, owner, myteam, enemyTeam = 50, enemy, fire, water, wood, light, dark, defense, offense, range, support, max,
    }

    /// <summary>A newer buff ends the older one of its class, unless they are duplicates.</summary>
    public enum OverlapType { none, prioritize, overwrite, duplicate }
    /// <summary>A buff that disables keeps its unit from attacking.</summary>
    public enum ControlType { able, disable }
    public enum eSkillType { none, active, passive, option, leader_passive }

    /// <summary>The unit that carries it. Battle items have none.</summary>
    public Roraz owner { get; internal set; } = null!;
    /// <summary>The battle item that it comes from.</summary>
    public BaseSkill? actuator { get; internal set; }
    public string ClassName => GetType().Name;

    protected static BattleManager Battle => BattleManager.Instance;

    public virtual void OnEnter() { }
    public virtual void OnExit() { }

    // A hit that lands calls these, in this order. Ticks of damage over time are no success.

    /// <summary>On the attacker's passives from scrolls. In a skill's hit it comes after <see cref="be_attacked"/>.</summary>
    public virtual void normal_attack_start(Roraz defender) { }
    public virtual void skill_attack_start(Roraz defender) { }
    /// <summary>On the defender's passives, before the damage is worked out.</summary>
    public virtual void be_attacked(Roraz attacker) { }
    /// <summary>On the attacker's passives. A skill's hit names no defender.</summary>
    public virtual void critical_succeed(Roraz? defender) { }
    /// <summary>On the defender's passives, after every hit.</summary>
    public virtual void health_half(float currHealth, float maxHealth) { }
    /// <summary>On the attacker's active skill, passives and buffs.</summary>
    public virtual void attack_succeed(Roraz defender) { }
    /// <summary>On the attacker's buffs.</summary>
    public virtual void normal_attack_end(Roraz attacker) { }
    public virtual void skill_attack_end(Roraz attacker) { }

    /// <summary>On the passives of a unit whose active skill begins.</summary>
    public virtual void skill_used() { }
    /// <summary>On the buffs of a unit that is about to fall; true saves it.</summary>
    public virtual bool revive_activate() => false;
    /// <summary>On the thrower's active skill, before a shot hits. More than 0 is the shot's new damage.</summary>
    public virtual float projectile_post_calc_damage(Roraz defender) => 0;
    public virtual void projectile_attack_succeed(Roraz defender) { }
}
