using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A virtualised list or grid. It has only as many cells as its window needs: a cell that scrolls out at one end is
/// reused for another item at the other. Its child "Body" is visible while the list is empty.
/// </summary>
public class UIScrollViewReuse : ScrollView
{
    /// <summary>Number of cells side by side; in a horizontal list, one below the other.</summary>
    public int Columns = 1;
    /// <summary>The space between two cells, horizontally and vertically.</summary>
    public Vector2 Gap = new(12, 16);
    /// <summary>The space before the first line and after the last.</summary>
    public Vector2 Pad = new(16, 24);

    /// <summary>Maximum height to which the list and its card grow with the content; 0 for a fixed height.</summary>
    public float Most;
    const float MinEmptyHeight = 480;

    /// <summary>True to centre a last line that is not full.</summary>
    public bool Centered;

    // item i is always shown by cell i % cells.Count
    readonly List<(Node Node, int Item)> cells = [];
    Action<Node, int> show = static (_, _) => { };
    /// <summary>Distance between neighbouring cells: the size of a cell and the gap.</summary>
    Vector2 step;

    /// <summary>Name of the cell template. All cells have its size. Changing it clears the list.</summary>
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

    int ScrollAxis => Horizontal ? 0 : 1;

    protected override void OnCreate()
    {
        base.OnCreate();
        Moved += UpdateCells;
    }

    /// <summary>Replaces the items and keeps the scroll position.</summary>
    public void Fill<TCell, TItem>(IEnumerable<TItem> items, Action<TCell, TItem> show) where TCell : Component
    {
        var list = items.ToArray();
        this.show = (cell, index) => show(cell.Get<TCell>()!, list[index]);
        Count = list.Length;
        Node.Child("Body")?.SetActive(Count == 0);
        if (cells.Count == 0 && Count > 0) step = AddCell().Get<Widget>()!.Size + Gap;
        InvalidateCells();
        ContentLength = Pad.X + (Count + Columns - 1) / Columns * step[ScrollAxis] - Gap[ScrollAxis] + Pad.Y;
        if (Most > 0) Resize(Size with { Y = Math.Min(Most, Count == 0 ? MinEmptyHeight : Length) });
        Offset = Math.Clamp(Offset, 0, Range); // raises Moved, which fills the cells
    }

    /// <summary>Scrolls an item as close to the middle of the window as possible.</summary>
    public void ScrollTo(int index) => MoveTo(CentreOf(index) - Size[ScrollAxis] / 2);

    /// <summary>Like <see cref="ScrollTo"/>, but smoothly.</summary>
    public void GlideTo(int index) => SpringTo(CentreOf(index) - Size[ScrollAxis] / 2);

    /// <summary>Returns the cell that shows an item; null if the item is not in or near the window.</summary>
    public Node? CellOf(int index) => cells.Find(cell => cell.Item == index).Node;

    /// <summary>Scrolls to an item and returns its cell; null for the index -1.</summary>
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

    void InvalidateCells()
    {
        for (int i = 0; i < cells.Count; i++) cells[i] = (cells[i].Node, -1);
    }

    float CentreOf(int index) => Pad.X + index / Columns * step[ScrollAxis] + (step - Gap)[ScrollAxis] / 2;

    void UpdateCells()
    {
        if (cells.Count == 0) return;
        int needed = Math.Min(Count, ((int)(Size[ScrollAxis] / step[ScrollAxis]) + 2) * Columns);
        if (needed > cells.Count) InvalidateCells();
        while (needed > cells.Count) AddCell();

        int firstInWindow = (int)((Offset - Pad.X) / step[ScrollAxis]) * Columns;
        int first = Math.Clamp(firstInWindow, 0, Math.Max(0, Count - cells.Count));
        for (int index = first; index < first + cells.Count; index++)
        {
            var (node, item) = cells[index % cells.Count];
            node.SetActive(index < Count);
            if (index >= Count || item == index) continue;
            cells[index % cells.Count] = (node, index);
            int cellsInLine = Centered ? Math.Min(Columns, Count - index / Columns * Columns) : Columns;
            float lateral = (index % Columns - (cellsInLine - 1) / 2f) * step[1 - ScrollAxis];
            node.LocalPosition = Horizontal ? new(CentreOf(index), -lateral, 0) : new(lateral, -CentreOf(index), 0);
            show(node, index);
        }
    }
}
