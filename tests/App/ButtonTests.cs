using System.Numerics;
using Engine;
using Game;
using Tests.Engine;

namespace Tests.App;

public class ButtonTests : OnStage
{
    readonly UICustomButton button;
    int raised;

    public ButtonTests()
    {
        button = new Node("Button").Add<UICustomButton>();
        (button.Size, button.nBtnIndex) = (new(200, 100), 7);
        button.OnButtonEvent += index => raised += index;
    }

    static void Point(float x, bool down)
    {
        Pointer.Report(new Vector2(x, 0), down);
        Frames();
    }

    [Theory]
    [InlineData(EEventTrigger.OnPress, 7, 7)]
    [InlineData(EEventTrigger.OnClick, 0, 7)]
    [InlineData(EEventTrigger.OnRelease, 0, 7)]
    public void The_trigger_says_when_the_event_comes(EEventTrigger trigger, int whenDown, int whenUp)
    {
        button.eTrigger = trigger;
        Point(0, true);
        Assert.Equal(whenDown, raised);
        Point(0, false);
        Assert.Equal(whenUp, raised);
    }

    [Theory]
    [InlineData(true, true, 7, false)]
    [InlineData(false, false, 0, true)]
    [InlineData(true, false, 7, true)]
    [InlineData(false, true, 0, false)]
    public void Touch_and_look_are_independent(bool touch, bool look, int expected, bool dim)
    {
        var label = new Node("Label", button.Node).Add<Label>();
        label.Colour = new(200, 100, 50);
        button.SetEnable(touch, look);
        Point(0, true);
        Point(0, false);
        Assert.Equal((expected, dim), (raised, button.IsButtonDim()));
        Assert.Equal(dim, label.Colour != new Colour(200, 100, 50));
        button.SetEnable(true);
        Assert.Equal(new Colour(200, 100, 50), label.Colour);
    }

    [Theory]
    [InlineData(EEventTrigger.OnClick, 0)]
    [InlineData(EEventTrigger.OnRelease, 7)]
    public void A_drag_that_moves_the_list_lets_the_button_go_once(EEventTrigger trigger, int expected)
    {
        var list = new Node("List").Add<ScrollView>();
        (list.Size, button.eTrigger) = (new(600, 600), trigger);
        button.Node.SetParent(list.Content);
        Point(0, true);
        Point(60, true);
        Point(0, true);
        Point(0, false);
        Assert.Equal(expected, raised);
    }
}
