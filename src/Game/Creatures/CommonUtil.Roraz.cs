using QZO.TBL;

namespace Game;

public static partial class CommonUtil
{
    /// <summary>A monster as the server tells it, or null when its key is unknown.</summary>
    public static CRorazData? GetRorazInfo(RorazVO vo)
    {
        var roraz = new CRorazData(vo.roraz_key, vo.sid);
        if (roraz.m_nKey == 0) return null;
        roraz.Update(vo);
        return roraz;
    }

    /// <summary>
    /// What an active skill does at a level: its strength, then its time; a strength that does not grow gives way to
    /// the time.
    /// </summary>
    public static string GetRorazSkillDesc(int skillKey, int level) =>
        table_roraz_skill.Data.GetItem(skillKey) is not { } skill ? "" : GetRorazSkillDesc(skill,
            skill._skill_value + skill._skill_up_dam * (level - 1),
            skill._buff_value_1 + skill._skill_up_time_1 * (level - 1));

    /// <summary>The same for one use, whatever has made it stronger.</summary>
    /// <param name="strength">In 1/10000.</param>
    /// <param name="time">In 1/100 s.</param>
    /// <param name="digits">So many of the strength's are told behind the point.</param>
    public static string GetRorazSkillDesc(table_roraz_skill.Data.Values skill, float strength, float time, int digits = 2) =>
        Describe(skill._desc_key,
            skill._skill_up_dam == 0 ? null : MathF.Round(strength / UnitOf(skill._buff_type_1), digits),
            skill._skill_up_time_1 == 0 ? null : MathF.Round(time / 100, 2));

    /// <summary>
    /// What a strength is divided by when it is told: it is a share of a normal hit, points of health or the value of a
    /// modifier.
    /// </summary>
    static int UnitOf(string buff) =>
        buff is nameof(roraz_hp) or nameof(roraz_hp_1second) or nameof(roraz_hp_3second) ? 10_000
        : Skills.Is<Modifier>(buff) ? 1_000_000
        : 100;

    /// <summary>What a monster does for a friend's team.</summary>
    /// <param name="value">Seconds or points; so few are seconds, which are told to a tenth.</param>
    public static string GetHelperSkillDesc(int skillKey, float value) =>
        table_roraz_skill.Data.GetItem(skillKey) is { } skill
            ? Format(skill._desc_key, value < 20 ? $"{value:0.#}" : $"{value:N0}")
            : "";

    /// <summary>
    /// So far behind a leader's text stands the one that tells what a friend's team has of it. It is missing where that is
    /// nothing.
    /// </summary>
    public const int HelperBonusText = 1_000_000;

    /// <summary>What a leader gives at a level: its amounts, or the time where no amount grows.</summary>
    /// <param name="fromHelper">Only what it gives to a friend's team.</param>
    public static string GetRorazBuffDesc(int buffKey, int level, bool fromHelper = false)
    {
        if (table_roraz_leader_buff.Data.GetItem(buffKey) is not { } buff) return "";
        float? first = Grown(buff._option_value_1, buff._lb_up_dam_1, buff._value_type_1);
        float? second = Grown(buff._option_value_2, buff._lb_up_dam_2, buff._value_type_2);
        if (first is null && second is null && buff._lb_up_time_1 != 0)
            first = Shown(PassiveOption.Of(buff)[0].TimeAt(level), 100);
        return Describe(buff._desc_key + (fromHelper ? HelperBonusText : 0), first, second);

        float? Grown(int value, int growth, int unit) =>
            growth == 0 ? null : Math.Abs(Shown(value + (double)growth * value * (level - 1) / 10000, unit));
    }

    /// <summary>Only numbers that grow have a place in the text; they fill it from the first place on.</summary>
    static string Describe(int textKey, float? first, float? second) =>
        Format(textKey, first ?? second ?? 0f, first is null ? 0f : second ?? 0f);

    /// <summary>Divided before it is narrowed, a number shows no digits that are only rounding.</summary>
    static float Shown(double value, int unit) => (float)(value / unit);
}
