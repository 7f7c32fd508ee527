/*
 * Checks the animator on a two-part model whose clips are built in the constructor. Each test
 * starts a clip with Play or SetTrigger, moves time on with Frames, at 1/64 s a frame, or with
 * Advance, and then reads the state, the normalised time, the recorded events or the pose of the
 * node "arm". The recorder sits on the same node as the animator, where it receives the clip
 * events and sees the state that late updates see.
 */
using System.Numerics;
using Engine;
using Engine.Models;

namespace Tests.Engine;

public class AnimatorTests : StageTest
{
    class EventRecorder : Component, IClipListener
    {
        public string StateInLateUpdate = "";
        protected override void OnLateUpdate() => StateInLateUpdate = Get<Animator>()!.Current;
        public readonly List<string> Events = [];
        void IClipListener.OnClipEvent(string name, int value) => Events.Add(name + value);
    }

    readonly Animator animator;
    readonly EventRecorder recorder;

    public AnimatorTests()
    {
        Track arm = new("arm", [new(0, default), new(1, new(0, 2, 0), true)], [], []);
        Track turned = new("arm", [], [new(0, new(0, 0, 90))], []);
        Track spun = new("arm", [], [new(0, default), new(1, new(0, 360, 0))], []);
        var clips = new ClipSet("body",
            [new("idle", 1, true, [], [new("Breath", 0, 0.5f)]), new("atk", 0.5f, false, [arm], [new("Hit", 7, 0.6f)]),
                new("win", 1, true, [turned], []), new("spin", 1, false, [spun], [])]);
        // The lookup has to be in place before ModelName is set below. It answers to any name, so
        // a test can switch to "other" and get a fresh model with the same clips.
        Figure.Find = name =>
            new Model(name, [new("body", -1, default, null), new("arm", 0, new(1, 0, 0), null)], clips);
        var node = new Node("toy");
        node.Add<Figure>().ModelName = "toy";
        recorder = node.Add<EventRecorder>();
        animator = node.Add<Animator>();
    }

    [Fact]
    public void A_finished_state_stays_active_and_raises_each_event_once()
    {
        animator.SetTrigger("atk");
        Frames();
        Assert.Equal("atk", recorder.StateInLateUpdate); // poses come before late updates
        Frames(127);
        Assert.Equal("atk", animator.Current);
        // 128 frames are 2 s, or four lengths of the 0.5 s clip: the time runs on past 1 while the
        // arm keeps its last pose.
        Assert.InRange(animator.NormalizedTime, 3, 4.1f);
        Assert.Equal(["Hit7"], recorder.Events);
        Assert.Equal(2, animator.Node.FindBelow("arm")!.LocalPosition.Y, 3);
        animator.Play("idle");
        Frames(128);
        Assert.Equal(["Hit7", "Breath0", "Breath0"], recorder.Events);
        Assert.Equal(0, animator.Node.FindBelow("arm")!.LocalPosition.Y, 3);
    }

    [Fact]
    public void Parts_return_to_their_rest_pose_and_a_new_model_starts_over()
    {
        // Looks the arm up on each call, so that it also reads the right node after the model has
        // changed.
        float Arm() => animator.Node.FindBelow("arm")!.LocalEuler.Z;
        animator.Play("win");
        Assert.Equal(90, Arm(), 3);
        animator.SetTrigger("idle");
        Frames(16);
        Assert.Equal(0, Arm(), 3);
        animator.Play("win");
        animator.Node.Get<Figure>()!.ModelName = "other";
        Frames();
        Assert.Equal("idle", animator.Current);
        animator.Play("win");
        Assert.Equal(90, Arm(), 3);
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(0.45f, 153)] // less than 45 % of a turn, because the clip starts slowly
    public void An_interrupted_spin_turns_back_in_the_shorter_direction(float seconds, float degrees)
    {
        var arm = animator.Node.FindBelow("arm")!;
        animator.Play("spin");
        animator.Advance(seconds);
        animator.SetTrigger("idle");
        float turned = 0;
        // The 20 steps add up to about 0.16 s, by which time the arm must be back at rest.
        for (int i = 0; i < 20; i++)
        {
            var before = arm.LocalRotation;
            animator.Advance(1 / 128f);
            // q and -q are the same rotation, hence Abs. Min keeps a dot product that is rounded
            // above 1 from turning Acos into NaN.
            turned += 2 * MathF.Acos(Math.Min(1, MathF.Abs(Quaternion.Dot(before, arm.LocalRotation)))) * Rotations.ToDegrees;
        }
        Assert.Equal(degrees, turned, 1f);
    }

    [Fact]
    public void A_disabled_animator_can_be_advanced_by_hand_and_a_pause_only_stops_game_time()
    {
        animator.Play("atk");
        animator.Enabled = false;
        Frames(64);
        Assert.Equal(0, animator.NormalizedTime);
        animator.Advance(0.25f);
        Assert.Equal(0.5f, animator.NormalizedTime);
        animator.Enabled = true;
        Clock.RequestScale("pause", 0);
        Frames(16);
        Assert.Equal(0.5f, animator.NormalizedTime);
        animator.RealTime = true;
        Frames(16);
        // 16 frames are 0.25 s, half of the clip, so 0.5 becomes 1.
        Assert.Equal(1, animator.NormalizedTime);
    }
}
