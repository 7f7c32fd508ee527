using System.Numerics;

namespace Engine;

/// <summary>
/// The mouse or finger. The program reports where it is; every frame it is handed to the widget under it.
/// A drag that begins on a button moves the scroll view around it instead of clicking. The second tap of a double tap
/// was meant for what the first has hit; it does nothing to what has come up there since.
/// </summary>
public static class Pointer
{
    const float ClickReach = 24;
    const double DoubleTap = 0.4;
    static readonly UiList ui = new();
    static Vector2 next, last, start;
    static bool nextDown, moved, clickable;
    static float wheel;
    static int presses;
    static Widget? target, dragged;
    /// <summary>What was pressed last, and when.</summary>
    static Widget? hit;
    static double hitAt = double.MinValue;
    /// <summary>When this frame and the one before it began. A long one has more seconds than the stage is told of.</summary>
    static double now, before;

    /// <summary>In interface units from the centre of the window, y up.</summary>
    public static Vector2 Position { get; private set; }
    public static bool IsDown { get; private set; }
    /// <summary>Where it went down last.</summary>
    public static Vector2 LastPress => start;
    /// <summary>Went down, or up, in this frame.</summary>
    public static bool Pressed { get; private set; }
    public static bool Released { get; private set; }
    public static float WheelTurn { get; private set; }
    /// <summary>The widget under the pointer; none over the open world.</summary>
    public static Widget? Over { get; private set; }
    /// <summary>A click on that widget, or a long press, is about to be answered.</summary>
    public static event Action<Widget>? TakingEffect;

    /// <param name="down">Now, or at some time since the last frame.</param>
    /// <param name="pressed">How often it has gone down since then, where the program can tell.</param>
    public static void Report(Vector2 position, bool down, float wheelTurn = 0, int pressed = 0)
    {
        next = position;
        nextDown = down;
        wheel += wheelTurn;
        presses += pressed;
    }

    internal static void Dispatch()
    {
        before = now;
        now = Clock.RealTime;
        last = Position;
        Position = next;
        Pressed = nextDown && !IsDown;
        Released = !nextDown && IsDown;
        IsDown = nextDown;
        WheelTurn = wheel;
        wheel = 0;
        int missed = Pressed ? presses - 1 : presses; // taps that came and went since the last frame
        presses = 0;
        if (!IsDown && !Released && WheelTurn == 0 && Position == last && Over is { IsActiveAndEnabled: true }) return;

        Look();
        if (Pressed && IsLate()) Pressed = false;
        if (Pressed) Press();
        else if (IsDown || Released) Hold(); // a fast finger is far away when it lets go
        for (; missed > 0 && !moved && target is { IsActiveAndEnabled: true } && ReferenceEquals(Over, target); missed--)
        {
            Tap(target);
            Look(); // the tap may have laid something over it
        }
        if (Released) Release();
        if (WheelTurn != 0 && Over != null) Over.Node.GetInParents<ScrollView>()?.Wheel(WheelTurn);
    }

    static void Look()
    {
        ui.Fill(Camera.UiMask is var mask and not 0 ? mask : ~0ul);
        Over = ui.Hit(Position);
    }

    /// <summary>
    /// The second press of a double tap, where something else lies now. A slow frame brings it later than it was made.
    /// </summary>
    static bool IsLate() => !moved
        && !ReferenceEquals(Over, hit)
        && before - hitAt < DoubleTap
        && Vector2.Distance(Position, start) <= ClickReach;

    static void Press()
    {
        target = Over;
        hit = Over;
        hitAt = Clock.RealTime;
        dragged = null;
        moved = false;
        clickable = Over?.Node.GetInParents<ScrollView>() is not { IsFast: true };
        start = Position;
        if (TextInput.Focused is { } input && !ReferenceEquals(input, target)) input.IsFocused = false;
        Tell(target, static t => t.Press(true));
    }

    static void Hold()
    {
        if (!moved && target != null && Vector2.Distance(Position, start) > ClickReach)
        {
            moved = true;
            dragged = Dragger(target);
            if (dragged != null)
            {
                clickable = false;
                if (!ReferenceEquals(dragged, target)) LetGo();
            }
            Tell(dragged, static t => t.DragStart());
        }
        if (moved && Position != last) Tell(dragged, static t => t.Drag(Position - last));
    }

    static void Release()
    {
        Tell(dragged, static t => t.DragEnd());
        var clicked = clickable && ReferenceEquals(Over, target) ? target : null;
        LetGo();
        if (clicked != null) TakingEffect?.Invoke(clicked);
        Tell(clicked, static t => t.Click());
        dragged = null;
    }

    /// <summary>What is pressed now will not be clicked: the press has its effect already.</summary>
    public static void CancelClick()
    {
        clickable = false;
        if (target != null) TakingEffect?.Invoke(target);
    }

    /// <summary>Presses, releases and clicks a widget, as the pointer would.</summary>
    public static void Tap(Widget widget)
    {
        Tell(widget, static t => t.Press(true));
        Tell(widget, static t => t.Press(false));
        Tell(widget, static t => t.Click());
    }

    static void LetGo()
    {
        var pressed = target;
        target = null;
        Tell(pressed, static t => t.Press(false));
    }

    static Widget? Dragger(Widget from)
    {
        for (var node = from.Node; node is not null; node = node.Parent)
            foreach (var component in node.Components)
                if (component is IPointerTarget { TakesDrag: true } && component.Enabled) return node.Get<Widget>();
        return null;
    }

    static void Tell(Widget? widget, Action<IPointerTarget> what)
    {
        if (widget == null) return;
        var components = widget.Node.ComponentList;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is IPointerTarget listener && !components[i].Gone && components[i].Enabled)
                try { what(listener); }
                catch (Exception error) { Stage.Fail(widget.Node, error); }
    }

    internal static void Reset()
    {
        next = default;
        last = default;
        start = default;
        nextDown = false;
        moved = false;
        wheel = 0;
        presses = 0;
        Position = default;
        IsDown = false;
        Pressed = false;
        Released = false;
        Over = null;
        target = null;
        dragged = null;
        hit = null;
        hitAt = double.MinValue;
        now = 0;
    }
}
