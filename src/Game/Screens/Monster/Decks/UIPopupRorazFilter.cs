using Engine;

namespace Game;

/// <summary>Chooses how the player's monsters are sorted. It remembers the last choice, used or not.</summary>
public class UIPopupRorazFilter : UIBase
{
    // in the order of ERorazSortMenu and ESortOrder
    [Linked] Choice m_SortMenu = null!, m_SortOrder = null!;
    Action<CRorazComparer>? m_OnSorted;

    /// <param name="OnSorted">For what the caller does beyond following the player's list.</param>
    public void OpenFilter(Action<CRorazComparer>? OnSorted = null)
    {
        m_OnSorted = OnSorted;
        Show(true);
    }

    void OnClickSort()
    {
        var sort = new CRorazComparer { eMenu = (ERorazSortMenu)m_SortMenu.Chosen, eOrder = (ESortOrder)m_SortOrder.Chosen };
        Show(false);
        m_DataManager.SetInvenRorazSort(sort.eMenu, sort.eOrder);
        m_OnSorted?.Invoke(sort);
    }
}
