/*
 * Drives the running game as a player would, with taps, keys and steps of simulated time, and
 * checks both the field page and the server's data. The constructor enters the field for each test
 * case. A typical test thins out the markers, places the avatar at a chosen distance, taps, and
 * then waits for a text or a state. Tests that depend on a daily counter or on energy edit the
 * server's record first, and enter the field again where the page must start from the new values.
 * Checks assigned to Player.Stepped run during the steps that follow, until they are set to null.
 */
using System.Numerics;
using Engine;
using Game;
using Game.Country;
using Server;
using static Game.DeployVO;

namespace Tests.Journeys;

/// <summary>Creatures, boxes and traps in the field, and what happens if one is no longer available.</summary>
public sealed class MarkerJourney : InTheField
{
    /// <summary>
    /// xUnit creates a new instance for each case, so each one begins with its own entry into the
    /// field.
    /// </summary>
    public MarkerJourney() => EnterField();

    /// <summary>Returns the nearest marker of a type, and removes all others.</summary>
    static Attack_Marker IsolateNearest(eType type)
    {
        var nearest = Nearest(type);
        // ToList completes the enumeration before the first removal, so the loop does not read a
        // collection that it is changing.
        foreach (var other in Page.mGPSItemBox.Markers.Except([nearest]).ToList())
            Page.mGPSItemBox.RemoveMarkerData(other);
        return nearest;
    }

    /// <summary>
    /// Stops right after the press on Catch and does not wait for a result, because one caller
    /// expects a refusal and the other a lost connection.
    /// </summary>
    void BeginFight(Attack_Marker wild)
    {
        StandBefore(wild.objMarker.Position);
        TapMarker(wild);
        Press("Catch");
    }

    [Fact]
    public void A_creature_greets_the_player_and_is_in_the_bag_once_it_is_caught()
    {
        var wild = IsolateNearest(eType.Roraz);
        Assert.InRange(wild.scriptMarker.Distance, 0, 50); // a new player does not have to search
        // The IDs owned before the catch are what later identifies the new creature in the bag.
        var known = Data.GetInvenRorazList().Select(static one => one.m_nSID).ToList();
        // towards the middle of the zone, so as not to leave it
        Page.mAvatar.Teleport(wild.objMarker.Position
            + new Vector3(Math.Sign(Page.mLocationMgr.zoneCenterPos.X - wild.objMarker.Position.X) * 60, 0, 0));
        // The avatar now stands 60 to the east or west of the creature. Only W is held from here
        // on, which walks ahead of the camera, so the creature comes into reach only if pressing
        // the sign has turned the view towards it.
        Press(static widget => widget.Get<MarkerSign>() != null, "the sign that points to it");
        RunFor(0.5f);
        Keys.Report(Key.W, true);
        Until(wild.IsTouchOn, "the creature in reach");
        Until(() => wild.objMarker.GetInChildren<WildCreature>()!.Node.Child("pr_exmark") != null, "its greeting",
            timeout: 0.5f);
        Keys.Report(Key.W, false);
        RunFor(0.5f);
        // The rest of the test needs a successful catch, so this comes before the tap that leads
        // to it.
        BeLucky();
        TapMarker(wild);
        Press("Catch");
        Press("Tap to continue");
        ClosePopups();
        Assert.True(wild.scriptMarker == null);

        Back();
        Press("To the lobby");
        Press("Bag");
        // Single fails if there is no new ID and also if there are two, so a catch that is
        // credited twice is noticed.
        var caught = Assert.Single(Data.GetInvenRorazList(), one => !known.Contains(one.m_nSID));
        Assert.Equal(wild.data.deploy_key, caught.m_nKey);
        Until(() =>
            Stage
                .Find<UIInven>()!.Node
                .GetAllInChildren<Picture>()
                .Exists(one => one.Image == CommonUtil.GetPortrait(caught.m_strIconName)),
            "its tile");
        AssertSameAsServer();
    }

