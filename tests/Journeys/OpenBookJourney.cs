/*
 * Checks where pages stand, which of them stay open and how dark the screen is, in a wide window
 * and after a change to a narrow one. The constructor widens the window and opens the bag, so
 * tests that start elsewhere press Back first. SeePages compares the open leaves with an expected
 * list, in the order in which they were shown. Handlers added to Player.Stepped record values
 * during the steps, so that a flicker between two states is noticed too.
 */
using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>Pages that cover each other in an upright window are side by side in a wide one.</summary>
public sealed class OpenBookJourney : InTheLobby
{
    /// <summary>
    /// A page alone is centred; two pages stand at equal distances on either side of the middle.
    /// </summary>
    const float Left = -580, Alone = 0, Right = 580;

    /// <summary>
    /// Distinct names, because the tests recognise a creature's page by its name.
    /// </summary>
    static CRorazData[] Creatures => [.. Data.GetInvenRorazList().DistinctBy(static roraz => roraz.m_strName).Take(2)];

    public OpenBookJourney()
    {
        Camera.SetWindowAspect(1.6f);
        Press("Bag");
    }

    /// <param name="leaves">The open pages and their x positions, in the order in which they were opened.</param>
    void SeePages(params (EUIPage, float)[] leaves) => Until(() => leaves.SequenceEqual(Screens.Pages
        .Where(static page => page is { IsActivate: true, IsLeaf: true })
        .OrderBy(static page => page.LastShownFrame)
        .Select(static page => (page.Number, page.Node.Position.X))), string.Join(", ", leaves), timeout: 1);

