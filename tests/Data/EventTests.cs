/*
 * Checks the events that the server announces: when they are live, and how they change costs,
 * charge times, rewards and offers in the shop. The constructor sets the clock to 12:00:00,
 * between Before and After, and takes the event list from Data. Tests then pass in events with
 * AddEventList and ask the list for the resulting value. Banners go through Data.InitGameEvent
 * instead, which downloads their images and reports each outcome as a change of the shop data.
 */
using Engine;
using Game;
using QZO.TBL;

namespace Tests;

public sealed class EventTests : StoreTest
{
    const string Before = "2026-03-01 11:00:00";
    const string After = "2026-03-01 13:00:00";
    const int SecondsPerBanana = EventVO.EVENT_TYPE_ADVENTURE_BANANA_REFRESH_TIME;
    const int MoreInOffer = EventVO.EVENT_TYPE_SHOP_PRODUCT_ADDCOUNT;
    readonly CGameEventList events;

    public EventTests()
    {
        Data.SetCurrentTime("2026-03-01 12:00:00");
        events = Data.GetGameEvent();
    }

    /// <summary>
    /// Such an event is live without dates, so a test that uses it does not depend on the clock.
    /// </summary>
    static EventVO Event(int type, string value = "", long number = 0, int key = 0) =>
        new() { event_type = type, date_always = true, event_value_string = value, event_value_long = number, event_value_int = key };

    /// <summary>
    /// The end itself no longer belongs to the event: one that ends at 12:00:00 is over at that
    /// time. If one date is missing the event is not live, unless it is marked as lasting always.
    /// </summary>
    [Theory]
    [InlineData(true, "", "", true)]
    [InlineData(true, After, Before, true)]
    [InlineData(false, Before, After, true)]
    [InlineData(false, "", After, false)]
    [InlineData(false, Before, "", false)]
    [InlineData(false, After, After, false)]
    [InlineData(false, Before, Before, false)]
    [InlineData(false, Before, "2026-03-01 12:00:00", false)]
    public void An_event_is_live_between_its_dates(bool always, string begin, string end, bool live)
    {
        events.AddEventList([new()
        {
            event_type = EventVO.EVENT_TYPE_ATTACK_REFRESH_TIME, event_value_long = 9, date_always = always,
            date_begin = begin, date_end = end,
        }]);
        Assert.Equal((live, live ? 9 : 0), (events.IsEvent(EEventType.Attack), events.GetAttackChargeTime()));
    }

    /// <summary>
    /// Halves go to the even number: 5 * 0.5 = 2.5 costs 2, and 7 * 0.5 = 3.5 costs 4. 3 * 0.1 =
    /// 0.3 would become 0 and is raised to 1.
    /// </summary>
    [Theory]
    [InlineData(0.5, 5, 2)]
    [InlineData(0.5, 7, 4)]
    [InlineData(0.1, 3, 1)]
    [InlineData(1, 6, 6)]
    public void Stages_cost_less_during_an_event_but_never_nothing(double ratio, int fee, int cost)
    {
        Assert.Equal(fee, events.GetBananaConsume(fee));
        events.AddEventList([new()
        {
            event_type = EventVO.EVENT_TYPE_ADVENTURE_BANANA_CONSUME, date_always = true, event_value_double = ratio,
        }]);
        Assert.Equal(cost, events.GetBananaConsume(fee));
    }

    [Fact]
    public void A_new_list_replaces_lists_but_not_single_events()
    {
        AddRows<table_system_value.Data.Values>([new() { _key = 3, _value_1 = 30000 }]);
        // The list is fetched once, before there are events, and read after two updates, so the
        // store must refill this object and not put another in its place.
        var products = events.GetShopProductAddCount();
        const int Unknown = 99;
        events.AddEventList([Event(SecondsPerBanana, number: 60), Event(MoreInOffer, number: 5, key: 7), Event(Unknown)]);
        events.AddEventList([Event(MoreInOffer, number: 6, key: 8)]);
        Assert.Equal(60, events.GetBananaChargeTime());
        Assert.Equal([(8, 6)], products.Select(one => (one.nTblKey, one.nAddVolume)));

        // A value of 0 ends the effect, and the charge time comes from the table again: 30000
        // hundredths are 300 s.
        events.AddEventList([Event(SecondsPerBanana, number: 0)]);
        Assert.Equal(300, events.GetBananaChargeTime());
    }

