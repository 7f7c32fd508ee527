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
        Camera.Shape(1.6f);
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

    [Fact]
    public void All_stays_bright_as_a_creature_opens_and_dark_between_a_question_about_it_and_the_answer()
    {
        var creature = Deck.Slots[1]!;
        Give(server => GrowthCost.OfGrade(creature)!.listMaterial.ForEach(one => server.AddItem(one.nItemKey, one.nVolume)));
        Pass(0.5f);
        List<float> darks = [];
        Player.Stepped += () => darks.Add(Darkness());
        PressCreature(creature);
        Press("Raise");
        Assert.All(darks, static dark => Assert.Equal(0, dark));

        Press("Grade up");
        See("10/10");
        Pass(0.5f);
        darks.Clear();
        Press("Grade up");
        See("Grade up!");
        Pass(0.5f);
        Assert.All(darks, static dark => Assert.InRange(dark, 0.9f, 1));
        Back();
        Pass(0.5f);
        Assert.Equal(0, darks[^1]);
    }

    /// <summary>How much of the light behind everything is taken away.</summary>
    static float Darkness()
    {
        var screen = new UiList();
        screen.Fill(Camera.UiMask);
        return 1 - screen.Items.Where(static item => item.What.Name == "Dim").Aggregate(1f, static (light, dim) => light * (1 - dim.Alpha));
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
        else Camera.Shape(Camera.ColumnAspect);
        SeeBeside((EUIPage.UIInven, Alone), (EUIPage.UIPopupOptCardList, Alone));
        Press("Close");
        See(Creatures[0].m_strName);
        SeeBeside((EUIPage.UIInven, Alone), (EUIPage.UIPopupRorazInfo, Alone));
    }
}
