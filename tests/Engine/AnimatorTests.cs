using System.Numerics;
using Engine;
using Engine.Models;

namespace Tests.Engine;

public class AnimatorTests : StageTest
{
    class Ear : Component, IClipListener
    {
        public string Seen = "";
        protected override void OnLateUpdate() => Seen = Get<Animator>()!.Current;
        public readonly List<string> Heard = [];
        void IClipListener.OnClipEvent(string name, int value) => Heard.Add(name + value);
    }

    readonly Animator animator;
    readonly Ear ear;

    public AnimatorTests()
    {
        Track arm = new("arm", [new(0, default), new(1, new(0, 2, 0), true)], [], []);
        Track turned = new("arm", [], [new(0, new(0, 0, 90))], []);
        Track spun = new("arm", [], [new(0, default), new(1, new(0, 360, 0))], []);
        var clips = new ClipSet("body",
            [new("idle", 1, true, [], [new("Breath", 0, 0.5f)]), new("atk", 0.5f, false, [arm], [new("Hit", 7, 0.6f)]),
                new("win", 1, true, [turned], []), new("spin", 1, false, [spun], [])]);
        Figure.Find = name => new Model(name, [new("body", -1, default, null), new("arm", 0, new(1, 0, 0), null)], clips);
        var node = new Node("toy");
        node.Add<Figure>().ModelName = "toy";
        ear = node.Add<Ear>();
        animator = node.Add<Animator>();
    }

    [Fact]
    public void A_state_stays_after_its_end_and_tells_each_event_once()
    {
        animator.SetTrigger("atk");
        Frames();
        Assert.Equal("atk", ear.Seen); // poses come before late updates
        Frames(127);
        Assert.Equal("atk", animator.Current);
        Assert.InRange(animator.NormalizedTime, 3, 4.1f);
        Assert.Equal(["Hit7"], ear.Heard);
        Assert.Equal(2, animator.Node.FindBelow("arm")!.LocalPosition.Y, 3);
        animator.Play("idle");
        Frames(128);
        Assert.Equal(["Hit7", "Breath0", "Breath0"], ear.Heard);
        Assert.Equal(0, animator.Node.FindBelow("arm")!.LocalPosition.Y, 3);
    }

    [Fact]
    public void Every_part_comes_back_to_rest_and_another_model_begins_anew()
    {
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
    [InlineData(0.45f, 153)]
    public void Who_leaves_a_spin_turns_back_the_short_way(float at, float degrees)
    {
        var arm = animator.Node.FindBelow("arm")!;
        animator.Play("spin");
        animator.Advance(at);
        animator.SetTrigger("idle");
        float turned = 0;
        for (int i = 0; i < 20; i++)
        {
            var before = arm.LocalRotation;
            animator.Advance(1 / 128f);
            turned += 2 * MathF.Acos(Math.Min(1, MathF.Abs(Quaternion.Dot(before, arm.LocalRotation)))) * Rotations.ToDegrees;
        }
        Assert.Equal(degrees, turned, 1f);
    }

    [Fact]
    public void A_frozen_pose_moves_by_hand_and_a_paused_game_only_stops_game_time()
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
        Assert.Equal(1, animator.NormalizedTime);
    }
}
