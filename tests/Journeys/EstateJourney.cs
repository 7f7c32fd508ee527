/*
 * Tests what an owner can do with land and what happens when it is in danger, lost or given up,
 * seen from the map, the mail, the field and the market. A test first sets up the land directly on
 * the server, which also fixes the tile that the lookups and the entry into the field rely on. The
 * client learns of it when it enters the map or the field or starts again. Later changes on the
 * server reach an open page through the reply to some request or when a danger runs out, and the
 * tests wait for the page to catch up.
 */
using Engine;
using Game;
using Game.Country;
using Server;
using Server.Operations;
using Workbench;

namespace Tests.Journeys;

/// <summary>A player manages an area of their own, with two family trees.</summary>
public sealed class EstateJourney : InTheTerritory
{
    const int Water = 5100001, GreatMight = 1160001;

    /// <summary>
    /// Set by TakeArea, or by the test itself where the land belongs to somebody else. Until then
    /// the lookups below point at the wrong place.
    /// </summary>
    AreaTile tile;
    string name = "", firstMember = "";

    /// <summary>The area's record on the map; null if the map shows no owner.</summary>
    KingAreaVO? OnMap => GoogleMap_BrakkaKing.Inst!.Owners.Find(new(tile.X, tile.Y));
    /// <summary>
    /// Looked up at each use, because a new list may replace the object. It expects the land to be
    /// in the client's data, so tests that wait for its loss call GetArea themselves.
    /// </summary>
    CBrakkaArea Area => Data.GetArea(tile.X, tile.Y)!;
    static int CountGoods(EGoodsType goods) => Data.GetGoodsCount(goods);

    /// <summary>Finds a square near the start, or an area without any objects.</summary>
    static Land FindNearStart(global::Server.Player player, bool square)
    {
        var start = AreaTile.At(Geo.Start.Latitude, Geo.Start.Longitude);
        // Walks a grid of 50 columns from the start: 1 is one step along x, 50 is one step along
        // y, and 2500 is fifty steps along y. The start tile itself is left out. First throws if
        // nothing suits.
        return Enumerable.Range(1, 2500).Select(i => new Land(player, start.X + i % 50, start.Y + i / 50))
            .First(land => square ? land.IsPublic : land.Things.Count == 0);
    }

    /// <summary>Gives the player a square, or a private area with two family trees.</summary>
    void TakeArea(bool square = false) => OnServer(player =>
    {
        var land = FindNearStart(player, square);
        tile = land.Tile;
        // The numbers are positions within the tile, so the land's own object stands near one
        // corner, away from the family trees at 0.8.
        land.HandTo(player, deckIndex: 1, tile.PointAt(0.2, 0.2).Lat, tile.PointAt(0.2, 0.2).Lon);
        name = land.Name;
        // A square gets no family, so firstMember stays empty.
        if (square) return;
        land.Tenure.AllowsFamily = true;
        // The two trees stand at 0 and 0.3 along the second axis, so they do not share a spot.
        foreach (var (i, member) in player.Rivals.All.Take(2).Index())
            land.AddToFamily(member, tile.PointAt(0.8, i * 0.3).Lat, tile.PointAt(0.8, i * 0.3).Lon);
        firstMember = player.Rivals.All[0].Name;
    });

    void EnterArea() => EnterField(new(tile.PointAt(0.5, 0.5).Lat, tile.PointAt(0.5, 0.5).Lon));

    /// <summary>
    /// Needs land that belongs to the player, or the list has nothing to manage.
    /// </summary>
    void OpenManagement()
    {
        EnterMap();
        Press("My lands");
        Press("Manage");
    }

