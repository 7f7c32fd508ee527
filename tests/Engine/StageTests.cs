/*
 * Checks the life cycle of nodes and components, and the routines, delayed calls, motions, clock
 * and scene changes that the stage drives. Most tests attach a Probe, act on it, run frames of
 * 1/64 s and compare its log of hook calls or its counter Wakes. Two kinds of effect have to be
 * told apart: those complete when a call returns, such as a destroyed node comparing equal to
 * null, and those that wait for the next frame, such as the OnDestroy hook after Destroy.
 */
using System.Numerics;
using Engine;

namespace Tests.Engine;

public class StageTests : StageTest
{
    class Probe : Component
    {
        public readonly List<string> Calls = [];
        public string Title = "";
        public int Wakes;

        protected override void OnCreate() => Calls.Add("create");
        protected override void OnEnabled() => Calls.Add("enabled");
        protected override void OnStart() => Calls.Add("start " + Title);
        protected override void OnUpdate() => Calls.Add("update");
        protected override void OnDisabled() => Calls.Add("disabled");
        protected override void OnDestroy() => Calls.Add("destroy");

        /// <summary>
        /// When the routine stops itself it is still running, so it goes on to its next yield and
        /// logs "held"; only then can the finally block run. The wait of 9 s is longer than the
        /// test, so "released" can only come from the stop.
        /// </summary>
        public IEnumerator<Wait> Hold(bool stopsItself)
        {
            try
            {
                yield return Wait.Frame;
                if (stopsItself) StopRoutine(nameof(Hold));
                Calls.Add("held");
                yield return Wait.Seconds(9);
            }
            finally { Calls.Add("released"); }
        }

        /// <summary>
        /// The first step is added before the first yield, and so within the call that starts the
        /// routine. After n more frames Wakes has grown by (n + 1) * step.
        /// </summary>
        public IEnumerator<Wait> Count(int step)
        {
            Wakes += step;
            while (true)
            {
                yield return Wait.Frame;
                Wakes += step;
            }
        }

        public IEnumerator<Wait> WaitThenCount(float seconds)
        {
            yield return Wait.Seconds(seconds);
            Wakes++;
        }
    }

    [Fact]
    public void Hooks_run_in_order_and_start_sees_what_the_caller_set()
    {
        var probe = new Node("probe").Add<Probe>();
        // Add has already run OnCreate and OnEnabled, but OnStart waits for the first frame and
        // therefore sees this title.
        probe.Title = "set";
        Frames(2);
        probe.Enabled = false;
        Frames();
        probe.Node.Destroy();
        Assert.DoesNotContain("destroy", probe.Calls);
        Frames();
        // "disabled" appears once, although the probe was switched off first and destroyed later.
        Assert.Equal(["create", "enabled", "start set", "update", "update", "disabled", "destroy"], probe.Calls);
    }

    [Fact]
    public void An_inactive_object_is_created_immediately_and_starts_when_first_activated()
    {
        var node = new Node("off");
        node.SetActive(false);
        var probe = node.Add<Probe>();
        Frames(2);
        Assert.Equal(["create"], probe.Calls);
        node.SetActive(true);
        Frames();
        Assert.Equal(["create", "enabled", "start ", "update"], probe.Calls);
    }

    [Fact]
    public void Children_can_be_replaced_and_laid_out_in_the_same_frame()
    {
        var grid = new Node("grid").Add<Grid>();
        grid.CellWidth = 10;
        for (int i = 0; i < 4; i++) _ = new Node("old" + i, grid.Node);
        grid.Node.DestroyChildren();
        for (int i = 0; i < 3; i++) _ = new Node("new" + i, grid.Node);
        grid.Reposition();
        // The old children are gone from Children as soon as DestroyChildren returns, so they take
        // up no cells: the new ones start at 0 and follow at steps of 10.
        Assert.Equal(["new0", "new1", "new2"], grid.Node.Children.Select(c => c.Name));
        Assert.Equal([0, 10, 20], grid.Node.Children.Select(c => c.LocalPosition.X));
    }

