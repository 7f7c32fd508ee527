/*
 * Tests price buttons, countdowns, steppers, tabs and the cover of full-screen pages by using them
 * on sample pages. The constructor starts in the lobby, and a test then calls Open, which throws
 * unless exactly one sample has the given name. FindPart fetches a widget by the name of its node,
 * so that a test can subscribe to its events before it presses buttons or lets time pass.
 */
using Desktop;
using Engine;
using Game;
using Workbench;

namespace Tests.Journeys;

/// <summary>The interactive parts of the kit, on the pages of the gallery.</summary>
public sealed class KitJourney : Journey
{
    public KitJourney() => StartInLobby();

    void Open(string sample) => Samples.Show(Samples.All.Single(one => one.Name == sample), Player);
    static T FindPart<T>(string name) where T : class => Stage.Find(name)!.Get<T>()!;

    [Fact]
    public void A_price_button_follows_the_players_goods_and_says_what_is_missing()
    {
        Open("Patterns");
        int clicks = 0;
        var button = FindPart<PriceButton>("CanPay");
        button.Clicked += () => clicks++;
        Press("CanPay");
        Data.GetAccount().UpdateGoods(EGoodsType.Banana, 4); // it costs 5
        // With 4 bananas for a price of 5, this press shows the text for missing goods, and clicks
        // stays at 1 from the first press.
        Press("CanPay");
        See(TableManager.GetString(CommonUtil.GetLackGoodsStringID(EGoodsType.Banana)));
        Assert.Equal((1, "button-dead"), (clicks, button.Node.GetInChildren<Sprite>()!.Image));
    }

    [Fact]
    public void A_countdown_ends_once()
    {
        Open("Patterns");
        int ends = 0;
        FindPart<Countdown>("Seconds").Finished += () => ends++;
        FindPart<Countdown>("Seconds").Show(2);
        FindPart<Countdown>("Days").Show(24 * 3600);
        See("00:00:01");
        See("23 hours left");
        RunFor(3);
        Assert.True(Shows("00:00:00"));
        Assert.Equal(1, ends);
    }

    [Fact]
    public void Steppers_and_tabs_report_only_changes()
    {
        Open("Parts");
        List<int> numbers = [], tabs = [];
        FindPart<Stepper>("Stepper").Show(3, min: 1, max: 20);
        FindPart<Stepper>("Stepper").Changed += numbers.Add;
        FindPart<Choice>("Tabs").Changed += tabs.Add;
        foreach (string text in (string[])["+10", "MAX", "-", "-10", "-10", "Gifts", "Moon Pond", "Moon Pond"])
            Press(text);
        // From 3, +10 gives 13, MAX 20, - gives 19, -10 gives 9, and the last -10 stops at the
        // minimum of 1.
        Assert.Equal([13, 20, 19, 9, 1], numbers);
        // Gifts and the second Moon Pond change nothing, so they report nothing.
        Assert.Equal([2], tabs);
        Assert.False(CanPress("-"));
    }

    [Fact]
    public void A_page_that_fills_the_screen_hides_the_lobby_but_not_goods_and_menu()
    {
        Open("MenuPage");
        Assert.Equal((true, false, true, true),
            (Cover.IsUp, Shows("Adventure"), Shows("Skylar"), CanPress("Workshop")));
        Open("Parts");
        Assert.Equal((false, true), (Cover.IsUp, Shows("Adventure")));
    }
}
