/*
 * Feeds keys, drags, taps and GPS readings to the field and measures the result in world metres,
 * with X growing to the east and Z to the north. Each test enters the field first, often through
 * EnterEmptyField, and then lets the game run with RunFor, Until or Step, since input takes effect
 * only while it runs. Two zone values matter: mLocationMgr.Zone changes as the avatar crosses a
 * border, while Field.ZoneArea follows when the server's reply is in.
 */
using System.Numerics;
using Engine;
using Game;
using Game.Country;

namespace Tests.Journeys;

/// <summary>Walking and looking around in the field, and problems with the position.</summary>
public sealed class WalkJourney : InTheField
{
    static readonly Coordinates paris = new(48.856, 2.352);

    static Coordinates Position => Page.mLocationMgr.Position;
    static GyroCamCtrl CameraControl => Page.mCameraControl;

    /// <summary>Enters the field and removes all markers, so that no hidden creature attacks on the way.</summary>
    void EnterEmptyField(Coordinates? at = null)
    {
        EnterField(at);
        Page.mGPSItemBox.SetMarkerList([]);
    }

    /// <summary>Holds keys down. Returns how far the avatar has moved.</summary>
    Vector3 Hold(float seconds, params Key[] keys)
    {
        var from = Here;
        // All keys go down before the game runs, so that they act together as one direction. The
        // short run after their release still counts towards the result.
        foreach (var key in keys) Keys.Report(key, true);
        RunFor(seconds);
        foreach (var key in keys) Keys.Report(key, false);
        RunFor(0.1f);
        return Here - from;
    }

    static void AssertNear(Vector3 expected, Vector3 actual, float metres = 0.5f) =>
        Assert.True(Vector3.Distance(expected, actual) < metres, $"{actual} is not {expected}");

    [Fact]
    public void Keys_stick_and_taps_move_the_avatar_relative_to_the_camera_but_not_while_a_question_is_open()
    {
        EnterEmptyField();
        AssertNear(new(0, 0, 12), Hold(1, Key.W));
        // 8.5 is 12 divided by the square root of 2, so walking diagonally is no faster than the
        // 12 metres per second straight ahead.
        AssertNear(new(8.5f, 0, -8.5f), Hold(1, Key.Down, Key.Right));
        CameraControl.degree = 90; // it looks west
        Player.Step();
        var stick = Middle(Stage.Find<UIJoystick>()!.Get<Widget>()!);
        var from = Here;
        // Up on the stick means forward, which is west here, so X falls by 12. The drag begins on
        // the stick and must not turn the camera as well.
        Drag(stick + new Vector2(0, 20), stick + new Vector2(0, 600), 1);
        AssertNear(from + new Vector3(-12, 0, 0), Here, 1.5f);
        Assert.Equal(90, CameraControl.degree);

        var target = Here + new Vector3(-20, 0, 1);
        // The target is about 20 metres away, and two seconds are enough for 24.
        TapWorld(target);
        RunFor(2);
        AssertNear(target, Here);

        Back();
        See("Go back to the lobby?");
        AssertNear(default, Hold(0.5f, Key.W), 0.001f);
    }

    [Fact]
    public void A_drag_turns_the_camera_the_wheel_zooms_and_the_compass_turns_it_north()
    {
        EnterEmptyField();
        // This point is due north, straight ahead at first. Turning the camera to the left by 20
        // degrees moves it into the right part of the view.
        var landmark = Here + new Vector3(0, 0, 30);
        var from = Here;
        Drag(new(-50, 300), new(50, 300), 1);
        RunFor(0.5f);
        Assert.Equal(20, CameraControl.degree, 0.1);
        Assert.True(Camera.Main!.WorldToViewport(landmark).X > 0.6f);
        Assert.Equal(from, Here);

        // below the avatar it turns the other way, and after a swipe it keeps spinning
        Drag(new(-150, -800), new(150, -800), 0.1f);
        // At the rate of the first drag, 100 units for 20 degrees, this one alone would end at 20
        // - 60, which is 320. Only the spin afterwards brings it down to 300 or less.
        RunFor(0.3f);
        Assert.InRange(CameraControl.degree, 250, 300);
        CameraControl.InitializeCompass();
        RunFor(1);
        Assert.Equal(0, CameraControl.degree);

        // Each turn of the wheel starts from the distance the one before has left. The two large
        // ones run into the limits, 50 and 15.
        foreach (var (wheelDelta, distance) in ((float, float)[])[(-2, 25), (-20, 50), (20, 15)])
        {
            Pointer.Report(new(0, 300), false, wheelDelta);
            Player.Step();
            Assert.Equal(distance, CameraControl.distance);
        }
    }

