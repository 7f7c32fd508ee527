/*
 * Turns each source of guards into a list of monsters, which the private Show passes to ShowSlots
 * under the deck's title; BrakkaDeckInfo draws its read-only decks through ShowSlots too.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Shows the four guards of an area, which cannot be changed here.</summary>
public class BrakkaUserDeckInfo : Component
{
    [Text] const int MeadowDeck = 81062;
    const int SlotCount = 4;

    [Linked] Label m_txtTypeName = null!;
    [Linked] Layout m_Grid = null!;

    public void Init(AccountKingDeckVO vo) => Show(vo.Slots(), vo.kingdeck_key);
    public void Init(IEnumerable<RorazVO> members) => Show([.. members.Select(CommonUtil.GetRorazInfo)]);
    public void Init(CRorazDeckData deck) => Show(deck.Slots, deck.nKey);
    public void Init_Toutorial(bool isDiri) => Show(isDiri ? LessonTeams.Diri() : LessonTeams.Mine());

    void Show(IReadOnlyList<CRorazData?> slots, int kind = 0)
    {
        // Without a matching row for the kind, the title falls back to MeadowDeck.
        m_txtTypeName.Text = TableManager.GetString(table_deckshop.Data.GetItem(kind)?._name_key ?? MeadowDeck);
        ShowSlots(m_Grid, slots);
    }

    public static void ShowSlots(Layout grid, IReadOnlyList<CRorazData?> slots) =>
        grid.Fill(Enumerable.Range(0, SlotCount), (RorazSlot tile, int slot) =>
        {
            // Positions past the end of the list give null, so a list of two monsters leaves slots
            // 2 and 3 empty.
            if (slots.ElementAtOrDefault(slot) is { } roraz) tile.SetData(roraz); else tile.SetEmpty();
            tile.SetLeader(slot == 0);
        });
}
