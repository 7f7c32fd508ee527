using System.Numerics;
using Engine;
using Game;
using Game.Country;

namespace Tests.Journeys;

/// <summary>Getting about in the field, and what may go wrong with knowing where one is.</summary>
public sealed class WalkJourney : InTheField
{
    static readonly Coordinates paris = new(48.856, 2.352);

    static Coordinates Place => Page.mLocationMgr.Position;
    static GyroCamCtrl View => Page.mCameraControl;

    /// <summary>No hidden creature springs out on the way.</summary>
    void EnterEmptyField(Coordinates? at = null)
    {
        EnterField(at);
        Page.mGPSItemBox.SetMarkerList([]);
    }

    Vector3 Hold(float seconds, params Key[] keys)
    {
        var from = Here;
        foreach (var key in keys) Keys.Report(key, true);
        RunFor(seconds);
        foreach (var key in keys) Keys.Report(key, false);
        RunFor(0.1f);
        return Here - from;
    }

    static void Near(Vector3 expected, Vector3 actual, float metres = 0.5f) =>
        Assert.True(Vector3.Distance(expected, actual) < metres, $"{actual} is not {expected}");

    [Fact]
    public void Keys_stick_and_taps_walk_as_the_camera_looks_and_not_under_a_question()
    {
        EnterEmptyField();
        Near(new(0, 0, 12), Hold(1, Key.W));
        Near(new(8.5f, 0, -8.5f), Hold(1, Key.Down, Key.Right));
        View.degree = 90; // west lies ahead
        Player.Step();
        var stick = Middle(Stage.Find<UIJoystick>()!.Get<Widget>()!);
        var from = Here;
        Drag(stick + new Vector2(0, 20), stick + new Vector2(0, 600), 1);
        Near(from + new Vector3(-12, 0, 0), Here, 1.5f);
        Assert.Equal(90, View.degree);

        var goal = Here + new Vector3(-20, 0, 1);
        TapWorld(goal);
        RunFor(2);
        Near(goal, Here);

        Back();
        See("Go back to the lobby?");
        Near(default, Hold(0.5f, Key.W), 0.001f);
    }

    [Fact]
    public void The_ground_turns_with_the_finger_the_wheel_zooms_and_the_compass_finds_north()
    {
        EnterEmptyField();
        var stone = Here + new Vector3(0, 0, 30);
        var from = Here;
        Drag(new(-50, 300), new(50, 300), 1);
        RunFor(0.5f);
        Assert.Equal(20, View.degree, 0.1);
        Assert.True(Camera.Main!.WorldToViewport(stone).X > 0.6f);
        Assert.Equal(from, Here);

        Drag(new(-150, -800), new(150, -800), 0.1f); // below the avatar it goes the other way, and spins on
        RunFor(0.3f);
        Assert.InRange(View.degree, 250, 300);
        View.InitializeCompass();
        RunFor(1);
        Assert.Equal(0, View.degree);

        foreach (var (turn, distance) in ((float, float)[])[(-2, 25), (-20, 50), (20, 15)])
        {
            Pointer.Report(new(0, 300), false, turn);
            Player.Step();
            Assert.Equal(distance, View.distance);
        }
    }

    [Fact]
    public void While_something_is_built_stick_and_keys_move_the_view()
    {
        EnterEmptyField();
        EventSystem.Handler.Broadcast(new EventSystem.Msg.BrakkaFieldEvent(EventSystem.Msg.BrakkaFieldEvent.eEventType.buildObject, 1003));
        RunFor(2);
        var eye = View.Node.Position;
        Near(default, Hold(0.5f, Key.W), 0.001f);
        RunFor(1);
        Near(eye + new Vector3(0, 0, 20), View.Node.Position, 2);
        var stick = Middle(Stage.Find<UIJoystick>()!.Get<Widget>()!);
        Drag(stick, stick + new Vector2(0, -300), 0.5f);
        RunFor(1);
        Assert.True(View.Node.Position.Z < eye.Z + 10);
    }

    [Fact]
    public void Who_says_where_to_begin_still_walks_by_hand_and_goes_on_where_they_left_off()
    {
        SensorManager.Beginning = paris;
        EnterEmptyField();
        Assert.InRange(Place.DistanceTo(paris), 0, 50);
        Assert.False(CanPress("GPS"));
        Hold(4, Key.W);
        var left = Place;
        Player.EnterLobby();
        EnterEmptyField();
        Assert.InRange(Place.DistanceTo(left), 0, 15);
    }

