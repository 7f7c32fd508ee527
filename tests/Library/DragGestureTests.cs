using System.Numerics;
using Engine;
using Game;
using Library;
using Tests.Engine;

namespace Tests.Library;

public sealed class DragGestureTests : StageTest
{
    int heard;

    static T Dragged<T>(Action<T> arm, float x, float y) where T : Component, new()
    {
        var widget = new Node("Thing").Add<Sprite>();
        widget.Size = new(100);
        widget.Touch = true;
        var gesture = widget.Add<T>();
        arm(gesture);
        foreach (var (at, down) in ((Vector2, bool)[])[(default, true), (new(x, y), true), (new(x, y), false), (new(x, y), false)])
        {
            Pointer.Report(at, down);
            Stage.Step(0.08f);
        }
        return gesture;
    }

    [Theory]
    [InlineData(60, 0)]
    [InlineData(-62, 1)]
    public void A_thing_is_dropped_only_far_from_its_place_and_always_springs_back(float x, int drops)
    {
        var thing = Dragged<DragObject>(thing => { thing.mCallbackDrop = () => heard++; thing.SetStartGesture(true); }, x, 0);
        Assert.Equal((drops, Vector3.Zero), (heard, thing.Node.Position));
    }

    [Theory]
    [InlineData(80, 120, 1)]
    [InlineData(122, 120, 0)]
    [InlineData(0, 100, 0)]
    public void A_swipe_goes_far_and_more_up_than_aside(float x, float y, int swipes)
    {
        Dragged<CaptureDragShooting>(swipe => { swipe.SetCallback(() => heard++); swipe.SetStartGesture(true); }, x, y);
        Assert.Equal(swipes, heard);
    }
}
