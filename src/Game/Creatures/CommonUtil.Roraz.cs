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

    /// <summary>What an active skill does at a level: its strength, then its time; a strength that does not grow gives way to the time.</summary>
    public static string GetRorazSkillDesc(int nSkillKey, int nLevel)
    {
        if (table_roraz_skill.Data.GetItem(nSkillKey) is not { } skill) return "";
        float? fValue = Grown(skill._skill_value, skill._skill_up_dam), fTime = Grown(skill._buff_value_1, skill._skill_up_time_1);
        return Describe(skill._desc_key, fValue, fTime);

        float? Grown(int nValue, int nGrowth) => nGrowth == 0 ? null : Shown(nValue + nGrowth * (nLevel - 1), 100);
    }

    /// <summary>What a leader gives at a level.</summary>
    public static string GetRorazBuffDesc(int nBuffKey, int nLevel)
    {
        if (table_roraz_leader_buff.Data.GetItem(nBuffKey) is not { } buff) return "";
        float? fFirst = Grown(buff._option_value_1, buff._lb_up_dam_1, buff._value_type_1), fSecond = Grown(buff._option_value_2, buff._lb_up_dam_2, buff._value_type_2);
        return Describe(buff._desc_key, fFirst, fSecond);

        float? Grown(int nValue, int nGrowth, int nUnit) =>
            nGrowth == 0 ? null : Math.Abs(Shown(nValue + (double)nGrowth * nValue * (nLevel - 1) / 10000, nUnit));
    }

    /// <summary>Only numbers that grow have a place in the text; they fill it from the first place on.</summary>
    static string Describe(int nTextKey, float? fFirst, float? fSecond) => Format(nTextKey, fFirst ?? fSecond ?? 0f, fFirst is null ? 0f : fSecond ?? 0f);

    /// <summary>Divided before it is narrowed, a number shows no digits that are only rounding.</summary>
    static float Shown(double value, int nUnit) => (float)(value / nUnit);
}
