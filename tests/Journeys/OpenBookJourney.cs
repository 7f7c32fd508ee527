using Engine;
using Game;

namespace Tests.Journeys;

/// <summary>What lies over each other in an upright window stands side by side in a wide one.</summary>
public sealed class OpenBookJourney : OnTheRoad
{
    const float Left = -580, Alone = 0, Right = 580;

    static CRorazData[] Creatures => [.. Data.GetInvenRorazList().DistinctBy(static roraz => roraz.m_strName).Take(2)];

    public OpenBookJourney()
    {
        Camera.SetWindowAspect(1.6f);
        Press("Bag");
    }

    /// <param name="leaves">In the order in which they were opened.</param>
    void SeeBeside(params (EUIPage, float)[] leaves) => Until(() => leaves.SequenceEqual(Screens.Pages
        .Where(static page => page is { IsActivate: true, IsLeaf: true })
        .OrderBy(static page => page.Opened)
        .Select(static page => (page.Number, page.Node.Position.X))), string.Join(", ", leaves), patience: 1);

    [Fact]
    public void One_tap_changes_what_stands_beside_and_the_back_key_closes_the_latest_first()
    {
        foreach (var creature in Creatures)
        {
            PressCreature(creature);
            See(creature.m_strName);
            SeeBeside((EUIPage.UIInven, Left), (EUIPage.UIPopupRorazInfo, Right));
        }
        foreach (string slot in (string[])["Yellow", "Blue"])
        {
            Press($"{slot} slot");
            See($"{slot} cards");
            SeeBeside((EUIPage.UIInven, Left), (EUIPage.UIPopupRorazInfo, Left), (EUIPage.UIPopupOptCardList, Right));
        }
        Back();
        SeeBeside((EUIPage.UIInven, Left), (EUIPage.UIPopupRorazInfo, Right));
        Back();
        SeeBeside((EUIPage.UIInven, Alone));

        PressCreature(Creatures[0]);
        Press("Decks");
        SeeBeside((EUIPage.UIDeckViewAll, Alone));
    }

    static void AnswerAfter(float seconds) => WebAgent.WaitForTransfer = transfer =>
    {
        transfer.Wait();
        return Wait.RealSeconds(seconds);
    };

    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    public void All_stays_bright_as_a_creature_opens_but_dark_and_in_place_from_a_question_to_its_answer(float wait)
    {
        var creature = Deck.Slots[1]!;
        Give(server => GrowthCost.OfGrade(creature)!.listMaterial.ForEach(one => server.AddItem(one.nItemKey, one.nVolume)));
        RunFor(0.5f);
        List<float> darks = [];
        Player.Stepped += () => darks.Add(Darkness());
        PressCreature(creature);
        Press("Raise");
        Assert.All(darks, static dark => Assert.Equal(0, dark));

        Press("Grade up");
        See("10/10");
        RunFor(0.5f);
        darks.Clear();
        List<float> places = [];
        Player.Stepped += () => places.Add(Stage.Find<UIPopupRorazInfo>()!.Node.Position.X);
        AnswerAfter(wait);
        Press("Grade up");
        See("Grade up!");
        RunFor(0.5f);
        Assert.All(darks, static dark => Assert.InRange(dark, 0.9f, 1));
        Assert.All(places, static place => Assert.Equal(Left, place));
        Back();
        RunFor(0.5f);
        Assert.Equal(0, darks[^1]);
    }

    [Theory]
    [InlineData(1.6f)]
    [InlineData(Camera.ColumnAspect)]
    public void All_stays_dark_while_the_server_is_asked_for_more_room(float window)
    {
        Camera.SetWindowAspect(window);
        Give(static server => server.AddItem(BagExpansion.Ticket, 1));
        Press($"{Data.GetInvenRorazList().Count}/100");
        See("100 → 105");
        RunFor(0.5f);
        List<float> darks = [];
        Player.Stepped += () => darks.Add(Darkness());
        AnswerAfter(0.4f);
        Press("More slots");
        See("more room now");
        RunFor(0.5f);
        Assert.All(darks, static dark => Assert.InRange(dark, 0.9f, 1));
        Back();
        RunFor(0.5f);
        Assert.Equal(0, darks[^1]);
    }

    [Fact]
    public void An_egg_that_has_come_is_bright_while_the_server_is_asked_for_more()
    {
        Back();
        Press("Shop");
        Press("Roraz eggs");
        Press("Premium egg ×1");
        AnswerAfter(0.4f);
        Press("Buy");
        Until(static () => Screens.IsOpen(EUIPage.UIPopupBreakEgg), "the egg");
        RunFor(0.2f);
        Assert.True(Screens.IsOpen(EUIPage.UIConnectServer));
        Assert.Equal(0, Darkness());
    }

    [Fact]
    public void The_next_name_of_a_ranking_changes_only_what_stands_beside()
    {
        Back();
        Press("Ranking");
        Press("Absolute");
        AnswerAfter(0.1f);
        var rankers = Data.GetAbsoluteRankingList();
        Press(rankers[0].strNickname);
        SeeBeside((EUIPage.UIPopupRanking, Left), (EUIPage.UIPopupDeckInfo, Right));
        HashSet<(EUIPage, float)> places = [];
        Player.Stepped += () => places.UnionWith(Screens.Pages
            .Where(static page => page is { IsActivate: true, IsLeaf: true })
            .Select(static page => (page.Number, page.Node.Position.X)));
        Press(rankers[1].strNickname);
        RunFor(0.5f);
        Assert.Equal([(EUIPage.UIPopupRanking, Left), (EUIPage.UIPopupDeckInfo, Right)], places);
    }

    [Fact]
    public void Pages_that_wait_for_an_answer_follow_a_window_that_becomes_narrow()
    {
        PressCreature(Creatures[0]);
        SeeBeside((EUIPage.UIInven, Left), (EUIPage.UIPopupRorazInfo, Right));
        AnswerAfter(9);
        Press("Lock");
        Camera.SetWindowAspect(Camera.ColumnAspect);
        SeeBeside((EUIPage.UIInven, Alone), (EUIPage.UIPopupRorazInfo, Alone));
        Assert.True(Screens.IsOpen(EUIPage.UIConnectServer));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void In_a_narrow_window_and_under_a_lesson_the_creature_makes_way_for_its_cards(bool lesson)
    {
        PressCreature(Creatures[0]);
        Press("Yellow slot");
        See("Yellow cards");
        if (lesson) Screens.m_bTutorial = true;
        else Camera.SetWindowAspect(Camera.ColumnAspect);
        SeeBeside((EUIPage.UIInven, Alone), (EUIPage.UIPopupOptCardList, Alone));
        Press("Close");
        See(Creatures[0].m_strName);
        SeeBeside((EUIPage.UIInven, Alone), (EUIPage.UIPopupRorazInfo, Alone));
    }
}
