/*
 * Fills a deck page from a deck's data and serves its two buttons. Show writes the texts, cost and
 * slots, then remembers the deck and a copy of its member sids. When Show gets that same deck
 * object again, HighlightNewMembers compares the new sids with the copy. The buttons act on the
 * remembered deck and do nothing while there is none.
 */
using Engine;

namespace Game;

/// <summary>
/// Base for editing one of the player's decks: its slots, bonuses and cost, and buttons to empty it and to set the
/// skill order.
/// </summary>
public abstract class DeckView : Component
{
    [Text] const int AskEmpty = 104, NoLeaderEffect = 116000, PondDecksNeedLeaders = 465;

    [Linked] protected Choice tabs = null!;
    [Linked] protected Label leaderEffect = null!;
    [Linked] Layout slots = null!;
    [Linked] Label setEffect = null!;
    [Linked] Amount cost = null!;
    [Linked] Node setLine = null!, hasOrder = null!;
    /// <summary>
    /// Indexed by slot, so there must be a mark for each slot of the deck.
    /// </summary>
    [Linked] Node[] setMarks = [];

    // the members when the deck was last shown, to highlight new ones
    List<long> displayedSids = [];

    protected CRorazDeckData? Deck { get; private set; }
    protected bool ShowsSet => setLine.Active;

    protected static DataManager Data => DataManager.Instance;
    protected static UIManager Screens => UIManager.Instance;

    public Node? GetSlot(int index) => slots.Node.Children.ElementAtOrDefault(index);

    protected void Show(CRorazDeckData deck, EntryLimit limit = default)
    {
        var sets = DeckTexts.FindSets(deck.Slots, deck.eDeckType);
        setLine.SetActive(sets.Count > 0);
        // In a PondMoon deck slot 0 is no leader, so it only selects which of two fixed texts is
        // shown.
        bool hasLeader = deck.eDeckType != ERorazDeckType.PondMoon;
        setEffect.Text = DeckTexts.DescribeSets(sets, hasLeader ? deck.Slots[0] : null);
        leaderEffect.Text = hasLeader ? DeckTexts.DescribeLeaderEffect(deck.Slots[0])
            : TableManager.GetString(deck.Slots[0] is null ? PondDecksNeedLeaders : NoLeaderEffect);
        // Comes after setLine is switched, because ShowSlots reads ShowsSet from it.
        ShowSlots(deck, limit);
        int maxCost = deck.CostLimit;
        cost.Node.SetActive(deck.HasCostLimit);
        cost.Show("icon-deck", NumberFormat.OutOf(deck.Cost, maxCost, deck.Cost > maxCost, onNavy: true));
        hasOrder.SetActive(deck.listSkillOrder.Exists(static turn => turn != 0));

        // Must precede the two assignments below; after them the decks would always match and no
        // sid would differ.
        if (deck == Deck) HighlightNewMembers(deck);
        Deck = deck;
        // Copied, as a shared list would later be compared with itself.
        displayedSids = [.. deck.listRorazSid];
    }

    protected override void OnDisabled() => Deck = null; // changes while it is closed are not highlighted

    void ShowSlots(CRorazDeckData deck, EntryLimit limit) =>
        slots.Fill(deck.Slots.Index(), (RorazSlot tile, (int Index, CRorazData? Roraz) slot) =>
        {
            new DeckSlot(deck, slot.Index, limit).Show(tile);
            setMarks[slot.Index].SetActive(slot.Roraz is not null && ShowsSet);
        });

    void HighlightNewMembers(CRorazDeckData deck)
    {
        // Compares slot by slot: from 5, 0, 7 to 5, 9, 0 only slot 1 lights up, as slot 2 was
        // emptied. Two members that swap places both light up.
        foreach (var (i, sid) in deck.listRorazSid.Index())
            if (sid != 0 && sid != displayedSids[i]) EffectManager.Instance.HighlightSlot(GetSlot(i)!);
    }

    protected void OnClickClearDeck()
    {
        // The local keeps the deck of the click, even if Deck changes before the player confirms.
        if (Deck is { } deck && !deck.IsEmpty())
            Screens.Confirm(AskEmpty, () => NetManager.Instance.RequestInvenDeckClear(deck.nSID), ButtonWords.Empty);
    }

    protected void OnClickSkillOrder()
    {
        if (Deck is not null) Screens.GetUI<UIPopupSkillOrder>()!.SetDeckInfo(Deck);
    }
}
