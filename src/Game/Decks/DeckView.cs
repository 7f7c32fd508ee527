using Engine;

namespace Game;

/// <summary>
/// One of the player's decks, to be changed: its slots, what it gives and what it costs, and the buttons that empty and
/// order it.
/// </summary>
public abstract class DeckView : Component
{
    [Text] const int AskEmpty = 104, NoLeaderEffect = 116000, NeedsLeader = 465;
    const string ChangeEffect = "ef_ui_003_2";

    [Linked] protected Choice tabs = null!;
    [Linked] protected Label leaderEffect = null!;
    [Linked] Layout slots = null!;
    [Linked] Label setEffect = null!;
    [Linked] Amount cost = null!;
    [Linked] Node setLine = null!, hasOrder = null!;
    [Linked] Node[] setMarks = [];

    // as the deck was shown last, to tell what is new
    List<long> shownSids = [];

    protected CRorazDeckData? Deck { get; private set; }
    protected bool ShowsSet => setLine.Active;

    protected static DataManager Data => DataManager.Instance;
    protected static UIManager Screens => UIManager.Instance;

    public Node? GetSlot(int index) => slots.Node.Children.ElementAtOrDefault(index);

    protected void Show(CRorazDeckData deck, EntryLimit limit = default)
    {
        var sets = DeckWords.Sets(deck.Slots, deck.eDeckType);
        setLine.SetActive(sets.Count > 0);
        bool leads = deck.eDeckType != ERorazDeckType.PondMoon;
        setEffect.Text = DeckWords.Describe(sets, leads ? deck.Slots[0] : null);
        leaderEffect.Text = leads ? DeckWords.LeaderEffect(deck.Slots[0])
            : TableManager.GetString(deck.Slots[0] is null ? NeedsLeader : NoLeaderEffect);
        ShowSlots(deck, limit);
        int most = deck.CostLimit;
        cost.Node.SetActive(deck.HasCostLimit);
        cost.Show("icon-deck", Numbers.Of(deck.Cost, most, deck.Cost > most, onNavy: true));
        hasOrder.SetActive(deck.listSkillOrder.Exists(static turn => turn != 0));

        if (deck == Deck) MarkNewcomers(deck);
        Deck = deck;
        shownSids = [.. deck.listRorazSid];
    }

    protected override void OnDisabled() => Deck = null;

    void ShowSlots(CRorazDeckData deck, EntryLimit limit) =>
        slots.Fill(deck.Slots.Index(), (RorazSlot tile, (int Index, CRorazData? Roraz) slot) =>
        {
            new DeckPlace(deck, slot.Index, limit).Show(tile);
            setMarks[slot.Index].SetActive(slot.Roraz is not null && ShowsSet);
        });

    void MarkNewcomers(CRorazDeckData deck)
    {
        foreach (var (i, sid) in deck.listRorazSid.Index())
            if (sid != 0 && sid != shownSids[i]) EffectManager.Instance.SetActiveUIPageEffect(ChangeEffect, GetSlot(i)!);
    }

    protected void OnClickClearDeck()
    {
        if (Deck is { } deck && !deck.IsEmpty())
            Screens.Confirm(AskEmpty, () => NetManager.Instance.RequestInvenDeckClear(deck.nSID), ButtonWords.Empty);
    }

    protected void OnClickSkillOrder()
    {
        if (Deck is not null) Screens.GetUI<UIPopupSkillOrder>()!.SetDeckInfo(Deck);
    }
}