    [Theory]
    [InlineData(0, -1)]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    public void A_creature_steps_aside_can_be_tapped_there_and_returns_to_its_marker(int east, int north)
    {
        // The creature must step aside whichever way the player comes from. With (0, -1) the
        // player starts 25 to the north of it, walks south through its place, and later continues
        // to 20 south of it.
        var wild = IsolateNearest(eType.Roraz);
        var home = wild.objMarker.Position;
        var direction = new Vector3(east, 0, north);
        StandBefore(home - direction * 25, 0);
        // Checked during the walk and not only at its end, so that even a brief overlap with the
        // avatar or its companion fails. The upper bound keeps the creature from evading by
        // running far away.
        Player.Stepped = () =>
        {
            var creature = wild.objMarker.GetInChildren<WildCreature>()!.Node.Position;
            Assert.All((Node[])[Page.mAvatar.Body, Page.mAvatar.LeadBody],
                figure => Assert.InRange(Vector3.Distance(figure.Position, creature), 2.5f, 40));
        };
        Page.mAvatar.WalkTo(home);
        RunFor(4);
        Assert.True(HasClearing(), "the scenery around it is not cleared");
        // Aims at where the creature stands now, not at its marker, and 2 above its node so as to
        // hit the body instead of the ground.
        TapWorld(wild.objMarker.GetInChildren<WildCreature>()!.Node.Position + Vector3.UnitY * 2);
        See("Catch chance");
        Back();
        Page.mAvatar.WalkTo(home + direction * 20);
        RunFor(6);
        // The player is now about 20 past the marker, so the creature has room to come back to it.
        Assert.InRange(Vector3.Distance(wild.objMarker.GetInChildren<WildCreature>()!.Node.Position, home), 0, 3);
        Assert.False(HasClearing());
        Player.Stepped = null;

        // Looks up the creature's position at each call, so the same check works both where it
        // stepped aside and after its return.
        bool HasClearing() =>
            Clearing.Covers(wild.objMarker.GetInChildren<WildCreature>()!.Node.Position.ToGround(), 0);
    }

    [Fact]
    public void A_chased_creature_stays_within_reach_and_does_not_run_into_the_companion()
    {
        var wild = IsolateNearest(eType.Roraz);
        StandBefore(wild.objMarker.Position);
        var creature = wild.objMarker.GetInChildren<WildCreature>()!.Node;
        Player.Stepped = () =>
            Assert.InRange(Vector3.Distance(Page.mAvatar.LeadBody.Position, creature.Position), 0.7f, 40);
        // 48 rounds of 0.25 seconds make a chase of 12 seconds. The direction is computed anew in
        // each round, because both the creature and the camera may have moved.
        for (int i = 0; i < 48; i++)
        {
            var camera = Camera.Main!.Node;
            var direction = Vector3.Normalize(creature.Position - Here);
            // The cross product with the vertical axis gives a level direction ahead even if the
            // camera looks down: a right of (1, 0, 0) gives (0, 0, 1).
            var ahead = Vector3.Cross(camera.Right, Vector3.UnitY);
            Steer(Vector3.Dot(direction, camera.Right), Vector3.Dot(direction, ahead));
            RunFor(0.25f);
            Assert.True(wild.IsTouchOn());
        }
        Player.Stepped = null;
        // Releases all four keys, so that the player stands still for the tap.
        Steer(0, 0);
        RunFor(0.5f);
        TapWorld(creature.Position + Vector3.UnitY * 2);
        See("Catch chance");

        static void Steer(float right, float ahead)
        {
            // Directions are 45° apart, so the border lies at 22.5°, whose sine is about 0.38. A
            // creature 30° to the right gives 0.5 and 0.87 and presses D and W; one at 20° gives
            // 0.34 and 0.94 and presses W alone.
            const float threshold = 0.38f; // selects the nearest of eight directions
            Keys.Report(Key.D, right > threshold);
            Keys.Report(Key.A, right < -threshold);
            Keys.Report(Key.W, ahead > threshold);
            Keys.Report(Key.S, ahead < -threshold);
        }
    }