    [Fact]
    public void A_tap_replaces_the_page_beside_and_the_back_key_closes_the_latest_first()
    {
        foreach (var creature in Creatures)
        {
            PressMonster(creature);
            See(creature.m_strName);
            // The second creature must take the place of the first: there are still two pages, not
            // three.
            SeePages((EUIPage.UIInven, Left), (EUIPage.UIPopupRorazInfo, Right));
        }
        foreach (string slot in (string[])["Yellow", "Blue"])
        {
            Press($"{slot} slot");
            See($"{slot} cards");
            // The third page pushes the monster to the left, where it covers the bag. The bag
            // stays open beneath it and reappears after Back.
            SeePages((EUIPage.UIInven, Left), (EUIPage.UIPopupRorazInfo, Left), (EUIPage.UIPopupOptCardList, Right));
        }
        Back();
        SeePages((EUIPage.UIInven, Left), (EUIPage.UIPopupRorazInfo, Right));
        Back();
        SeePages((EUIPage.UIInven, Alone));

        PressMonster(Creatures[0]);
        Press("Decks");
        SeePages((EUIPage.UIDeckViewAll, Alone));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    public void The_screen_stays_bright_beside_a_monster_but_dark_from_a_question_to_its_result(float delay)
    {
        var creature = Deck.Slots[1]!;
        // Gives exactly the materials that the upgrade costs, so that it can be paid for.
        EditAccount(server =>
            GrowthCost.OfGrade(creature)!.listMaterial.ForEach(one => server.AddItem(one.nItemKey, one.nVolume)));
        RunFor(0.5f);
        List<float> darknessPerFrame = [];
        Player.Stepped += () => darknessPerFrame.Add(Darkness());
        PressMonster(creature);
        Press("Raise");
        // Opening the monster's page and the question must not darken the screen in any step so
        // far.
        Assert.All(darknessPerFrame, static dark => Assert.Equal(0, dark));

        Press("Upgrade");
        See("10/10");
        RunFor(0.5f);
        // Drops the bright steps from before, so that the list covers only the time from the
        // question to the result.
        darknessPerFrame.Clear();
        List<float> positions = [];
        // Added with += so that the recording of darkness goes on beside it.
        Player.Stepped += () => positions.Add(Stage.Find<UIPopupRorazInfo>()!.Node.Position.X);
        DelayReplies(delay);
        Press("Upgrade");
        See("Upgraded!");
        RunFor(0.5f);
        Assert.All(darknessPerFrame, static dark => Assert.InRange(dark, 0.9f, 1));
        // The monster's page must stay on the left throughout and not jump while the request is
        // pending.
        Assert.All(positions, static x => Assert.Equal(Left, x));
        Back();
        RunFor(0.5f);
        Assert.Equal(0, darknessPerFrame[^1]);
    }

    [Theory]
    [InlineData(1.6f)]
    [InlineData(Camera.ColumnAspect)]
    public void The_screen_stays_dark_while_more_slots_are_being_bought(float window)
    {
        Camera.SetWindowAspect(window);
        EditAccount(static server => server.AddItem(BagExpansion.Ticket, 1));
        Press($"{Data.GetInvenRorazList().Count}/100");
        See("100 → 105");
        RunFor(0.5f);
        List<float> darknessPerFrame = [];
        Player.Stepped += () => darknessPerFrame.Add(Darkness());
        // Makes the request last long enough for a bright gap between question and result to be
        // recorded.
        DelayReplies(0.4f);
        Press("More slots");
        See("more room now");
        RunFor(0.5f);
        Assert.All(darknessPerFrame, static dark => Assert.InRange(dark, 0.9f, 1));
        Back();
        RunFor(0.5f);
        Assert.Equal(0, darknessPerFrame[^1]);
    }

    [Fact]
    public void A_new_egg_stays_bright_while_a_request_is_pending()
    {
        // Closes the bag that the constructor has opened.
        Back();
        Press("Shop");
        Press("Roraz eggs");
        Press("Premium egg ×1");
        DelayReplies(0.4f);
        Press("Buy");
        Until(static () => Screens.IsOpen(EUIPage.UIPopupBreakEgg), "the egg");
        RunFor(0.2f);
        // Shows that the request is still pending. Without this, the brightness below would prove
        // nothing.
        Assert.True(Screens.IsOpen(EUIPage.UIConnectServer));
        Assert.Equal(0, Darkness());
    }

    [Fact]
    public void Another_player_of_a_ranking_changes_only_the_page_beside()
    {
        Back();
        Press("Ranking");
        Press("Absolute ranking");
        DelayReplies(0.1f);
        var rankers = Data.GetAbsoluteRankingList();
        Press(rankers[0].strNickname);
        SeePages((EUIPage.UIPopupRanking, Left), (EUIPage.UIPopupDeckInfo, Right));
        HashSet<(EUIPage, float)> positions = [];
        // Collects each position that a page takes in any step. One that slid or was centred for a
        // moment would add an entry and fail the comparison.
        Player.Stepped += () => positions.UnionWith(Screens.Pages
            .Where(static page => page is { IsActivate: true, IsLeaf: true })
            .Select(static page => (page.Number, page.Node.Position.X)));
        Press(rankers[1].strNickname);
        RunFor(0.5f);
        Assert.Equal([(EUIPage.UIPopupRanking, Left), (EUIPage.UIPopupDeckInfo, Right)], positions);
    }

    [Fact]
    public void Pages_adapt_to_a_narrower_window_even_while_a_request_is_pending()
    {
        PressMonster(Creatures[0]);
        SeePages((EUIPage.UIInven, Left), (EUIPage.UIPopupRorazInfo, Right));
        // Far longer than the one second that SeePages waits, so the pages must move before the
        // reply arrives.
        DelayReplies(9);
        Press("Lock");
        Camera.SetWindowAspect(Camera.ColumnAspect);
        SeePages((EUIPage.UIInven, Alone), (EUIPage.UIPopupRorazInfo, Alone));
        Assert.True(Screens.IsOpen(EUIPage.UIConnectServer));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void In_a_narrow_window_and_during_a_lesson_the_cards_replace_the_monster(bool lesson)
    {
        PressMonster(Creatures[0]);
        Press("Yellow slot");
        See("Yellow cards");
        // Either condition alone must lead to the same single column, although the window stays
        // wide during the lesson.
        if (lesson) Screens.m_bTutorial = true;
        else Camera.SetWindowAspect(Camera.ColumnAspect);
        SeePages((EUIPage.UIInven, Alone), (EUIPage.UIPopupOptCardList, Alone));
        Press("Close");
        See(Creatures[0].m_strName);
        // The monster's page was only replaced on screen: closing the cards brings it back,
        // centred like the bag.
        SeePages((EUIPage.UIInven, Alone), (EUIPage.UIPopupRorazInfo, Alone));
    }
}
