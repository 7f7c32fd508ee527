/*
 * Tests components that serve a scene: frame counter, web button, turning text, shadow, trembling
 * map, tutorial walk and motions started by keys. The tests put a component on a node, feed it
 * through Device, Keys, Handler or direct calls, and mostly let frames run before reading the
 * result. Handler is shared by the whole process, so the walk's listener is removed again at the
 * end.
 */
using System.Numerics;
using Engine;
using EventSystem;
using EventSystem.Msg;
using Game;
using Library;
using Tests.Engine;

namespace Tests.Library;

public sealed class SceneAidTests : StageTest
{
    [Fact]
    public void A_label_tells_the_frames_of_a_second()
    {
        var rate = new Node("rate").Add<FPSCheck>();
        var label = rate.Add<Label>();
        Frames(40);
        // A frame lasts 1/64 second, so the rate lies near 64.
        Assert.InRange(rate.m_nCurFps, 60, 68);
        Assert.Equal($"{rate.m_nCurFps} Fps", label.Text);
    }

    [Theory]
    [InlineData("https://example.com/a", true)]
    [InlineData("file:///etc/passwd", false)]
    public void A_button_opens_pages_of_the_web_and_nothing_else(string address, bool opens)
    {
        Uri? opened = null;
        // Catches the address, so no browser starts.
        Device.OpenUri = uri => opened = uri;
        var button = new Node("button").Add<GotoURLButton>();
        button.website = address;
        button.OpenWebsite();
        Assert.Equal(opens, opened != null);
    }

    [Fact]
    public void A_text_in_the_world_is_read_along_the_view()
    {
        var camera = new Node("camera").Add<Camera>();
        camera.Node.Position = new(3, 4, -5);
        var text = new Node("text").Add<RoadNameLookAt>();
        Frames();
        // The text stands at the origin, so the view from the camera to it is the negated camera
        // position; Forward has to point away from the camera.
        Assert.True(Vector3.Distance(text.Node.Forward, -Vector3.Normalize(camera.Node.Position)) < 0.001f);
    }

    [Theory]
    [InlineData(false, 0.01f)]
    [InlineData(true, 2.01f)]
    public void A_shadow_lies_on_what_is_below(bool once, float height)
    {
        // The box is 4 high around the origin, so its top lies at 2 and the shadow 0.01 above it.
        // At x = 2 the thing has left the box, which ends at 0.5: the shadow drops to 0.01, unless
        // it is placed only once.
        new Node("table").Add<BoxShape>().Size = new(1, 4, 1);
        var thing = new Node("thing");
        var shadow = new Node("plane", thing);
        thing.Position = new(0, 9, 0);
        thing.Add<ShadowPlane>().run_only_once = once;
        Frames();
        thing.Position = new(2, 9, 0);
        Frames();
        Assert.Equal(height, shadow.Position.Y, 0.001f);
    }

    [Fact]
    public void A_map_trembles_when_it_is_dragged_beyond_its_edge()
    {
        var map = new Node("map").Add<UIWorldMap_Lobby>();
        Frames();
        Assert.Equal(Vector3.Zero, map.Node.LocalPosition);
        Handler.Broadcast(new EffectTouchDragLimit());
        Frames();
        // The tremor moves the map by at most 3 units and must bring it back exactly to its place.
        Assert.InRange(map.Node.LocalPosition.Length(), 0.001f, 3);
        Frames(10);
        Assert.Equal(Vector3.Zero, map.Node.LocalPosition);
    }

    [Fact]
    public void A_walk_plays_by_itself_and_the_device_is_not_heard()
    {
        new Node("sensor").Add<SensorManager>();
        var device = new Node("gps").Add<BrakkaAttackGPSMgr>();
        List<GPSLocationInfo> heard = [];
        void Hear(EventSystem.Msg.Base msg) => heard.Add(((BrakkaAttackMgrEvent)msg).gpsEvent.gpsLocationInfo);
        Handler.RegListner(Hear, eType.BrakkaAttackMgrEvent);
        var walk = new Node("walk").Add<TutorialGPS>();
        walk.setTutorialMode();
        Device.Location = (37, 127);
        // More than a second passes in tutorial mode, yet the device's place must not appear among
        // the heard points.
        Frames(80);
        walk.tutorialMoveStop();
        walk.tutorialStart();
        // No frames run before the comparison, so the routines must send their points at once,
        // before any wait.
        for (int i = 0; i < 5; i++) walk.StartRoutine(walk.tutorialGPSPlay(i));
        walk.tutorialMoveStop();
        var path = TutorialGPS.gArTestLocationInfo;
        // The first point comes once by itself, then the whole path, then a stop that repeats
        // path[3] with speed 0.
        Assert.Equal([path[0], .. path, path[3] with { speed = 0 }], heard);
        Assert.Equal(path[3].latitude, device.realCharLat);
        walk.tutorialStop();
        // Once the tutorial has stopped, these frames let the device's latitude of 37 take over
        // again.
        Frames(80);
        Handler.RemoveListner(Hear);
        Assert.Equal(37, device.realCharLat);
    }

    /// <summary>
    /// 1 and 2 start the first and second object, 0 starts neither and + starts both.
    /// </summary>
    [Theory]
    [InlineData("1", true, false)]
    [InlineData("0", false, false)]
    [InlineData("2", false, true)]
    [InlineData("+", true, true)]
    public void A_digit_replays_the_motions_of_its_group(string typed, bool first, bool second)
    {
        var trial = new Node("trial").Add<TestTween>();
        List<Motion> motions = [];
        foreach (var name in (string[])["first", "second"])
        {
            motions.Add(new Node(name, trial.Node).Add<Motion>());
            // Switched off first, so that an enabled motion is one the key has started.
            motions[^1].Enabled = false;
        }
        trial.m_goTweenObject = [.. motions.Select(static motion => motion.Node)];
        foreach (char key in typed) Keys.Type(key);
        Frames();
        Assert.Equal([first, second], motions.Select(static motion => motion.Enabled));
    }
}
