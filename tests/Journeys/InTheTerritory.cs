/*
 * Drives the territory pages by pressing what is on the screen, then checks the client's guard
 * decks against the server's. EnterMap needs a screen that shows "Territory", and leaves the map
 * open for the presses by row or deck label.
 */
using Engine;
using Game;
using Server;

namespace Tests.Journeys;

/// <summary>Base of tests with a new player who uses the pages of their areas and territory decks.</summary>
public abstract class InTheTerritory : InTheField
{
    protected static CRorazDeckData Guards(int index) => Data.GetBrakkaDeck(index)!;

    protected void EnterMap()
    {
        Press("Territory");
        Until(static () => GoogleMap_BrakkaKing.Inst?.currGPSLocationInfo is not null, "the map");
        // Gives the intro popup time to open; if it came after the check below, it would stay
        // open.
        RunFor(1);
        if (Screens.IsOpen(EUIPage.UIPopupBrakkaAreaIntro)) Back();
    }

    /// <summary>Presses a widget with these words, in the row that has the given label.</summary>
    protected void PressIn<TRow>(string row, string words) where TRow : Component =>
        Press(widget => HasTextOrName(widget, words)
            && widget.Node.GetInParents<TRow>() is { } owner
            && owner.Node.GetAllInChildren<Label>().Any(label => label.Text == row),
            $"{words} of {row}");

    /// <summary>
    /// The deck is found by the first label under its panel, which must equal the name exactly.
    /// </summary>
    protected void PressSlot(string deck, int slot) =>
        Press(widget => widget.Node.GetInParents<BrakkaDeckInfo>() is { } deckInfo
            && deckInfo.GetSlot(slot) == widget.Node
            && deckInfo.Node.GetInChildren<Label>()!.Text == deck,
            $"slot {slot} of {deck}");

    protected void AssertDecksSameAsServer()
    {
        RunFor(0.2f);
        AssertSameAsServer();
        OnServer(player =>
        {
            var decks = GuardDecks.Of(player).List;
            // Adds the skill order and repeat flag to the lobby's comparison. Decks must also come
            // in the same order.
            Assert.Equal(decks.Select(static deck =>
                (string.Join(' ', GuardDecks.Members(deck)), deck.use_deck, deck.skill_order2, deck.repeat)),
                Data.GetBrakkaDeckList().Select(static deck =>
                    (string.Join(' ', deck.listRorazSid), deck.bGuard, deck.listSkillOrder.ElementAtOrDefault(1),
                        deck.bOrderRepeat)));
            Assert.All(Data.GetInvenRorazList(), roraz =>
            {
                // A monster in no guard deck finds null, so the client must hold -1 and false for
                // it; one in a deck with index 2 in use must hold 2 and true.
                var deck = decks.Find(deck => GuardDecks.Members(deck).Contains(roraz.m_nSID));
                Assert.Equal((deck?.deck_index ?? -1, deck?.use_deck ?? false),
                    (roraz.m_nBrakkaDeckIndex, roraz.m_bInGuardDeck));
            });
        });
    }
}
