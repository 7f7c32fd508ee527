/*
 * Simulates a pointer on a 100-unit widget to test dragging and swiping. Drag builds the widget,
 * lets the test set up the gesture, then reports press, move and release with a step of the stage
 * after each. The callbacks count in calls, which starts at zero for each case because xunit
 * builds a new object for it.
 */
using System.Numerics;
using Engine;
using Game;
using Library;
using Tests.Engine;

namespace Tests.Library;

public sealed class DragGestureTests : StageTest
{
    int calls;

    static T Drag<T>(Action<T> configure, float x, float y) where T : Component, new()
    {
        var widget = new Node("widget").Add<Sprite>();
        widget.Size = new(100);
        widget.Touch = true;
        var gesture = widget.Add<T>();
        configure(gesture);
        Vector2 end = new(x, y);
        // Presses at (0, 0), jumps to the end and lets go there; the step after each report lets
        // the gesture see it before the next.
        foreach (var (position, down) in ((Vector2, bool)[])[(default, true), (end, true), (end, false)])
        {
            Pointer.Report(position, down);
            Stage.Step(0.08f);
        }
        Stage.Step(0.08f); // a swipe is only reported when the pointer has rested for 0.1 s
        return gesture;
    }

    [Theory]
    [InlineData(60, 0)]
    [InlineData(-62, 1)] // in any direction, by more than 60 units
    public void A_dragged_widget_always_returns_and_only_a_long_drag_counts_as_a_drop(float x, int drops)
    {
        var dragged = Drag<DragObject>(gesture =>
        {
            gesture.mCallbackDrop = () => calls++;
            gesture.SetStartGesture(true);
        }, x, 0);
        Assert.Equal((drops, Vector3.Zero), (calls, dragged.Node.Position));
    }

    /// <summary>
    /// (122, 120) is longer than the accepted (80, 120) but leans sideways.
    /// </summary>
    [Theory]
    [InlineData(80, 120, 1)]
    [InlineData(122, 120, 0)] // more horizontal than vertical
    [InlineData(0, 100, 0)] // too short
    public void A_swipe_must_be_long_and_more_vertical_than_horizontal(float x, float y, int swipes)
    {
        Drag<CaptureDragShooting>(gesture =>
        {
            gesture.SetCallback(() => calls++);
            gesture.SetStartGesture(true);
        }, x, y);
        Assert.Equal(swipes, calls);
    }
}
