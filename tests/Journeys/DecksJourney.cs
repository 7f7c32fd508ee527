/*
 * Plays through the deck page, the monster picker and the deck popup by pressing widgets and
 * reading the texts on screen, then compares the client's deck data with the expected members.
 * Slots and row buttons are found through the open page, so a test opens it with "Decks" before it
 * uses the helpers for them. A change made in the picker goes to the server, and the helper for it
 * waits for the picker to close and compares both sides before the test goes on. Some tests build
 * a deck by hand and open the picker or the popup directly, without the page.
 */
using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>The page of all decks, the picker of monsters, and the popup with another player's deck.</summary>
public class DecksJourney : InTheLobby
{
    /// <summary>
    /// Looked up anew at each use, so it still finds the right page after a test has left and
    /// reopened it. It must be on the stage.
    /// </summary>
    static UIDeckViewAll Page => Stage.Find<UIDeckViewAll>()!;

    /// <summary>
    /// Compares nodes instead of texts, because the same monster can stand in several decks.
    /// </summary>
    void PressSlot(ERorazDeckType kind, int slot) =>
        Press(widget => widget.Node == Page.GetSlotPos(kind, slot), $"slot {slot}");

    /// <summary>
    /// Labels such as "Clear" repeat from row to row, so the button must also lie inside the group
    /// of the wanted kind.
    /// </summary>
    void PressIn(ERorazDeckType kind, string text) => Press(widget => widget is Button
        && widget.Node.GetInParents<DeckGroup>()?.Kind == kind
        && widget.Node.GetInChildren<Label>()?.Text == text, text);

    /// <summary>
    /// An empty slot leads straight to the picker, while a filled one first shows its monster, and
    /// "Swap" leads on from there. The picker closes when the server has replied, so the comparison
    /// must wait for that.
    /// </summary>
    void Put(ERorazDeckType kind, int slot, CRorazData roraz)
    {
        PressSlot(kind, slot);
        if (Screens.IsOpen(EUIPage.UIPopupRorazInfo)) Press("Swap");
        Pick(roraz);
        Until(() => !Screens.IsOpen(EUIPage.UIPopupRorazEntry), "the reply");
        AssertSameAsServer();
    }

    [Fact]
    public void A_second_deck_is_filled_rearranged_and_emptied_and_then_all_decks_are_emptied()
    {
        const ERorazDeckType Kind = ERorazDeckType.Stage;
        // A copy, so that later changes to the deck cannot change the expected value too.
        var first = Deck.listRorazSid.ToList();
        // Decks count from 0 here but from 1 on the buttons, so this is the one behind "2".
        var second = Data.GetDeck(Kind, 1)!;
        // monsters are found by their portraits, and a new player may have several of a kind
        var owned = Data.GetInvenRorazList()
            .GroupBy(static roraz => roraz.m_strIconName)
            .Where(static group => group.Count() == 1)
            .Select(Enumerable.Single)
            .ToList();
        Press("Decks");
        PressIn(Kind, "2");
        PressIn(Kind, "Clear");
        // The deck is still empty, so there is nothing to confirm.
        Assert.False(Shows("Clear this deck?"));

        for (int slot = 0; slot < 3; slot++) Put(Kind, slot, owned[slot]);
        Assert.Equal([owned[0], owned[1], owned[2], null], second.Slots);
        See($"{second.Cost}/{Account.nMaxDeckCost}");

        // This monster already stands in slot 2, so it trades places with the one in slot 1: 0, 1,
        // 2, empty becomes 0, 2, 1, empty. The next call moves monster 0 from slot 0 to the empty
        // slot 3, which leaves the leader's slot free.
        Put(Kind, 1, owned[2]);
        Put(Kind, 3, owned[0]);
        Assert.Equal([null, owned[2], owned[1], owned[0]], second.Slots);
        See("Choose a leader");

        PressIn(Kind, "Clear");
        CloseMessage("Clear this deck?", "Clear");
        Until(second.IsEmpty, "the reply");
        AssertSameAsServer();
        Assert.Equal(first, Deck.listRorazSid); // the deck for battle does not change when another one is shown

        Press("Clear all");
        CloseMessage("Clear all decks?", "Clear");
        Until(Deck.IsEmpty, "the reply");
        AssertSameAsServer();
        Assert.True(CroudRun.Deck!.IsEmpty() && Data.GetDeck(ERorazDeckType.PondMoon, 3)!.IsEmpty());
        // The decks in this list are not emptied by "Clear all".
        Assert.False(Data.GetBrakkaDeckList()[0].IsEmpty());
    }