    [Fact]
    public void Destroyed_objects_equal_null_immediately_but_can_still_be_called()
    {
        var parent = new Node("parent");
        var child = new Node("child", parent);
        var probe = child.Add<Probe>();
        parent.Destroy();
        // Node and Component compare equal to null once destroyed, while the references still
        // point to objects. That is why the calls below work, and why the compiler needs the "!"
        // after this comparison.
        Assert.True(parent == null && child == null && probe == null);
        Assert.False(probe!.IsActiveAndEnabled);
        Assert.Null(probe.StartRoutine("Count", 1));
        child!.LocalPosition = Vector3.One;
        Assert.Equal("child", probe.Name);
        // A node that is created below a destroyed one counts as destroyed from the start.
        Assert.True(new Node("late", child) == null);
    }

    [Fact]
    public void DestroyNow_runs_the_hooks_within_the_call_and_only_once()
    {
        var probe = new Node("probe").Add<Probe>();
        probe.Destroy();
        // The component is already waiting to be destroyed. DestroyNow completes that at once, and
        // the frame after it must not run the hooks again.
        probe.Node.DestroyNow();
        Frames();
        Assert.Equal(["create", "enabled", "disabled", "destroy"], probe.Calls);
    }

    [Fact]
    public void Rows_that_are_added_to_a_destroyed_list_are_destroyed_with_it()
    {
        var list = new Node("list");
        _ = new Node("old", list);
        var living = new Node("living");
        list.Destroy();
        list.DestroyChildren();
        var row = new Node("new", list).Add<Probe>();
        living.SetParent(list);
        Frames();
        // The row was never enabled below the destroyed list, so it gets neither "enabled" nor
        // "disabled", but its OnDestroy still runs.
        Assert.Equal(["create", "destroy"], row.Calls);
        Assert.True(living == null);
        Assert.Empty(Stage.TopNodes);
    }

    [Fact]
    public void An_exception_is_logged_and_stops_no_other_component()
    {
        var log = new List<string>();
        var write = Logger.Write;
        Logger.Write = log.Add;
        // The base class lets exceptions reach the test; here they have to go to the log instead.
        Stage.Rethrow = false;
        static void Break() => throw new InvalidOperationException();
        try
        {
            var node = new Node("node");
            // The node stays inactive until both components exist, so one SetActive call enables
            // Broken and then the probe below it, which must not be skipped.
            node.SetActive(false);
            node.Add<Broken>();
            var probe = new Node("below", node).Add<Probe>();
            node.SetActive(true);
            probe.StartRoutine(Until(() => { Break(); return true; }));
            probe.CallAfter(0, Break);
            Tween.MoveX(node, 5, 0).Then(Break);
            probe.StartRoutine(probe.Count(1));
            Frames(2);
            Assert.Equal(3, probe.Wakes);
            Assert.Equal(["create", "enabled", "start ", "update", "update"], probe.Calls);
            // One entry each for the OnEnabled hook, the routine's condition, the delayed call and
            // the end of the tween. Two frames have run, so none of them is tried again after it
            // has failed.
            Assert.Equal(4, log.Count);
        }
        finally { Logger.Write = write; }

        static IEnumerator<Wait> Until(Func<bool> condition) { yield return Wait.Until(condition); }
    }

    class Broken : Component { protected override void OnEnabled() => throw new InvalidOperationException(); }

    [Fact]
    public void A_delayed_call_runs_on_an_inactive_node_and_once_per_frame_if_it_reschedules_itself()
    {
        var probe = new Node("probe").Add<Probe>();
        probe.Node.SetActive(false);
        // The first call is made directly and each of the three frames adds one. If a call with
        // delay 0 could run again in the frame that scheduled it, this would never end.
        void Again() { probe.Wakes++; probe.CallAfter(0, Again); }
        Again();
        Frames(3);
        Assert.Equal(4, probe.Wakes);
    }

    [Fact]
    public void A_motion_plays_when_it_is_activated_and_again_when_Play_is_called()
    {
        var node = new Node("stamp");
        var finished = 0;
        // While the node is inactive the motion cannot begin, so all its settings are in place
        // when SetActive starts it. From is applied at once, before a frame has run.
        node.SetActive(false);
        var motion = node.Add<Motion>();
        motion.Of = Motion.Kind.Scale;
        motion.From = new(3);
        motion.To = new(1);
        motion.Seconds = 0.5f;
        motion.Finished += () => finished++;
        node.SetActive(true);
        Assert.Equal(3, node.LocalScale.X);
        // 33 frames are 0.516 s, just over the motion's 0.5 s; the 16 frames after Play are 0.25 s
        // and end halfway.
        Frames(33);
        Assert.Equal((1, 1f), (finished, node.LocalScale.X));
        motion.Play();
        Frames(16);
        Assert.InRange(node.LocalScale.X, 1.1f, 2.9f);
        // Switched off halfway, the motion must not raise Finished a second time, although the 32
        // frames would have been enough to complete it.
        motion.Enabled = false;
        Frames(32);
        Assert.Equal(1, finished);
    }