    [Fact]
    public void Stick_and_keys_move_the_camera_while_the_player_is_building()
    {
        const int Bench = 1003;
        EnterEmptyField();
        EventSystem.Handler.Broadcast(
            new EventSystem.Msg.BrakkaFieldEvent(EventSystem.Msg.BrakkaFieldEvent.eEventType.buildObject, Bench));
        // The camera must have come to rest before its position is taken as the start.
        RunFor(2);
        var start = CameraControl.Node.Position;
        AssertNear(default, Hold(0.5f, Key.W), 0.001f);
        RunFor(1);
        AssertNear(start + new Vector3(0, 0, 20), CameraControl.Node.Position, 2);
        var stick = Middle(Stage.Find<UIJoystick>()!.Get<Widget>()!);
        Drag(stick, stick + new Vector2(0, -300), 0.5f);
        RunFor(1);
        // The keys had taken the camera about 20 metres north, so the stick must have brought it
        // back by roughly half of that.
        Assert.True(CameraControl.Node.Position.Z < start.Z + 10);
    }

    [Fact]
    public void A_start_position_from_the_command_line_needs_no_GPS_and_counts_only_for_the_first_visit()
    {
        SensorManager.StartPosition = paris;
        EnterEmptyField();
        Assert.InRange(Position.DistanceTo(paris), 0, 50);
        Assert.False(CanPress("GPS"));
        // Walks up to 48 metres, far enough that starting from the command line's position again
        // would miss the 15 metres allowed below.
        Hold(4, Key.W);
        var lastPosition = Position;
        Player.EnterLobby();
        EnterEmptyField();
        Assert.InRange(Position.DistanceTo(lastPosition), 0, 15);
    }

    [Fact]
    public void The_next_zone_begins_at_the_date_line_and_the_position_is_saved_for_the_next_run()
    {
        // At this latitude 0.0001 degrees are about 10.6 metres, so a walk of 40 metres to the
        // east crosses the date line. Zone column 32767 is the last one, and 0 comes next.
        EnterEmptyField(new(-17.782, 179.9999));
        Assert.Equal(32767, Field.ZoneArea.X);
        Page.mAvatar.WalkTo(new(40, 0, 0));
        // The body may trail the leading one, but must not be left behind when the zone changes.
        Player.Stepped = static () => AssertNear(Page.mAvatar.Body.Position, Page.mAvatar.LeadBody.Position, 6.5f);
        Until(static () => Field.ZoneArea.X == 0 && !Page.mAvatar.IsUnderWay && !Field._isResLoading,
            "the other side");
        // Markers beyond the date line must lie just east of the avatar's start, not a whole world
        // away to the west.
        Assert.All(Page.mGPSItemBox.Markers, static marker => Assert.InRange(marker.objMarker.Position.X, 0, 1250));
        var lastPosition = Position;
        Assert.InRange(lastPosition.longitude, -180, -179.999);

        RunFor(1); // the position is saved; now the game restarts
        // Drops the position held in memory, so that the one compared below has to come from the
        // settings file.
        Field._sBrakkaFakiePos = null;
        CommonUtil.LoadSettingFile();
        Assert.Equal(lastPosition, SensorManager.LastPosition);
    }

    [Fact]
    public void The_server_knows_the_players_zone_even_if_the_request_for_an_earlier_one_arrives_last()
    {
        EnterField(paris);
        var markers = Page.mGPSItemBox.Markers.ToList();
        // Asks for a place about 5 kilometres north, in another zone, after the field has loaded.
        // Neither the zone stored on the server nor the markers may follow it.
        var late = NetManager.Instance.requestGettAttackList(48.9f, 2.352f);
        Until(() => late.Done, "the late reply");
        RunFor(0.5f);
        OnServer(static player =>
        {
            var walk = player.Read<global::Server.Walk>();
            Assert.Equal(Page.mLocationMgr.Zone, (walk.X, walk.Y));
        });
        Assert.Equal(markers, Page.mGPSItemBox.Markers);
    }

    [Fact]
    public void The_creatures_of_a_zone_are_gone_before_a_slow_server_sends_those_of_the_next()
    {
        EnterField(new(-17.782, 179.9999));
        var creature = Nearest(DeployVO.eType.Roraz).data;
        // One marker stays, so that the list is not empty already when the border is reached.
        Page.mGPSItemBox.SetMarkerList([creature]); // no hidden creature attacks on the way
        DelayReplies(5);
        Page.mAvatar.WalkTo(new(40, 0, 0));
        Until(static () => Page.mLocationMgr.Zone.X == 0, "the border");
        Assert.Empty(Page.mGPSItemBox.Markers);
        Until(static () => Field.ZoneArea.X == 0, "the reply");
        RunFor(1);
        Assert.NotEmpty(Page.mGPSItemBox.Markers);
    }

