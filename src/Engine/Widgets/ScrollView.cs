using System.Numerics;

namespace Engine;

/// <summary>
/// A window onto content that the pointer drags: momentum after letting go, a spring back at the ends, a wheel.
/// The content is the child "Content"; its top lies at the top of the window.
/// </summary>
public class ScrollView : Panel, IPointerTarget
{
    public bool Horizontal;
    /// <summary>Replaces the measured extent of the content, where rows are made only as they come into view.</summary>
    public float? ContentLength;
    public event Action? Moved;
    public Node? Content;

    const double Still = 0.08; // seconds
    const float PullBack = 0.15f;
    /// <summary>Units a second, from which on nobody can have aimed at what passes by.</summary>
    const float Fast = 150;

    float offset, speed, springTo, springStrength;
    bool dragging, springing;
    double moved; // the real time of the last drag

    public ScrollView()
    {
        Clip = true;
        Touch = true;
    }

    protected override void OnCreate() => Content ??= Node.Child("Content") ?? new Node("Content", Node);

    float Window => Horizontal ? Size.X : Size.Y;
    public float Length => ContentLength ?? Measure();
    public float Range => Math.Max(0, Length - Window);

    /// <summary>How far the content has moved from its beginning.</summary>
    public float Offset
    {
        get => offset;
        set
        {
            offset = value;
            Content!.LocalPosition = Horizontal
                ? new(-Size.X / 2 - offset, Content.LocalPosition.Y, 0)
                : new(Content.LocalPosition.X, Size.Y / 2 + offset, 0);
            Moved?.Invoke();
        }
    }

    /// <summary>A touch only stops it.</summary>
    internal bool IsFast => MathF.Abs(speed) >= Fast;

    /// <summary>The place of a scroll bar: 0 at the beginning, 1 at the end.</summary>
    public float Value { get => Range <= 0 ? 0 : offset / Range; set => MoveTo(value * Range); }

    public void ResetPosition() => MoveTo(0);
    public void MoveTo(float place)
    {
        speed = 0;
        springing = false;
        Offset = Math.Clamp(place, 0, Range);
    }

    public void SpringTo(float place, float strength = 8)
    {
        springTo = Math.Clamp(place, 0, Range);
        springStrength = strength;
        springing = true;
    }

    protected override void OnStart() => Offset = offset;
    protected override void OnResized() => MoveTo(offset);

    public bool TakesDrag => true;
    public void DragStart()
    {
        dragging = true;
        springing = false;
        speed = 0;
    }

    public void Drag(Vector2 way)
    {
        float by = Horizontal ? -way.X : way.Y;
        if (offset < 0 || offset > Range) by /= 2;
        Offset = offset + by;
        speed = speed * 0.6f + by / Math.Max(Clock.RealDelta, 0.001f) * 0.4f;
        moved = Clock.RealTime;
    }

    public void DragEnd()
    {
        dragging = false;
        if (Clock.RealTime - moved > Still) speed = 0; // held still before it was let go
    }

    protected override void OnDisabled()
    {
        dragging = false;
        speed = 0;
    }

    public void Wheel(float notches)
    {
        if (dragging) return; // it would spring back once it is let go
        speed = 0;
        SpringTo((springing ? springTo : offset) - notches * 160, 14);
    }

    protected override void OnUpdate()
    {
        if (dragging) return;
        if (Pointer.Pressed && Contains(Pointer.Position)) speed = 0; // a touch stops it
        float delta = Clock.RealDelta;
        if (springing)
        {
            Offset = offset + (springTo - offset) * Math.Min(1, springStrength * delta);
            if (MathF.Abs(springTo - offset) > 0.5f) return;
            springing = false;
            Offset = springTo;
            return;
        }
        float inside = Math.Clamp(offset, 0, Range);
        if (MathF.Abs(inside - offset) > 0.1f) Offset = Smooth.Follow(offset, inside, ref speed, PullBack, delta);
        else if (MathF.Abs(speed) > 5)
        {
            Offset = offset + speed * delta;
            speed *= MathF.Pow(0.05f, delta);
        }
    }

    float Measure()
    {
        if (Content == null) return 0;
        float far = 0;
        foreach (var child in Content.ChildList) Extent(child, 0, ref far);
        return far;
    }

    /// <summary>How far below (or right of) the content's origin the active widgets reach.</summary>
    void Extent(Node node, float from, ref float far)
    {
        if (!node.Active) return;
        float at = from + (Horizontal ? node.LocalPosition.X : -node.LocalPosition.Y);
        if (node.Get<Widget>() is { } widget)
        {
            far = Math.Max(far, at + (Horizontal ? widget.Size.X : widget.Size.Y) / 2);
            if (widget.Size != default) return; // what lies in a sized widget is taken to fit it
        }
        foreach (var child in node.ChildList) Extent(child, at, ref far);
    }
}
