namespace Game;

// Buffs that change the cost or cooldown of a skill. Rates refer to the values in the skill's row.

/// <summary>Immediately adds its value to the SP of the unit's side.</summary>
public sealed class roraz_group_mp : DeBuff
{
    protected override void Apply()
    {
        owner.Side.SP.Add(fSkillAttackVal);
        OnExit();
    }
}

/// <summary>Lengthens the cooldown, or shortens it if the value is negative.</summary>
public sealed class roraz_cooldown_r : DeBuff
{
    /// <summary>In 1/100 s. Stored because a boss may have another skill by the time the buff ends.</summary>
    float added;

    protected override void Apply()
    {
        if (owner.activeSkill is not { } skill) return;
        float percent = fSkillAttackVal * 0.01f;
        added = percent * skill.skillTableInfo._cooltime * 0.01f;
        Lengthen(added);
        skill.fCurrCoolTime = Math.Min(skill.fCurrCoolTime, skill.fMaxCoolTime);
    }

    protected override void Undo() => Lengthen(-added);

    void Lengthen(float time)
    {
        owner.fAddedMaxCoolTime += time;
        if (owner.activeSkill is { } skill) skill.fMaxCoolTime += time * 0.01f;
    }
}

/// <summary>Changes the remaining cooldown once. At least a tenth of the full cooldown remains.</summary>
public sealed class roraz_start_cooldown_r : DeBuff
{
    protected override void Apply()
    {
        if (owner.activeSkill is { } skill)
        {
            float fullCooldown = skill.skillTableInfo._cooltime * 0.01f;
            float remaining = Math.Min(skill.fCurrCoolTime, skill.fMaxCoolTime);
            skill.fCurrCoolTime = Math.Max(remaining + fullCooldown * Rate, fullCooldown * 0.1f);
        }
        OnExit();
    }
}

/// <summary>
/// Lowers the cost of a skill, but not below 1, or below its current cost if cards have made that less. Its end adds
/// back the full amount, even if the limit has cut it.
/// </summary>
public sealed class roraz_mana_cost_r : DeBuff
{
    ActiveSkill? changedSkill;

    protected override void Apply()
    {
        changedSkill = owner.activeSkill;
        ChangeCost(-Rate);
    }

    protected override void Undo() => ChangeCost(Rate);

    void ChangeCost(float fraction)
    {
        if (changedSkill == null) return;
        float minCost = Math.Min(1, changedSkill.fCostSP);
        changedSkill.fCostSP = Math.Max(minCost, changedSkill.fCostSP + fraction * changedSkill.skillTableInfo._cost);
    }
}