    [Fact]
    public void A_routine_runs_to_its_first_wait_in_the_start_call_and_ends_when_its_node_is_deactivated()
    {
        var probe = new Node("probe").Add<Probe>();
        var routine = probe.StartRoutine(probe.Count(1))!;
        Assert.Equal(1, probe.Wakes);
        Frames(2);
        Assert.Equal(3, probe.Wakes);
        // Disabling the component does not stop its routine, which still counts in the next frame.
        // Deactivating the node ends it for good, and reactivation does not resume it.
        probe.Enabled = false;
        Frames();
        Assert.Equal(4, probe.Wakes);
        probe.Node.SetActive(false);
        probe.Node.SetActive(true);
        Frames();
        Assert.True(routine.Done);
        Assert.Equal(4, probe.Wakes);
    }

    /// <summary>Routines use it to hide what they have shown and to unlock what they have locked.</summary>
    [Theory]
    [InlineData("stopped")]
    [InlineData("stops itself")]
    [InlineData("switched off")]
    [InlineData("destroyed")]
    public void A_routine_that_is_stopped_early_still_runs_its_finally_block(string end)
    {
        var probe = new Node("probe").Add<Probe>();
        var routine = probe.StartRoutine(probe.Hold(stopsItself: end == "stops itself"))!;
        Frames();
        if (end == "stopped") routine.Stop();
        if (end == "switched off") probe.Node.SetActive(false);
        if (end == "destroyed") probe.Node.Destroy();
        Frames(2);
        Assert.Equal(["held", "released"], probe.Calls.Where(static call => call is "held" or "released"));
    }

    [Fact]
    public void Stopping_by_name_stops_every_run_of_that_routine_only()
    {
        var probe = new Node("probe").Add<Probe>();
        probe.StartRoutine("Count", 1);
        // This run is started from an enumerator, not by name, but StopRoutine("Count") has to
        // find it as well.
        probe.StartRoutine(probe.Count(10));
        var other = probe.StartRoutine("WaitThenCount", 0f)!;
        probe.StopRoutine("Count");
        Frames(2);
        Assert.True(other.Done);
        // The two runs add 1 and 10 in their start calls and nothing after the stop; the other
        // routine adds the last 1.
        Assert.Equal(12, probe.Wakes);
    }

    [Fact]
    public void Waits_for_game_time_are_paused_with_the_game()
    {
        var probe = new Node("probe").Add<Probe>();
        probe.StartRoutine(probe.WaitThenCount(0.5f));
        Clock.RequestScale("pause", 0);
        // 64 frames are 1 s, twice the wait, but none of it counts at scale 0. After the release,
        // 33 frames are just over 0.5 s.
        Frames(64);
        Assert.Equal(0, probe.Wakes);
        Clock.ReleaseScale("pause");
        Frames(33);
        Assert.Equal(1, probe.Wakes);
    }

