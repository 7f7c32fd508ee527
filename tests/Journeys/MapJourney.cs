/*
 * Plays a new player's use of the territory map: selecting areas, paying to travel, overviews,
 * labels and popups. Tests act through taps, presses and drags at positions that the map view
 * converts from cells, then let the game run before they look at the screen, the client's data or
 * the server. Some change the server behind the client's back, others change only the client's
 * data, to create a difference between the two. Time matters throughout: a check made too early
 * sees the state before the reply or the animation.
 */
using Engine;
using Game;
using Game.Country;
using Server;
using Workbench;
using static Game.AccountGoodsVO;

namespace Tests.Journeys;

/// <summary>A new player on the territory map.</summary>
public sealed class MapJourney : InTheField
{
    /// <summary>
    /// Exists only while the map scene is loaded, so a test has to enter the map before using it.
    /// </summary>
    static GoogleMap_BrakkaKing Map => GoogleMap_BrakkaKing.Inst!;
    static MapCell Home => MapCell.At(Geo.Start);
    static int Kolva => Data.GetGoodsCount(EGoodsType.Kolva);
    /// <summary>
    /// Collected anew at each use, so it reflects the labels of the latest frame.
    /// </summary>
    static List<UIBrakkaKingInfo> Labels => Map.MyInfoUnits.GetAllInChildren<UIBrakkaKingInfo>();

    /// <summary>
    /// A short tap, with time for its effect to appear. By itself it does not open the area's
    /// popup, except after "WarpBrakkaGo" has been pressed.
    /// </summary>
    void TapArea(MapCell area)
    {
        Tap(Map.View.ToScreen(area));
        RunFor(0.3f);
    }

    /// <summary>Long-presses an area, which opens its popup.</summary>
    void LongPressArea(MapCell area)
    {
        Pointer.Report(Map.View.ToScreen(area), true);
        RunFor(0.7f);
        Pointer.Report(Map.View.ToScreen(area), false);
        See("Go there");
    }

    /// <summary>
    /// The scene alone is not enough: the field must also have finished entering, and its zone must
    /// be the requested cell.
    /// </summary>
    void UntilInField(MapCell area) =>
        Until(() => Stage.SceneName == "Scene_BrakkaAttack"
            && Field.fieldState == BrakkaAttackContainer.FieldState.Area_Enter
            && Field.ZoneArea == (area.X, area.Y),
            "the field of that area");

    [Fact]
    public void A_player_goes_from_the_lobby_to_a_distant_area_and_back()
    {
        Press("Territory");
        Press("OK");
        Assert.NotEmpty(Labels);

        // The diagonal neighbour, different from home in both coordinates. Kolva is noted before
        // the trip so that the price can be checked after it, and again after the free return.
        var far = Home.Beside(1, -1);
        var kolva = Kolva;
        TapArea(far);
        Assert.False(CanPress("Go there"), "a tap only requests the areas around it");
        LongPressArea(far);
        Press("Go there");
        UntilInField(far);
        Assert.Equal(kolva - SystemValues.FarVisitPrice, Kolva);

        ClosePopups();
        RunFor(1);
        // The top of the tree must be in front of the camera and within the middle fifth of the
        // screen's width.
        Assert.True(Camera.Main!.WorldToViewport(Page.Seat!.Top) is { Z: > 0, X: > 0.4f and < 0.6f },
            "the player does not face the tree");
        Press("Territory");
        Press("To the map");
        Until(() => CanPress("To the field"), "the map");
        Press("Hide for today");
        Press("OK");
        // The map now opens around the area that was visited, not around home.
        Assert.Equal(far, MapCell.At(Map.View.Centre));
        Press("Territory");
        Until(() => CanPress("To the field"), "the map again");
        RunFor(1);
        Assert.False(Shows("Hide for today"));
        Press("To the field");
        UntilInField(far);
        // Returning to the field where the player already was costs nothing, so the price has
        // still been paid only once.
        Assert.Equal(kolva - SystemValues.FarVisitPrice, Kolva);

        // Follows the Back button through its layers: the first press closes the menu, the second
        // asks about the lobby, the third dismisses that question, and the fourth asks again so
        // that it can be accepted.
        Player.EnterMap();
        Press("Menu");
        Back();
        Assert.False(Shows("back to the lobby?") || CanPress("Missions"));
        Back();
        See("back to the lobby?");
        Back();
        Assert.False(Shows("back to the lobby?") || Map.IsShowPOPUP);
        Back();
        CloseMessage("back to the lobby?", "To the lobby");
        Until(static () => Stage.SceneName == "Scene_Lobby" && Screens.IsOpen(EUIPage.UILobby), "the lobby");
        AssertSameAsServer();
    }