    [Fact]
    public void A_player_who_turns_back_just_behind_a_border_is_told_later_whose_land_it_is()
    {
        const string Message = "You're on Diri's land.";
        EnterEmptyField(new(-17.782, 179.9999));
        Page.mAvatar.WalkTo(new(40, 0, 0));
        See(Message);
        // Clears the markers that came with the new zone, for the way back.
        Page.mGPSItemBox.SetMarkerList([]);
        Page.mAvatar.WalkTo(new(-10, 0, 0));
        // The first message has to be gone, or the last check would find that one instead of the
        // later one.
        Until(() => Field.ZoneArea.X != 0 && !Shows(Message), "the way back");
        See(Message, timeout: 10);
    }

    [Fact]
    public void A_boat_carries_the_summoner_over_the_river_but_not_over_its_bridge()
    {
        EnterEmptyField();
        var boat = Page.mAvatar.Body.GetInChildren<Afloat>()!;
        var ground = Page.mLocationMgr.Ground;
        // Looks at the points from 50 to 249 metres north and keeps the wet ones; the middle one
        // lies in mid-river.
        var crossing = Enumerable.Range(50, 200)
            .Select(static north => new Vector3(0, 0, north))
            .Where(position => !ground.IsDry(position))
            .ToList();
        // 40 points, one per metre from -20 to 19 along the river. The ground counts those under
        // the bridge as wet too, so only the boat can tell them apart.
        var river = Enumerable.Range(-20, 40).Select(east => crossing[crossing.Count / 2] with { X = east }).ToList();
        Assert.DoesNotContain(river, ground.IsDry);
        var afloat = river.ConvertAll(position =>
        {
            Page.mAvatar.Teleport(position);
            RunFor(0.15f);
            return boat.IsOnWater;
        });
        Assert.InRange(afloat.Count(static isOnWater => !isOnWater), 6, 20); // the width of the bridge in metres
    }

    [Theory]
    [InlineData(37.63442, 127.00958)] // a river
    [InlineData(-17.782, 179.9999)] // an island
    public void Markers_are_never_in_water_or_houses(double latitude, double longitude)
    {
        EnterField(new(latitude, longitude));
        var markers = Page.mGPSItemBox.Markers.Select(static marker => marker.objMarker.Position).ToList();
        // The seat has to be dry and inside the zone like the markers, but only the markers need 2
        // metres of free space around them.
        Assert.All(markers.Append(Page.Seat!.Node.Position), static position =>
            Assert.True(Page.mLocationMgr.IsCheckFieldZone(position) && Page.mLocationMgr.Ground.IsDry(position)));
        Assert.All(markers, static position => Assert.True(Page.mLocationMgr.Ground.IsFree(position, 2)));
    }

    [Fact]
    public void The_player_cannot_walk_off_the_map_at_a_pole()
    {
        EnterEmptyField(new(90, 10));
        Page.mAvatar.WalkTo(Here + new Vector3(0, 0, 150));
        Until(static () => !Page.mAvatar.IsUnderWay, "the end of the map");
        Assert.Equal(Coordinates.MaxLatitude, Coordinates.FromWorld(Here).latitude, 1e-5);
        // The edge of the map must not lead into a zone that is never loaded.
        Assert.Equal(Page.mLocationMgr.Zone, Field.ZoneArea);
    }

    [Fact]
    public void Without_a_GPS_position_the_field_opens_with_the_stick_and_says_why()
    {
        Settings.IsAttackGPS = true;
        Device.Location = (0, 5); // a 0 in either part means that it is unknown
        Player.EnterField();
        See("Your position wasn't found");
        Assert.False(Settings.IsAttackGPS);
        Assert.InRange(Position.DistanceTo(Geo.Start), 0, 50);
    }

    [Fact]
    public void The_avatar_follows_the_GPS_position_and_the_world_restarts_if_that_jumps()
    {
        Settings.IsAttackGPS = true;
        Device.Location = (paris.latitude, paris.longitude);
        EnterEmptyField();
        AssertNear(default, Hold(0.5f, Key.W), 0.001f);
        Device.Location = (paris.latitude + 0.0002, paris.longitude);
        // Seeing the avatar on the way proves that it walks to the new position instead of
        // jumping. The 0.0002 degrees of latitude are 22.2 metres.
        Until(static () => Here.Z is > 5 and < 15, "half the distance");
        RunFor(1);
        AssertNear(new(0, 0, 22.2f), Here);

        var sydney = new Coordinates(-33.86, 151.2);
        Device.Location = (sydney.latitude, sydney.longitude);
        Until(() => Field.ZoneArea == LocationManager.ZoneOf(sydney) && Field.TakesTaps && !Field._isResLoading,
            "the other end of the world");
        // The origin has moved along, so coordinates start at 0 again in the new place.
        AssertNear(default, Here);
        Assert.All(Page.mGPSItemBox.Markers,
            static marker => Assert.InRange(marker.objMarker.Position.Length(), 0, 1500));
        // Assert.All passes on an empty list, so this makes sure that there were markers to check.
        Assert.NotEmpty(Page.mGPSItemBox.Markers);
    }
}