    [Fact]
    public void Nested_time_scale_requests_can_end_in_any_order()
    {
        Clock.RequestScale("speed", 2);
        Clock.RequestScale("menu", 0);
        Clock.RequestScale("save", 0);
        Clock.ReleaseScale("menu");
        // "save" still holds the game at 0 after "menu" has ended.
        Assert.Equal(0, Clock.Scale);
        // A second request under the same name replaces the first, so a single release of "speed"
        // is enough to return to 1 below.
        Clock.RequestScale("speed", 3);
        Clock.ReleaseScale("save");
        Assert.Equal(3, Clock.Scale);
        Clock.ReleaseScale("speed");
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void A_scene_changes_after_the_call_has_returned_and_only_marked_nodes_survive()
    {
        string shared = "", seenByBuild = "";
        var build = Stage.BuildScene;
        // Reads the variable when the scene is built, not when LoadScene is called. This shows
        // that the caller can still set data for the new scene after LoadScene has returned.
        Stage.BuildScene = _ => seenByBuild = shared;
        var old = new Node("old");
        var kept = new Node("kept");
        kept.KeepAcrossScenes();
        Clock.RequestScale("the old scene's menu", 0);
        try
        {
            Stage.LoadScene("next");
            shared = "set after the call";
            Assert.True(old != null);
            // The second argument is called to draw. In the step that changes the scene it must
            // not be called at all.
            Stage.Step(1 / 64f,
                static () => Assert.Fail("The old scene is drawn again, although its page is already closed."));
        }
        finally { Stage.BuildScene = build; }
        Assert.Equal("set after the call", seenByBuild);
        Assert.True(old == null && kept != null);
        // The old scene never released its request for scale 0, so the change of scene has to drop
        // it.
        Assert.Equal(("next", 1f), (Stage.SceneName, Clock.Scale));
    }

    [Fact]
    public void A_rotation_takes_the_shorter_direction()
    {
        var node = new Node("node") { LocalEuler = new(0, -78, 0) };
        Tween.Rotate(node, default, 1).With(Ease.Linear);
        Frames(32);
        // Half of the way from -78 to 0 is -39, which is read back as 321. The longer way, from
        // 282 down to 0, would give 141.
        Assert.Equal(321, node.LocalEuler.Y, 1);
    }

    [Fact]
    public void A_damped_spring_arrives_without_overshoot_and_equally_fast_at_any_frame_rate()
    {
        static float After(float seconds, int frames)
        {
            float value = 0, speed = 0;
            // Covers the same time in more or fewer steps. speed carries over from one step to the
            // next, and each value on the way is checked, so an overshoot fails at once.
            for (int i = 0; i < frames; i++)
                Assert.InRange(value = DampedSpring.Follow(value, 10, ref speed, 0.2f, seconds / frames), 0, 10);
            return value;
        }
        Assert.Equal(After(0.2f, 2), After(0.2f, 48), 0.001f);
        // A critically damped spring with smoothing time 0.2 covers 1 - (1 + 2)e^-2 = 0.594 of the
        // distance in 0.2 s.
        Assert.Equal(5.94f, After(0.2f, 12), 0.01f);
        Assert.Equal(10, After(1.5f, 90), 0.01f);
        // Steps of zero length must leave the value at 0 and not make it NaN.
        Assert.Equal(0, After(0, 3));
    }

    [Fact]
    public void A_camera_shake_stays_within_its_amplitude_and_ends_at_its_start_position()
    {
        var home = new Vector3(1, 2, 3);
        var shake = new Node("camera") { Position = home }.Add<CameraShake>();
        shake.Shake(duration: 1, amplitude: 8, speed: 5); // for 0.2 s, or 13 frames
        for (int i = 0; i < 13; i++)
        {
            Frames();
            // The lower bound shows that the camera is away from home in each of these frames; the
            // next frame has to bring it back exactly.
            Assert.InRange(Vector3.Distance(home, shake.Node.Position), 1e-6f, 8);
        }
        Frames();
        Assert.Equal(home, shake.Node.Position);
    }

    [Fact]
    public void Reparenting_can_keep_the_world_position()
    {
        var parent =
            new Node("parent") { LocalPosition = new(1, 2, 3), LocalEuler = new(0, 90, 0), LocalScale = new(2) };
        var child = new Node("child") { LocalPosition = new(5, 0, 0) };
        child.SetParent(parent, keepWorld: true);
        Assert.Equal(5, child.Position.X, 3);
        // The parent moves by 1 along the world's x axis, and so does the child: the parent's
        // scale of 2 affects only offsets within it.
        parent.LocalPosition = new(2, 2, 3);
        Assert.Equal(6, child.Position.X, 3);
        // A turn of 90 degrees about y takes the forward direction from +z to +x.
        Assert.Equal(1, parent.Forward.X, 3);
    }

    sealed class Leaver : Component
    {
        public Action Leave = static () => { };

        protected override void OnDisabled() => Leave();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_child_that_removes_itself_in_its_hook_does_not_make_the_next_one_be_skipped(bool destroyed)
    {
        var parent = new Node("parent");
        var first = new Node("first", parent);
        // Either way "first" leaves the parent's children while SetActive(false) is still going
        // through them. If the next child moved up into its place unnoticed, "second" would miss
        // its OnDisabled.
        first.Add<Leaver>().Leave = destroyed ? first.Destroy : () => first.SetParent(null);
        var second = new Node("second", parent).Add<Probe>();
        parent.SetActive(false);
        Assert.Equal(["create", "enabled", "disabled"], second.Calls);
    }
}
