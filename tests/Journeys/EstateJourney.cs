using Engine;
using Game;
using Game.Country;
using Server;
using Server.Operations;
using Workbench;

namespace Tests.Journeys;

/// <summary>A player who holds a land with two family trees, and looks after it.</summary>
public sealed class EstateJourney : AmongTheGuards
{
    const int Water = 5100001, GreatMight = 1160001;

    AreaTile tile;
    string name = "", firstKin = "";

    /// <summary>Whose the map says that the land is.</summary>
    KingAreaVO? OnMap => GoogleMap_BrakkaKing.Inst!.Owners.Find(new(tile.X, tile.Y));
    CBrakkaArea Area => Data.GetArea(tile.X, tile.Y)!;
    static int Held(EGoodsType goods) => Data.GetGoodsCount(goods);

    static Land Near(global::Server.Player server, bool square)
    {
        var start = AreaTile.At(Geo.Start.Latitude, Geo.Start.Longitude);
        return Enumerable.Range(1, 2500).Select(i => new Land(server, start.X + i % 50, start.Y + i / 50))
            .First(land => square ? land.IsPublic : land.Things.Count == 0);
    }

    void Hold(bool square = false) => Arrange(server =>
    {
        var land = Near(server, square);
        tile = land.Tile;
        land.HandTo(server, 1, tile.PointAt(0.2, 0.2).Lat, tile.PointAt(0.2, 0.2).Lon);
        name = land.Name;
        if (square) return;
        land.Tenure.AllowsFamily = true;
        foreach (var (i, kin) in server.Rivals.All.Take(2).Index())
            land.AddToFamily(kin, tile.PointAt(0.8, i * 0.3).Lat, tile.PointAt(0.8, i * 0.3).Lon);
        firstKin = server.Rivals.All[0].Name;
    });

    void GoThere() => EnterField(new(tile.PointAt(0.5, 0.5).Lat, tile.PointAt(0.5, 0.5).Lon));

    void LookAfter()
    {
        EnterMap();
        Press("My lands");
        Press("Manage");
    }

    [Fact]
    public void A_warning_leads_to_the_land_in_danger()
    {
        Hold();
        Arrange(server =>
        {
            var land = new Land(server, tile);
            land.MarkBeaten(server.Rivals.Near(land.GuardPoints, 0.5), TimeSpan.FromHours(20));
        });
        Restart();
        Press("Mail");
        Press(widget => widget.Node.GetInParents<UIMailbox>() != null && Bears(widget, "Territory"), "the news of the lands");
        See($"{name}: Your guards were beaten.");
        Press("Manage");
        Until(static () => Screens.IsOpen(EUIPage.UIPopupBrakkaIntegratedManagement), "the lands");
        Press("Manage");
        int chance = Area.nHoldPercent;
        See($"Chance to hold it: {chance}%");
        Give(static server => server.AddItem(GreatMight, 1));
        PressSlot("Meadow Deck", 1);
        Press("Red slot");
        Press("Attack +18%");
        Press("Equip");
        Until(() => Area.nHoldPercent > chance, "the greater chance");
        Back();

        chance = Area.nHoldPercent;
        PressSlot("Meadow Deck", 2);
        Press("Take out");
        Read("Call the guard back", "Call back");
        Until(() => Area.nHoldPercent < chance, "the smaller chance");
        See($"Chance to hold it: {Area.nHoldPercent}%");
    }

