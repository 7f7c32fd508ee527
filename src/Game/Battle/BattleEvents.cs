namespace Game;

public enum BattleEventKind
{
    /// <summary>Amount is the number of the round; at its end, name is "win" or "lose".</summary>
    RoundBegins, RoundEnds,
    /// <summary>The unit leads the bosses that walk in.</summary>
    BossComes,
    /// <summary>The side that the unit leads has the set bonus of that key; both sides are about to gain so much attack.</summary>
    SetBonus, PondBonus,
    /// <summary>The unit's skill is paid for and about to begin; its timing circle has closed, with that grade and combo.</summary>
    SkillCalled, SkillAimed,
    /// <summary>The unit is about to appear at its <see cref="Roraz.Destination"/>, or to vanish where it stands.</summary>
    Arrives, Leaves,
    /// <summary>The unit's normal attack reaches its moment, whether anyone is in reach or not.</summary>
    Strikes,
    /// <summary>The source took so much health from the unit, missed it, or gave it so much.</summary>
    Blow, Dodge, Heal,
    /// <summary>The unit shook off the named effect, or a knock-back.</summary>
    Resisted,
    BuffOn, BuffOff,
    /// <summary>Name is the skill's class, amount its key. Items have no unit.</summary>
    SkillBegins, SkillEnds,
    /// <summary>The source's skill reaches the unit; what it does follows.</summary>
    SkillHits,
    /// <summary>One wave of a skill that acts several times.</summary>
    SkillPulse,
    /// <summary>The unit is about to fall. A buff may still save it.</summary>
    Cries,
    /// <summary>The unit falls, and a moment later is gone from the field.</summary>
    Fall, Gone,
    Revive,
}

[Flags]
public enum BlowFlags
{
    None = 0, Critical = 1, Skill = 2,
    /// <summary>Damage that neither attack nor defence changes.</summary>
    Pure = 4,
    /// <summary>A tick of damage over time.</summary>
    Dot = 8,
    /// <summary>A share of the unit's health.</summary>
    Relative = 16,
}

/// <summary>Something that has happened to a unit. Its text is the same whenever the same battle is fought.</summary>
public readonly record struct BattleEvent(
    BattleEventKind Kind, Roraz? Unit = null, Roraz? Source = null, int Amount = 0, BlowFlags Flags = BlowFlags.None, string Name = "")
{
    public EAttribute Element => Source?.Attribute ?? EAttribute.None;

    public override string ToString() => string.Join(' ', new[]
    {
        Kind.ToString(), Name, Unit?.Name, Source is null ? "" : "by " + Source.Name,
        Amount == 0 ? "" : Amount.ToString(), Flags == BlowFlags.None ? "" : Flags.ToString(),
    }.Where(static word => !string.IsNullOrEmpty(word)));
}

/// <summary>All that the rules tell the picture, the HUD and the tests. Listeners only look: they change nothing in the battle.</summary>
public static class BattleEvents
{
    public static event Action<BattleEvent>? Heard;
    public static bool IsTelling { get; private set; }

    public static void Tell(in BattleEvent happening)
    {
        IsTelling = true;
        try { Heard?.Invoke(happening); }
        finally { IsTelling = false; }
    }
}
