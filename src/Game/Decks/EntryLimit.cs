using QZO.TBL;

namespace Game;

/// <summary>Possible if only the monsters that match a rule may enter; Impossible if only the others may.</summary>
public enum EEnterLimitType { None, Possible, Impossible }

/// <summary>
/// Which monsters may enter a clan's fortress, by attribute, class and grade. The default admits all.
/// </summary>
public readonly record struct EntryLimit(EntryLimit.Rule Attribute, EntryLimit.Rule Class, EntryLimit.Rule Grade)
{
    /// <summary>A rule for one property of a monster. Value 0 admits all.</summary>
    public readonly record struct Rule(int Value, EEnterLimitType Type)
    {
        public bool Admits(int value) => Value == 0 || Type switch
        {
            EEnterLimitType.Possible => value == Value,
            EEnterLimitType.Impossible => value != Value,
            _ => true,
        };
    }

    /// <summary>
    /// Reads a clan's rules. The table has one text with a digit for each value, and one with a digit for each type.
    /// </summary>
    public static EntryLimit Of(table_mahatribe.Data.Values clan)
    {
        return new(RuleAt(0), RuleAt(1), RuleAt(2));

        Rule RuleAt(int index) =>
            new(Digit(clan._Ipjang_type, index), (EEnterLimitType)Digit(clan._Ipjang_type_value, index));
        static int Digit(string digits, int index) => index < digits.Length ? digits[index] - '0' : 0;
    }

    /// <summary>Returns the clan's own texts about its rules.</summary>
    public static string DescribeRules(table_mahatribe.Data.Values clan) => string.Join('\n',
        ((int[])[clan._desc_key_3, clan._desc_key_4, clan._desc_key_5])
            .Where(static key => key != 0)
            .Select(TableManager.GetString));

    public static EntryLimit Of(CStageData stage) =>
        stage.eDataType == EStageDataType.MahaClan && table_mahatribe.Data.GetItem(stage.nKey) is { } clan ? Of(clan) : default;

    public bool Admits(CBaseRoraz roraz) =>
        Attribute.Admits((int)roraz.m_eAttribute) && Class.Admits((int)roraz.m_eClass) && Grade.Admits(roraz.m_nGrade);
}