    [Fact]
    public void A_sign_keeps_its_creature_while_others_come_nearer()
    {
        // Three different kinds, so that their portraits can be told apart when the order is
        // compared.
        var wild = Page.mGPSItemBox.Markers
            .Where(static one => one.data.type == eType.Roraz)
            .DistinctBy(static one => one.data.deploy_key)
            .Take(3).ToList();
        foreach (var other in Page.mGPSItemBox.Markers.Except(wild).ToList()) Page.mGPSItemBox.RemoveMarkerData(other);
        // The second call swaps the nearest and the farthest creature. Lists are compared in
        // order, so a page that sorted its signs by distance would fail.
        Assert.Equal(PortraitsAt(40, 50, 60), PortraitsAt(60, 50, 40));

        List<string> PortraitsAt(params float[] metres)
        {
            foreach (var (marker, distance) in wild.Zip(metres))
                marker.objMarker.Position = Here - Vector3.UnitZ * distance; // behind the camera
            // The signs are read after one step, which lets the page react to the new positions.
            Player.Step();
            return [.. Stage.Find<MarkerSigns>()!.Node.GetAllInChildren<Picture>()
                .Select(static portrait => portrait.Image)];
        }
    }

    [Theory]
    [InlineData(-0.47f), InlineData(0.47f)]
    public void A_creature_at_the_side_of_a_wide_window_is_visible(float side)
    {
        Camera.SetWindowAspect(16 / 9f);
        RunFor(0.5f);
        var wild = IsolateNearest(eType.Roraz);
        // The horizontal position counts from the middle of the screen, so ±0.5 would be its edges
        // and ±0.47 lies just inside them. The marker is put where the ray through that point
        // meets the ground.
        wild.objMarker.Position = Ray.Through(Camera.Main!, new(side * Camera.ScreenWidth, 300)).Ground!.Value;
        RunFor(0.5f);
        Assert.True(wild.objMarker.Child("marker")!.Active);
    }

    [Fact]
    public void A_distant_creature_hides_its_details_until_the_player_has_come_closer()
    {
        var wild = IsolateNearest(eType.Roraz);
        StandBefore(wild.objMarker.Position, 60);
        TapWorld(Here + Vector3.UnitZ * 20); // begins a walk, which the next tap ends
        RunFor(0.5f);
        TapMarker(wild);
        See("Too far away to tell.");
        Assert.False(CanPress("Catch") || Shows("Catch chance"));
        // Taken while the popup is open. If the walk had not ended, the position would differ half
        // a second later.
        var position = Here;
        RunFor(0.5f);
        Assert.Equal(position, Here);
        Back();
        StandBefore(wild.objMarker.Position);
        TapMarker(wild);
        See("Catch chance");
        Assert.True(CanPress("Catch"));
    }

    [Fact]
    public void A_hidden_creature_says_that_water_is_missing_and_attacks_once_there_is_some()
    {
        var hidden = IsolateNearest(eType.Attack);
        // Without water the fight must not start even at a distance of 3. Nothing is tapped in
        // this test: coming close brings the message, and the change to 1 starts the fight.
        Field.WaterCountChange(0);
        StandBefore(hidden.objMarker.Position, 3);
        See("out of energy");
        Assert.False(Screens.IsOpen(EUIPage.UIPopupHiddenRorazAppear));
        Field.WaterCountChange(1);
        Until(static () => Page.mFightField.IsRunning, "the fight");
    }

    [Fact]
    public void A_box_opens_only_within_reach_and_the_last_one_of_the_day_removes_the_others()
    {
        // One box below the daily limit, so that the next box of Hearts is the last one.
        OnServer(static server =>
            server.EditDaily<FieldDay>().Opened[(int)eType.ItemHeart] = SystemValues.HeartBoxesADay - 1);
        // The constructor has already entered the field with the old count, so the page has to be
        // entered again.
        EnterField();
        var box = Nearest(eType.ItemHeart);
        // Leaves only the boxes of Hearts, so the empty list at the end shows that opening one of
        // them has removed the rest.
        foreach (var type in (eType[])[eType.Roraz, eType.Attack, eType.Trap, eType.ItemRecovery])
            Page.mGPSItemBox.RemoveAll(type);
        int hearts = Data.GetGoodsCount(EGoodsType.Heart);
        RunFor(2.5f); // until the removed markers have disappeared
        // One unit outside the reach here and one unit inside it below, which tests both sides of
        // the limit.
        StandBefore(box.objMarker.Position, SystemValues.TouchRange + 1);
        TapMarker(box);
        Until(() => Screens.IsOpen(EUIPage.UIPopupMarkerItemInfo), "the closed box");
        Back();

        StandBefore(box.objMarker.Position, SystemValues.TouchRange - 1);
        TapMarker(box);
        Assert.False(Player.Within(0.7f, () => Shows($"+{box.data.deploy_key}"))); // the box opens first
        Back(); // must not close a result that is not visible yet
        // Together with the 0.7 seconds above, the result has to appear between about 0.7 and 1
        // second after the tap, in spite of the back key.
        See($"+{box.data.deploy_key}", timeout: 0.3f);
        See("last box of Hearts");
        Assert.Empty(Page.mGPSItemBox.Markers);
        // For a box of Hearts, deploy_key is the number of Hearts that it holds.
        Assert.Equal(hearts + box.data.deploy_key, Data.GetGoodsCount(EGoodsType.Heart));
        AssertSameAsServer();
    }

