using System.Collections.Frozen;

namespace Game;

/// <summary>
/// A buff, a status effect or any other change to a unit. This class owns its life: it is given, let in or turned away, takes
/// hold once and lets go once. A buff with a clock counts in OnUpdate and calls <see cref="OnExit"/> itself.
/// </summary>
public abstract class DeBuff : BaseSkill
{
    static readonly FrozenDictionary<string, Roraz.eDebuff> kinds = Enum.GetValues<Roraz.eDebuff>().ToFrozenDictionary(static kind => kind.ToString());

    protected DeBuff() => Kind = kinds.TryGetValue(ClassName, out var kind) ? kind : null;

    /// <summary>Which status effect it is, if it is one.</summary>
    public Roraz.eDebuff? Kind { get; }
    /// <summary>The unit that gave it.</summary>
    public Roraz? sender { get; private set; }
    /// <summary>How strong it is; each class reads this in its own way.</summary>
    public float fSkillAttackVal { get; private set; }
    /// <summary>Seconds, or infinite.</summary>
    public float fDurationTime { get; set; }
    public bool IsPermanent => float.IsPositiveInfinity(fDurationTime);
    /// <summary>It has taken hold and not yet let go.</summary>
    public bool InForce { get; private set; }

    public virtual OverlapType overlapType => OverlapType.none;
    public virtual ControlType controleType => ControlType.able;
    /// <summary>It changes nothing that a revival sets anew, and so stays.</summary>
    public virtual bool OutlastsRevival => false;

    /// <summary>Gives a unit the buff of that class.</summary>
    /// <param name="time">In 1/100 s, or infinite.</param>
    /// <returns>The buff, even if it has ended already or was turned away; none when the name is none or unknown.</returns>
    public static DeBuff? Give(string? name, Roraz to, Roraz? sender, float value, float time, BaseSkill? actuator = null)
    {
        if (to == null || Skills.Add<DeBuff>(name, to.Node) is not { } buff) return null;
        buff.actuator = actuator;
        buff.SetDesc(sender, value, time);
        return buff;
    }

    /// <summary>Hands it to the unit on whose node it stands.</summary>
    internal void SetDesc(Roraz? giver, float value, float time)
    {
        (owner, sender, fSkillAttackVal) = (Get<Roraz>()!, giver, value);
        owner.Add_Debuff(this, time);
    }

    public bool IsFriendlySender() => sender is not null && sender.PlayerType == owner.PlayerType;

    /// <summary>The last word on whether it takes hold. One that does not is removed without <see cref="Undo"/>.</summary>
    protected virtual bool TakesHold() => true;
    /// <summary>Changes the unit. What acts only once calls <see cref="OnExit"/> at its end.</summary>
    protected virtual void Apply() { }
    /// <summary>Takes the change back.</summary>
    protected virtual void Undo() { }

    public sealed override void OnEnter()
    {
        if (!TakesHold())
        {
            OnExit();
            return;
        }
        InForce = true;
        owner.Carry(this);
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
        Undo();
        SetSkillEff("", false);
        Tell(BattleEventKind.BuffOff);
    }

    /// <summary>Whether a status effect gets past the unit's immunities and its luck. If not, the unit shows that it resisted.</summary>
    protected bool IsApply()
    {
        var kind = Kind!.Value;
        if (owner.State != eFSM_Roraz_State.Tornado && !owner.IsInvincible && !owner.arrImmune[(int)kind] && !owner.IsActivateImmuneRate(kind))
            return true;
        owner.Resist(this);
        return false;
    }

    void Tell(BattleEventKind kind) => BattleEvents.Tell(new(kind, owner, sender, Name: ClassName));
}
