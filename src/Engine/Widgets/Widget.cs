using System.Numerics;

namespace Engine;

/// <summary>
/// A flat piece of the interface, centred on its node. Widgets are drawn by panel, then Depth, then order in the tree:
/// later ones lie above. Alpha also fades what is below it in the tree.
/// </summary>
public class Widget : Component
{
    public Vector2 Size;
    public Colour Colour = Colour.White;
    public float Alpha = 1;
    public int Depth;
    /// <summary>Takes the pointer: it reaches nothing that lies under this widget.</summary>
    public bool Touch;
    /// <summary>Area that takes the pointer when it differs from the widget's own.</summary>
    public Vector2 TouchSize;

    public float Width { get => Size.X; set => Size.X = value; }
    public float Height { get => Size.Y; set => Size.Y = value; }

    /// <summary>In a row or column: its share of the room that the others leave.</summary>
    public float Grow;
    /// <summary>1 where its size follows the box around it.</summary>
    internal Vector2 Stretch;
    /// <summary>-1 or 1 where its own edge, not its middle, is what was placed.</summary>
    internal Vector2 Flush;

    /// <summary>The room that it takes in a row or column.</summary>
    internal virtual (Vector2 Middle, Vector2 Size) Taken => (default, Size);

    internal Widget? Around => BoxAround(Node);

    internal static Widget? BoxAround(Node node)
    {
        for (var above = node.Parent; above is not null; above = above.Parent)
            if (above.Get<Widget>() is { } widget && widget.Size != default) return widget;
        return null;
    }

    /// <summary>Takes another size; what its template has measured from its size or placed from its edges follows.</summary>
    public void Resize(Vector2 size)
    {
        var change = size - Size;
        if (change.LengthSquared() < 0.0001f) return;
        Size = size;
        Node.LocalPosition -= new Vector3(Flush * change / 2, 0);
        Follow(Node, change);
        OnResized();
    }

    protected virtual void OnResized() { }

    static void Follow(Node box, Vector2 change)
    {
        foreach (var child in box.ChildList)
        {
            child.LocalPosition += new Vector3(child.Edge * change / 2, 0);
            if (child.Get<Widget>() is not { } widget || widget.Size == default) Follow(child, change);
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

/// <summary>What a component on a touched widget may answer to. Positions and ways are in interface units.</summary>
public interface IPointerTarget
{
    void Press(bool down) { }
    void Click() { }
    void DragStart() { }
    void Drag(Vector2 way) { }
    void DragEnd() { }
    /// <summary>
    /// Whether drags move it. A drag that begins on something else goes to the next target around that which says yes.
    /// </summary>
    bool TakesDrag => false;
}

/// <summary>A group of widgets with a place of its own in the order, an opacity, and perhaps a clip.</summary>
public class Panel : Widget
{
    /// <summary>Cuts off what lies outside its size.</summary>
    public bool Clip;
    /// <summary>Weighs more than Depth.</summary>
    public int SortingOrder;

    static int highest;
    /// <summary>Puts the panel above all that were raised before.</summary>
    public void Raise() => Depth = ++highest;
}

/// <summary>A picture from the atlas by name; stretched between its borders when it has any.</summary>
public class Sprite : Widget
{
    public enum FillKind { None, LeftToRight, RightToLeft, BottomToTop, TopToBottom, Clockwise }

    /// <summary>Size of a sprite of that name in interface units; none when it does not exist.</summary>
    public static Func<string, Vector2?> NativeSizeOf = static _ => null;

    public string Image = "";
    public FillKind Fill;
    public float Amount = 1;
    public bool FlipX, FlipY;
    /// <summary>Without colours, as things look that are switched off.</summary>
    public bool Grey;
    /// <summary>Keeps the picture's proportions inside the size.</summary>
    public bool Fit;

    public void MakeNativeSize() { if (NativeSizeOf(Image) is { } size) Size = size; }
}

/// <summary>A picture of its own: a file by path, what a camera drew, or what the game has painted.</summary>
public class Picture : Widget
{
    /// <summary>Loads a picture ahead of time that will be shown soon.</summary>
    public static Action<string> Expect = static _ => { };

    public string Image = "";
    public RenderTarget? Target;
    public Bitmap? Bitmap;
    /// <summary>Part of the picture shown: x, y, width, height in 0..1; it repeats beyond.</summary>
    public Vector4 Part = new(0, 0, 1, 1);
    public bool Fit;
    /// <summary>Rounds the corners by so many interface units.</summary>
    public float Round;

    public bool HasPicture => Target is not null || Bitmap is not null || Image != "";
}
