using System.Numerics;

namespace Engine;

/// <summary>
/// The mouse or finger. The program reports where it is; once a frame, the widget under it receives the input. A drag
/// that begins on a button moves the surrounding scroll view instead of clicking. The second tap of a double tap is
/// ignored if it would hit a different widget from the first, such as a popup that has just opened.
/// </summary>
public static class Pointer
{
    const float DragThreshold = 24;
    const double DoubleTapTime = 0.4;
    static readonly UiDrawList ui = new();
    static Vector2 next, last, start;
    static bool nextDown, moved, clickable;
    static float wheel;
    static int presses;
    static Widget? target, dragged;
    static Widget? lastPressed;
    static double lastPressTime = double.MinValue;
    /// <summary>
    /// Start of this frame and of the previous one, in real time. Clock.RealDelta is no substitute: it is capped in
    /// long frames.
    /// </summary>
    static double frameStart, previousFrameStart;

    /// <summary>In interface units from the centre of the window, y up.</summary>
    public static Vector2 Position { get; private set; }
    public static bool IsDown { get; private set; }
    /// <summary>Where the latest press began.</summary>
    public static Vector2 LastPress => start;
    /// <summary>Went down, or up, in this frame.</summary>
    public static bool Pressed { get; private set; }
    public static bool Released { get; private set; }
    public static float WheelDelta { get; private set; }
    /// <summary>The widget under the pointer; null over the 3D world.</summary>
    public static Widget? Over { get; private set; }
    /// <summary>Raised just before a widget responds to a click or a long press.</summary>
    public static event Action<Widget>? TakingEffect;

    /// <param name="down">True if it is down now, or was at any time since the last frame.</param>
    /// <param name="pressed">How often it was pressed since the last frame, if the program can tell.</param>
    public static void Report(Vector2 position, bool down, float wheelDelta = 0, int pressed = 0)
    {
        next = position;
        nextDown = down;
        wheel += wheelDelta;
        presses += pressed;
    }

    internal static void Dispatch()
    {
        previousFrameStart = frameStart;
        frameStart = Clock.RealTime;
        last = Position;
        Position = next;
        Pressed = nextDown && !IsDown;
        Released = !nextDown && IsDown;
        IsDown = nextDown;
        WheelDelta = wheel;
        wheel = 0;
        int missed = Pressed ? presses - 1 : presses; // taps whose end was missed, as another press followed
        presses = 0;
        if (!IsDown && !Released && WheelDelta == 0 && Position == last && Over is { IsActiveAndEnabled: true })
            return;

        HitTest();
        if (Pressed && IsStaleDoubleTap()) Pressed = false;
        if (Pressed) Press();
        else if (IsDown || Released) TrackDrag(); // also on release: a fast swipe may end before a move was seen
        for (; missed > 0 && !moved && target is { IsActiveAndEnabled: true } && ReferenceEquals(Over, target); missed--)
        {
            Release();
            HitTest(); // the tap may have opened something on top of it
            if (ReferenceEquals(Over, lastPressed)) Press();
        }
        if (Released) Release();
        if (WheelDelta != 0 && Over != null) Over.Node.GetInParents<ScrollView>()?.Wheel(WheelDelta);
    }

    static void HitTest()
    {
        ui.Fill(Camera.UiMask is var mask and not 0 ? mask : ~0ul);
        Over = ui.Hit(Position);
    }

    /// <summary>
    /// True for the second press of a double tap if it hits a different widget. The press may be as old as the
    /// previous frame, so the time is measured up to that frame.
    /// </summary>
    static bool IsStaleDoubleTap() => !moved
        && !ReferenceEquals(Over, lastPressed)
        && previousFrameStart - lastPressTime < DoubleTapTime
        && Vector2.Distance(Position, start) <= DragThreshold;

    static void Press()
    {
        target = Over;
        lastPressed = Over;
        lastPressTime = Clock.RealTime;
        dragged = null;
        moved = false;
        clickable = Over?.Node.GetInParents<ScrollView>() is not { IsFast: true };
        start = Position;
        if (TextInput.Focused is { } input && !ReferenceEquals(input, target)) input.IsFocused = false;
        Notify(target, static t => t.Press(true));
    }

    static void TrackDrag()
    {
        if (!moved && target != null && Vector2.Distance(Position, start) > DragThreshold)
        {
            moved = true;
            dragged = FindDragTarget(target);
            if (dragged != null)
            {
                clickable = false;
                if (!ReferenceEquals(dragged, target)) EndPress();
            }
            Notify(dragged, static t => t.DragStart());
        }
        if (moved && Position != last) Notify(dragged, static t => t.Drag(Position - last));
    }

    static void Release()
    {
        Notify(dragged, static t => t.DragEnd());
        var clicked = clickable && ReferenceEquals(Over, target) ? target : null;
        EndPress();
        if (clicked != null) TakingEffect?.Invoke(clicked);
        Notify(clicked, static t => t.Click());
        dragged = null;
    }

    /// <summary>Prevents the click on release: the press itself has had an effect, such as a long press.</summary>
    public static void CancelClick()
    {
        clickable = false;
        if (target != null) TakingEffect?.Invoke(target);
    }

    /// <summary>
    /// Presses, releases and clicks a widget, wherever the pointer is. Does not raise <see cref="TakingEffect"/>.
    /// </summary>
    public static void Tap(Widget widget)
    {
        Notify(widget, static t => t.Press(true));
        Notify(widget, static t => t.Press(false));
        Notify(widget, static t => t.Click());
    }

    static void EndPress()
    {
        var pressed = target;
        target = null;
        Notify(pressed, static t => t.Press(false));
    }

    static Widget? FindDragTarget(Widget from)
    {
        for (var node = from.Node; node is not null; node = node.Parent)
            foreach (var component in node.Components)
                if (component is IPointerTarget { TakesDrag: true } && component.Enabled) return node.Get<Widget>();
        return null;
    }

    static void Notify(Widget? widget, Action<IPointerTarget> call)
    {
        if (widget == null) return;
        var components = widget.Node.ComponentList;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is IPointerTarget listener && !components[i].IsDestroyed && components[i].Enabled)
                try { call(listener); }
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
        lastPressed = null;
        lastPressTime = double.MinValue;
        frameStart = 0;
    }
}
