namespace Game;

// What changes the price of a skill. Shares are of the numbers in the skill's row.

/// <summary>Gives its side SP at once, as many as its value.</summary>
public sealed class roraz_group_mp : DeBuff
{
    protected override void Apply()
    {
        owner.Side.SP.Add(fSkillAttackVal);
        OnExit();
    }
}

/// <summary>A longer cool time, or a shorter one if it is negative.</summary>
public sealed class roraz_cooldown_r : DeBuff
{
    /// <summary>In 1/100 s. A boss may hold another skill by the time it ends.</summary>
    float added;

    protected override void Apply()
    {
        if (owner.activeSkill is not { } skill) return;
        Lengthen(added = fSkillAttackVal * 0.01f * skill.skillTableInfo._cooltime * 0.01f);
        skill.fCurrCoolTime = Math.Min(skill.fCurrCoolTime, skill.fMaxCoolTime);
    }

    protected override void Undo() => Lengthen(-added);

    void Lengthen(float time)
    {
        owner.fAddedMaxCoolTime += time;
        if (owner.activeSkill is { } skill) skill.fMaxCoolTime += time * 0.01f;
    }
}

/// <summary>Changes the cool time that is left, once. A tenth always remains.</summary>
public sealed class roraz_start_cooldown_r : DeBuff
{
    protected override void Apply()
    {
        if (owner.activeSkill is { } skill)
        {
            float full = skill.skillTableInfo._cooltime * 0.01f;
            skill.fCurrCoolTime = Math.Max(Math.Min(skill.fCurrCoolTime, skill.fMaxCoolTime) + full * Rate, full * 0.1f);
        }
        OnExit();
    }
}

/// <summary>
/// A cheaper skill. It costs at least 1, or what it costs already if cards have made that less, and the whole saving is
/// put back on top.
/// </summary>
public sealed class roraz_mana_cost_r : DeBuff
{
    ActiveSkill? cheapened;

    protected override void Apply()
    {
        cheapened = owner.activeSkill;
        Raise(-Rate);
    }

    protected override void Undo() => Raise(Rate);

    void Raise(float share)
    {
        if (cheapened == null) return;
        float least = Math.Min(1, cheapened.fCostSP);
        cheapened.fCostSP = Math.Max(least, cheapened.fCostSP + share * cheapened.skillTableInfo._cost);
    }
}
