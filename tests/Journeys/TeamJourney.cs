/*
 * Plays the deck screens through their buttons and slots, then checks the deck data behind them.
 * Every test but the castle one opens the first stage, presses what a player would press and waits
 * with Until where the screen or an answer takes time. The castle test calls DeckSlot directly.
 */
using Engine;
using Game;

namespace Tests.Journeys;

public sealed class TeamJourney : InTheLobby
{
    [Fact]
    public void Members_can_be_swapped_moved_and_removed_within_the_cost_limit()
    {
        OpenFirstStage();
        // Copied before the changes, because the expected order below is stated by the places the
        // members had at the start.
        var first = Deck.Members.ToList();
        var spare = Data.GetInvenRorazList().First(static roraz => !roraz.m_bInsertDeck);
        // One less than the deck would cost after the swap. If the deck costs 20, the member 5 and
        // the spare 8, the limit is 22 but the swap needs 23. The later increment makes both
        // equal, which is allowed.
        Account.nMaxDeckCost = Deck.Cost - first[1].GetDeckCost() + spare.GetDeckCost() - 1;
        PressSlot(1);
        Press("Swap");
        See($"Who takes {first[1].m_strName}'s place?");
        Pick(spare);
        CloseMessage("the deck would cost too much");
        Account.nMaxDeckCost++;
        Pick(spare);
        PressSlot(3);
        Press("Swap");
        Pick(first[0]); // the most expensive one can move, although there is no room for its cost twice
        Until(() => CanPress("Start!"), "the picker to close");
        Assert.Equal([first[3], spare, first[2], first[0]], Deck.Members);
        See(first[3].m_strLeaderSkillDesc);
        AssertSameAsServer();

        Press("Clear");
        CloseMessage("Clear this deck?", "Clear");
        See("Choose a leader");
        AssertSameAsServer();
    }

    [Fact]
    public void The_deck_that_was_selected_last_is_still_selected_after_a_restart()
    {
        OpenFirstStage();
        Press("2");
        See("Choose a leader");
        PressSlot(0);
        // An empty deck would not stay selected after the restart, so it gets a member first.
        Pick(Data.GetInvenRorazList()[0]);
        Until(() => CanPress("Start!"), "the picker to close");
        CommonUtil.SaveSettingFile(); // the game does this when the player quits
        Restart();
        OpenFirstStage();
        Assert.Same(Data.GetDeck(ERorazDeckType.Stage, 1), Deck);
    }

    [Fact]
    public void The_first_deck_is_selected_if_the_last_selected_one_is_empty()
    {
        OpenFirstStage();
        Press("2");
        CommonUtil.SaveSettingFile();
        Restart();
        OpenFirstStage();
        Assert.Same(Data.GetDeck(ERorazDeckType.Stage, 0), Deck);
    }

    [Fact]
    public void Skills_are_used_in_the_order_in_which_they_were_tapped()
    {
        OpenFirstStage();
        Press("Skill order");
        Press("Reset");
        // A slot is found by its index among its parent's children. The second tap on slot 3
        // changes nothing, so the turns go to 3, 0 and 1, and slot 2 gets none.
        foreach (int slot in (int[])[3, 0, 3, 1])
            Press(widget => widget.Get<RorazSlot>() != null && widget.Node.Parent!.Children[slot] == widget.Node,
                $"slot {slot}");
        bool repeats = Deck.bOrderRepeat;
        Press("Repeat the order");
        Press("Done");
        Until(() => Deck.bOrderRepeat != repeats, "the answer");
        Assert.Equal([2, 3, 0, 1], Deck.listSkillOrder); // the turn of each slot, or 0
    }

    [Fact]
    public void Sorting_the_helpers_does_not_sort_the_bag()
    {
        var request = NetManager.Instance.RequestHelperList();
        Until(() => request.Done, "the helpers");
        OpenFirstStage();
        // A copy, so that sorting the list in place would show in the last comparison.
        var bag = Data.GetInvenRorazList().ToList();
        Press("Sort");
        Press("Health");
        Press("Lowest first");
        Press("Sort");
        var helpers = Data.GetHelperList()
            .Select(static one => one.cAgentRoraz!)
            .OrderBy(static one => one.m_cStat.nHP)
            .ToList();
        Assert.True(helpers.Count > 1);
        var candidates = Stage.Find<UIAdventureReady>()!.Node.GetInChildren<UIScrollViewReuse>()!;
        string weakest = CommonUtil.GetPortrait(helpers[0].m_strIconName);
        Until(() => candidates.CellOf(0)!.GetInChildren<Picture>()!.Image == weakest, "the weakest helper in front");
        Assert.Equal(bag, Data.GetInvenRorazList());
    }

    [Fact]
    public void The_picker_shows_the_members_first_and_sorts_the_others()
    {
        OpenFirstStage();
        PressSlot(0);
        Press("Swap");
        Press("Sort");
        Press("Health");
        Press("Lowest first");
        Press("Sort");
        RunFor(0.3f);
        // Union keeps the first occurrence, so members stay in deck order and aren't repeated
        // among the others, who follow by health and then by key.
        var expected = Deck.Members.Union(Data.GetInvenRorazList()
            .OrderBy(static roraz => roraz.m_cStat.nHP)
            .ThenBy(static roraz => roraz.m_nKey));
        Assert.Equal(expected.Select(static roraz => CommonUtil.GetPortrait(roraz.m_strIconName)),
            Stage.Find<UIPopupRorazEntry>()!.Node.GetAllInChildren<RorazSlot>()
                .Select(static tile => tile.Node.GetInChildren<Picture>()!.Image));
    }

    [Fact]
    public void In_a_castle_deck_a_member_can_move_and_replaces_another_of_its_kind()
    {
        var owned = Data.GetInvenRorazList();
        var a = owned[0];
        var b = owned[1];
        var twin = new CRorazData(owned[0].m_nKey, 999);
        var deck = new CRorazDeckData();
        deck.SetMembers(a.m_nSID, 0, b.m_nSID);
        Assert.Equal([b.m_nSID, 0, a.m_nSID], new DeckSlot(deck, 2).GetCroudDeckRoraz(a));
        // The twin has a's key but its own id, so it drives a out of slot 0. That b is still in
        // slot 2 shows that the call before left the deck itself unchanged.
        Assert.Equal([0, 999, b.m_nSID], new DeckSlot(deck, 1).GetCroudDeckRoraz(twin));
    }
}
