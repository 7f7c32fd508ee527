using System.Numerics;
using Engine;

namespace Game;

/// <summary>Where on the screen the target of a step is in this frame.</summary>
/// <param name="Touched">What a tap there would press.</param>
/// <param name="Cover">The page that lies over it.</param>
/// <param name="IsRound">It stands in the world: a corner would cut through it.</param>
public readonly record struct Spot(Vector2 Middle, Vector2 Size, Widget? Touched = null, UIBase? Page = null,
    UIBase? Cover = null, bool IsRound = false)
{
    static readonly Vector2 inWorld = new(280), least = new(96);
    static readonly UiList screen = new();

    public float Top => Middle.Y + Size.Y / 2;
    public float Bottom => Middle.Y - Size.Y / 2;

    /// <summary>A page, while it is open.</summary>
    public static T? Open<T>(EUIPage page) where T : UIBase => UIManager.Instance.FindUI(page) is T { IsActivate: true } open ? open : null;

    /// <summary>On an open page: the first button with that handler, such as "OnClickTab(2)", or the node of that name.</summary>
    public static Node? On(EUIPage page, string name) => Open<UIBase>(page)?.Node is not { } top ? null
        : top.GetAllInChildren<Button>().Find(button => button.Handler == name)?.Node ?? top.FindBelow(name, inactive: false);

    /// <summary>None while the target cannot be seen; one in a list is brought into view meanwhile.</summary>
    public static Spot? Of(Node? target, float height, Node overlay, bool mustTakeTouch)
    {
        if (target == null || !target.ActiveInTree) return null;
        if ((Camera.UiMask >> target.Layer & 1) == 0) return InWorld(target.Position + Vector3.UnitY * height);

        var widget = target.GetInChildren<Widget>();
        var spot = new Spot((widget != null ? widget.Node : target).Position.AsVector2(),
            Vector2.Max(least, widget != null ? widget.Size * widget.Node.WorldScale.AsVector2() : inWorld),
            Page: target.GetInParents<UIBase>());
        if (!spot.IsScrolledTo(target)) return null;

        screen.Fill(Camera.UiMask);
        bool isDrawn = widget == null;
        for (int i = screen.Items.Count - 1; i >= 0; i--)
        {
            if (screen.Items[i].What is not Widget met || IsBelow(met.Node, overlay)) continue;
            bool isOwn = IsBelow(met.Node, target);
            isDrawn |= isOwn;
            if (!met.Touch || !met.Contains(spot.Middle) || !screen.Items[i].Shows(spot.Middle)) continue;
            if (isOwn && met.Get<IPointerTarget>() is not null) return spot with { Touched = met };
            if (isDrawn) continue;
            if (met.Node.GetInParents<UIBase>() is { } cover && cover != spot.Page) return spot with { Cover = cover };
        }
        return isDrawn && !mustTakeTouch ? spot : null;
    }

    /// <summary>What lies outside the picture is lit at its edge.</summary>
    static Spot? InWorld(Vector3 point)
    {
        if (Camera.Main is not { } eye || Camera.Ui is not { } ui) return null;
        var reach = new Vector2(Camera.ScreenWidth, Camera.ScreenHeight) / 2 - new Vector2(40);
        return new(Vector2.Clamp(ui.ViewportToWorld(eye.WorldToViewport(point)).AsVector2(), -reach, reach), inWorld, IsRound: true);
    }

    bool IsScrolledTo(Node target)
    {
        if (target.GetInParents<ScrollView>() is not { } list || list.Node == target) return true;
        int along = list.Horizontal ? 0 : 1;
        float off = (Middle - list.Node.Position.AsVector2())[along];
        float room = Math.Max(0, list.Size[along] - Size[along]) / 2;
        float place = Math.Clamp(list.Offset + (list.Horizontal ? off : -off), 0, list.Range);
        if (Math.Abs(off) <= room + 1 || Math.Abs(place - list.Offset) < 1) return true;
        list.SpringTo(place, 12);
        return false;
    }

    static bool IsBelow(Node? node, Node top)
    {
        while (node is not null && node != top) node = node.Parent;
        return node is not null;
    }

    public bool Overlaps(Widget other) => Meets(other.Node.Position.AsVector2(), other.Size / 2);

    public bool Meets(Vector2 middle, Vector2 half) => Vector2.LessThanAll(Vector2.Abs(middle - Middle), half + Size / 2);
}
