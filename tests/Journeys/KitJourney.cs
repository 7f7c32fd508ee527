using Desktop;
using Engine;
using Game;
using Workbench;

namespace Tests.Journeys;

/// <summary>The kit's parts that answer the player, on the pages of the gallery.</summary>
public sealed class KitJourney : Journey
{
    public KitJourney() => StartInLobby();

    void Open(string sample) => Samples.Show(Samples.All.Single(one => one.Name == sample), Player);
    static T The<T>(string name) where T : class => Stage.Find(name)!.Get<T>()!;

    [Fact]
    public void A_price_follows_the_purse_and_says_what_is_missing()
    {
        Open("Patterns");
        int clicks = 0;
        var button = The<PriceButton>("CanPay");
        button.Clicked += () => clicks++;
        Press("CanPay");
        Data.GetAccount().UpdateGoods(EGoodsType.Banana, 4);
        Press("CanPay");
        See(TableManager.GetString(CommonUtil.GetLackGoodsStringID(EGoodsType.Banana)));
        Assert.Equal((1, "button-dead"), (clicks, button.Node.GetInChildren<Sprite>()!.Image));
    }

    [Fact]
    public void A_clock_runs_out_once()
    {
        Open("Patterns");
        int ends = 0;
        The<Countdown>("Seconds").Finished += () => ends++;
        The<Countdown>("Seconds").Show(2);
        The<Countdown>("Days").Show(24 * 3600);
        See("00:00:01");
        See("23 hours left");
        RunFor(3);
        Assert.True(Shows("00:00:00"));
        Assert.Equal(1, ends);
    }

    [Fact]
    public void Steppers_and_tabs_tell_only_of_changes()
    {
        Open("Parts");
        List<int> heard = [];
        The<Stepper>("Stepper").Show(3, 1, 20);
        The<Stepper>("Stepper").Changed += heard.Add;
        The<Choice>("Tabs").Changed += heard.Add;
        foreach (string words in (string[])["+10", "MAX", "-", "-10", "-10", "Gifts", "Moon Pond", "Moon Pond"]) Press(words);
        Assert.Equal([13, 20, 19, 9, 1, 2], heard);
        Assert.False(CanPress("-"));
    }

    [Fact]
    public void A_page_that_fills_the_screen_hides_the_lobby_but_not_goods_and_menu()
    {
        Open("MenuPage");
        Assert.Equal((true, false, true, true), (Cover.IsUp, Shows("Adventure"), Shows("Skylar"), CanPress("Workshop")));
        Open("Parts");
        Assert.Equal((false, true), (Cover.IsUp, Shows("Adventure")));
    }
}
