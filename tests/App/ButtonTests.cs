using System.Numerics;
using Engine;
using Game;
using Tests.Engine;

namespace Tests.App;

public class ButtonTests : StageTest
{
    readonly UICustomButton button;
    int raised;

    public ButtonTests()
    {
        button = new Node("Button").Add<UICustomButton>();
        button.Size = new(200, 100);
        button.nBtnIndex = 7;
        button.OnButtonEvent += index => raised += index;
    }

    static void Point(float x, bool down)
    {
        Pointer.Report(new Vector2(x, 0), down);
        Frames();
    }

    void PutInList()
    {
        var list = new Node("List").Add<ScrollView>();
        list.Size = new(600, 600);
        Frames();
        button.Node.SetParent(list.Content, keepWorld: true);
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
        var face = new Node("Face", button.Node).Add<Sprite>();
        button.SetEnable(touch, look);
        Point(0, true);
        Point(0, false);
        Assert.Equal((expected, dim), (raised, button.IsButtonDim()));
        Assert.Equal(dim, face.Grey);
        button.SetEnable(true);
        Assert.False(face.Grey);
    }

    [Theory]
    [InlineData(EEventTrigger.OnClick, 0)]
    [InlineData(EEventTrigger.OnRelease, 7)]
    public void A_drag_that_moves_the_list_lets_the_button_go_once(EEventTrigger trigger, int expected)
    {
        button.eTrigger = trigger;
        PutInList();
        Point(0, true);
        Point(60, true);
        Point(0, true);
        Point(0, false);
        Assert.Equal(expected, raised);
    }

    [Theory]
    [InlineData(0.1f, 0, "0", 7)] // a tap
    [InlineData(1.2f, 0, "1 0", 0)]
    [InlineData(0.1f, 60, "0", 0)] // a drag of the list around it
    public void A_long_press_tells_so_and_clicks_nothing(float seconds, float way, string expected, int clicked)
    {
        var told = new List<int>();
        button.Add<UICustomTooltip>().Held += told.Add;
        PutInList();
        Point(0, true);
        Frames((int)(seconds * 64));
        Point(way, true);
        Point(way, false);
        Assert.Equal(expected, string.Join(' ', told));
        Assert.Equal(clicked, raised);
    }
}
