using System.Numerics;

namespace Engine.Layouts;

/// <summary>Its children stand one below the other.</summary>
public sealed class Column() : Line(down: true);

/// <summary>Its children stand side by side.</summary>
public sealed class Row() : Line(down: false);

/// <summary>Lines its active children up by their own sizes; across the line they stay where their template puts them.</summary>
public abstract class Line(bool down) : Layout
{
    public enum Place { Start, Center, End }

    public float Gap = 12;
    /// <summary>Free before the first and after the last.</summary>
    public Vector2 Pad;
    /// <summary>Where the children stand when none of them grows.</summary>
    public Place Pack;
    /// <summary>Is as long as its children need, but no shorter than <see cref="Least"/>. A box that it fills ("p") goes with it.</summary>
    public bool Hug;
    public float Least;

    /// <summary>By so much its children stick out of it.</summary>
    public float Excess => Hug ? 0 : Math.Max(0, Needed(out _) - Size[Axis]);

    int Axis => down ? 1 : 0;

    internal override void Measure()
    {
        if (!Hug) return;
        float length = Math.Max(Least, Needed(out _));
        Widget box = this;
        while (box.Stretch[Axis] != 0 && box.Around is { } around && MathF.Abs(around.Size[Axis] - box.Size[Axis]) < 0.1f) box = around;
        box.Resize(box.Size.WithElement(Axis, length));
    }

    public override void Reposition()
    {
        float free = Size[Axis] - Needed(out float shares);
        float at = Pad.X - Size[Axis] / 2 + (shares > 0 ? 0 : free * (int)Pack / 2);
        float way = down ? -1 : 1;
        foreach (var child in Node.ChildList)
        {
            if (Placed(child) is not { } widget) continue;
            if (Grows(widget)) widget.Resize(widget.Size.WithElement(Axis, Math.Max(0, free) * widget.Grow / shares));
            var (middle, size) = widget.Taken;
            child.LocalPosition = child.LocalPosition.WithElement(Axis, (at + size[Axis] / 2) * way - middle[Axis]);
            at += size[Axis] + Gap;
        }
    }

    /// <summary>The length of all but those that grow.</summary>
    float Needed(out float shares)
    {
        float length = 0;
        int count = 0;
        shares = 0;
        foreach (var child in Node.ChildList)
        {
            if (Placed(child) is not { } widget) continue;
            count++;
            if (Grows(widget)) shares += widget.Grow; else length += widget.Taken.Size[Axis];
        }
        return Pad.X + length + Gap * Math.Max(0, count - 1) + Pad.Y;
    }

    bool Grows(Widget widget) => widget.Grow > 0 && !Hug;

    /// <summary>What shows nothing takes no room.</summary>
    static Widget? Placed(Node child) =>
        child.Active && child.Get<Widget>() is { } widget and not (Label { Hug: true, Text: "" } or Sprite { Image: "" }) ? widget : null;
}