    [Fact]
    public void No_two_settlements_on_the_screen_have_the_same_name()
    {
        Player.EnterMap();
        // The render mode is static and outlives this test, so it is put back even if an assertion
        // fails.
        var mode = Device.RenderMode;
        Device.RenderMode = RenderMode.Capture; // otherwise names appear only after their tiles are painted
        try
        {
            for (int i = 0; i < 3; i++)
            {
                Map.View.SetMapPosition(new(Geo.Start.Latitude, Geo.Start.Longitude + i * 0.3), 14);
                RunFor(0.1f);
                var names = Stage.Find<NameLayer>()!.Node.GetAllInChildren<Label>()
                    .Select(static label => label.Text)
                    .ToList();
                // Without enough names the comparison below would prove little, as an empty list
                // has no duplicates.
                Assert.True(names.Count > 5, $"{names.Count} names");
                Assert.Equal(names.Distinct(), names);
            }
        }
        finally { Device.RenderMode = mode; }
    }

    /// <summary>Each time, the game is restarted a few frames later.</summary>
    [Fact]
    public void A_player_who_quits_during_a_paid_move_gets_the_price_back_or_is_there_next_time()
    {
        var far = Home.Beside(1, -1);
        HashSet<bool> hasArrived = [];
        // Tries seven moments to quit: after 1, 7, 13, 19, 25, 31 and 37 frames.
        for (int frames = 1; frames < 40; frames += 6)
        {
            // An earlier pass may have ended in the distant area, so each pass is put back home
            // first.
            SensorManager.LastPosition = new(Geo.Start.Latitude, Geo.Start.Longitude);
            Player.EnterMap();
            RunFor(1);
            int kolva = Kolva;
            Scene_GoogleMap.LeaveForField(far.Middle, paid: true, visit: true);
            for (int i = 0; i < frames; i++) Player.Step();
            Player.Restart();
            Player.EnterLobby();
            var (lat, lon) = SensorManager.LastPosition;
            bool isThere = MapCell.At(new(lat, lon)) == far;
            // Either the player is there and has paid, or is not there and has the old balance.
            // The frame count is on both sides only so that a failure shows which pass it was.
            Assert.Equal((frames, kolva - (isThere ? SystemValues.FarVisitPrice : 0)), (frames, Kolva));
            hasArrived.Add(isThere);
        }
        // Both outcomes must have occurred; otherwise the chosen frames would miss one side of the
        // moment when the move is completed.
        Assert.Equal(2, hasArrived.Count);
    }

    [Fact]
    public void A_tap_reloads_the_areas_around_it()
    {
        Player.EnterMap();
        Land? land = null;
        OnServer(player => land = Land.Block(player, Home.X - 1, Home.Y - 1, Home.X + 1, Home.Y + 1)
            .First(one => one.Owner is Rival));
        var area = new MapCell(land!.Tile.X, land.Tile.Y);
        RunFor(3);
        // Renamed only after the map has had time to load, so the new name can appear only if the
        // tap fetches the area again.
        OnServer(player => new Land(player, land.Tile).Edit().Rename("Moongarden"));
        TapArea(area);
        See("Moongarden");
    }

