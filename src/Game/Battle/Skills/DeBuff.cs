using System.Collections.Frozen;

namespace Game;

/// <summary>A reference to one of a unit's stats.</summary>
public delegate ref float Stat(Roraz unit);

/// <summary>
/// A buff, a status effect or any other change to a unit. This class handles its life cycle: it is given, accepted or
/// rejected, applied once and undone once. A buff with a timer counts in OnUpdate and calls <see cref="OnExit"/>
/// itself.
/// </summary>
public abstract class DeBuff : BaseSkill
{
    static readonly FrozenDictionary<string, Roraz.eDebuff> kinds =
        Enum.GetValues<Roraz.eDebuff>().ToFrozenDictionary(static kind => kind.ToString());

    List<(Stat Stat, float Amount)>? statChanges;

    protected DeBuff() => Kind = kinds.TryGetValue(ClassName, out var kind) ? kind : null;

    /// <summary>Which status effect it is, or null for other buffs.</summary>
    public Roraz.eDebuff? Kind { get; }
    public Roraz? sender { get; private set; }
    /// <summary>The strength. Each class uses it in its own way.</summary>
    public float fSkillAttackVal { get; private set; }
    /// <summary>The value as a fraction, for classes that take it in 1/10000.</summary>
    protected float Rate => fSkillAttackVal * 0.01f * 0.01f;
    /// <summary>In seconds; infinite for permanent buffs.</summary>
    public float fDurationTime { get; set; }
    public bool IsPermanent => float.IsPositiveInfinity(fDurationTime);
    /// <summary>True while the buff is applied.</summary>
    public bool IsApplied { get; private set; }

    public virtual OverlapType overlapType => OverlapType.none;
    public virtual ControlType controleType => ControlType.able;
    /// <summary>True if a hit by the unit triggers or ends it.</summary>
    public virtual bool WaitsForHit => false;
    /// <summary>True if it continues after a revival, because it changes nothing that a revival resets.</summary>
    public virtual bool OutlastsRevival => false;

    /// <summary>Gives a unit the buff with that class name.</summary>
    /// <param name="time">In 1/100 s, or infinite.</param>
    /// <returns>The buff, even if it has ended or was rejected. Null if the name is empty or unknown.</returns>
    public static DeBuff? Give(string? name, Roraz to, Roraz? sender, float value, float time)
    {
        if (to == null || Skills.Add<DeBuff>(name, to.Node) is not { } buff) return null;
        buff.SetDesc(sender, value, time);
        return buff;
    }

    /// <summary>Passes the buff to the unit on whose node it is.</summary>
    internal void SetDesc(Roraz? giver, float value, float time)
    {
        owner = Get<Roraz>()!;
        sender = giver;
        fSkillAttackVal = value;
        owner.Add_Debuff(this, time);
    }

    public bool IsFriendlySender() => sender is not null && sender.PlayerType == owner.PlayerType;

    /// <summary>Returns false if the buff has no effect. It is then removed without having changed the unit.</summary>
    internal virtual bool TakesHold() => true;
    /// <summary>Applies the buff. One that acts only once calls <see cref="OnExit"/> at the end.</summary>
    protected virtual void Apply() { }
    /// <summary>Reverts what was changed in other ways than by <see cref="ChangeStat"/>.</summary>
    protected virtual void Undo() { }

    /// <summary>Adds to a stat of the unit until the buff ends.</summary>
    protected void ChangeStat(Stat stat, float amount)
    {
        stat(owner) += amount;
        (statChanges ??= new(2)).Add((stat, amount));
    }

    public sealed override void OnEnter()
    {
        IsApplied = true;
        RaiseEvent(BattleEventKind.BuffOn);
        Apply();
    }

    /// <summary>Ends the buff. Does nothing if it has already ended.</summary>
    public sealed override void OnExit()
    {
        Destroy();
        if (!IsApplied) return;
        IsApplied = false;
        owner.RemoveBuff(this);
        if (statChanges is not null) foreach (var (stat, amount) in statChanges) stat(owner) -= amount;
        Undo();
        RaiseEvent(BattleEventKind.BuffOff);
    }

    void RaiseEvent(BattleEventKind kind) => BattleEvents.Raise(new(kind, owner, sender, Name: ClassName));
}
