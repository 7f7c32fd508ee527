using System.Numerics;

namespace Engine;

/// <summary>
/// A 2D element of the interface, centred on its node. The z-order is by panel, then Depth, then order in the tree:
/// later ones are on top. Alpha also applies to everything below it in the tree.
/// </summary>
public class Widget : Component
{
    public Vector2 Size;
    public Colour Colour = Colour.White;
    public float Alpha = 1;
    public int Depth;
    /// <summary>Takes the pointer, so that nothing beneath this widget receives it.</summary>
    public bool Touch;
    /// <summary>Size of the hit area, if it differs from the widget's own.</summary>
    public Vector2 TouchSize;

    public float Width { get => Size.X; set => Size.X = value; }
    public float Height { get => Size.Y; set => Size.Y = value; }

    /// <summary>In a row or column: its share of the remaining space, relative to others that grow.</summary>
    public float Grow;
    /// <summary>Per axis: 1 if its size follows the enclosing widget's.</summary>
    internal Vector2 Stretch;
    /// <summary>Per axis: -1 or 1 if its template positioned its own edge instead of its centre.</summary>
    internal Vector2 Flush;

    /// <summary>The space that it takes in a row or column; the middle is relative to its node.</summary>
    internal virtual (Vector2 Middle, Vector2 Size) TakenSpace => (default, Size);

    internal Widget? Enclosing => FindEnclosing(Node);

    internal static Widget? FindEnclosing(Node node)
    {
        for (var above = node.Parent; above is not null; above = above.Parent)
            if (above.Get<Widget>() is { } widget && widget.Size != default) return widget;
        return null;
    }

    /// <summary>Changes the size. Children whose size or position depends on it follow.</summary>
    public void Resize(Vector2 size)
    {
        var change = size - Size;
        if (change.LengthSquared() < 0.0001f) return;
        Size = size;
        Node.LocalPosition -= new Vector3(Flush * change / 2, 0);
        AdaptChildren(Node, change);
        OnResized();
    }

    protected virtual void OnResized() { }

    static void AdaptChildren(Node box, Vector2 change)
    {
        foreach (var child in box.ChildList)
        {
            child.LocalPosition += new Vector3(child.Edge * change / 2, 0);
            if (child.Get<Widget>() is not { } widget || widget.Size == default) AdaptChildren(child, change);
            // a box that hugs its labels must not shrink their maximum size to their text
            else if (widget is not Label { Hug: true }) widget.Resize(widget.Size + widget.Stretch * change);
        }
    }

    public virtual bool Contains(Vector2 point)
    {
        var local = Node.ToLocal(new(point, Node.Position.Z));
        var size = TouchSize == default ? Size : TouchSize;
        return MathF.Abs(local.X) * 2 <= size.X && MathF.Abs(local.Y) * 2 <= size.Y;
    }
}

/// <summary>Pointer events for components on a widget. Distances are in interface units.</summary>
public interface IPointerTarget
{
    /// <summary>Called with true when the pointer presses it, and with false when the press ends.</summary>
    void Press(bool down) { }
    void Click() { }
    void DragStart() { }
    void Drag(Vector2 delta) { }
    void DragEnd() { }
    /// <summary>
    /// True if it handles drags. A drag goes to the nearest such target, from the touched widget upward.
    /// </summary>
    bool TakesDrag => false;
}

/// <summary>A group of widgets with its own z-order and opacity, and optionally clipped.</summary>
public class Panel : Widget
{
    /// <summary>Clips its children to its own size.</summary>
    public bool Clip;
    /// <summary>Takes precedence over Depth. Both are added to those of the enclosing panel.</summary>
    public int SortingOrder;

    static int highest;
    /// <summary>Puts the panel above all that were raised before.</summary>
    public void Raise() => Depth = ++highest;
}

/// <summary>An image from the atlas. If it has borders, only the area between them stretches (nine-slice).</summary>
public class Sprite : Widget
{
    public enum FillKind { None, LeftToRight, RightToLeft, BottomToTop, TopToBottom, Clockwise }

    /// <summary>Size of the sprite of that name in interface units, or null if there is none.</summary>
    public static Func<string, Vector2?> NativeSizeOf = static _ => null;

    public string Image = "";
    public FillKind Fill;
    public float Amount = 1;
    public bool FlipX, FlipY;
    /// <summary>Drawn in greyscale, as for something that is disabled.</summary>
    public bool Grey;
    /// <summary>Keeps the image's aspect ratio within Size.</summary>
    public bool Fit;

    public void MakeNativeSize() { if (NativeSizeOf(Image) is { } size) Size = size; }
}

/// <summary>An image that is not in the atlas: a file, a render target, or a bitmap made by the game.</summary>
public class Picture : Widget
{
    /// <summary>Preloads a portrait that will be shown soon. Does nothing for other pictures.</summary>
    public static Action<string> Preload = static _ => { };

    public string Image = "";
    public RenderTarget? Target;
    public Bitmap? Bitmap;
    /// <summary>
    /// The part of the picture to show, in fractions of its size: x, y, width, height. Beyond 0 to 1 the picture
    /// repeats.
    /// </summary>
    public Vector4 Part = new(0, 0, 1, 1);
    public bool Fit;
    /// <summary>Corner radius in interface units.</summary>
    public float Round;

    public bool HasPicture => Target is not null || Bitmap is not null || Image != "";
}
