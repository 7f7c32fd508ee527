using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Shows a territory deck: its type, its monsters and their cost.</summary>
public class BrakkaDeckInfo : Component
{
    [Text] const int NoLimit = 81258;

    [Linked] Label m_txtTypeName = null!;
    [Linked] Amount m_Cost = null!;
    [Linked] Layout m_Grid = null!;
    [Linked] Node m_goSkillOrder = null!, m_goHasOrder = null!;

    CRorazDeckData? m_cDeck;

    /// <summary>Shows one of the player's decks, whose monsters and skill order can be changed.</summary>
    public void Init(CRorazDeckData deck)
    {
        ShowHeader(deck, DeckTexts.Title(deck), deck.Cost, deck.Kind?._deck_cost ?? 0);
        m_Grid.Fill(deck.listRorazSid.Select((_, slot) => new DeckSlot(deck, slot)),
            static (RorazSlot tile, DeckSlot slot) => slot.Show(tile));
    }

    public void InitBuyDeck(table_deckshop.Data.Values kind) =>
        InitReadOnly(TableManager.GetString(kind._name_key), [], 0, kind._deck_cost);

    /// <summary>Shows a deck that cannot be changed.</summary>
    public void InitReadOnly(string name, IReadOnlyList<CRorazData?> slots, int cost, int limit)
    {
        ShowHeader(null, name, cost, limit);
        BrakkaUserDeckInfo.ShowSlots(m_Grid, slots);
    }

    void ShowHeader(CRorazDeckData? deck, string name, int cost, int limit)
    {
        m_cDeck = deck;
        m_txtTypeName.Text = name;
        // no warning above the limit: guards may outgrow it and still fight
        m_Cost.Show("icon-deck",
            NumberFormat.OutOf($"{cost}", limit > 0 ? $"{limit}" : TableManager.GetString(NoLimit)));
        m_goSkillOrder.SetActive(deck is not null);
        m_goHasOrder.SetActive(deck is not null && deck.listSkillOrder.Exists(static turn => turn != 0));
    }

    /// <summary>The node of a slot, for lessons to point at.</summary>
    public Node? GetSlot(int index) => m_Grid.Node.Children.ElementAtOrDefault(index);

    void OnClickSkillOrder() => UIManager.Instance.GetUI<UIPopupSkillOrder>()!.SetDeckInfo(m_cDeck!);
}
