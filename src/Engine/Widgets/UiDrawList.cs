/*
 * Flattens the node trees under Stage.Roots into one sorted list for a given layer mask. Walk
 * descends with the alpha, clip and group inherited so far, and stores each item in found and its
 * sort key in order. Keys refer to found and groups by index, so both must stay untouched until
 * Fill has sorted the keys and copied the items to Items. Hit reads Items backwards, so it knows
 * only what the last Fill listed.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// All visible widgets, and the particles among them, in z-order from back to front, for drawing and for hit tests.
/// Fill rebuilds it; the lists are reused.
/// </summary>
public sealed class UiDrawList
{
    public struct Item
    {
        public Component Component;
        public float Alpha;
        /// <summary>Left, bottom, right, top in interface units.</summary>
        public Vector4 Clip;

        public readonly bool Shows(Vector2 point) =>
            point.X >= Clip.X && point.Y >= Clip.Y && point.X <= Clip.Z && point.Y <= Clip.W;
    }

    struct Group
    {
        public int Order, Depth;
    }

    static readonly Vector4 everywhere = new(-1e6f, -1e6f, 1e6f, 1e6f);
    readonly List<Item> found = [];
    readonly List<(int Group, int Depth, int Index)> order = [];
    readonly List<Group> groups = [];
    readonly Comparison<(int Group, int Depth, int Index)> compare;

    public readonly List<Item> Items = [];

    public UiDrawList() => compare = (a, b) =>
    {
        // Index is unique and rises in tree order, which settles ties that List.Sort alone would
        // leave in any order.
        if (a.Group == b.Group) return a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Index.CompareTo(b.Index);
        var x = groups[a.Group];
        var y = groups[b.Group];
        return x.Order != y.Order ? x.Order.CompareTo(y.Order)
            : x.Depth != y.Depth ? x.Depth.CompareTo(y.Depth) : a.Group.CompareTo(b.Group);
    };

    public void Fill(ulong mask)
    {
        found.Clear(); order.Clear(); groups.Clear(); Items.Clear();
        // Group 0, with order and depth 0, holds whatever has no enabled panel above it.
        groups.Add(default);
        for (int i = 0; i < Stage.Roots.Count; i++) Walk(Stage.Roots[i], mask, 0, 1, everywhere);
        order.Sort(compare);
        foreach (var (_, _, index) in order)
        {
            if (found[index].Component is Cover) Items.Clear(); // it hides everything behind it
            Items.Add(found[index]);
        }
    }

    void Walk(Node node, ulong mask, int group, float alpha, Vector4 clip)
    {
        if (!node.ActiveInTree) return;
        bool isVisible = (mask >> node.Layer & 1) != 0;
        var components = node.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not Widget { Enabled: true } widget)
            {
                if (isVisible && components[i] is Particles { Enabled: true, InInterface: true })
                    Add(components[i], 0, group, alpha, clip);
                continue;
            }
            // A disabled widget never gets here, so its alpha, clip and group are not applied, yet
            // its children are still walked.
            alpha *= widget.Alpha;
            if (widget is Panel panel)
            {
                // Sums make nesting count: a panel of depth 5 inside one of depth 10 sorts at 15,
                // above a sibling panel at 12 if the orders match.
                groups.Add(new() { Order = panel.SortingOrder + groups[group].Order, Depth = panel.Depth + groups[group].Depth });
                group = groups.Count - 1;
                if (panel.Clip) clip = Intersect(clip, panel);
            }
            // The lowest possible depth keeps a panel behind its group's widgets, even those with
            // negative depth.
            if (isVisible) Add(widget, widget is Panel ? int.MinValue : widget.Depth, group, alpha, clip);
        }
        if (alpha <= 0.002f) return;
        var children = node.ChildList;
        for (int i = 0; i < children.Count; i++) Walk(children[i], mask, group, alpha, clip);
    }

    void Add(Component component, int depth, int group, float alpha, Vector4 clip)
    {
        order.Add((group, depth, found.Count));
        found.Add(new() { Component = component, Alpha = alpha, Clip = clip });
    }

    /// <summary>
    /// Without overlap the result is inverted, such as left 150 and right 100, and Shows is then
    /// false for every point.
    /// </summary>
    static Vector4 Intersect(Vector4 clip, Widget by)
    {
        var centre = by.Node.Position;
        var scale = by.Node.WorldScale;
        float x = by.Size.X / 2 * scale.X;
        float y = by.Size.Y / 2 * scale.Y;
        return new(Math.Max(clip.X, centre.X - x), Math.Max(clip.Y, centre.Y - y), Math.Min(clip.Z, centre.X + x),
            Math.Min(clip.W, centre.Y + y));
    }

    /// <summary>Hit test: the topmost widget at this point that takes the pointer.</summary>
    public Widget? Hit(Vector2 point)
    {
        for (int i = Items.Count - 1; i >= 0; i--)
        {
            var item = Items[i];
            // State is checked again because a widget may have been disabled since Fill.
            if (item.Component is not Widget { Touch: true, IsActiveAndEnabled: true } widget) continue;
            if (item.Shows(point) && widget.Contains(point)) return widget;
        }
        return null;
    }
}
