using QZO.TBL;

namespace Game;

/// <summary>Who may join a kind of territory deck.</summary>
public static class DeckTerms
{
    const int Only = 0, AllBut = 1, AtLeast = 1, Below = 2;
    const int LastPlainDeck = 1000;

    public static bool Admits(this table_deckshop.Data.Values kind, CBaseRoraz roraz) =>
        Keeps(kind._class_ctrl, kind._class_type, (int)roraz.m_eClass)
        && Keeps(kind._attribute_ctrl, kind._attribute_type, (int)roraz.m_eAttribute)
        && kind._grade_ctrl switch
        {
            AtLeast => kind._grade != 0 && roraz.m_nGrade >= kind._grade,
            Below => roraz.m_nGrade < kind._grade,
            _ => Keeps(kind._grade_ctrl, kind._grade, roraz.m_nGrade),
        };

    /// <summary>It helps whoever stands in the deck, also who has outgrown its terms.</summary>
    public static bool HasBonus(this table_deckshop.Data.Values kind) => kind._key > LastPlainDeck;

    /// <summary>Who stands in each slot of another's deck.</summary>
    public static List<CRorazData?> Slots(this AccountKingDeckVO deck) =>
        [.. new[] { deck.voRoraz1, deck.voRoraz2, deck.voRoraz3, deck.voRoraz4 }.Select(CommonUtil.GetRorazInfo)];

    /// <summary>"Only 0" admits everybody; terms that make no sense admit nobody.</summary>
    static bool Keeps(int terms, int named, int value) => terms switch
    {
        Only => named == 0 || named == value,
        AllBut => named != 0 && named != value,
        _ => false,
    };
}