    [Fact]
    public void The_map_learns_what_becomes_of_a_land_when_its_time_in_danger_is_over()
    {
        Hold();
        Arrange(server =>
        {
            var land = new Land(server, tile);
            land.MarkBeaten(server.Rivals.Near(land.GuardPoints, 0.5), TimeSpan.FromSeconds(30));
        });
        EnterMap();
        Assert.True(Area.SecondsInDanger > 0);
        Until(() => Data.GetArea(tile.X, tile.Y) is not { strGuardEnd: not "" }, "what has become of it", 45);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Mail_and_page_say_which_friend_may_take_the_land_and_that_it_is_gone(bool acts)
    {
        Hold();
        var spot = tile.PointAt(0.5, 0.5);
        long lora = Join("Lora");
        Player.Server.RunTransaction(lora, friend =>
        {
            GuardDecks.Of(friend);
            FieldOperations.List(friend, new() { user_latitude = spot.Lat, user_longitude = spot.Lon });
            var (x, y) = tile;
            long seat = new Land(friend, tile).Tenure.Seat;
            LandConquestOperations.Start(friend, new() { king_area_x = x, king_area_y = y, zoneobj_sid = seat });
            friend.Edit<global::Server.Battle>().Began = friend.Now.AddMinutes(-1);
            LandConquestOperations.Finish(friend, new() { king_area_x = x, king_area_y = y, zoneobj_sid = seat, win = true });
        });
        GoThere();
        See("Your guards were beaten"); // stronger ones would not help
        Player.EnterLobby();
        Press("Mail");
        Press(widget => widget.Node.GetInParents<UIMailbox>() != null && Bears(widget, "Territory"), "the news of the lands");
        See($"{name}: Your guards were beaten.");
        Assert.False(CanPress("Manage"));
        Back();
        LookAfter();
        See("Lora can take this land until then.");

        Player.Server.RunTransaction(lora, friend =>
            LandConquestOperations.Plant(friend, new() { deck_index = 1, latitude = spot.Lat, longitude = spot.Lon }));
        if (acts) NetManager.Instance.RequestKingFailmyAgree(false, tile.X, tile.Y);
        else NetManager.Instance.RequestMissionList();
        Read("This land is no longer yours.");
        Assert.False(Screens.IsOpen(EUIPage.UIPopupBrakkaManagement));
        Until(() => OnMap?.owner_account_sid == lora, "her on the map");
    }

    [Fact]
    public void Tax_and_fruit_are_collected_once_and_the_map_goes_to_the_land()
    {
        Hold();
        Arrange(server =>
        {
            foreach (var thing in new Land(server, tile).Edit().Things) thing.Taxed = thing.Harvested = server.Now.AddHours(-8);
        });
        var coins = Held(EGoodsType.Coin);
        var kolva = Held(EGoodsType.Kolva);
        EnterMap();
        Press("My lands");
        Press("Collect");
        Until(() => Area.nAccumulratedCoin > 0, "the land's share");
        See($"You collected {Held(EGoodsType.Coin) - coins:N0} Coins!");
        Press("Collect");
        Read("no Coins to collect");

        int ripe = Area.nHarvestableKolva;
        Press("Pick Kolva");
        See($"You picked {ripe} Kolva!");
        Assert.Equal((kolva + ripe, 0), (Held(EGoodsType.Kolva), Area.nHarvestableKolva));
        Press("Pick Kolva");
        Read("No Kolva is ripe");
        AgreeWithServer();

        Press("On map");
        Until(() => GoogleMap_BrakkaKing.Inst!.View.Centre is var at && AreaTile.At(at.Latitude, at.Longitude) == tile,
            "the land in the middle");
        Assert.False(Screens.IsAnyPopupOpen);
    }

    [Theory]
    [InlineData("lobby", "Danger!")]
    [InlineData("map", ":59:")]
    [InlineData("My lands", "In danger!")]
    [InlineData("Manage", "Chance to hold it")]
    public void News_of_danger_and_of_its_end_reaches_what_is_open(string place, string sign)
    {
        Hold();
        if (place != "lobby") EnterMap();
        if (place is "My lands" or "Manage") Press("My lands");
        if (place == "Manage") Press(place);
        else if (place == "map") GoogleMap_BrakkaKing.Inst!.ShowArea(tile.X, tile.Y);
        RunFor(1);
        int asked = 0;
        void Count(CResKingAreaList reply) => asked += reply.request.BlocksInput ? 0 : 1;
        GalderEvent.EventManager.Instance.AddListener<CResKingAreaList>(Count);
        foreach (bool isLost in (bool[])[false, true])
        {
            Assert.False(Shows(sign));
            Happen(static (land, rival) => land.MarkBeaten(rival, TimeSpan.FromHours(20)));
            See(sign, patience: 2);
            Happen((land, rival) =>
            {
                var (lat, lon) = tile.PointAt(0.2, 0.2);
                if (isLost) land.HandTo(rival, 0, lat, lon);
                else
                {
                    land.Tenure.Winner = 0;
                    land.RecordDefence(rival);
                }
            });
            Until(() => !Shows(sign), "the end of the danger", patience: 2);
        }
        RunFor(3);
        Assert.Equal(4, asked); // once for each news, and in the background

        void Happen(Action<Land, Rival> change)
        {
            Arrange(server => change(new Land(server, tile).Edit(), server.Rivals.All[5]));
            NetManager.Instance.RequestMissionList();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Land_that_is_lost_while_it_is_shown_takes_its_danger_and_its_tax_along(bool onItsPage)
    {
        Hold();
        Arrange(server =>
        {
            var land = new Land(server, tile);
            foreach (var thing in land.Edit().Things) thing.Taxed = server.Now.AddHours(-8);
            land.MarkBeaten(server.Rivals.All[5], TimeSpan.FromSeconds(40));
        });
        EnterMap();
        Press("My lands");
        See("In danger!");
        if (onItsPage) Press("Manage");
        var (lat, lon) = tile.PointAt(0.2, 0.2);
        Arrange(server => new Land(server, tile).HandTo(server.Rivals.All[5], 0, lat, lon));
        if (onItsPage)
        {
            See("This land is no longer yours.", patience: 60);
            Press("OK");
        }
        See("You have no land right now.", patience: 60);
        Assert.False(Shows("In danger!"));
        Press("Collect");
        Read("no Coins to collect");
    }

    [Fact]
    public void A_land_gets_a_name_its_family_leaves_a_guard_is_called_back_and_then_it_is_given_up()
    {
        Hold();
        LookAfter();
        Press("Rename");
        See("Your first rename is free.");
        Press("Rename");
        Type("Mossy1");
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        using (new BadLine())
        {
            WebAgent.WaitForTransfer = static _ => Wait.RealSeconds(1);
            for (int presses = 0; presses < 2; presses++) // the second time it would no longer be free
            {
                Keys.Type('\n');
                RunFor(0.1f);
            }
            Until(() => Guards(1).strDeckName == "Mossy1" && OnMap?.area_name == "Mossy1", "the new name");
            RunFor(2);
        }
        Assert.Equal(kolva, Data.GetGoodsCount(EGoodsType.Kolva));
        Press("Rename");
        Press(widget => widget is PriceButton && Bears(widget, $"{SystemValues.AreaNamePrice.Value}"), "the price");
        Type("Mossy2\n");
        Until(() => OnMap?.area_name == "Mossy2", "the second name");
        Assert.Equal(kolva - SystemValues.AreaNamePrice, Data.GetGoodsCount(EGoodsType.Kolva));

        Press("Family ranking");
        Until(static () => Screens.IsOpen(EUIPage.UIPopupBrakkaFamily), "the ranking");
        Back();
        Arrange(server =>
        {
            foreach (var thing in new Land(server, tile).Edit().Things) thing.Taxed = server.Now.AddHours(-8);
        });
        PressIn<CFamilySlot>(firstKin, "Send off");
        Read($"Send {firstKin}'s tree away?", "Send away");
        See($"{firstKin}'s tree has left.");
        Until(() => Area.nAccumulratedCoin > 0, "the tax that was due by then");
        Press("Close the gate");
        Read("Send all family trees away", "Close the gate");
        Press("Open the gate");
        See("Welcome");
        Assert.False(CanPress("Send off") || CanPress("Family ranking"));
        Arrange(server =>
            Assert.Equal((true, 0),
                new Land(server, tile).Tenure is var tenure ? (tenure.AllowsFamily, tenure.Family.Sum()) : default));

        PressSlot("Meadow Deck", 0);
        Until(() => CanPress("Raise it in the bag"), "the leader");
        Assert.False(CanPress("Take out"));
        Back();
        PressSlot("Meadow Deck", 2);
        Press("Take out");
        Read("Call the guard back for 2,000 Coins?", "Call back");
        See("Your guard has come back.");
        DecksAgreeWithServer();

        Press("Give up");
        Read("Give up this land?", "Give it up");
        Until(static () => Data.GetBrakkaAreaList().Count == 0 && !Screens.IsAnyPopupOpen, "the empty map");
        DecksAgreeWithServer();
        Until(() => OnMap is null, "the free land on the map");
        Press("My lands");
        See("You have no land right now.");
    }

    [Fact]
    public void Who_gives_up_a_land_in_danger_is_not_told_that_it_is_lost()
    {
        Hold();
        Arrange(server => new Land(server, tile).MarkBeaten(server.Rivals.All[^1], TimeSpan.FromHours(20)));
        LookAfter();
        See("In danger!");
        Press("Give up");
        Read("Give up this land?", "Give it up");
        Until(static () => Data.GetBrakkaAreaList().Count == 0, "the answer");
        RunFor(1);
        Assert.False(Screens.IsAnyPopupOpen);
    }

    [Fact]
    public void A_list_of_lands_that_is_late_does_not_bring_back_one_that_was_given_up()
    {
        Hold();
        LookAfter();
        using var line = new BadLine();
        float late = 8;
        int answers = 0;
        void Count(CResKingAreaList _) => answers++;
        GalderEvent.EventManager.Instance.AddListener<CResKingAreaList>(Count);
        WebAgent.WaitForTransfer = transfer =>
        {
            transfer.Wait();
            return Wait.RealSeconds(late);
        };
        NetManager.Instance.RequestKingAreaList(blocksInput: false);
        late = 0;
        Press("Give up");
        Read("Give up this land?", "Give it up");
        Until(static () => Data.GetBrakkaAreaList().Count == 0, "the answer");
        Assert.Equal(0, answers);
        RunFor(10);
        Assert.Empty(Data.GetBrakkaAreaList());
        Assert.Equal(2, answers); // it was asked for once more
    }

    [Fact]
    public void A_land_that_was_taken_meanwhile_leaves_the_list_and_frees_its_guards()
    {
        Hold();
        LookAfter();
        Press("Close the gate");
        Arrange(server => new Land(server, tile).HandTo(server.Rivals.All[5], 0, tile.PointAt(0.2, 0.2).Lat, tile.PointAt(0.2, 0.2).Lon));
        Read("Send all family trees away", "Close the gate");
        Read("no longer yours");
        See("You have no land right now.");
        Assert.False(Screens.IsOpen(EUIPage.UIPopupBrakkaManagement));
        DecksAgreeWithServer();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_way_back_from_the_bag_leads_to_the_guard_over_its_land(bool inField)
    {
        Hold();
        if (!inField) LookAfter();
        else
        {
            GoThere();
            Press("Owner");
        }
        string scene = Stage.SceneName;
        PressSlot("Meadow Deck", 3);
        Press("Raise it in the bag");
        Until(() => CanPress("Raise"), "the monster in the bag");
        Back();
        Until(() => Stage.SceneName == scene && CanPress("Take out"), "the guard in its slot");
        Back();
        Until(() => CanPress("Give up") && Shows(name), "its land");
        Back();
        Assert.Equal(!inField, Screens.IsOpen(EUIPage.UIPopupBrakkaIntegratedManagement));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void In_the_field_a_land_is_given_up_and_its_zone_shown_free(bool square)
    {
        Hold(square);
        GoThere();
        Press("Owner");
        Press("Give up");
        Read(square ? "Give up this square?" : "Give up this land?", "Give it up");
        Until(static () => ZoneOwner.Here.Sid == 0, "a free zone");
        Assert.DoesNotContain(Data.GetBrakkaAreaList(), static area => area.IsMine);
        DecksAgreeWithServer();
    }

    [Fact]
    public void A_building_from_the_market_is_handed_over_to_be_placed_and_costs_nothing_yet()
    {
        Hold();
        GoThere();
        int kolva = Held(EGoodsType.Kolva);
        Press("Market");
        Press("Buildings");
        PressIn<BrakkaMarketSlot>("Windmill", "80");
        Read("Buy Windmill for 80 Kolva?", "Buy");
        Until(() => CanPress("Cancel"), "the choice of a place");
        Assert.Equal((kolva, false), (Held(EGoodsType.Kolva), Screens.IsAnyPopupOpen));
    }

    [Fact]
    public void Who_builds_on_somebody_elses_land_is_told_so()
    {
        Arrange(server =>
        {
            var land = Near(server, square: false);
            tile = land.Tile;
            land.HandTo(server.Rivals.All[5], 0, tile.PointAt(0.2, 0.2).Lat, tile.PointAt(0.2, 0.2).Lon);
        });
        GoThere();
        Press("Market");
        Press("Buildings");
        PressIn<BrakkaMarketSlot>("Windmill", "80");
        See("'s land. Attacking or defending");
        var layoutFaults = new LayoutFaults();
        layoutFaults.Check("the question");
        Assert.Empty(layoutFaults.Report);
    }

    [Fact]
    public void On_a_square_the_market_sells_water_and_nothing_else()
    {
        Hold(square: true);
        GoThere();
        int water = Data.GetInvenItemVolume(EItemCategory.Item, Water);
        Press("Market");
        PressIn<BrakkaMarketSlot>("Flower Bed", "3,000");
        Read("doesn't work on a square");
        PressIn<BrakkaMarketSlot>("Three bottles of spring water", "3,000");
        Read("for 3,000 Coins?", "Buy");
        Until(() => Data.GetInvenItemVolume(EItemCategory.Item, Water) == water + 3 && Field.TakesTaps, "three bottles");
        AgreeWithServer();
    }
}
