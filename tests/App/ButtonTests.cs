/*
 * Tests when UICustomButton raises its event, by reporting a pointer and stepping a frame after
 * each report. The button carries index 7 and the handler adds it up, so 0, 7 and 14 tell none,
 * one and two events apart. PutIntoList places the button in a scroll view for the tests in which
 * a drag competes with a press.
 */
using System.Numerics;
using Engine;
using Game;
using Tests.Engine;

namespace Tests.App;

public class ButtonTests : StageTest
{
    readonly UICustomButton button;
    /// <summary>The sum of the numbers that events have carried: 7 after one event.</summary>
    int raised;

    public ButtonTests()
    {
        button = new Node("Button").Add<UICustomButton>();
        button.Size = new(200, 100);
        button.nBtnIndex = 7;
        button.OnButtonEvent += index => raised += index;
    }

    /// <summary>
    /// Each report gets a frame of its own; a press and a release within one frame could go
    /// unnoticed.
    /// </summary>
    static void MovePointer(float x, bool down)
    {
        Pointer.Report(new Vector2(x, 0), down);
        Frames();
    }

    void PutIntoList()
    {
        var list = new Node("List").Add<ScrollView>();
        list.Size = new(600, 600);
        Frames();
        // keepWorld leaves the button where it was, under the pointer at 0.
        button.Node.SetParent(list.Content, keepWorld: true);
    }

    /// <summary>
    /// The OnPress row stays at 7 after the release, so letting go adds nothing.
    /// </summary>
    [Theory]
    [InlineData(EEventTrigger.OnPress, 7, 7)]
    [InlineData(EEventTrigger.OnClick, 0, 7)]
    [InlineData(EEventTrigger.OnRelease, 0, 7)]
    public void The_trigger_decides_when_the_event_is_raised(EEventTrigger trigger, int whenDown, int whenUp)
    {
        button.eTrigger = trigger;
        MovePointer(0, true);
        Assert.Equal(whenDown, raised);
        MovePointer(0, false);
        Assert.Equal(whenUp, raised);
    }

    /// <summary>
    /// The first flag decides whether a click counts, the second only whether the button is grey.
    /// </summary>
    [Theory]
    [InlineData(true, true, 7, false)]
    [InlineData(false, false, 0, true)]
    [InlineData(true, false, 7, true)]
    [InlineData(false, true, 0, false)]
    public void Reacting_to_touch_and_looking_enabled_are_independent(
        bool touch, bool looksEnabled, int expected, bool dim)
    {
        var face = new Node("Face", button.Node).Add<Sprite>();
        button.SetEnable(touch, looksEnabled);
        MovePointer(0, true);
        MovePointer(0, false);
        Assert.Equal((expected, dim), (raised, button.IsButtonDim()));
        Assert.Equal(dim, face.Grey);
        button.SetEnable(true);
        Assert.False(face.Grey);
    }

    [Theory]
    [InlineData(EEventTrigger.OnClick, 0)]
    [InlineData(EEventTrigger.OnRelease, 7)]
    public void A_drag_that_scrolls_the_list_releases_the_button_once(EEventTrigger trigger, int expected)
    {
        button.eTrigger = trigger;
        PutIntoList();
        MovePointer(0, true);
        // Moving 60 starts the scroll and ends the press. Coming back and lifting over the button
        // must not release it again, which would give 14.
        MovePointer(60, true);
        MovePointer(0, true);
        MovePointer(0, false);
        Assert.Equal(expected, raised);
    }

    // the tooltip reports 1 when a press is long, and 0 when any press ends
    [Theory]
    [InlineData(0.1f, 0, "0", 7)] // a tap
    [InlineData(1.2f, 0, "1 0", 0)]
    [InlineData(0.1f, 60, "0", 0)] // a drag of the list around it
    public void A_long_press_is_reported_without_a_click(float seconds, float distance, string expected, int clicked)
    {
        var events = new List<int>();
        button.Add<UICustomTooltip>().Held += events.Add;
        PutIntoList();
        MovePointer(0, true);
        // At 64 frames a second, 0.1 s is 6 frames and 1.2 s is 76.
        Frames((int)(seconds * 64));
        MovePointer(distance, true);
        MovePointer(distance, false);
        Assert.Equal(expected, string.Join(' ', events));
        Assert.Equal(clicked, raised);
    }
}