    [Fact]
    public void A_warning_mail_leads_to_the_land_in_danger()
    {
        TakeArea();
        OnServer(player =>
        {
            var land = new Land(player, tile);
            // Twenty hours keep the danger open for the whole test.
            land.MarkBeaten(player.Rivals.PickNear(land.GuardPoints, 0.5), TimeSpan.FromHours(20));
        });
        // The client reads the new mail when it starts.
        Restart();
        Press("Mail");
        Press(widget => widget.Node.GetInParents<UIMailbox>() != null && HasTextOrName(widget, "Territory"),
            "the territory mails");
        See($"{name}: Your guards were beaten.");
        // The button in the mail leads to the list of lands, and the one in the list opens the
        // land itself.
        Press("Manage");
        Until(static () => Screens.IsOpen(EUIPage.UIPopupBrakkaIntegratedManagement), "the lands");
        Press("Manage");
        int chance = Area.nHoldPercent;
        See($"Chance to hold it: {chance}%");
        // The upgrade has to be in the bag before the slot is opened, or there is nothing to
        // equip.
        EditAccount(static player => player.AddItem(GreatMight, 1));
        PressSlot("Meadow Deck", 1);
        Press("Red slot");
        Press("Attack +18%");
        Press("Equip");
        Until(() => Area.nHoldPercent > chance, "the greater chance");
        Back();

        // Read again, since the upgrade has raised it. Taking out a guard must lower this new
        // value.
        chance = Area.nHoldPercent;
        PressSlot("Meadow Deck", 2);
        Press("Take out");
        CloseMessage("Call the guard back", "Call back");
        Until(() => Area.nHoldPercent < chance, "the smaller chance");
        See($"Chance to hold it: {Area.nHoldPercent}%");
    }