    [Fact]
    public void The_shop_marks_the_goods_that_have_an_event()
    {
        // The event names a row of the shop, and the row's _item_type gives the goods. The event
        // for row 8 is over, so its goods are not marked.
        AddRows<table_shop.Data.Values>([new() { _key = 7, _item_type = 1 }, new() { _key = 8, _item_type = 4 }]);
        events.AddEventList(
        [
            Event(MoreInOffer, number: 5, key: 7),
            new() { event_type = MoreInOffer, event_value_int = 8, date_begin = Before, date_end = Before },
        ]);
        Assert.Equal([EGoodsType.Coin], Enum.GetValues<EGoodsType>().Where(events.IsAddingTo));
    }

    /// <summary>
    /// The ratio for mana comes before the slash and the one for coins after it. A part that is
    /// missing or not a number counts as 1.
    /// </summary>
    [Theory]
    [InlineData("1.5/2", 150, 40)]
    [InlineData("/2", 100, 40)]
    [InlineData("3", 300, 20)]
    [InlineData("much", 100, 20)]
    public void The_altar_gives_more_during_its_event(string ratios, int mana, int coin)
    {
        events.AddEventList([Event(EventVO.EVENT_TYPE_ALTAR_ACQUIRE, ratios)]);
        int m = 100;
        int c = 20;
        events.GetAltarReward(ref m, ref c);
        Assert.Equal((mana, coin), (m, c));
    }

    [Fact]
    public void Banners_are_downloaded_once_and_only_images_are_cached()
    {
        Device.DataFolder = Directory.CreateTempSubdirectory("roraz").FullName;
        File.WriteAllText(Path.Combine(Device.DataFolder, "a.gif"), "GIF89a");
        File.WriteAllText(Path.Combine(Device.DataFolder, "sorry.png"),
            "<html>Please sign in to this network.</html>");
        using var server = new Core.FileServer(Device.DataFolder);
        try
        {
            // One good image, a web page named like an image, a missing file, a name that leads
            // out of the folder, a local file and an empty address.
            string[] addresses =
            [
                .. ((string[])["a.gif", "sorry.png", "b.png", "..%2Fc.png"]).Select(name => server.Address + name),
                "file:///etc/hostname", "",
            ];
            for (int run = 0; run < 2; run++)
            {
                long before = Data.CountChanges(EData.Shop);
                Data.InitGameEvent([.. addresses.Select(address => Event(EventVO.EVENT_TYPE_SHOP_PACKAGE, address))]);
                // Failures must report a change too, or this would never reach the expected count.
                WebAgentTests.StepUntil(() => Data.CountChanges(EData.Shop) == before + addresses.Length);
                // An event whose image failed keeps its place with an empty texture. The second
                // round must use the stored a.gif, which is requested once in all.
                Assert.Equal(["a.gif", "", "", "", "", ""],
                    events.GetShopPackage().Select(package => Path.GetFileName(package.texture)));
            }
            Assert.Equal("GIF89a", File.ReadAllText(events.GetShopPackage()[0].texture));
            Assert.Equal(1, server.RequestedFiles.Count(name => name == "a.gif"));
            Assert.DoesNotContain(server.RequestedFiles, name => name.Contains("c.png"));
        }
        finally { Directory.Delete(Device.DataFolder, true); }
    }

    [Fact]
    public void The_lobby_does_not_wait_for_a_silent_banner_server()
    {
        using var server = new ScriptedServer(ScriptedServer.Silence);
        var net = NetManager.Instance;
        GalderEvent.EventManager.Instance.ExcuteEvent(new CResEventList
        {
            data = { result = eResult.Success, event_list = [Event(EventVO.EVENT_TYPE_SHOP_PACKAGE, server.Address + "never.png")] },
        });
        // No frame runs after the event, so the flag must be set at once and not when the download
        // ends.
        Assert.True(net.InitEventList);
    }
}
