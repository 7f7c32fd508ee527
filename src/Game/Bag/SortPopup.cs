using Engine;

namespace Game;

/// <summary>
/// Chooses how a shelf of the bag is sorted. The last choice, used or not, is remembered for the whole run, and one
/// that was used beyond it.
/// </summary>
public abstract class SortPopup : UIBase
{
    // in the order of the shelf's sort menu and of ESortOrder
    [Linked] Choice m_SortMenu = null!, m_SortOrder = null!;
    Action<int, ESortOrder> m_Sort = null!;
    bool m_bForHelpers;

    /// <summary>For the player's own things.</summary>
    /// <param name="OnSorted">For what the caller does beyond following the player's list.</param>
    public void OpenFilter(Action? OnSorted = null) => Open((menu, order) =>
    {
        BagOrder.Choose(Shelf, menu, order);
        OnSorted?.Invoke();
    });

    protected void Open(Action<int, ESortOrder> sort, bool forHelpers = false)
    {
        m_Sort = sort;
        m_bForHelpers = forHelpers;
        Show(true);
    }

    protected override void Refresh()
    {
        var (menu, order) = BagOrder.Of(Shelf);
        (m_SortMenu.Chosen, m_SortOrder.Chosen) = m_UIManager.m_dicSortChoice.GetValueOrDefault((Number, m_bForHelpers), (menu, (int)order));
    }

    protected void OnChoose(int _) => m_UIManager.m_dicSortChoice[(Number, m_bForHelpers)] = (m_SortMenu.Chosen, m_SortOrder.Chosen);

    protected void OnClickExcute()
    {
        Show(false);
        m_Sort(m_SortMenu.Chosen, (ESortOrder)m_SortOrder.Chosen);
    }

    protected abstract EItemCategory Shelf { get; }
}

public class UIPopupRorazFilter : SortPopup
{
    protected override EItemCategory Shelf => EItemCategory.Roraz;

    /// <summary>For helpers. The player's own monsters stay as they are.</summary>
    public void OpenForHelpers(Action<CRorazComparer> sort) =>
        Open((menu, order) => sort(new() { eMenu = (ERorazSortMenu)menu, eOrder = order }), forHelpers: true);
}

public class UIPopupEggSort : SortPopup
{
    protected override EItemCategory Shelf => EItemCategory.Egg;
}

public class UIPopupOptCardSort : SortPopup
{
    protected override EItemCategory Shelf => EItemCategory.Card;
}

public class UIPopupItemSort : SortPopup
{
    protected override EItemCategory Shelf => EItemCategory.Item;
}