    [Fact]
    public void The_map_reloads_an_area_when_its_danger_is_over()
    {
        TakeArea();
        OnServer(player =>
        {
            var land = new Land(player, tile);
            // Short enough to run out while the map is open, and the wait below allows 45 seconds
            // for it.
            land.MarkBeaten(player.Rivals.PickNear(land.GuardPoints, 0.5), TimeSpan.FromSeconds(30));
        });
        EnterMap();
        Assert.True(Area.SecondsInDanger > 0);
        // Also true when the client no longer has the area, because the pattern does not match
        // null.
        Until(() => Data.GetArea(tile.X, tile.Y) is not { strGuardEnd: not "" }, "the end of the danger", 45);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Mail_and_page_name_the_friend_who_may_take_the_land_and_say_when_it_is_lost(bool changesLand)
    {
        TakeArea();
        var position = tile.PointAt(0.5, 0.5);
        long lora = Join("Lora");
        // Plays the friend's side on the server: she sees the field, starts a battle for the seat
        // and wins it. She has not planted anything yet, so the land still belongs to the player.
        Player.Server.RunTransaction(lora, friend =>
        {
            GuardDecks.Of(friend); // adds the first deck
            FieldOperations.List(friend, new() { user_latitude = position.Lat, user_longitude = position.Lon });
            var (x, y) = tile;
            long seat = new Land(friend, tile).Tenure.Seat;
            LandConquestOperations.Start(friend, new() { king_area_x = x, king_area_y = y, zoneobj_sid = seat });
            friend.Edit<global::Server.Battle>().Began = friend.Now.AddMinutes(-1); // long enough for a win
            LandConquestOperations.Finish(friend,
                new() { king_area_x = x, king_area_y = y, zoneobj_sid = seat, win = true });
        });
        EnterArea();
        See("Your guards were beaten"); // strengthening them only helps against rivals
        Player.EnterLobby();
        Press("Mail");
        Press(widget => widget.Node.GetInParents<UIMailbox>() != null && HasTextOrName(widget, "Territory"),
            "the territory mails");
        See($"{name}: Your guards were beaten.");
        // After a rival's win the mail offers this button, but not after a friend's.
        Assert.False(CanPress("Manage"));
        Back();
        OpenManagement();
        See("Lora can take this land until then.");

        // This is the step that makes the land hers. The client has not been told yet.
        Player.Server.RunTransaction(lora, friend =>
            LandConquestOperations.Plant(friend,
                new() { deck_index = 1, latitude = position.Lat, longitude = position.Lon }));
        // The loss must come to light in both ways: through a change to land that is no longer the
        // player's, or through an unrelated request.
        if (changesLand) NetManager.Instance.RequestKingFailmyAgree(false, tile.X, tile.Y);
        else NetManager.Instance.RequestMissionList(); // any reply reports new mail, here about the loss
        CloseMessage("This land is no longer yours.");
        Assert.False(Screens.IsOpen(EUIPage.UIPopupBrakkaManagement));
        Until(() => OnMap?.owner_account_sid == lora, "the new owner on the map");
    }

    [Fact]
    public void The_open_list_of_lands_no_longer_counts_the_Kolva_of_a_family_tree_that_a_friend_has_sent_away()
    {
        long me = Data.GetAccount().nSid;
        long lora = Join("Lora");
        // The friend owns this land and the player has a tree on it, last harvested a day ago, so
        // that its fruit is ripe.
        Player.Server.RunTransaction(lora, friend =>
        {
            GuardDecks.Of(friend); // adds the first deck
            var land = FindNearStart(friend, square: false);
            tile = land.Tile;
            land.HandTo(friend, deckIndex: 1, tile.PointAt(0.2, 0.2).Lat, tile.PointAt(0.2, 0.2).Lon);
            land.Tenure.AllowsFamily = true;
            land.AddToFamily(friend.FindRequired(me), tile.PointAt(0.8, 0.2).Lat, tile.PointAt(0.8, 0.2).Lon)
                .Harvested = friend.Now.AddDays(-1);
        });
        EnterMap();
        Press("My lands");
        RunFor(1); // until no list of lands is on its way
        // Both are read before the tree is sent away, as the fruit then moves from the list to the
        // purse.
        var (ripe, kolva) = (Area.nHarvestableKolva, CountGoods(EGoodsType.Kolva));
        Assert.True(ripe > 0);
        Player.Server.RunTransaction(lora, friend => LandCareOperations.RemoveFromFamily(friend,
            new() { king_area_x = tile.X, king_area_y = tile.Y, family_index = 0 }));
        NetManager.Instance.RequestMissionList(); // any reply reports new mail
        // One condition for both, so the fruit is never accepted as counted twice or lost.
        Until(() => Data.GetArea(tile.X, tile.Y) is null && CountGoods(EGoodsType.Kolva) == kolva + ripe,
            "the Kolva in the purse instead of in the list");
    }

    [Fact]
    public void Tax_and_fruit_are_collected_once_and_the_map_moves_to_the_land()
    {
        TakeArea();
        OnServer(player =>
        {
            // Eight hours without a collection make both Coins and Kolva due.
            foreach (var thing in new Land(player, tile).Edit().Things)
                thing.Taxed = thing.Harvested = player.Now.AddHours(-8);
        });
        var coins = CountGoods(EGoodsType.Coin);
        var kolva = CountGoods(EGoodsType.Kolva);
        EnterMap();
        Press("My lands");
        Press("Collect");
        // This number rises when tax is paid out, so it is not the amount still due.
        Until(() => Area.nAccumulratedCoin > 0, "the area's coins");
        See($"You collected {CountGoods(EGoodsType.Coin) - coins:N0} Coins!");
        Press("Collect");
        CloseMessage("no Coins to collect");

        // Taken before the picking, which sets it to 0. The purse must grow by exactly this
        // number.
        int ripe = Area.nHarvestableKolva;
        Press("Pick Kolva");
        See($"You picked {ripe} Kolva!");
        Assert.Equal((kolva + ripe, 0), (CountGoods(EGoodsType.Kolva), Area.nHarvestableKolva));
        Press("Pick Kolva");
        CloseMessage("No Kolva is ripe");
        AssertSameAsServer();

        Press("On map");
        Until(() => GoogleMap_BrakkaKing.Inst!.View.Centre is var centre
            && AreaTile.At(centre.Latitude, centre.Longitude) == tile,
            "the land in the middle");
        Assert.False(Screens.IsAnyPopupOpen);
    }

    [Theory]
    [InlineData("lobby", "Danger!")]
    [InlineData("map", ":59:")]
    [InlineData("My lands", "In danger!")]
    [InlineData("Manage", "Chance to hold it")]
    public void Open_pages_show_when_a_danger_begins_and_ends(string page, string text)
    {
        TakeArea();
        // The pages lie behind one another: "Manage" is reached through "My lands", and that
        // through the map.
        if (page != "lobby") EnterMap();
        if (page is "My lands" or "Manage") Press("My lands");
        if (page == "Manage") Press(page);
        else if (page == "map") GoogleMap_BrakkaKing.Inst!.ShowArea(tile.X, tile.Y);
        RunFor(1);
        int requests = 0;
        // Counts the lists requested in the background and leaves out those that block input. It
        // listens only after the page has loaded, so the lists loaded on the way are not counted.
        void Count(CResKingAreaList reply) => requests += reply.request.BlocksInput ? 0 : 1;
        GalderEvent.EventManager.Instance.AddListener<CResKingAreaList>(Count);
        // The danger ends twice, first because the guards hold the land and then because the rival
        // takes it.
        foreach (bool isLost in (bool[])[false, true])
        {
            Assert.False(Shows(text));
            ChangeArea(static (land, rival) => land.MarkBeaten(rival, TimeSpan.FromHours(20)));
            See(text, timeout: 2);
            ChangeArea((land, rival) =>
            {
                var (lat, lon) = tile.PointAt(0.2, 0.2);
                if (isLost) land.HandTo(rival, deckIndex: 0, lat, lon);
                else
                {
                    land.Tenure.Winner = 0;
                    land.RecordDefence(rival);
                }
            });
            Until(() => !Shows(text), "the end of the danger", timeout: 2);
        }
        // Gives surplus requests time to arrive. Two rounds with a beginning and an end each make
        // four.
        RunFor(3);
        Assert.Equal(4, requests); // one for each change, in the background

        void ChangeArea(Action<Land, Rival> change)
        {
            OnServer(player => change(new Land(player, tile).Edit(), player.Rivals.All[5]));
            // The reply to this request tells the client that something has changed, and the
            // client then asks for the list itself.
            NetManager.Instance.RequestMissionList();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Land_that_is_lost_while_its_page_is_open_no_longer_shows_danger_or_tax(bool onManagementPage)
    {
        TakeArea();
        OnServer(player =>
        {
            var land = new Land(player, tile);
            foreach (var thing in land.Edit().Things) thing.Taxed = player.Now.AddHours(-8);
            // Must outlast the way to the page, where the danger is still expected, and end within
            // the waits of 60 seconds below.
            land.MarkBeaten(player.Rivals.All[5], TimeSpan.FromSeconds(40));
        });
        EnterMap();
        Press("My lands");
        See("In danger!");
        if (onManagementPage) Press("Manage");
        var (lat, lon) = tile.PointAt(0.2, 0.2);
        // No request follows, so the page has to find out by itself when the danger runs out.
        OnServer(player => new Land(player, tile).HandTo(player.Rivals.All[5], deckIndex: 0, lat, lon));
        if (onManagementPage)
        {
            See("This land is no longer yours.", timeout: 60);
            Press("OK");
        }
        See("You have no land right now.", timeout: 60);
        Assert.False(Shows("In danger!"));
        // Eight hours of tax were due on the lost land, and none of it may be paid to the former
        // owner.
        Press("Collect");
        CloseMessage("no Coins to collect");
    }

    [Fact]
    public void An_area_is_renamed_loses_its_family_and_a_guard_and_is_given_up()
    {
        TakeArea();
        OpenManagement();
        Press("Rename");
        See("Your first rename is free.");
        Press("Rename");
        Type("Mossy1");
        int kolva = Data.GetGoodsCount(EGoodsType.Kolva);
        // Holds back the reply, so the second Enter comes while the first rename is still
        // unanswered.
        DelayReplies(1);
        for (int i = 0; i < 2; i++) // a second rename would not be free
        {
            Keys.Type('\n');
            RunFor(0.1f);
        }
        Until(() => Guards(1).strDeckName == "Mossy1" && OnMap?.area_name == "Mossy1", "the new name");
        // Time for a second rename to be charged, if one was sent.
        RunFor(2);
        DelayReplies(0);
        Assert.Equal(kolva, Data.GetGoodsCount(EGoodsType.Kolva));
        Press("Rename");
        Press(widget => widget is PriceButton && HasTextOrName(widget, $"{SystemValues.AreaNamePrice.Value}"),
            "the price");
        // The line break at the end confirms the name.
        Type("Mossy2\n");
        Until(() => OnMap?.area_name == "Mossy2", "the second name");
        Assert.Equal(kolva - SystemValues.AreaNamePrice, Data.GetGoodsCount(EGoodsType.Kolva));

        Press("Family ranking");
        Until(static () => Screens.IsOpen(EUIPage.UIPopupBrakkaFamily), "the ranking");
        Back();
        // Makes tax due before the tree leaves, because sending it off pays out what has built up.
        OnServer(player =>
        {
            foreach (var thing in new Land(player, tile).Edit().Things) thing.Taxed = player.Now.AddHours(-8);
        });
        PressIn<CFamilySlot>(firstMember, "Send off");
        CloseMessage($"Send {firstMember}'s tree away?", "Send away");
        See($"{firstMember}'s tree has left.");
        Until(() => Area.nAccumulratedCoin > 0, "the tax that was due");
        Press("Close the gate");
        CloseMessage("Send all family trees away", "Close the gate");
        Press("Open the gate");
        See("Welcome");
        Assert.False(CanPress("Send off") || CanPress("Family ranking"));
        OnServer(player =>
        {
            var tenure = new Land(player, tile).Tenure;
            // Empty places in the family are 0, so the sum is 0 once everyone has left.
            Assert.Equal((true, 0), (tenure.AllowsFamily, tenure.Family.Sum()));
        });

        PressSlot("Meadow Deck", 0);
        // Waits for the popup first, or the missing button below would prove nothing. The leader
        // in slot 0 cannot be taken out, while the guard in slot 2 can.
        Until(() => CanPress("Raise it in the bag"), "the leader");
        Assert.False(CanPress("Take out"));
        Back();
        PressSlot("Meadow Deck", 2);
        Press("Take out");
        CloseMessage("Call the guard back for 2,000 Coins?", "Call back");
        See("Your guard has come back.");
        AssertDecksSameAsServer();

        Press("Give up");
        CloseMessage("Give up this land?", "Give it up");
        Until(static () => Data.GetBrakkaAreaList().Count == 0 && !Screens.IsAnyPopupOpen, "the empty map");
        AssertDecksSameAsServer();
        Until(() => OnMap is null, "the free land on the map");
        Press("My lands");
        See("You have no land right now.");
    }

    [Fact]
    public void A_player_who_gives_up_land_in_danger_is_not_told_that_it_is_lost()
    {
        TakeArea();
        OnServer(player => new Land(player, tile).MarkBeaten(player.Rivals.All[^1], TimeSpan.FromHours(20)));
        OpenManagement();
        See("In danger!");
        Press("Give up");
        CloseMessage("Give up this land?", "Give it up");
        Until(static () => Data.GetBrakkaAreaList().Count == 0, "the reply");
        // Leaves time for a message about the loss to appear.
        RunFor(1);
        Assert.False(Screens.IsAnyPopupOpen);
    }

    [Fact]
    public void A_late_list_of_lands_does_not_bring_back_one_that_was_given_up()
    {
        TakeArea();
        OpenManagement();
        int replies = 0;
        void Count(CResKingAreaList _) => replies++;
        GalderEvent.EventManager.Instance.AddListener<CResKingAreaList>(Count);
        // Holds back the reply to the list alone. The delay is lifted before the land is given up,
        // so that reply overtakes the older list.
        DelayReplies(8);
        NetManager.Instance.RequestKingAreaList(blocksInput: false);
        DelayReplies(0);
        Press("Give up");
        CloseMessage("Give up this land?", "Give it up");
        Until(static () => Data.GetBrakkaAreaList().Count == 0, "the reply");
        // Proves the order: the land is gone and the old list, which still contains it, has yet to
        // arrive.
        Assert.Equal(0, replies);
        RunFor(10);
        Assert.Empty(Data.GetBrakkaAreaList());
        // The late list and the one requested after it.
        Assert.Equal(2, replies); // the list was requested again
    }

    [Fact]
    public void Land_that_a_rival_has_taken_leaves_the_list_and_frees_its_guards()
    {
        TakeArea();
        OpenManagement();
        Press("Close the gate");
        var (lat, lon) = tile.PointAt(0.2, 0.2);
        // The question about the gate is already open, so the client learns of the loss from the
        // reply to its answer.
        OnServer(player => new Land(player, tile).HandTo(player.Rivals.All[5], deckIndex: 0, lat, lon));
        CloseMessage("Send all family trees away", "Close the gate");
        CloseMessage("no longer yours");
        See("You have no land right now.");
        Assert.False(Screens.IsOpen(EUIPage.UIPopupBrakkaManagement));
        AssertDecksSameAsServer();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_visit_to_the_bag_the_guard_is_shown_again_on_top_of_its_area(bool inField)
    {
        TakeArea();
        if (!inField) OpenManagement();
        else
        {
            EnterArea();
            Press("Owner");
        }
        // The bag may replace the scene, so the way back is complete only when this one is on
        // stage again with the guard's popup open.
        string scene = Stage.SceneName;
        PressSlot("Meadow Deck", 3);
        Press("Raise it in the bag");
        Until(() => CanPress("Raise"), "the monster in the bag");
        Back();
        Until(() => Stage.SceneName == scene && CanPress("Take out"), "the guard in its slot");
        Back();
        Until(() => CanPress("Give up") && Shows(name), "its land");
        Back();
        // On the map the list of lands lies under the land's page, while in the field there is no
        // list to return to.
        Assert.Equal(!inField, Screens.IsOpen(EUIPage.UIPopupBrakkaIntegratedManagement));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Land_that_is_given_up_in_the_field_is_shown_as_free(bool square)
    {
        TakeArea(square);
        EnterArea();
        Press("Owner");
        Press("Give up");
        CloseMessage(square ? "Give up this square?" : "Give up this land?", "Give it up");
        // An owner of 0 means that the zone is free.
        Until(static () => ZoneOwner.Here.Sid == 0, "a free zone");
        Assert.DoesNotContain(Data.GetBrakkaAreaList(), static area => area.IsMine);
        AssertDecksSameAsServer();
    }

    [Fact]
    public void A_building_from_the_market_costs_nothing_until_it_is_placed()
    {
        TakeArea();
        EnterArea();
        int kolva = CountGoods(EGoodsType.Kolva);
        Press("Market");
        Press("Buildings");
        PressIn<BrakkaMarketSlot>("Windmill", "80");
        CloseMessage("Buy Windmill for 80 Kolva?", "Buy");
        Until(() => CanPress("Cancel"), "the choice of a place");
        // Buying only leads to the choice of a place, with the popups closed so that the land can
        // be tapped.
        Assert.Equal((kolva, false), (CountGoods(EGoodsType.Kolva), Screens.IsAnyPopupOpen));
    }

    [Fact]
    public void A_player_who_builds_on_another_players_land_is_told_so()
    {
        OnServer(player =>
        {
            var land = FindNearStart(player, square: false);
            // The land goes to a rival, so the tile has to be kept here for EnterArea.
            tile = land.Tile;
            land.HandTo(player.Rivals.All[5], deckIndex: 0, tile.PointAt(0.2, 0.2).Lat, tile.PointAt(0.2, 0.2).Lon);
        });
        EnterArea();
        Press("Market");
        Press("Buildings");
        PressIn<BrakkaMarketSlot>("Windmill", "80");
        See("'s land. Attacking or defending");
        // The rival's name makes this text vary in length, so its layout is checked as well.
        var layoutFaults = new LayoutFaults();
        layoutFaults.Check("the question");
        Assert.Empty(layoutFaults.Report);
    }

    [Fact]
    public void On_a_square_the_market_sells_only_water()
    {
        TakeArea(square: true);
        EnterArea();
        // Read before buying, since the bag may already hold some. One purchase adds three
        // bottles.
        int water = Data.GetInvenItemVolume(EItemCategory.Item, Water);
        Press("Market");
        PressIn<BrakkaMarketSlot>("Flower Bed", "3,000");
        CloseMessage("doesn't work on a square");
        PressIn<BrakkaMarketSlot>("Three bottles of spring water", "3,000");
        CloseMessage("for 3,000 Coins?", "Buy");
        Until(() => Data.GetInvenItemVolume(EItemCategory.Item, Water) == water + 3 && Field.TakesTaps,
            "three bottles");
        AssertSameAsServer();
    }
}