    [Fact]
    public void Before_a_paid_move_the_map_says_whether_the_area_can_be_challenged()
    {
        var area = Home.Beside(1, 0);
        var tile = new AreaTile(area.X, area.Y);
        // Another player, Lora, gets the area next to home, so that there is a tree to fight for.
        Player.Server.RunTransaction(Join("Lora"), lora =>
        {
            GuardDecks.Of(lora); // creates the first one
            new Land(lora, tile).HandTo(lora, deckIndex: 1, area.Middle.Latitude, area.Middle.Longitude);
        });
        Player.EnterMap();
        const string NoFight = "No fighting and no hiding here right now.";
        (Action<Land, global::Server.Player> Change, string Message)[] cases =
        [
            (static (_, _) => { }, "You can fight for its tree."),
            (static (land, player) => land.Tenure.HiddenUntil = player.Now.AddHours(1), NoFight),
            (static (land, player) => land.MarkBeaten(player.Rivals.All[0], TimeSpan.FromHours(1)), NoFight),
            (static (land, player) => land.MarkBeaten(player, TimeSpan.FromHours(1)), "You won! Plant your tree"),
        ];
        foreach (var (change, message) in cases)
        {
            OnServer(player =>
            {
                var land = new Land(player, tile).Edit();
                // All cases share one land. Lifting the hiding first keeps the second case from
                // deciding the later ones; marks of a beaten land are not removed, so the order of
                // the cases matters.
                land.Tenure.HiddenUntil = default;
                change(land, player);
            });
            LongPressArea(area);
            See(message);
            Back();
        }
    }

    [Fact]
    public void The_introduction_does_not_interrupt_a_player_who_has_already_opened_a_page()
    {
        Press("Territory");
        Press("My lands");
        See("You have no land right now.");
        // Gives the introduction time to appear, had it not been held back by the open page.
        RunFor(1);
        Assert.False(Shows("Hide for today"));
    }

