namespace Engine;

/// <summary>Places its active children, in every frame just before it is drawn.</summary>
public abstract class Layout : Widget
{
    /// <summary>The template that <see cref="Fill"/> repeats.</summary>
    public string Cell = "";

    readonly List<Node> cells = [];
    /// <summary>The labels below it that shrink together; see <see cref="Label.Kind"/>.</summary>
    internal readonly List<Label> Peers = [];

    /// <summary>Adapts its size to its children. Inner layouts do so before outer ones.</summary>
    internal virtual void Measure() { }

    public abstract void Reposition();

    /// <summary>Shows a cell for each item, after the children that the template has. Cells are reused.</summary>
    public void Fill<TCell, TItem>(IEnumerable<TItem> items, Action<TCell, TItem> show) where TCell : Component
    {
        int count = 0;
        foreach (var item in items)
        {
            if (count == cells.Count) cells.Add(Templates.Find(Cell)!.Instantiate(Node));
            cells[count].SetActive(true);
            show(cells[count++].Get<TCell>()!, item);
        }
        for (; count < cells.Count; count++) cells[count].SetActive(false);
    }
}

/// <summary>Places its active children in cells, row by row, from the top.</summary>
public class Grid : Layout
{
    public float CellWidth = 100, CellHeight = 100;
    /// <summary>Cells in a row; 0 puts all in one row.</summary>
    public int Columns;
    /// <summary>Fills columns instead of rows; Columns is then the number of cells in each.</summary>
    public bool Down;
    /// <summary>Centres every row on the node; otherwise the first cell's centre is at the node.</summary>
    public bool Centered;

    public override void Reposition()
    {
        int count = 0;
        foreach (var child in Node.ChildList) if (child.Active) count++;
        int line = Columns <= 0 ? Math.Max(count, 1) : Columns, index = 0;
        foreach (var child in Node.ChildList)
        {
            if (!child.Active) continue;
            int along = index % line, across = index / line;
            float shift = Centered ? (Math.Min(count - across * line, line) - 1) / 2f : 0;
            child.LocalPosition = Down
                ? new(across * CellWidth, -(along - shift) * CellHeight, child.LocalPosition.Z)
                : new((along - shift) * CellWidth, -across * CellHeight, child.LocalPosition.Z);
            index++;
        }
    }
}
