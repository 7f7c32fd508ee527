using QZO.TBL;
using static Game.PlayActiveSkill;

namespace Game;

/// <summary>How a skill is shown on a card, where creatures have no health and buffs have no effect.</summary>
/// <param name="m_typeTarget">The creatures on which buffs are shown.</param>
/// <param name="FirstEffect">Replaces the first effect of the table; null to use that.</param>
public sealed record SummonSkill(SkillType m_SkillType, TargetType m_typeTarget, BuffType m_typeBuff1,
    BuffType m_typeBuff2, string? FirstEffect = null)
{
    public bool Shoots => m_SkillType is SkillType.Shooting or SkillType.ShootingAttribute or SkillType.Healing;
    public bool TakesTheWholeClip =>
        m_SkillType is SkillType.Dash or SkillType.DashReturn or SkillType.Charge or SkillType.AllBuff;
    /// <summary>Distance in world units from which the creature uses the skill on an enemy.</summary>
    public float Range => Shoots ? 7 : 5;

    public static SummonSkill Of(table_roraz_skill.Data.Values row)
    {
        var target = (TargetType)row._target;
        if (target == TargetType.PartyAll && row._target_count <= 1) target = TargetType.Me;
        var basic = new SummonSkill(SkillType.Normal, target, IsBufftype(row._buff_type_1),
            IsBufftype(row._buff_type_2));
        bool hasHelpfulBuff = basic.m_typeBuff1 < BuffType.DEBUFF || basic.m_typeBuff2 < BuffType.DEBUFF;
        return row._skill_type switch
        {
            "skill_object_normal" or "skill_object_enemyobject_erasure" =>
                basic with { m_SkillType = SkillType.Shooting },
            "skill_object_add_attribute_dmg" => basic with { m_SkillType = SkillType.ShootingAttribute },
            "skill_melee_dash" => basic with { m_SkillType = SkillType.Dash },
            "skill_melee_dash_return" => basic with { m_SkillType = SkillType.DashReturn },
            "skill_melee_charge" => basic with { m_SkillType = SkillType.Charge },
            "skill_atk_repeat" => basic with { m_SkillType = SkillType.RepeatAtk },
            "skill_atk_to_allybuff_notme" => basic with
            {
                m_SkillType = SkillType.AllBuff,
                m_typeTarget = hasHelpfulBuff ? TargetType.PartyAll : target,
            },
            "skill_object_gethp" or "skill_object_proportionaldmg_gethp" => row._hc_value_2 switch
            {
                0 => Heal(TargetType.Me, BuffType.BUFF_HEAL_ONLY_ME),
                >= 1 and <= 3 => Heal(TargetType.PartyMember, BuffType.BUFF_HEAL_ONLY_PARTY),
                >= 4 and <= 7 => Heal(TargetType.PartyAll, BuffType.BUFF_HEAL_ALL),
                _ => Heal(target, BuffType.NONE),
            },
            "skill_melee_normal" when hasHelpfulBuff && BelongsToSupporter(row._key) =>
                Heal(TargetType.Me, BuffType.BUFF_HEAL_ONLY_ME) with { FirstEffect = "ef_hr_whawk_skill_water_1_2" },
            _ => basic,
        };
    }

    static SummonSkill Heal(TargetType target, BuffType buff) => new(SkillType.Healing, target, buff, BuffType.NONE);

    /// <summary>True if the sixth digit of a skill's key, the class of its creature, is 4.</summary>
    static bool BelongsToSupporter(int skillKey) =>
        $"{skillKey}" is { Length: > 5 } digits && int.Parse(digits[5..]) is >= 40 and <= 48;

    static BuffType IsBufftype(string name) => name switch
    {
        "buff_immune" => BuffType.BUFF,
        "roraz_hp" or "roraz_hp_r" or "roraz_hp_3second" or "roraz_hp_3second_r" => BuffType.BUFF_HEAL_ALL,
        "buff_cyclone" or "buff_shrink" or "buff_hold" or "buff_charmed" or "buff_petrificant" or "buff_poison"
            or "buff_freeze" or "buff_bleed"
            or "buff_silence" or "buff_slow" or "buff_weaken" or "buff_stun" => BuffType.DEBUFF,
        _ => BuffType.NONE,
    };
}