    [Fact]
    public void The_arrows_of_a_row_stop_at_its_first_and_last_deck()
    {
        int ClickArrow(ERorazDeckType kind, string arrow)
        {
            var row = Page.Node.GetAllInChildren<DeckGroup>().Single(group => group.Kind == kind).Node;
            row.GetAllInChildren<UICustomButton>().Single(button => button.Name == arrow).Click();
            return row.GetInChildren<Choice>()!.Chosen;
        }

        Press("Decks");
        RunFor(0.3f);
        // The row starts at 0, where "Previous" has no effect. Three clicks on "Next" lead to 3,
        // the fourth stays there, and "Previous" goes back to 2. The clicks happen while the
        // comparison reads the sequence, because Select is lazy.
        Assert.Equal([0, 1, 2, 3, 3, 2], ((string[])["Previous", "Next", "Next", "Next", "Next", "Previous"])
            .Select(arrow => ClickArrow(ERorazDeckType.MahaClan, arrow)));
        // This row has a single deck, so its first one is also its last.
        Assert.Equal(0, ClickArrow(ERorazDeckType.Attack, "Next"));
    }

    [Fact]
    public void Members_of_another_deck_have_a_paler_mark()
    {
        const ERorazDeckType Kind = ERorazDeckType.Stage;
        Press("Decks");
        PressIn(Kind, "2");
        PressIn(Kind, "Clear");
        // The monster is now in both decks, and the mark for the deck on show has to win over the
        // one for the other deck.
        Put(Kind, 0, Deck.Slots[0]!);
        PressSlot(Kind, 1);
        // the member of this deck, and three of the other
        Assert.Equal(["Check_Used", "Checked", "Checked", "Checked"],
            Screens.FindUI(EUIPage.UIPopupRorazEntry)!.Node
                .GetAllInChildren<Sprite>()
                .Select(static sprite => sprite.Image)
                .Where(static image => image.StartsWith("Check", StringComparison.Ordinal)));
    }

    [Fact]
    public void The_page_scrolls_to_the_attack_deck_once_and_shows_its_power()
    {
        var deck = Data.GetDeck(ERorazDeckType.Attack, 0)!;
        // Must be set before the page opens. It counts for one opening, which is why the second
        // visit below stays at the top.
        Screens.GetUI<UIDeckViewAll>()!.SetIsScrollToAttackDeck();
        Press("Decks");
        See($"Power {deck.Members.Sum(static roraz => roraz.m_nCombatPoint):N0}");
        PressIn(ERorazDeckType.Attack, "Clear");
        CloseMessage("Clear this deck?", "Clear");
        See("Power 0");
        Put(ERorazDeckType.Attack, 2, Deck.Slots[0]!);
        See($"Power {Deck.Slots[0]!.m_nCombatPoint:N0}");

        Press("Back");
        Press("Decks");
        // Leaves time for a scroll that should not happen.
        RunFor(1);
        Assert.Equal(0, Page.Node.GetInChildren<ScrollView>()!.Offset);
    }

    [Fact]
    public void The_picker_names_the_set_that_a_third_monster_would_complete()
    {
        Player.FillWithMaxValues();
        // The family needs at least three monsters: two for the deck and a third to complete the
        // set.
        var family = Data.GetInvenRorazList()
            .Where(static roraz => roraz.m_nDeckSetKey != 0)
            .GroupBy(static roraz => roraz.m_nDeckSetKey)
            .First()
            .ToList();
        Deck.SetMembers(family[0].m_nSID, family[1].m_nSID, 0, 0);
        var thirdSlot = new DeckSlot(Deck, 2);
        Assert.Empty(thirdSlot.SetsWith(family[0])); // it would only move
        // The third monster would replace the second here, so the deck would still have two of the
        // family.
        Assert.Empty(new DeckSlot(Deck, 1).SetsWith(family[2]));
        Assert.NotEmpty(thirdSlot.SetsWith(family[2]));

        Press("Decks");
        PressSlot(ERorazDeckType.Stage, 2);
        See(DeckTexts.DescribeSets([thirdSlot.SetsWith(family[2])[0]]));
    }

