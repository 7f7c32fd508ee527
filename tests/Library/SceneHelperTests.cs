/*
 * Exercises small scene components by building nodes, letting the stage run with Frames, and
 * reading back positions, texts and component state. Whatever a component takes from outside the
 * scene is replaced: a delegate receives the opened address, Device.Location feeds the sensor, and
 * Keys.Type supplies key presses. Components react to such input while frames run, so the order of
 * set-up, Frames and assertion matters.
 */
using System.Numerics;
using Engine;
using EventSystem;
using EventSystem.Msg;
using Game;
using Library;
using Tests.Engine;

namespace Tests.Library;

public sealed class SceneHelperTests : StageTest
{
    [Fact]
    public void The_label_shows_the_frames_per_second()
    {
        var rate = new Node("rate").Add<FPSCheck>();
        var label = rate.Add<Label>();
        Frames(40);
        Assert.InRange(rate.m_nCurFps, 60, 68);
        Assert.Equal($"{rate.m_nCurFps} Fps", label.Text);
    }

    [Theory]
    [InlineData("https://example.com/a", true)]
    [InlineData("file:///etc/passwd", false)]
    public void A_link_button_opens_web_pages_but_no_local_files(string address, bool opens)
    {
        // Stays null unless the button calls Device.OpenUri, so the null check at the end tells a
        // refused address from an opened one.
        Uri? opened = null;
        Device.OpenUri = uri => opened = uri;
        var button = new Node("button").Add<GotoURLButton>();
        button.website = address;
        button.OpenWebsite();
        Assert.Equal(opens, opened != null);
    }

    [Fact]
    public void A_text_in_the_world_faces_the_camera()
    {
        var camera = new Node("camera").Add<Camera>();
        camera.Node.Position = new(3, 4, -5);
        var text = new Node("text").Add<RoadNameLookAt>();
        Frames();
        // The text stays at the origin, so its forward must run from the camera through the text:
        // (-3, -4, 5) / 7.07 = (-0.42, -0.57, 0.71). It therefore points away from the camera.
        Assert.True(Vector3.Distance(text.Node.Forward, -Vector3.Normalize(camera.Node.Position)) < 0.001f);
    }

    [Theory]
    [InlineData(false, 0.01f)]
    [InlineData(true, 2.01f)]
    public void A_shadow_is_placed_on_the_surface_below_its_object_in_each_frame_or_only_in_the_first(
        bool once, float height)
    {
        // The box is 4 high and centred on the origin, so its top is at 2 and the shadow lies at
        // 2.01. At x = 2 the item is past the box, and the shadow drops to 0.01 unless it was
        // placed only once.
        new Node("table").Add<BoxShape>().Size = new(1, 4, 1);
        var item = new Node("item");
        var shadow = new Node("plane", item);
        item.Position = new(0, 9, 0);
        item.Add<ShadowPlane>().run_only_once = once;
        Frames();
        item.Position = new(2, 9, 0);
        Frames();
        Assert.Equal(height, shadow.Position.Y, 0.001f);
    }

    [Fact]
    public void The_map_shakes_when_it_is_dragged_beyond_its_edge()
    {
        var map = new Node("map").Add<UIWorldMap_Lobby>();
        Frames();
        Assert.Equal(Vector3.Zero, map.Node.LocalPosition);
        Handler.Broadcast(new EffectTouchDragLimit());
        Frames();
        Assert.InRange(map.Node.LocalPosition.Length(), 0.001f, 3);
        Frames(10);
        Assert.Equal(Vector3.Zero, map.Node.LocalPosition);
    }

    [Fact]
    public void A_simulated_walk_replaces_the_positions_of_the_device()
    {
        new Node("sensor").Add<SensorManager>();
        var device = new Node("gps").Add<BrakkaAttackGPSMgr>();
        List<GPSLocationInfo> received = [];
        void OnGpsEvent(EventSystem.Msg.Base msg) =>
            received.Add(((BrakkaAttackMgrEvent)msg).gpsEvent.gpsLocationInfo);
        Handler.RegListner(OnGpsEvent, eType.BrakkaAttackMgrEvent);
        var walk = new Node("walk").Add<TutorialGPS>();
        walk.setTutorialMode();
        Device.Location = (37, 127);
        Frames(80);
        walk.tutorialMoveStop(); // sends nothing before the walk
        walk.tutorialStart();
        for (int i = 0; i < 5; i++) walk.StartRoutine(walk.tutorialGPSPlay(i)); // there are only four positions
        walk.tutorialMoveStop();
        var path = TutorialGPS.gArTestLocationInfo;
        // Six events are expected: the first position twice, the other three once, and a closing
        // one with speed 0 from tutorialMoveStop. The fifth play adds none, and the device's own
        // location must not show up although 80 frames ran with it.
        Assert.Equal([path[0], .. path, path[3] with { speed = 0 }], received);
        Assert.Equal(path[3].latitude, device.realCharLat);
        walk.tutorialStop();
        Frames(80);
        Handler.RemoveListner(OnGpsEvent);
        Assert.Equal(37, device.realCharLat);
    }

    [Theory]
    [InlineData("1", true, false)]
    [InlineData("0", false, false)]
    [InlineData("2", false, true)]
    [InlineData("+", true, true)]
    public void A_digit_key_replays_the_motions_of_its_node(string typed, bool first, bool second)
    {
        var replay = new Node("parent").Add<TestTween>();
        List<Motion> motions = [];
        foreach (var name in (string[])["first", "second"])
        {
            // Both motions start disabled, so an enabled one was started by its key. Keys count
            // from 1: "2" starts the second entry, "0" none.
            motions.Add(new Node(name, replay.Node).Add<Motion>());
            motions[^1].Enabled = false;
        }
        replay.m_goTweenObject = [.. motions.Select(static motion => motion.Node)];
        foreach (char key in typed) Keys.Type(key);
        Frames();
        Assert.Equal([first, second], motions.Select(static motion => motion.Enabled));
    }
}
