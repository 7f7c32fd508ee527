using QZO.TBL;

namespace Game;

public static partial class CommonUtil
{
    /// <summary>Creates a monster from the server's data; null if its key is unknown.</summary>
    public static CRorazData? GetRorazInfo(RorazVO vo)
    {
        var roraz = new CRorazData(vo.roraz_key, vo.sid);
        if (roraz.m_nKey == 0) return null;
        roraz.Update(vo);
        return roraz;
    }

    /// <summary>
    /// Describes an active skill at a level. The text shows strength and duration only if they grow.
    /// </summary>
    public static string GetRorazSkillDesc(int skillKey, int level) =>
        table_roraz_skill.Data.GetItem(skillKey) is not { } skill ? "" : GetRorazSkillDesc(skill,
            skill._skill_value + skill._skill_up_dam * (level - 1),
            skill._buff_value_1 + skill._skill_up_time_1 * (level - 1));

    /// <summary>Describes an active skill with the strength and duration of one use, including all bonuses.</summary>
    /// <param name="strength">In 1/10000.</param>
    /// <param name="time">In 1/100 s.</param>
    /// <param name="digits">Decimal places of the strength.</param>
    public static string GetRorazSkillDesc(table_roraz_skill.Data.Values skill, float strength, float time, int digits = 2) =>
        Describe(skill._desc_key,
            skill._skill_up_dam == 0 ? null : MathF.Round(strength / DisplayDivisor(skill._buff_type_1), digits),
            skill._skill_up_time_1 == 0 ? null : MathF.Round(time / 100, 2));

    /// <summary>
    /// Returns the divisor that turns a strength into the displayed number. That is health points, the value of a
    /// modifier, or the percentage of a normal hit.
    /// </summary>
    static int DisplayDivisor(string buff) =>
        buff is nameof(roraz_hp) or nameof(roraz_hp_1second) or nameof(roraz_hp_3second) ? 10_000
        : Skills.Is<Modifier>(buff) ? 1_000_000
        : 100;

    /// <summary>Describes what a monster does as a helper in another player's team.</summary>
    /// <param name="value">Seconds or points. Values below 20 are seconds, shown to a tenth.</param>
    public static string GetHelperSkillDesc(int skillKey, float value) =>
        table_roraz_skill.Data.GetItem(skillKey) is { } skill
            ? Format(skill._desc_key, value < 20 ? $"{value:0.#}" : $"{value:N0}")
            : "";

    /// <summary>
    /// Added to the key of a leader skill's text, this gives the key of the text about its effect in another player's
    /// team. That text is missing if there is no such effect.
    /// </summary>
    public const int HelperBonusTextOffset = 1_000_000;

    /// <summary>
    /// Describes a leader skill at a level, with the values that grow, or with its duration if none do.
    /// </summary>
    /// <param name="fromHelper">True to describe only its effect in another player's team.</param>
    public static string GetRorazBuffDesc(int buffKey, int level, bool fromHelper = false)
    {
        if (table_roraz_leader_buff.Data.GetItem(buffKey) is not { } buff) return "";
        float? first = ValueAtLevel(buff._option_value_1, buff._lb_up_dam_1, buff._value_type_1);
        float? second = ValueAtLevel(buff._option_value_2, buff._lb_up_dam_2, buff._value_type_2);
        if (first is null && second is null && buff._lb_up_time_1 != 0)
            first = ToDisplayUnit(PassiveOption.Of(buff)[0].TimeAt(level), 100);
        return Describe(buff._desc_key + (fromHelper ? HelperBonusTextOffset : 0), first, second);

        float? ValueAtLevel(int value, int growth, int unit) =>
            growth == 0 ? null : Math.Abs(ToDisplayUnit(value + (double)growth * value * (level - 1) / 10000, unit));
    }

    /// <summary>Fills in the numbers that grow with the level. The text has no placeholders for the others.</summary>
    static string Describe(int textKey, float? first, float? second) =>
        Format(textKey, first ?? second ?? 0f, first is null ? 0f : second ?? 0f);

    /// <summary>Divides before the cast to float. Otherwise rounding errors would show up as extra digits.</summary>
    static float ToDisplayUnit(double value, int divisor) => (float)(value / divisor);
}
