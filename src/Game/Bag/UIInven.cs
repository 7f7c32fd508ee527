using Engine;

namespace Game;

/// <summary>The bag: the player's monsters, eggs, option cards and items.</summary>
public class UIInven : BagPage
{
    /// <summary>With this many free slots or fewer, a category of items offers to buy more.</summary>
    const int NearlyFullSlots = 5;
    const int VisibleRows = 5;

    [Linked] Sprite m_sprInven = null!;
    [Linked] Label m_txtInvenCount = null!;
    [Linked] Node m_goReturn = null!, m_goSell = null!, m_goMore = null!;

    bool CanExtend => BagExpansion.NextStep(Category) != null;
    bool IsNearlyFull =>
        m_DataManager.IsCheckInventoryFull(Category, Category == EItemCategory.Roraz ? 0 : NearlyFullSlots);

    protected override void Refresh()
    {
        base.Refresh();
        m_sprInven.Image = Icon;
        m_txtInvenCount.Text = CapacityText(IsNearlyFull);
        m_goMore.SetActive(CanExtend);
        m_goReturn.SetActive(Count > 0 && Category == EItemCategory.Roraz);
        m_goSell.SetActive(Count > 0 && Category != EItemCategory.Roraz);
    }

    protected override void ShowRoraz(RorazSlot tile, CRorazData roraz)
    {
        tile.SetData(roraz, () => OpenRoraz(roraz));
        tile.SetCheckSelling();
    }

    protected override void ShowItem(ItemTile tile, CBaseItem item) =>
        tile.SetData(item, () => m_UIManager.GetUI<UIPopupItemInfo>()!.Open(item));

    /// <summary>Free slots fill the visible page, or the last row of a longer list.</summary>
    protected override int FreeTileCount
    {
        get
        {
            if (Count == 0) return 0;
            int columns = m_ScrollView.Columns;
            return Math.Max(columns * VisibleRows - Count, columns - Count % columns);
        }
    }

    protected override void ShowFree(Tile tile, int index)
    {
        if (index == 0 && CanExtend && (Category == EItemCategory.Roraz || IsNearlyFull))
            tile.SetAdd(OnClickPossession);
        else tile.SetFree();
    }

    static UIPopupRorazInfo OpenRoraz(CRorazData roraz) => UIPopupRorazInfo.Open(roraz, hideButton: false);

    void OnClickPossession() => BagExpansion.Offer(Category);

    void OnClickBatchSell()
    {
        m_UIManager.ShowUIPage(EUIPage.UIInvenBatchSell, stack: false);
        m_UIManager.GetUI<UIInvenBatchSell>()!.UpdateList(Category);
    }

    /// <summary>
    /// Shows the monster for which the player left another scene. Closing it leads back there.
    /// </summary>
    public void ShowPopupRorazInfo(CSceneReturn cReturn)
    {
        if (m_DataManager.GetInvenRoraz(cReturn.nSID) is not { } roraz) return;
        var popup = OpenRoraz(roraz);
        popup.m_cbSceneReturn = () =>
        {
            popup.m_cbSceneReturn = null;
            StartRoutine(ReturnToScene(cReturn.eScene));
        };
    }

    /// <summary>Waits until all popups are closed: if the monster was released, its reward is shown first.</summary>
    IEnumerator<Wait> ReturnToScene(eSCENE_TYPE scene)
    {
        while (m_UIManager.IsAnyPopupOpen) yield return Wait.Frame;
        if (m_UIManager.m_cSceneReturn is not null) m_UIManager.ChangeScene(scene); // null if the player has moved on
    }

    /// <summary>Scrolls to the first monster of a kind and returns its tile, for a lesson to point at.</summary>
    public Node? GetRorazSlotPos(int key) =>
        Category == EItemCategory.Roraz
            ? m_ScrollView.Reveal(m_DataManager.GetInvenRorazList().FindIndex(roraz => roraz.m_nKey == key))
            : null;
}
