using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A list or grid of any length with only as many cells as its window needs: what leaves it at one end comes in at the other,
/// filled with another item. Its child "Body" shows while it is empty.
/// </summary>
public class UIScrollViewReuse : ScrollView
{
    /// <summary>Cells side by side; in a horizontal list, one below the other.</summary>
    public int Columns = 1;
    /// <summary>The space between two cells, across and down.</summary>
    public Vector2 Gap = new(12, 16);
    /// <summary>The space before the first line and after the last.</summary>
    public Vector2 Pad = new(16, 24);

    /// <summary>
    /// Lets the list, and the card around it, grow with its lines up to this height; 0 for a fixed one.
    /// </summary>
    public float Most;
    const float LeastEmpty = 480;

    /// <summary>A last line that is not full stands in the middle.</summary>
    public bool Centered;

    // item i is always shown by cell i % cells.Count
    readonly List<(Node Node, int Item)> cells = [];
    Action<Node, int> show = static (_, _) => { };
    Vector2 step;

    /// <summary>The template of a cell; its size is the size of all. Another one empties the list.</summary>
    public string Cell
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var (node, _) in cells) node.Destroy();
            cells.Clear();
            Count = 0;
        }
    } = "";

    public int Count { get; private set; }

    int Along => Horizontal ? 0 : 1;

    protected override void OnCreate()
    {
        base.OnCreate();
        Moved += Follow;
    }

    /// <summary>Shows these items from now on, scrolled as far as before.</summary>
    public void Fill<TCell, TItem>(IEnumerable<TItem> items, Action<TCell, TItem> show) where TCell : Component
    {
        var kept = items.ToArray();
        this.show = (cell, index) => show(cell.Get<TCell>()!, kept[index]);
        Count = kept.Length;
        Node.Child("Body")?.SetActive(Count == 0);
        if (cells.Count == 0 && Count > 0) step = AddCell().Get<Widget>()!.Size + Gap;
        Forget();
        ContentLength = Pad.X + (Count + Columns - 1) / Columns * step[Along] - Gap[Along] + Pad.Y;
        if (Most > 0) Resize(Size with { Y = Math.Min(Most, Count == 0 ? LeastEmpty : Length) });
        Offset = Math.Clamp(Offset, 0, Range);
    }

    /// <summary>Brings an item as near to the middle of the window as the ends allow.</summary>
    public void ScrollTo(int index) => MoveTo(Middle(index) - Size[Along] / 2);

    /// <summary>The cell that shows an item, while it is in or near the window.</summary>
    public Node? CellOf(int index) => cells.Find(cell => cell.Item == index).Node;

    /// <summary>The cell of an item, brought into the window; none for the index -1.</summary>
    public Node? Reveal(int index)
    {
        if (index < 0) return null;
        ScrollTo(index);
        return CellOf(index);
    }

    Node AddCell()
    {
        cells.Add((PrefabLoader.GetPrefab(Cell)!.Instantiate(Content), -1));
        return cells[^1].Node;
    }

    void Forget()
    {
        for (int i = 0; i < cells.Count; i++) cells[i] = (cells[i].Node, -1);
    }

    float Middle(int index) => Pad.X + index / Columns * step[Along] + (step - Gap)[Along] / 2;

    void Follow()
    {
        if (cells.Count == 0) return;
        int needed = Math.Min(Count, ((int)(Size[Along] / step[Along]) + 2) * Columns);
        if (needed > cells.Count) Forget();
        while (needed > cells.Count) AddCell();

        int first = Math.Clamp((int)((Offset - Pad.X) / step[Along]) * Columns, 0, Math.Max(0, Count - cells.Count));
        for (int index = first; index < first + cells.Count; index++)
        {
            var (node, item) = cells[index % cells.Count];
            node.SetActive(index < Count);
            if (index >= Count || item == index) continue;
            cells[index % cells.Count] = (node, index);
            int line = Centered ? Math.Min(Columns, Count - index / Columns * Columns) : Columns;
            float across = (index % Columns - (line - 1) / 2f) * step[1 - Along];
            node.LocalPosition = Horizontal ? new(Middle(index), -across, 0) : new(across, -Middle(index), 0);
            show(node, index);
        }
    }
}
