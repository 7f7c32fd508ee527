using QZO.TBL;

namespace Game;

public enum SummonSkillType { Shooting, ShootingAttribute, Dash, DashReturn, Charge, Healing, RepeatAtk, AllBuff, Normal }
public enum SummonBuffType { BUFF, BUFF_HEAL_ALL, BUFF_HEAL_ONLY_ME, BUFF_HEAL_ONLY_PARTY, DEBUFF, NONE }
public enum SummonTargetType { Enemy = 1, PartyMember, PartyAll, Me }

/// <summary>How a skill is acted out on a card, where nobody has health and no buff does anything.</summary>
/// <param name="Target">Who shows the buffs.</param>
/// <param name="FirstEffect">Takes the place of the one that the tables name.</param>
public sealed record SummonSkill(SummonSkillType Kind, SummonTargetType Target, SummonBuffType Buff1,
    SummonBuffType Buff2, string? FirstEffect = null)
{
    public bool Shoots => Kind is SummonSkillType.Shooting or SummonSkillType.ShootingAttribute or SummonSkillType.Healing;
    public bool TakesTheWholeClip =>
        Kind is SummonSkillType.Dash or SummonSkillType.DashReturn or SummonSkillType.Charge or SummonSkillType.AllBuff;
    public float Range => Shoots ? 7 : 5;

    public static SummonSkill Of(table_roraz_skill.Data.Values row)
    {
        var target = (SummonTargetType)row._target;
        if (target == SummonTargetType.PartyAll && row._target_count <= 1) target = SummonTargetType.Me;
        var plain = new SummonSkill(SummonSkillType.Normal, target, IsBufftype(row._buff_type_1), IsBufftype(row._buff_type_2));
        bool helps = plain.Buff1 < SummonBuffType.DEBUFF || plain.Buff2 < SummonBuffType.DEBUFF;
        return row._skill_type switch
        {
            "skill_object_normal" or "skill_object_enemyobject_erasure" => plain with { Kind = SummonSkillType.Shooting },
            "skill_object_add_attribute_dmg" => plain with { Kind = SummonSkillType.ShootingAttribute },
            "skill_melee_dash" => plain with { Kind = SummonSkillType.Dash },
            "skill_melee_dash_return" => plain with { Kind = SummonSkillType.DashReturn },
            "skill_melee_charge" => plain with { Kind = SummonSkillType.Charge },
            "skill_atk_repeat" => plain with { Kind = SummonSkillType.RepeatAtk },
            "skill_atk_to_allybuff_notme" => plain with
            {
                Kind = SummonSkillType.AllBuff,
                Target = helps ? SummonTargetType.PartyAll : target,
            },
            "skill_object_gethp" or "skill_object_proportionaldmg_gethp" => row._hc_value_2 switch
            {
                0 => Heal(SummonTargetType.Me, SummonBuffType.BUFF_HEAL_ONLY_ME),
                >= 1 and <= 3 => Heal(SummonTargetType.PartyMember, SummonBuffType.BUFF_HEAL_ONLY_PARTY),
                >= 4 and <= 7 => Heal(SummonTargetType.PartyAll, SummonBuffType.BUFF_HEAL_ALL),
                _ => Heal(target, SummonBuffType.NONE),
            },
            "skill_melee_normal" when helps && IsOfASupporter(row._key) =>
                Heal(SummonTargetType.Me, SummonBuffType.BUFF_HEAL_ONLY_ME) with { FirstEffect = "ef_hr_whawk_skill_water_1_2" },
            _ => plain,
        };
    }

    static SummonSkill Heal(SummonTargetType target, SummonBuffType buff) =>
        new(SummonSkillType.Healing, target, buff, SummonBuffType.NONE);

    static bool IsOfASupporter(int skillKey) => $"{skillKey}" is { Length: > 5 } digits && int.Parse(digits[5..]) is >= 40 and <= 48;

    static SummonBuffType IsBufftype(string name) => name switch
    {
        "buff_immune" => SummonBuffType.BUFF,
        "roraz_hp" or "roraz_hp_r" or "roraz_hp_3second" or "roraz_hp_3second_r" => SummonBuffType.BUFF_HEAL_ALL,
        "buff_cyclone" or "buff_shrink" or "buff_hold" or "buff_charmed" or "buff_petrificant" or "buff_poison"
            or "buff_freeze" or "buff_bleed"
            or "buff_silence" or "buff_slow" or "buff_weaken" or "buff_stun" => SummonBuffType.DEBUFF,
        _ => SummonBuffType.NONE,
    };
}
