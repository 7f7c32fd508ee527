using System.Numerics;

namespace Engine.Layouts;

/// <summary>Places its children one below the other.</summary>
public sealed class Column() : Line(down: true);

/// <summary>Places its children side by side.</summary>
public sealed class Row() : Line(down: false);

/// <summary>Places its active children one after another. Their position on the other axis does not change.</summary>
public abstract class Line(bool down) : Layout
{
    public enum Place { Start, Center, End }

    public float Gap = 12;
    /// <summary>Space before the first child (X) and after the last (Y).</summary>
    public Vector2 Pad;
    /// <summary>Alignment of the children if none of them grows.</summary>
    public Place Pack;
    /// <summary>
    /// Makes it as long as its children need, but at least <see cref="Least"/>. If it fills the enclosing widget (size
    /// "p"), that one is resized too.
    /// </summary>
    public bool Hug;
    /// <summary>The minimum length if it hugs its children.</summary>
    public float Least;

    /// <summary>How far its children extend beyond its bounds.</summary>
    public float Overflow => Hug ? 0 : Math.Max(0, RequiredLength(out _) - Size[Axis]);

    int Axis => down ? 1 : 0;

    internal override void Measure()
    {
        if (!Hug) return;
        float length = Math.Max(Least, RequiredLength(out _));
        Widget box = this;
        while (box.Stretch[Axis] != 0 && box.Enclosing is { } enclosing
            && MathF.Abs(enclosing.Size[Axis] - box.Size[Axis]) < 0.1f)
        {
            box = enclosing;
        }
        box.Resize(box.Size.WithElement(Axis, length));
    }

    public override void Reposition()
    {
        float free = Size[Axis] - RequiredLength(out float shares);
        float position = Pad.X - Size[Axis] / 2 + (shares > 0 ? 0 : free * (int)Pack / 2);
        float direction = down ? -1 : 1;
        foreach (var child in Node.ChildList)
        {
            if (FindPlacedWidget(child) is not { } widget) continue;
            if (Grows(widget)) widget.Resize(widget.Size.WithElement(Axis, Math.Max(0, free) * widget.Grow / shares));
            var (middle, size) = widget.TakenSpace;
            float centre = (position + size[Axis] / 2) * direction;
            child.LocalPosition = child.LocalPosition.WithElement(Axis, centre - middle[Axis]);
            position += size[Axis] + Gap;
        }
    }

    /// <summary>The length of everything except the children that grow, and the sum of their shares.</summary>
    float RequiredLength(out float shares)
    {
        float length = 0;
        int count = 0;
        shares = 0;
        foreach (var child in Node.ChildList)
        {
            if (FindPlacedWidget(child) is not { } widget) continue;
            count++;
            if (Grows(widget)) shares += widget.Grow; else length += widget.TakenSpace.Size[Axis];
        }
        return Pad.X + length + Gap * Math.Max(0, count - 1) + Pad.Y;
    }

    bool Grows(Widget widget) => widget.Grow > 0 && !Hug;

    /// <summary>
    /// Returns null for children that take no space: those without a widget, inactive ones, empty sprites, and empty
    /// labels with Hug.
    /// </summary>
    static Widget? FindPlacedWidget(Node child) =>
        child.Active && child.Get<Widget>() is { } widget and not (Label { Hug: true, Text: "" } or Sprite { Image: "" }) ? widget : null;
}
