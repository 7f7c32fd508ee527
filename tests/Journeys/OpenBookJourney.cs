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