    [Theory]
    [InlineData(ERorazDeckType.Stage, AccountDeckVO.DECK_TYPE_NORMAL_1, 2, "Vegetable Patch")]
    [InlineData(ERorazDeckType.Croud, 0, 2, "Three Roraz of the same family")] // it would replace the first Dewpop
    [InlineData(ERorazDeckType.PondMoon, AccountDeckVO.DECK_TYPE_MOONPOND_3, 2, "Vegetable Patch")]
    [InlineData(ERorazDeckType.PondMoon, AccountDeckVO.DECK_TYPE_MOONPOND_2, 1, null)] // it has only two slots
    public void The_picker_names_a_set_only_where_a_second_Dewpop_can_complete_it(
        ERorazDeckType type, int number, int slot, string? expected)
    {
        const int Podshot = 1031131, Dewpop = 1041231;
        List<AccountInventoryRorazVO> owned = [];
        // AddRange reads the lazy Select at once, so the monsters are created inside the edit of
        // the account.
        EditAccount(server => owned.AddRange(new[] { Podshot, Dewpop, Dewpop }.Select(server.AddMonster)));
        // Replaces the client's inventory, so the second Dewpop is the one monster left to offer.
        Data.InitInventory(new() { roraz_list = owned });
        var deck = new CRorazDeckData { eDeckType = type, nType = number };
        deck.SetMembers(owned[0].sid, owned[1].sid, 0, 0);
        UIPopupRorazEntry.Page.OpenEntry(new DeckSlot(deck, slot));
        See("Who takes");
        // Gives null when neither name is shown, which is what the last case expects.
        Assert.Equal(expected,
            ((string[])["Vegetable Patch", "Three Roraz of the same family"]).FirstOrDefault(Shows));
    }

    [Fact]
    public void Sets_that_need_different_monsters_do_not_warn_about_each_other()
    {
        int[] golemsAndBeetles = [1351111, 1351211, 1391311, 1391511, 1151111, 1061121];
        List<long> sids = [];
        EditAccount(server => sids.AddRange(golemsAndBeetles.Select(key => server.AddMonster(key).sid)));
        var deck = new CRorazDeckData { eDeckType = ERorazDeckType.Croud };
        // Four golems and beetles fill the first slots, and 0 leaves the fifth one empty for the
        // picker. The last two monsters remain as candidates.
        deck.SetMembers([.. sids.Take(4), 0]);
        UIPopupRorazEntry.Page.OpenEntry(new DeckSlot(deck, 4));
        See("Stone Circle: ");
        Assert.True(Shows("Beetle Band: ") && Shows("Only the four who start"));
        Assert.False(Shows("Beetle Band bonus") || Shows("Stone Circle bonus"));
    }

    [Fact]
    public void The_picker_shows_its_deck_correctly_after_a_monster_was_released()
    {
        Press("Decks");
        PressSlot(ERorazDeckType.Stage, 1);
        Press("Swap");
        See("'s place?");
        long released = Deck.listRorazSid[3];
        // Sent without the page, while the popup for another slot is still open.
        NetManager.Instance.RequestInvenRorazReturn([released]);
        Until(() => !Deck.listRorazSid.Contains(released), "the release");
        Press("OK");
        // Empties the slot through a second DeckSlot for the same deck and position. The open
        // picker has to notice this and ask its other question.
        new DeckSlot(Deck, 1).Clear();
        See("Who takes this slot?");
    }

    [Fact]
    public void The_timeout_of_a_deck_popup_does_not_close_the_next_one_and_a_friend_without_a_deck_is_not_challenged()
    {
        var popup = Screens.GetUI<UIPopupDeckInfo>()!;
        var opponent = new CUserAccount { nAbsoluteRank = 1 };
        var closedCount = 0;
        popup.LinkEndProcess(_ => closedCount++);
        popup.OpenMatch(opponent, ERorazDeckType.Stage, deckIndex: 0, seconds: 1);
        See("The Absolute");
        Until(() => !popup.IsActivate, "it to close", timeout: 2);

        // Closed by hand before its second is over, so its timer is still pending when the
        // friend's deck opens. The count is 2: one close by the timer and one by Back.
        popup.OpenMatch(opponent, ERorazDeckType.Stage, deckIndex: 0, seconds: 1);
        Back();
        Assert.Equal(2, closedCount);

        opponent.listRoraz.Add(new());
        popup.OpenFriend(opponent);
        // Longer than the pending timer. If that closed the popup, the next button could not be
        // pressed.
        RunFor(2);
        Press("Friendly battle");
        CloseMessage("nobody to fight");
        Assert.Equal(EBattleType.Adventure, Screens.m_eCurrBattleType);
    }
}
