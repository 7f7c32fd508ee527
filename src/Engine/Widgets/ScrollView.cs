using System.Numerics;

namespace Engine;

/// <summary>
/// A viewport whose content is scrolled by dragging, with momentum and a spring back at the ends, or by the mouse
/// wheel. The content is the child "Content"; its top is at the top of the viewport.
/// </summary>
public class ScrollView : Panel, IPointerTarget
{
    public bool Horizontal;
    /// <summary>
    /// Length of the content, for lists that create rows only when they come into view. If null, it is measured.
    /// </summary>
    public float? ContentLength;
    public event Action? Moved;
    public Node? Content;

    const double MomentumTimeout = 0.08; // seconds without movement before release that cancel the momentum
    const float SpringBackLag = 0.15f;
    /// <summary>Units per second above which a tap only stops the scrolling: no player can aim at that speed.</summary>
    const float Fast = 150;

    float offset, speed, springTo, springStrength;
    bool dragging, springing;
    double lastDragTime;

    public ScrollView()
    {
        Clip = true;
        Touch = true;
    }

    protected override void OnCreate() => Content ??= Node.Child("Content") ?? new Node("Content", Node);

    float ViewLength => Horizontal ? Size.X : Size.Y;
    public float Length => ContentLength ?? Measure();
    public float Range => Math.Max(0, Length - ViewLength);

    /// <summary>Scroll position in interface units: 0 at the beginning.</summary>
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

    /// <summary>True if a tap only stops the scrolling instead of clicking.</summary>
    internal bool IsFast => MathF.Abs(speed) >= Fast;

    /// <summary>Scroll position as a fraction: 0 at the beginning, 1 at the end.</summary>
    public float Value { get => Range <= 0 ? 0 : offset / Range; set => MoveTo(value * Range); }

    public void ResetPosition() => MoveTo(0);
    /// <summary>Jumps to a position, and stops any movement.</summary>
    public void MoveTo(float target)
    {
        speed = 0;
        springing = false;
        Offset = Math.Clamp(target, 0, Range);
    }

    /// <summary>Scrolls to a position smoothly. With a higher strength it gets there sooner.</summary>
    public void SpringTo(float target, float strength = 8)
    {
        speed = 0;
        springTo = Math.Clamp(target, 0, Range);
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

    public void Drag(Vector2 delta)
    {
        float distance = Horizontal ? -delta.X : delta.Y;
        if (offset < 0 || offset > Range) distance /= 2;
        Offset = offset + distance;
        speed = speed * 0.6f + distance / Math.Max(Clock.RealDelta, 0.001f) * 0.4f;
        lastDragTime = Clock.RealTime;
    }

    public void DragEnd()
    {
        dragging = false;
        if (Clock.RealTime - lastDragTime > MomentumTimeout) speed = 0; // held still before the release
    }

    protected override void OnDisabled()
    {
        dragging = false;
        speed = 0;
    }

    public void Wheel(float notches)
    {
        if (dragging) return; // otherwise the content would spring away after the drag
        SpringTo((springing ? springTo : offset) - notches * 160, 14);
    }

    protected override void OnUpdate()
    {
        if (dragging) return;
        if (Pointer.Pressed && Contains(Pointer.Position)) speed = 0;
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
        if (MathF.Abs(inside - offset) > 0.1f)
            Offset = DampedSpring.Follow(offset, inside, ref speed, SpringBackLag, delta);
        else if (MathF.Abs(speed) > 5)
        {
            Offset = offset + speed * delta;
            speed *= MathF.Pow(0.05f, delta);
        }
    }

    float Measure()
    {
        if (Content == null) return 0;
        float farthest = 0;
        foreach (var child in Content.ChildList) Extent(child, 0, ref farthest);
        return farthest;
    }

    /// <summary>How far below (or right of) the content's origin the active widgets reach.</summary>
    void Extent(Node node, float from, ref float farthest)
    {
        if (!node.Active) return;
        float position = from + (Horizontal ? node.LocalPosition.X : -node.LocalPosition.Y);
        if (node.Get<Widget>() is { } widget)
        {
            farthest = Math.Max(farthest, position + (Horizontal ? widget.Size.X : widget.Size.Y) / 2);
            if (widget.Size != default) return; // its children are assumed to fit inside
        }
        foreach (var child in node.ChildList) Extent(child, position, ref farthest);
    }
}
