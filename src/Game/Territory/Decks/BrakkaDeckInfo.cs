using Engine;
using QZO.TBL;

namespace Game;

/// <summary>The card of a territory deck: its kind, its members and their cost.</summary>
public class BrakkaDeckInfo : Component
{
    [Text] const int NoLimit = 81258;

    [Linked] Label m_txtTypeName = null!;
    [Linked] Amount m_Cost = null!;
    [Linked] Layout m_Grid = null!;
    [Linked] Node m_goSkillOrder = null!, m_goHasOrder = null!;

    CRorazDeckData? m_cDeck;

    /// <summary>One of the player's decks: its slots and its order of skills can be changed.</summary>
    public void Init(CRorazDeckData cDeck)
    {
        ShowHead(cDeck, DeckWords.Title(cDeck), cDeck.Cost, cDeck.Kind?._deck_cost ?? 0);
        m_Grid.Fill(cDeck.listRorazSid.Select((_, nSlot) => new DeckPlace(cDeck, nSlot)), static (RorazSlot tile, DeckPlace place) => place.Show(tile));
    }

    public void InitBuyDeck(table_deckshop.Data.Values kind) => InitShown(TableManager.GetString(kind._name_key), [], 0, kind._deck_cost);

    /// <summary>Only to look at.</summary>
    public void InitShown(string strName, IReadOnlyList<CRorazData?> slots, int nCost, int nLimit)
    {
        ShowHead(null, strName, nCost, nLimit);
        BrakkaUserDeckInfo.ShowSlots(m_Grid, slots);
    }

    void ShowHead(CRorazDeckData? cDeck, string strName, int nCost, int nLimit)
    {
        (m_cDeck, m_txtTypeName.Text) = (cDeck, strName);
        string strCost = TextTint.Lacking($"{nCost:000}", nLimit > 0 && nCost > nLimit, onNavy: true);
        m_Cost.Show("icon-deck", $"{strCost}/{(nLimit > 0 ? nLimit : TableManager.GetString(NoLimit))}");
        m_goSkillOrder.SetActive(cDeck is not null);
        m_goHasOrder.SetActive(cDeck is not null && cDeck.listSkillOrder.Exists(static nTurn => nTurn != 0));
    }

    /// <summary>For a lesson to point at.</summary>
    public Node? GetSlot(int nIndex) => m_Grid.Node.Children.ElementAtOrDefault(nIndex);

    void OnClickSkillOrder() => UIManager.Instance.GetUI<UIPopupSkillOrder>(EUIPage.UIPopupSkillOrder)!.SetDeckInfo(m_cDeck!);
}
