using QZO.TBL;

namespace Game;

/// <summary>Only the monsters that match may enter, or only the others.</summary>
public enum EEnterLimitType { None, Possible, Impossible }

/// <summary>Who may enter a clan's fortress: a rule each for attribute, class and grade. The default admits everybody.</summary>
public readonly record struct EntryLimit(EntryLimit.Rule Attribute, EntryLimit.Rule Class, EntryLimit.Rule Grade)
{
    public readonly record struct Rule(int Value, EEnterLimitType Terms)
    {
        public bool Admits(int value) => Value == 0 || Terms != (value == Value ? EEnterLimitType.Impossible : EEnterLimitType.Possible);
    }

    /// <summary>The table has one digit for each value, and one for its terms.</summary>
    public static EntryLimit Of(table_mahatribe.Data.Values clan)
    {
        return new(At(0), At(1), At(2));

        Rule At(int place) => new(Digit(clan._Ipjang_type, place), (EEnterLimitType)Digit(clan._Ipjang_type_value, place));
        static int Digit(string digits, int place) => place < digits.Length ? digits[place] - '0' : 0;
    }

    /// <summary>The same in words, as the clan tells it.</summary>
    public static string TermsOf(table_mahatribe.Data.Values clan) => string.Join('\n',
        ((int[])[clan._desc_key_3, clan._desc_key_4, clan._desc_key_5])
            .Where(static key => key != 0)
            .Select(TableManager.GetString));

    public static EntryLimit Of(CStageData stage) =>
        stage.eDataType == EStageDataType.MahaClan && table_mahatribe.Data.GetItem(stage.nKey) is { } clan ? Of(clan) : default;

    public bool Admits(CBaseRoraz roraz) =>
        Attribute.Admits((int)roraz.m_eAttribute) && Class.Admits((int)roraz.m_eClass) && Grade.Admits(roraz.m_nGrade);
}
