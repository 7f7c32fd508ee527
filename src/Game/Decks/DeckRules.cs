using QZO.TBL;

namespace Game;

/// <summary>The rules for the monsters in each kind of territory deck.</summary>
public static class DeckRules
{
    // values of _class_ctrl, _attribute_ctrl and _grade_ctrl; for grades, 1 is a minimum
    const int Only = 0, AllBut = 1;
    const int AtLeast = 1, Below = 2;
    const int LastDeckWithoutBonus = 1000;

    public static bool Admits(this table_deckshop.Data.Values kind, CBaseRoraz roraz) =>
        Matches(kind._class_ctrl, kind._class_type, (int)roraz.m_eClass)
        && Matches(kind._attribute_ctrl, kind._attribute_type, (int)roraz.m_eAttribute)
        && kind._grade_ctrl switch
        {
            AtLeast => kind._grade != 0 && roraz.m_nGrade >= kind._grade,
            Below => roraz.m_nGrade < kind._grade,
            _ => Matches(kind._grade_ctrl, kind._grade, roraz.m_nGrade),
        };

    /// <summary>True if the deck gives its members a bonus. Those that no longer meet its rules get it too.</summary>
    public static bool HasBonus(this table_deckshop.Data.Values kind) => kind._key > LastDeckWithoutBonus;

    /// <summary>Returns the monsters in another player's deck by slot; null for an empty one.</summary>
    public static List<CRorazData?> Slots(this AccountKingDeckVO deck) =>
        [.. new[] { deck.voRoraz1, deck.voRoraz2, deck.voRoraz3, deck.voRoraz4 }.Select(CommonUtil.GetRorazInfo)];

    /// <summary>Checks a single rule. "Only 0" admits all monsters; an invalid rule admits none.</summary>
    static bool Matches(int rule, int required, int value) => rule switch
    {
        Only => required == 0 || required == value,
        AllBut => required != 0 && required != value,
        _ => false,
    };
}
