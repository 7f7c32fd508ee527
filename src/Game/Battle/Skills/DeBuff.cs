using System.Collections.Frozen;

namespace Game;

/// <summary>One number of a unit.</summary>
public delegate ref float Stat(Roraz unit);

/// <summary>
/// A buff, a status effect or any other change to a unit. This class owns its life: it is given, let in or turned away, takes
/// hold once and lets go once. A buff with a clock counts in OnUpdate and calls <see cref="OnExit"/> itself.
/// </summary>
public abstract class DeBuff : BaseSkill
{
    static readonly FrozenDictionary<string, Roraz.eDebuff> kinds =
        Enum.GetValues<Roraz.eDebuff>().ToFrozenDictionary(static kind => kind.ToString());

    List<(Stat Stat, float Amount)>? shifts;

    protected DeBuff() => Kind = kinds.TryGetValue(ClassName, out var kind) ? kind : null;

    /// <summary>Which status effect it is, if it is one.</summary>
    public Roraz.eDebuff? Kind { get; }
    /// <summary>The unit that gave it.</summary>
    public Roraz? sender { get; private set; }
    /// <summary>How strong it is; each class reads this in its own way.</summary>
    public float fSkillAttackVal { get; private set; }
    /// <summary>Its value as a share, where that is given in 1/10000.</summary>
    protected float Rate => fSkillAttackVal * 0.01f * 0.01f;
    /// <summary>Seconds, or infinite.</summary>
    public float fDurationTime { get; set; }
    public bool IsPermanent => float.IsPositiveInfinity(fDurationTime);
    /// <summary>It has taken hold and not yet ended.</summary>
    public bool InForce { get; private set; }

    public virtual OverlapType overlapType => OverlapType.none;
    public virtual ControlType controleType => ControlType.able;
    /// <summary>A hit of its unit sets it off or ends it.</summary>
    public virtual bool WaitsForHit => false;
    /// <summary>It changes nothing that a revival sets anew, and so stays.</summary>
    public virtual bool OutlastsRevival => false;

    /// <summary>Gives a unit the buff of that class.</summary>
    /// <param name="time">In 1/100 s, or infinite.</param>
    /// <returns>The buff, even if it has ended already or was turned away; none when the name is none or unknown.</returns>
    public static DeBuff? Give(string? name, Roraz to, Roraz? sender, float value, float time)
    {
        if (to == null || Skills.Add<DeBuff>(name, to.Node) is not { } buff) return null;
        buff.SetDesc(sender, value, time);
        return buff;
    }

    /// <summary>Hands it to the unit on whose node it stands.</summary>
    internal void SetDesc(Roraz? giver, float value, float time)
    {
        owner = Get<Roraz>()!;
        sender = giver;
        fSkillAttackVal = value;
        owner.Add_Debuff(this, time);
    }

    public bool IsFriendlySender() => sender is not null && sender.PlayerType == owner.PlayerType;

    /// <summary>The last word on whether it takes hold. One that does not is removed and changes nothing.</summary>
    internal virtual bool TakesHold() => true;
    /// <summary>Changes the unit. What acts only once calls <see cref="OnExit"/> at its end.</summary>
    protected virtual void Apply() { }
    /// <summary>Takes back what it has changed other than by <see cref="Shift"/>.</summary>
    protected virtual void Undo() { }

    /// <summary>Adds to a number of its unit until it ends.</summary>
    protected void Shift(Stat stat, float amount)
    {
        stat(owner) += amount;
        (shifts ??= new(2)).Add((stat, amount));
    }

    public sealed override void OnEnter()
    {
        InForce = true;
        Tell(BattleEventKind.BuffOn);
        Apply();
    }

    /// <summary>Ends it; once it has ended, this does nothing.</summary>
    public sealed override void OnExit()
    {
        Destroy();
        if (!InForce) return;
        InForce = false;
        owner.Drop(this);
        if (shifts is not null) foreach (var (stat, amount) in shifts) stat(owner) -= amount;
        Undo();
        Tell(BattleEventKind.BuffOff);
    }

    void Tell(BattleEventKind kind) => BattleEvents.Tell(new(kind, owner, sender, Name: ClassName));
}