    [Fact]
    public void Over_the_date_line_lies_the_next_zone_and_the_place_is_kept_for_the_next_run()
    {
        EnterEmptyField(new(-17.782, 179.9999));
        Assert.Equal(32767, Field.ZoneArea.X);
        Page.mAvatar.WalkTo(new(40, 0, 0));
        Player.Stepped = static () => Near(Page.mAvatar.Body.Position, Page.mAvatar.LeadBody.Position, 6.5f);
        Until(static () => Field.ZoneArea.X == 0 && !Page.mAvatar.IsUnderWay && !Field._isResLoading, "the other side");
        Assert.All(Page.mGPSItemBox.Markers, static marker => Assert.InRange(marker.objMarker.Position.X, 0, 1250));
        var left = Place;
        Assert.InRange(left.longitude, -180, -179.999);

        RunFor(1); // and the window is closed
        Field._sBrakkaFakiePos = null;
        CommonUtil.LoadSettingFile();
        Assert.Equal(left, SensorManager.LastPosition);
    }

    [Fact]
    public void A_boat_carries_the_summoner_over_the_river_but_not_over_its_bridge()
    {
        EnterEmptyField();
        var boat = Page.mAvatar.Body.GetInChildren<Afloat>()!;
        var ground = Page.mLocationMgr.Ground;
        var crossing = Enumerable.Range(50, 200)
            .Select(static north => new Vector3(0, 0, north))
            .Where(place => !ground.IsDry(place))
            .ToList();
        var river = Enumerable.Range(-20, 40).Select(east => crossing[crossing.Count / 2] with { X = east }).ToList();
        Assert.DoesNotContain(river, ground.IsDry);
        var afloat = river.ConvertAll(place =>
        {
            Page.mAvatar.Jump(place);
            RunFor(0.15f);
            return boat.IsOnWater;
        });
        Assert.InRange(afloat.Count(static isOnWater => !isOnWater), 6, 20);
    }

    [Theory]
    [InlineData(37.63442, 127.00958)] // a river
    [InlineData(-17.782, 179.9999)] // an island
    public void Whatever_is_to_be_found_stands_clear_of_water_and_houses(double latitude, double longitude)
    {
        EnterField(new(latitude, longitude));
        Assert.All(Page.mGPSItemBox.Markers
            .Select(static marker => marker.objMarker.Position)
            .Append(Page.Seat!.Node.Position),
            static place =>
            Assert.True(Page.mLocationMgr.IsCheckFieldZone(place) && Page.mLocationMgr.Ground.IsDry(place)));
        Assert.All(Page.mGPSItemBox.Markers, static marker => Assert.True(Page.mLocationMgr.Ground.IsFree(marker.objMarker.Position, 2)));
    }

    [Fact]
    public void Nobody_walks_off_the_map_at_a_pole()
    {
        EnterEmptyField(new(90, 10));
        Page.mAvatar.WalkTo(Here + new Vector3(0, 0, 150));
        Until(static () => !Page.mAvatar.IsUnderWay, "the end of the map");
        Assert.Equal(Coordinates.MaxLatitude, Coordinates.FromWorld(Here).latitude, 1e-5);
        Assert.Equal(Page.mLocationMgr.Zone, Field.ZoneArea);
    }

    [Fact]
    public void Without_a_fix_the_field_opens_all_the_same_and_says_why_the_stick_is_back()
    {
        Settings.IsAttackGPS = true;
        Device.Location = (0, 5);
        Player.EnterField();
        See("Your position wasn't found");
        Assert.False(Settings.IsAttackGPS);
        Assert.InRange(Place.DistanceTo(Geo.Start), 0, 50);
    }

    [Fact]
    public void The_avatar_glides_after_the_fixes_and_begins_anew_where_one_jumps()
    {
        Settings.IsAttackGPS = true;
        Device.Location = (paris.latitude, paris.longitude);
        EnterEmptyField();
        Near(default, Hold(0.5f, Key.W), 0.001f);
        Device.Location = (paris.latitude + 0.0002, paris.longitude);
        Until(static () => Here.Z is > 5 and < 15, "half the way");
        RunFor(1);
        Near(new(0, 0, 22.2f), Here);

        var sydney = new Coordinates(-33.86, 151.2);
        Device.Location = (sydney.latitude, sydney.longitude);
        Until(() => Field.ZoneArea == LocationManager.ZoneOf(sydney) && Field.TakesTaps && !Field._isResLoading,
            "the other end of the world");
        Near(default, Here);
        Assert.All(Page.mGPSItemBox.Markers, static marker => Assert.InRange(marker.objMarker.Position.Length(), 0, 1500));
        Assert.NotEmpty(Page.mGPSItemBox.Markers);
    }
}
