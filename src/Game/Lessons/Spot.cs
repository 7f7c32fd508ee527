using System.Numerics;
using Engine;

namespace Game;

/// <summary>The area of the screen that a step's target covers in this frame. Also finds the targets.</summary>
/// <param name="TapTarget">The widget that a tap there would press.</param>
/// <param name="Cover">Another page that covers the target.</param>
/// <param name="IsRound">True for a target in the 3D world, which gets a round highlight instead of a frame.</param>
public readonly record struct Spot(Vector2 Middle, Vector2 Size, Widget? TapTarget = null, UIBase? Page = null,
    UIBase? Cover = null, bool IsRound = false)
{
    static readonly Vector2 worldTargetSize = new(280), minSize = new(96);
    static readonly UiDrawList drawList = new();

    public float Top => Middle.Y + Size.Y / 2;
    public float Bottom => Middle.Y - Size.Y / 2;

    /// <summary>Returns a page if it is open, otherwise null.</summary>
    public static T? FindOpen<T>(EUIPage page) where T : UIBase =>
        UIManager.Instance.FindUI(page) is T { IsActivate: true } open ? open : null;

    /// <summary>
    /// Finds a node on an open page: the first button with this handler, such as "OnClickTab(2)", or the node with
    /// this name.
    /// </summary>
    public static Node? FindNode(EUIPage page, string name) => FindOpen<UIBase>(page)?.Node is not { } top ? null
        : top.GetAllInChildren<Button>().Find(button => button.Handler == name)?.Node
            ?? top.FindBelow(name, inactive: false);

    /// <summary>Finds a target on the screen, or returns null while it is not visible. Scrolls a list to it.</summary>
    /// <param name="height">How far above a target in the 3D world the spot is.</param>
    /// <param name="overlay">The lesson's own page, which does not count as covering the target.</param>
    /// <param name="mustTakeTouch">True if a tap there must press the target itself.</param>
    public static Spot? Of(Node? target, float height, Node overlay, bool mustTakeTouch)
    {
        if (target == null || !target.ActiveInTree) return null;
        if ((Camera.UiMask >> target.Layer & 1) == 0) return InWorld(target.Position + Vector3.UnitY * height);

        var widget = target.GetInChildren<Widget>();
        var spot = new Spot((widget != null ? widget.Node : target).Position.AsVector2(),
            Vector2.Max(minSize, widget != null ? widget.Size * widget.Node.WorldScale.AsVector2() : worldTargetSize),
            Page: target.GetInParents<UIBase>());
        if (spot.ScrollsTo(target)) return null;

        drawList.Fill(Camera.UiMask);
        bool isDrawn = widget == null;
        for (int i = drawList.Items.Count - 1; i >= 0; i--) // from the front to the back
        {
            if (drawList.Items[i].Component is not Widget hit || IsDescendant(hit.Node, overlay)) continue;
            bool isOwn = IsDescendant(hit.Node, target);
            isDrawn |= isOwn;
            if (!hit.Touch || !hit.Contains(spot.Middle) || !drawList.Items[i].Shows(spot.Middle)) continue;
            if (isOwn && hit.Get<IPointerTarget>() is not null) return spot with { TapTarget = hit };
            if (isDrawn) continue;
            if (hit.Node.GetInParents<UIBase>() is { } cover && cover != spot.Page) return spot with { Cover = cover };
        }
        return isDrawn && !mustTakeTouch ? spot : null;
    }

    /// <summary>Finds a point of the 3D world on the screen. Outside the view, returns a spot at its edge.</summary>
    static Spot? InWorld(Vector3 point)
    {
        if (Camera.Main is not { } eye || Camera.Ui is not { } ui) return null;
        var limit = new Vector2(Camera.ScreenWidth, Camera.ScreenHeight) / 2 - new Vector2(40);
        var onScreen = ui.ViewportToWorld(eye.WorldToViewport(point)).AsVector2();
        return new(Vector2.Clamp(onScreen, -limit, limit), worldTargetSize, IsRound: true);
    }

    /// <summary>Returns true while the list that contains the target has to scroll to show it.</summary>
    bool ScrollsTo(Node target)
    {
        if (target.GetInParents<ScrollView>() is not { } list || list.Node == target) return false;
        int axis = list.Horizontal ? 0 : 1;
        float distance = (Middle - list.Node.Position.AsVector2())[axis];
        float maxDistance = Math.Max(0, list.Size[axis] - Size[axis]) / 2;
        float offset = Math.Clamp(list.Offset + (list.Horizontal ? distance : -distance), 0, list.Range);
        if (Math.Abs(distance) <= maxDistance + 1 || Math.Abs(offset - list.Offset) < 1) return false;
        list.SpringTo(offset, 12);
        return true;
    }

    static bool IsDescendant(Node? node, Node top)
    {
        while (node is not null && node != top) node = node.Parent;
        return node is not null;
    }

    public bool Overlaps(Widget other) => Overlaps(other.Node.Position.AsVector2(), other.Size / 2);

    public bool Overlaps(Vector2 middle, Vector2 half) =>
        Vector2.LessThanAll(Vector2.Abs(middle - Middle), half + Size / 2);
}
