namespace Game;

public enum BattleEventKind
{
    /// <summary>Amount is <see cref="BattleManager.nCurrWave"/>.</summary>
    RoundBegins,
    /// <summary>Amount is <see cref="BattleManager.nCurrWave"/>, Name is "win" or "lose".</summary>
    RoundEnds,
    /// <summary>Bosses walk in. The unit is their leader.</summary>
    BossComes,
    /// <summary>The unit's side gets a set bonus. Amount is its key.</summary>
    SetBonus,
    /// <summary>Both sides are about to gain attack. Amount is how much, in 1/10000.</summary>
    PondBonus,
    /// <summary>The unit's skill is paid for and about to start.</summary>
    SkillCalled,
    /// <summary>The unit's timing circle has closed. Name is the grade, Amount the combo.</summary>
    SkillAimed,
    /// <summary>The unit is about to appear at its <see cref="Roraz.Destination"/>.</summary>
    Arrives,
    /// <summary>The unit is about to disappear.</summary>
    Leaves,
    /// <summary>The unit's normal attack lands, whether or not an enemy is in range.</summary>
    Strikes,
    /// <summary>The unit loses Amount points of health. The source is the attacker, if there is one.</summary>
    Damage,
    /// <summary>The unit dodges a hit of the source.</summary>
    Dodge,
    /// <summary>The source heals the unit by Amount points.</summary>
    Heal,
    /// <summary>The unit resists the effect in Name, or a knock-back if Name is empty.</summary>
    Resisted,
    /// <summary>The unit gets a buff from the source. Name is the buff's class.</summary>
    BuffOn,
    /// <summary>A buff ends. Name is its class.</summary>
    BuffOff,
    /// <summary>Name is the skill's class, Amount its key. Items have no unit.</summary>
    SkillBegins,
    /// <summary>Name and Amount are those of SkillBegins.</summary>
    SkillEnds,
    /// <summary>
    /// The source's skill hits the unit. The events of its effects follow, but the damage of a shot and the buff of a
    /// passive scroll come before.
    /// </summary>
    SkillHits,
    /// <summary>Raised for each action of a <see cref="skill_atk_repeat"/>.</summary>
    SkillPulse,
    /// <summary>The unit is about to fall. A buff may still save it.</summary>
    Cries,
    Fall,
    /// <summary>The fallen unit disappears from the field.</summary>
    Gone,
    Revive,
}

[Flags]
public enum DamageFlags
{
    None = 0, Critical = 1, Skill = 2,
    /// <summary>Damage that ignores attack and defence.</summary>
    Pure = 4,
    /// <summary>A tick of damage over time, or a heal that turns into damage.</summary>
    Dot = 8,
    /// <summary>A fraction of the unit's health.</summary>
    Relative = 16,
}

/// <summary>Something that has happened in a battle. Its text is the same when the battle is repeated.</summary>
public readonly record struct BattleEvent(
    BattleEventKind Kind, Roraz? Unit = null, Roraz? Source = null, int Amount = 0,
    DamageFlags Flags = DamageFlags.None, string Name = "")
{
    public EAttribute Element => Source?.Attribute ?? EAttribute.None;

    public override string ToString() => string.Join(' ', new[]
    {
        Kind.ToString(), Name, Unit?.Name, Source is null ? "" : "by " + Source.Name,
        Amount == 0 ? "" : Amount.ToString(), Flags == DamageFlags.None ? "" : Flags.ToString(),
    }.Where(static word => !string.IsNullOrEmpty(word)));
}

/// <summary>Events from the battle logic for the view, HUD and tests. Handlers must not change the battle.</summary>
public static class BattleEvents
{
    public static event Action<BattleEvent>? Raised;
    public static bool IsRaising { get; private set; }

    public static void Raise(in BattleEvent e)
    {
        IsRaising = true;
        try { Raised?.Invoke(e); }
        finally { IsRaising = false; }
    }
}
