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
    Action? m_OnSorted;

    protected int Menu => m_SortMenu.Chosen;
    protected ESortOrder Order => (ESortOrder)m_SortOrder.Chosen;

    /// <param name="OnSorted">For what the caller does beyond following the player's list.</param>
    public void OpenFilter(Action? OnSorted = null)
    {
        m_OnSorted = OnSorted;
        Show(true);
    }

    protected override void Refresh()
    {
        var (menu, order) = BagOrder.Of(Shelf);
        (m_SortMenu.Chosen, m_SortOrder.Chosen) = m_UIManager.m_dicSortChoice.GetValueOrDefault(Number, (menu, (int)order));
    }

    protected void OnChoose(int _) => m_UIManager.m_dicSortChoice[Number] = (m_SortMenu.Chosen, m_SortOrder.Chosen);

    protected void OnClickExcute()
    {
        Show(false);
        BagOrder.Choose(Shelf, Menu, Order);
        m_OnSorted?.Invoke();
    }

    protected abstract EItemCategory Shelf { get; }
}

public class UIPopupRorazFilter : SortPopup
{
    protected override EItemCategory Shelf => EItemCategory.Roraz;

    /// <summary>For a caller who sorts monsters that are not the player's.</summary>
    public void OpenFilter(Action<CRorazComparer> OnSorted) =>
        OpenFilter(() => OnSorted(new() { eMenu = (ERorazSortMenu)Menu, eOrder = Order }));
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