    [Theory]
    [InlineData(10, "Spring water +1!")]
    [InlineData(9, "energy +1!")]
    public void A_box_of_water_says_whether_the_water_was_drunk_or_bottled(int energy, string text)
    {
        // A new player has 10 energy. Paying 0 leaves it full, so the water is bottled; paying 1
        // leaves 9, so the water is drunk.
        OnServer(server => server.Pay(AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA, 10 - energy));
        var box = IsolateNearest(eType.ItemRecovery);
        StandBefore(box.objMarker.Position);
        TapMarker(box);
        See(text);
        AssertSameAsServer();
    }

    [Theory]
    [InlineData(0, "One of today's missions is done!")]
    [InlineData(3, "Your reward is in the mail.")]
    public void Daily_missions_are_listed_on_entry_and_a_completed_one_is_announced(int catches, string text)
    {
        OnServer(server =>
        {
            // One box is still missing from its mission. With 0 catches the box completes only
            // that mission; with 3 it completes the last one, and the message speaks of the reward
            // instead.
            var day = server.EditDaily<FieldDay>();
            day.Boxes = day.Trees = 1;
            day.Catches = catches;
        });
        // The list of missions stays open after this call, so it can be read before it is closed.
        Player.EnterField();
        See("Find gift boxes 1/2");
        ClosePopups();
        var box = IsolateNearest(eType.ItemRecovery);
        StandBefore(box.objMarker.Position);
        TapMarker(box);
        See(text);
        Player.EnterField();
        See("Find gift boxes 2/2");
    }

    [Fact]
    public void A_new_day_resets_the_limit_on_boxes_while_the_player_is_in_the_field()
    {
        OnServer(static server =>
            server.EditDaily<FieldDay>().Opened[(int)eType.ItemHeart] = SystemValues.HeartBoxesADay - 1);
        EnterField();
        foreach (var type in (eType[])[eType.Roraz, eType.Attack, eType.Trap, eType.ItemRecovery])
            Page.mGPSItemBox.RemoveAll(type);
        // Only boxes of Hearts are left to count at this point.
        int boxes = Page.mGPSItemBox.Markers.Count;
        RunFor(2.5f); // until the removed markers have disappeared
        // The field is not entered again after this, so the page itself has to notice the new day.
        MoveClockToDayChange(secondsAfter: 60);
        var box = Nearest(eType.ItemHeart);
        StandBefore(box.objMarker.Position);
        TapMarker(box);
        See($"+{box.data.deploy_key}");
        RunFor(3);
        // Only the opened box may be missing. Under yesterday's count it would have been the last
        // of the day and would have taken the others with it.
        Assert.Equal(boxes - 1, Page.mGPSItemBox.Markers.Count);
    }