    [Fact]
    public void A_player_without_Kolva_can_enter_only_the_area_where_they_are()
    {
        Player.EnterMap();
        RunFor(4); // until the map has loaded: any later reply would report the missing Kolva
        Press("WarpBrakkaGo");
        TapArea(Home.Beside(1, 0));
        // Spends the whole balance on the server once the popup is open, so that the refusal comes
        // only when "Go there" is pressed.
        OnServer(static player => player.Pay(GOODS_TYPE_KOLVA, player.Count(GOODS_TYPE_KOLVA)));
        Press("Go there");
        CloseMessage("Not enough Kolva");
        Assert.Equal("Scene_GoogleMap", Stage.SceneName);

        // The area where the player is can be entered with no Kolva at all.
        TapArea(Home);
        Press("Go there");
        UntilInField(Home);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void In_a_wide_window_the_popup_of_an_area_does_not_cover_it(int side)
    {
        Camera.SetWindowAspect(1.6f);
        Player.EnterMap();
        var land = Home.Beside(side, 0);
        Press("WarpBrakkaGo");
        TapArea(land);
        See("Go there");
        // The popup is on the opposite half of the screen. For side 1 the area has a positive X
        // and the popup a negative one, whose negated sign is 1 again.
        Assert.Equal(side, -Math.Sign(Stage.Find<UIPopupBrakkaAreaMove>()!.Node.Position.X));
        Assert.Equal(side, Math.Sign(Map.View.ToScreen(land).X));
    }

    [Fact]
    public void Dragging_the_map_shows_the_owners_of_the_areas_there()
    {
        Player.EnterMap();
        for (int i = 0; i < 4; i++) Drag(new(-300, 0), new(500, 0), 0.5f);
        RunFor(2);
        // Far enough from home that the labels checked next cannot belong to the areas first
        // loaded there.
        Assert.True(MapCell.At(Map.View.Centre).DistanceTo(Home) > 2 * AreaGrid.Reach);
        Assert.Contains(Labels, static label => Math.Abs(label.Node.Position.X) < 540);
    }

    [Fact]
    public void A_second_tap_in_an_overview_shows_its_counts_and_the_position_button_leads_home()
    {
        Player.EnterMap();
        foreach (var (level, areas) in ((string, string)[])[("MiddleGrid", "900"), ("LargeGrid", "14,400")])
        {
            Press(level);
            Until(static () => !Map.View.IsFlying, "the overview");
            Assert.Empty(Labels);
            Tap(new(300, 300));
            RunFor(0.3f);
            // The first tap must not show the counts; the second one at the same point does.
            Assert.False(Shows("All lands"));
            Tap(new(300, 300));
            CloseMessage(areas);
        }
        Press("MyPosition");
        Until(static () => !Map.View.IsFlying && Labels.Count > 0, "the areas at home");
        Assert.Equal((Home, 15d), (MapCell.At(Map.View.Centre), Map.View.Zoom));
    }

    [Fact]
    public void The_bag_opens_on_top_of_the_map_and_leads_back_to_it()
    {
        Player.EnterMap();
        Press("Bag");
        var roraz = Data.GetInvenRorazList()[0];
        Assert.False(CanPress("My lands"));
        // The request is sent while the bag covers the map, and its reply must reach the client's
        // data there too.
        Player.Ask(new ReqInvenToggleLockRoraz { inven_roraz_sid = roraz.m_nSID });
        Assert.True(Data.GetInvenRoraz(roraz.m_nSID)!.m_bLocked);
        Back();
        Press("My lands");
        CloseMessage("You have no land right now");
        Assert.Equal((false, false), (Screens.IsOpen(EUIPage.UILobby), Screens.IsOpen(EUIPage.UIMyInfo)));
    }

    [Fact]
    public void A_page_that_was_left_for_the_bag_opens_again_only_once()
    {
        // Pretends that the player left the map for another page. Entering the map must open the
        // deck list and clear this value, so that after Back the map stays bare.
        Screens.m_cSceneReturn = new() { eScene = eSCENE_TYPE.GOOGLEMAP };
        Player.EnterMap();
        Assert.Equal((true, null), (Screens.IsOpen(EUIPage.UIPopupBrakkaDeckList), Screens.m_cSceneReturn));
        Back();
        Until(() => CanPress("My lands"), "the bare map");
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(32767, 32767)]
    public void Areas_in_the_corners_of_the_world_have_labels_and_can_be_selected(int x, int y)
    {
        Player.EnterMap().ShowArea(x, y);
        Until(static () => !Map.View.IsFlying, "the corner");
        // Labels are needed on both halves of the screen, even though the selected cell lies at
        // the edge of the world.
        Assert.Contains(Labels, label => label.Node.Position.X < -200);
        Assert.Contains(Labels, label => label.Node.Position.X > 200);
        LongPressArea(new(x, y == 0 ? 2 : y - 2)); // the corner itself is behind the menus
    }

    [Fact]
    public void All_areas_on_the_screen_are_loaded_while_the_view_rests_and_stay_cached()
    {
        Player.EnterMap().View.SetMapPosition(Home.Middle, 13);
        RunFor(6);
        // Goes through 15 columns and 27 rows around home, row by row: i = 0 is (-7, -13) and i =
        // 404 is (7, 13). The comparison with the server's block includes this order.
        var known = Enumerable.Range(0, 15 * 27)
            .Select(static i => Home.Beside(i % 15 - 7, i / 15 - 13))
            .Where(Map.Owners.Has)
            .ToList();
        OnServer(player => Assert.Equal(Land.Block(player, Home.X - 7, Home.Y - 13, Home.X + 7, Home.Y + 13)
            .Where(static land => land.Owner != null || land.IsPublic)
            .Select(static land => new MapCell(land.Tile.X, land.Tile.Y)),
            known));
        // Moves the view far away; the areas seen before must still be known afterwards.
        Map.ShowArea(5, 5);
        RunFor(3);
        Assert.All(known, static area => Assert.True(Map.Owners.Has(area)));
    }

    [Fact]
    public void Only_owned_areas_and_squares_have_labels_which_show_markup_as_it_is()
    {
        const string Marked = "[FF0000]Red[-]";
        Player.EnterMap();
        RunFor(2);
        // One input for each rule: an owned area gets a label, an unowned one does not, and one
        // beyond the reach is ignored. The square at home gives way to the owned area there, while
        // the one to the west shows.
        Map.DrawRect([Area(0, TextMarks.Escape(Marked), owner: 7), Area(1, "Unowned", owner: 0),
            Area(AreaGrid.Reach + 1, "Outside", owner: 7)],
            [Zone(0, "Covered"), Zone(-1, "Square")]);
        Player.Step();
        Assert.NotEqual("Outside", Map.Owners.Find(Home.Beside(AreaGrid.Reach + 1, 0))?.area_name);
        // Keeps the labels of home and its neighbours to the west and east, sorted from west to
        // east. That is why "Square" is expected first.
        var names = Labels
            .Where(static label => Math.Abs(label.Node.Position.Y) < 135 && Math.Abs(label.Node.Position.X) < 405)
            .Select(static label => label.Node.GetInChildren<Label>()!)
            .OrderBy(static name => name.Node.Position.X)
            .ToList();
        // Reads the glyphs that are drawn, not the text that was set, so brackets swallowed as
        // markup would be noticed.
        Assert.Equal(["Square", Marked], names.Select(static name =>
            string.Concat(name.Glyphs.Select(static glyph => (char)glyph.Rune))));
        Assert.All(names[1].Glyphs, static glyph => Assert.Null(glyph.Colour));

        static KingAreaVO Area(int east, string name, long owner) =>
            new()
            {
                area_x = Home.X + east, area_y = Home.Y, area_name = name, owner_account_sid = owner,
                owner_account_name = "Lora", owner_account_level = 999,
            };
        static ZoneAreaVO Zone(int east, string name) =>
            new()
            {
                area_x = Home.X + east, area_y = Home.Y, area_name = name, area_condition = (int)EAreaType.Public,
            };
    }

    [Fact]
    public void Only_the_players_own_areas_have_a_pin_and_other_areas_warn_if_no_deck_is_free()
    {
        Player.EnterMap();
        foreach (bool isMine in (ReadOnlySpan<bool>)[false, true])
        {
            Data.UpdateBrakkaArea(new KingAreaVO
            {
                area_x = Home.X, area_y = Home.Y, owner_account_sid = isMine ? Account.nSid : 7,
            });
            Player.Step();
            Assert.Equal(isMine, Stage.Find<LandPin>() != null);
        }
        var layoutFaults = new LayoutFaults();
        foreach (bool isFree in (ReadOnlySpan<bool>)[true, false])
        {
            // The first deck decides whether one is free, which requires that the player has no
            // other resting deck.
            Data.GetBrakkaDeckList()[0].bGuard = !isFree;
            LongPressArea(Home.Beside(1, 0));
            Assert.Equal(!isFree, Shows("You need a resting territory deck"));
            layoutFaults.Check("the area's popup");
            Back();
        }
        // Checked after both states, so that the report covers the popup with and without the
        // warning.
        Assert.Empty(layoutFaults.Report);
    }

    [Fact]
    public void An_invalid_name_is_not_sent_and_an_area_that_was_lost_leaves_the_list()
    {
        Player.EnterMap();
        CBrakkaArea lost = new() { AREA_X = Home.X, AREA_Y = Home.Y };
        CBrakkaArea other = new() { AREA_X = 5, AREA_Y = 5 };
        // Both areas are added only on the client. The server does not count the first as the
        // player's, which is what makes the valid rename fail.
        Data.GetBrakkaAreaList().AddRange(lost, other);
        UIPopupBrakkaMsg.Lack(EGoodsType.Kolva);
        Back();
        Screens.GetUI<UIPopupAreaName>()!.OpenArea(lost);
        Press("Rename");
        // The space makes this name invalid, so no request goes out and both areas stay in the
        // list.
        Type("My Land\n");
        RunFor(0.3f);
        Assert.Equal(2, Data.GetBrakkaAreaList().Count);

        // Five backspaces shorten "My Land" to "My", so the name sent is "MyLand".
        Type("\b\b\b\b\bLand\n");
        CloseMessage("no longer yours");
        RunFor(0.3f);
        Assert.Equal([other], Data.GetBrakkaAreaList());
        // the earlier message led to the shop; this one must not
        Assert.Equal(("Scene_GoogleMap", false), (Stage.SceneName, Field.IsPopupOpen()));
    }
}
