using Engine;

namespace Game;

/// <summary>
/// Lets the player choose how a category of the bag, or a list of helpers, is sorted. The last choice is remembered
/// until the game is closed. For the bag, an applied choice is also saved.
/// </summary>
public abstract class SortPopup : UIBase
{
    // entries as in the category's sort menu enum and in ESortOrder
    [Linked] Choice m_SortMenu = null!, m_SortOrder = null!;
    Action<int, ESortOrder> m_Sort = null!;
    bool m_bForHelpers;

    /// <summary>Opens the popup for the player's own monsters or items.</summary>
    /// <param name="OnSorted">Called after the new order has been applied.</param>
    public void OpenFilter(Action? OnSorted = null) => Open((menu, order) =>
    {
        BagOrder.Choose(Category, menu, order);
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
        var (menu, order) = BagOrder.Of(Category);
        (m_SortMenu.Chosen, m_SortOrder.Chosen) =
            m_UIManager.m_dicSortChoice.GetValueOrDefault((Number, m_bForHelpers), (menu, (int)order));
    }

    protected void OnChoose(int _) =>
        m_UIManager.m_dicSortChoice[(Number, m_bForHelpers)] = (m_SortMenu.Chosen, m_SortOrder.Chosen);

    protected void OnClickExcute()
    {
        Show(false);
        m_Sort(m_SortMenu.Chosen, (ESortOrder)m_SortOrder.Chosen);
    }

    protected abstract EItemCategory Category { get; }
}

public class UIPopupRorazFilter : SortPopup
{
    protected override EItemCategory Category => EItemCategory.Roraz;

    /// <summary>Opens the popup for a list of helpers. Does not change the order of the player's monsters.</summary>
    public void OpenForHelpers(Action<CRorazComparer> sort) =>
        Open((menu, order) => sort(new() { eMenu = (ERorazSortMenu)menu, eOrder = order }), forHelpers: true);
}

public class UIPopupEggSort : SortPopup
{
    protected override EItemCategory Category => EItemCategory.Egg;
}

public class UIPopupOptCardSort : SortPopup
{
    protected override EItemCategory Category => EItemCategory.Card;
}

public class UIPopupItemSort : SortPopup
{
    protected override EItemCategory Category => EItemCategory.Item;
}
