using Engine;

namespace Game;

/// <summary>A row object of a long list, and the line that it shows now.</summary>
public sealed class UIListItem(Node target)
{
    public readonly Node Target = target;
    public int Index = -1;
}

/// <summary>
/// A list of any length with only as many row objects as fill its window, and four more. They follow the window:
/// what leaves it at one end comes in at the other, filled by the page with another line.
/// </summary>
public class UIScrollViewReuse : ScrollView
{
    /// <summary>Shows a line in a row object.</summary>
    public delegate void ChangeIndexDelegate(UIListItem item, int index);

    public float CellHeight = 170;
    /// <summary>To be set before <see cref="Init"/>.</summary>
    public Template? TemplatePrefab;

    readonly List<UIListItem> mList = [];
    ChangeIndexDelegate mCallback = static (_, _) => { };
    float firstRow;

    public int ItemCount { get; private set; }
    /// <summary>The row objects from top to bottom.</summary>
    public IReadOnlyList<UIListItem> List => mList;

    protected override void OnCreate()
    {
        base.OnCreate();
        Moved += UpdateCurrentPosition;
    }

    /// <summary>Begins a new list at its top.</summary>
    /// <param name="flag">The rows fill their cells; otherwise the ends keep a little distance from the window's edge.</param>
    public void Init(int count, ChangeIndexDelegate callback, bool flag)
    {
        RemoveAll();
        (ItemCount, mCallback) = (count, callback);
        float margin = flag ? 0 : CellHeight / 14;
        firstRow = -margin - CellHeight / 2;
        ContentLength = count * CellHeight + 2 * margin;
        for (int rows = Math.Min(count, (int)(Size.Y / CellHeight) + 4); mList.Count < rows;)
        {
            mList.Add(new(TemplatePrefab!.Instantiate(Content)));
            Show(mList[^1], mList.Count - 1);
        }
        ResetPosition();
    }

    public void RemoveAll()
    {
        foreach (var item in mList) item.Target.DestroyNow();
        mList.Clear();
    }

    /// <summary>Keeps one row above the first that is seen.</summary>
    void UpdateCurrentPosition()
    {
        int rows = mList.Count;
        if (rows == 0) return;
        int first = Math.Clamp((int)(Offset / CellHeight) - 1, 0, ItemCount - rows), shift = first - mList[0].Index;
        if (shift == 0) return;
        for (int turns = Math.Abs(shift) % rows; turns > 0; turns--)
        {
            var (from, to) = shift > 0 ? (0, rows - 1) : (rows - 1, 0);
            var item = mList[from];
            mList.RemoveAt(from);
            mList.Insert(to, item);
        }
        for (int i = 0; i < rows; i++)
            if (mList[i].Index != first + i) Show(mList[i], first + i);
    }

    void Show(UIListItem item, int index)
    {
        item.Index = index;
        item.Target.LocalPosition = new(0, firstRow - CellHeight * index, item.Target.LocalPosition.Z);
        mCallback(item, index);
    }
}
