/*
 * Lets the player rank a deck's slots by tapping them, working on a local copy until they confirm.
 * The deck stores a turn number for each slot, while m_listOrder holds the slots themselves,
 * sorted by turn, so opening the popup converts one form into the other and confirming converts it
 * back. The repeat choice has no field of its own: it lives in the active state of m_goRepeatOn.
 */
using Engine;

namespace Game;

/// <summary>Sets the order in which a deck's members use their skills automatically. Each tap appends one.</summary>
public class UIPopupSkillOrder : UIBase
{
    const int SlotCount = 4;

    [Linked] Layout m_GridDeck = null!;
    [Linked] Sprite[] m_listMark = [];
    [Linked] Node m_goRepeatOn = null!;

    CRorazDeckData m_cDeck = new();
    /// <summary>The slots that have a turn, in the order of their turns.</summary>
    List<int> m_listOrder = [];

    /// <summary>Opens the popup with the deck's current order.</summary>
    public void SetDeckInfo(CRorazDeckData deck)
    {
        m_cDeck = deck;
        // Turns count from 1 and 0 means none: the turns 2, 0, 1, 0 become the slots 2, 0.
        m_listOrder =
        [
            .. from entry in deck.listSkillOrder.Index()
               let turn = entry.Item
               where turn != 0
               orderby turn
               select entry.Index,
        ];
        m_goRepeatOn.SetActive(deck.bOrderRepeat);
        Show(true);
    }

    protected override void Refresh()
    {
        m_GridDeck.Fill(m_cDeck.Slots.Index(), (RorazSlot tile, (int Index, CRorazData? Roraz) slot) =>
        {
            if (slot.Index >= m_cDeck.UsableSlots) tile.SetClosed();
            else if (slot.Roraz is null) tile.SetEmpty();
            else tile.SetData(slot.Roraz, () => OnCallbackSkillOrder(slot.Index));
        });
        // the image SkillOrder_0 shows a 1
        foreach (var (slot, mark) in m_listMark.Index())
            mark.Image = m_listOrder.IndexOf(slot) is >= 0 and var index ? $"SkillOrder_{index}" : "";
    }

    void OnCallbackSkillOrder(int slot)
    {
        // A slot that already has a turn keeps it; only a reset takes turns away.
        if (!m_listOrder.Contains(slot)) m_listOrder.Add(slot);
        Refresh();
    }

    void OnClickReset()
    {
        m_listOrder.Clear();
        Refresh();
    }

    void OnClickHelp() => m_UIManager.ShowWebPage("guide.html");

    void OnClickRepeat() => m_goRepeatOn.SetActive(!m_goRepeatOn.Active);

    void OnClickDecision()
    {
        // IndexOf gives -1 for an unranked slot, so adding 1 yields 0, no turn: the order 2, 0 is
        // sent as 2, 0, 1, 0.
        int[] turns = [.. Enumerable.Range(0, SlotCount).Select(slot => m_listOrder.IndexOf(slot) + 1)];
        if (m_cDeck.bTerritory) m_NetManager.RequestKingDeckSkillOrder(m_cDeck.nIndex, turns, m_goRepeatOn.Active);
        else m_NetManager.RequestSkillOrder(m_cDeck.nSID, turns, m_goRepeatOn.Active);
        Show(false);
    }
}
