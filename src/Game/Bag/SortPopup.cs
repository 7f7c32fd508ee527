using Engine;

namespace Game;

/// <summary>Chooses how a shelf of the bag is sorted. The last choice, used or not, is remembered for the whole run.</summary>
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

    protected override void Refresh() =>
        (m_SortMenu.Chosen, m_SortOrder.Chosen) = m_UIManager.m_dicSortChoice.GetValueOrDefault(Number, (0, (int)ESortOrder.DESC));

    protected void OnChoose(int _) => m_UIManager.m_dicSortChoice[Number] = (m_SortMenu.Chosen, m_SortOrder.Chosen);

    protected void OnClickExcute()
    {
        Show(false);
        Sort();
        m_OnSorted?.Invoke();
    }

    protected abstract void Sort();
}

public class UIPopupRorazFilter : SortPopup
{
    /// <summary>For a caller who sorts monsters that are not the player's.</summary>
    public void OpenFilter(Action<CRorazComparer> OnSorted) => OpenFilter(() => OnSorted(new() { eMenu = (ERorazSortMenu)Menu, eOrder = Order }));

    protected override void Sort() => m_DataManager.SetInvenRorazSort((ERorazSortMenu)Menu, Order);
}

public class UIPopupEggSort : SortPopup
{
    protected override void Sort() => m_DataManager.SetInvenEggSort((EEggSortMenu)Menu, Order);
}

public class UIPopupOptCardSort : SortPopup
{
    static readonly EItemSubType[] first =
        [EItemSubType.MAX, EItemSubType.MAX, EItemSubType.RedCard, EItemSubType.YellowCard, EItemSubType.BlueCard, EItemSubType.SpecialCard];

    protected override void Sort() => m_DataManager.SetInvenCardSort((ECardSortMenu)Menu, Order, first[Menu]);
}

public class UIPopupItemSort : SortPopup
{
    static readonly EItemSubType[] first =
        [EItemSubType.MAX, EItemSubType.MAX, EItemSubType.Material, EItemSubType.Consume, EItemSubType.Useable, EItemSubType.OnlySell];

    protected override void Sort() => m_DataManager.SetInvenItemSort((EItemSortMenu)Menu, Order, first[Menu]);
}