    [Fact]
    public void A_zone_gets_new_markers_when_the_player_returns_or_resets_the_field()
    {
        static List<string> GeneratedMarkers() =>
            [.. Page.mGPSItemBox.Markers
                .Where(static one => !one.data.isSpecial)
                .Select(static one => one.data.uuid)
                .Order()];
        var start = Here;
        // An empty list shares no ID with the previous one either, so the count above 50 is needed
        // to wait until the zone has been filled.
        void WaitForNewMarkers(List<string> previous) =>
            Until(() => GeneratedMarkers() is { Count: > 50 } current && !current.Intersect(previous).Any(),
                "the new markers");

        var previous = GeneratedMarkers();
        // One tile to the east of the zone's centre is outside the zone, so the teleport back
        // counts as a return.
        Page.mAvatar.Teleport(Page.mLocationMgr.zoneCenterPos + Vector3.UnitX * Page.mLocationMgr._tileSize);
        RunFor(1);
        ClosePopups();
        Page.mAvatar.Teleport(start);
        WaitForNewMarkers(previous);

        // Must be read again: compared with the first set, the markers that are already there
        // would pass at once.
        previous = GeneratedMarkers();
        Press("Menu");
        Press("Call new Roraz");
        CloseMessage("new Roraz and boxes", "Call new ones");
        WaitForNewMarkers(previous);
    }

    [Fact]
    public void A_marker_never_stands_inside_a_tree()
    {
        var tree = Page.Seat!;
        // Moves the data of an existing box onto the tree's coordinates and adds it again, which
        // forces the conflict.
        var data = Nearest(eType.ItemHeart).data;
        (data.latitude, data.longitude) = Coordinates.FromWorld(tree.Node.Position);
        Page.mGPSItemBox.AddMarkerData(data);
        var position = Page.mGPSItemBox.GetItem(data.uuid)!.objMarker.Position;
        // The lower bound is the tree's half width plus a gap of 2; the upper one ensures that the
        // marker stays near its tree.
        Assert.InRange(Vector3.Distance(position, tree.Node.Position), tree.Width / 2 + 2, 40);
    }

    [Fact]
    public void A_creature_that_has_already_been_taken_costs_nothing_and_runs_away()
    {
        var wild = IsolateNearest(eType.Roraz);
        // Only the server knows that the creature is taken. The client still shows it and offers
        // the catch.
        OnServer(server => server.EditDaily<FieldDay>().Taken.Add(wild.data.uuid));
        BeginFight(wild);
        CloseMessage("It's already gone");
        // Kept in a variable, because it is still needed when the marker no longer has it as a
        // child.
        var creature = wild.objMarker.GetInChildren<WildCreature>()!;
        Until(() => Vector3.Distance(creature.Node.Position, Here) > 35, "its flight");
        // The variable is never reassigned, so this comparison becomes true only because a
        // destroyed component equals null.
        Until(() => creature == null && Field.TakesTaps, "the open field");
        OnServer(static server => Assert.Equal(10, server.Count(AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA)));
    }

    [Fact]
    public void A_connection_lost_during_a_catch_leads_back_to_the_title_and_the_position_is_kept()
    {
        BeginFight(IsolateNearest(eType.Roraz));
        var position = Page.mLocationMgr.Position;
        // Kept so that the connection can be restored before OK is pressed; the way back through
        // the title needs a server that replies.
        var server = WebAgent.url;
        WebAgent.url = "http://127.0.0.1:1/";
        See("unstable network");
        WebAgent.url = server;
        // The failed requests are expected here, so their errors are discarded.
        ClearErrors();
        Press("OK");
        PassTitleScreen();
        Until(() => CanPress("Field"), "the lobby");
        EnterField();
        // The position may differ by up to 15 after the new entry, but energy must be exactly as
        // before the interrupted catch.
        Assert.InRange(Page.mLocationMgr.Position.DistanceTo(position), 0, 15);
        Assert.Equal(10, Field.curStaminaPoint);
    }

    [Fact]
    public void A_zone_without_its_record_belongs_to_Diri()
    {
        // Both records are null and the only object is a tree. The name then falls back to Diri,
        // zoneObjList stays empty, and the welcome popup still names a tree.
        Field.SetZone((int)EAreaType.Private, null, null, [new() { deploy_type = ZoneObjects.Tree, sid = 7 }], [], []);
        Field.NameZone("12-34");
        Assert.Equal(("Diri's land", 0), (Field.fieldZoneName, Field.zoneObjList.Count));
        EventSystem.Handler.Broadcast(
            new EventSystem.Msg.BrakkaFieldEvent(EventSystem.Msg.BrakkaFieldEvent.eEventType.welcomePopup));
        See("Diri's dark tree");
    }
}
