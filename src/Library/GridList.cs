using Engine;
using Game;

namespace Library;

/// <summary>
/// A grid of any length that reuses its cells. Its owner provides the number of items and a method that fills a cell.
/// </summary>
public sealed class RecycleList : Component
{
    public CUIListView mListView = new();

    public void SetListViewCallback(Action<int, Node> updateItem, Func<int> getItemCount, Template? cell = null)
    {
        mListView.OnUpdateItem = updateItem;
        mListView.OnGetItemCount = getItemCount;
        UpdateListView(cell);
    }

    /// <summary>Replaces the template of the cells; null changes nothing.</summary>
    public void UpdateListView(Template? cell)
    {
        if (cell is null) return;
        mListView.m_Item = cell;
        mListView.Init();
    }

    public void RefreshListView() => mListView.Refresh();
    public void ResetListView() => mListView.Reset();

    public void ClearListView()
    {
        mListView.Clear();
        mListView.m_Item = null;
    }
}

/// <summary>The list inside a <see cref="RecycleList"/>, with as many cells side by side as fit.</summary>
public sealed class CUIListView
{
    public UIScrollViewReuse? m_ItemList;
    public Template? m_Item;
    public Action<int, Node> OnUpdateItem = static (_, _) => { };
    public Func<int> OnGetItemCount = static () => 0;

    public void Init()
    {
        Clear();
        if (m_ItemList == null || m_Item is null) return;
        var cell = m_Item.Instantiate(m_ItemList.Content);
        var step = cell.Get<Widget>()!.Size + m_ItemList.Gap;
        cell.DestroyNow();
        float across = m_ItemList.Horizontal ? m_ItemList.Height / step.Y : m_ItemList.Width / step.X;
        m_ItemList.Columns = Math.Max(1, (int)MathF.Round(across));
        m_ItemList.Cell = m_Item.Path;
        Reset();
    }

    /// <summary>Refills the cells and scrolls to the first item.</summary>
    public void Reset()
    {
        Refresh();
        m_ItemList?.ResetPosition();
    }

    /// <summary>Refills the cells without scrolling, unless the list has become too short for its position.</summary>
    public void Refresh()
    {
        if (m_ItemList == null || m_ItemList.Cell == "") return;
        m_ItemList.Fill<Widget, int>(
            Enumerable.Range(0, OnGetItemCount()), (cell, index) => OnUpdateItem(index, cell.Node));
    }

    public void Clear() { if (m_ItemList != null) m_ItemList.Cell = ""; }
}
