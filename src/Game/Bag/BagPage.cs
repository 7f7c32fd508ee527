/*
 * Draws one category of the bag as a grid of tiles and leaves the look of each tile to the
 * subclass. The chosen index of m_Tabs is the page's record of the open category: icon, count,
 * empty text and sort popup follow from it. Tab clicks and the sort popup's callback go through
 * UpdateList, which calls Refresh and then scrolls to the top.
 */
using Engine;

namespace Game;

/// <summary>Base of the bag and its page for batch sales: four tabs, a grid of tiles, and a sort button.</summary>
public abstract class BagPage : UIBase
{
    /// <summary>
    /// The four texts have consecutive keys in tab order, so tab 2 reads 7402.
    /// </summary>
    [Text(Count = 4)] const int FirstEmptyText = 7400;

    // indexed by EItemCategory
    static readonly string[] icons = ["icon-monster", "icon-egg", "icon-card", "icon-chest"];
    static readonly EUIPage[] sortPopups =
    [
        EUIPage.UIPopupRorazFilter, EUIPage.UIPopupEggSort, EUIPage.UIPopupOptCardSort, EUIPage.UIPopupItemSort,
    ];

    [Linked] Choice m_Tabs = null!;
    [Linked] Node m_goSort = null!;
    [Linked] Sprite m_sprEmpty = null!;
    [Linked] Label m_txtEmpty = null!;
    [Linked] protected UIScrollViewReuse m_ScrollView = null!;

    protected EItemCategory Category => (EItemCategory)m_Tabs.Chosen;
    protected string Icon => icons[m_Tabs.Chosen];
    protected int Count => m_DataManager.GetInvenCount(Category);

    protected override EData Shows => EData.Creatures | EData.Items | EData.Decks | EData.Account;

    /// <summary>Opens a tab and scrolls to its top.</summary>
    public virtual void UpdateList(EItemCategory category)
    {
        // Set before Refresh, which reads the category back from the tabs.
        m_Tabs.Chosen = (int)category;
        Refresh();
        m_ScrollView.ResetPosition();
    }

    protected override void Refresh()
    {
        m_sprEmpty.Image = Icon;
        m_txtEmpty.Text = TableManager.GetString(FirstEmptyText + m_Tabs.Chosen);
        m_goSort.SetActive(Count > 0);
        // The cell has to match the tile type given to Fill below.
        m_ScrollView.Cell = Category == EItemCategory.Roraz ? "RorazSlot" : "Kit/ItemTile";
        if (Category == EItemCategory.Roraz) Fill<RorazSlot, CRorazData>(m_DataManager.GetInvenRorazList(), ShowRoraz);
        else Fill<ItemTile, CBaseItem>(m_DataManager.GetInvenItemList(Category), ShowItem);
    }

    /// <summary>
    /// Indexes past the entries are free tiles: with 30 entries and 2 free tiles, index 31 calls
    /// ShowFree with 1. The list is a copy made by CInventory, so later changes to the bag do not
    /// shift its indexes.
    /// </summary>
    void Fill<TTile, T>(List<T> entries, Action<TTile, T> show) where TTile : Tile =>
        m_ScrollView.Fill(Enumerable.Range(0, entries.Count + FreeTileCount),
            (TTile tile, int i) =>
            {
                if (i < entries.Count) show(tile, entries[i]);
                else ShowFree(tile, i - entries.Count);
            });

    protected abstract void ShowRoraz(RorazSlot tile, CRorazData roraz);
    protected abstract void ShowItem(ItemTile tile, CBaseItem item);

    /// <summary>The number of empty tiles after the last monster or item.</summary>
    protected virtual int FreeTileCount => 0;
    protected virtual void ShowFree(Tile tile, int index) { }

    /// <summary>Returns how full the tab is, as "used/capacity".</summary>
    protected string CapacityText(bool warn) =>
        NumberFormat.OutOf(Count, m_DataManager.GetMaxInvenSlot(Category), warn, onNavy: true);

    protected void OnClickTab(int index) => UpdateList((EItemCategory)index);
    protected void OnClickSort() =>
        m_UIManager.GetUI<SortPopup>(sortPopups[m_Tabs.Chosen])!.OpenFilter(() => UpdateList(Category));
}
