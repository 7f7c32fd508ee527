using Engine;

namespace Game;

/// <summary>The bag: the player's monsters, eggs, option cards and items.</summary>
public class UIInven : BagPage
{
    /// <summary>A shelf of things offers more room this many places before it is full.</summary>
    const int NearlyFull = 5, Lines = 5;

    [Linked] Sprite m_sprInven = null!;
    [Linked] Label m_txtInvenCount = null!;
    [Linked] Node m_goReturn = null!, m_goSell = null!, m_goMore = null!;

    bool CanWiden => MoreRoom.Next(Category) != null;
    bool IsTight => m_DataManager.IsCheckInventoryFull(Category, Category == EItemCategory.Roraz ? 0 : NearlyFull);

    protected override void Refresh()
    {
        base.Refresh();
        m_sprInven.Image = Icon;
        m_txtInvenCount.Text = Possession(IsTight);
        m_goMore.SetActive(CanWiden);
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

    /// <summary>Free places fill the page.</summary>
    protected override int SpareTiles =>
        Count == 0
            ? 0
            : Math.Max(m_ScrollView.Columns * Lines - Count, m_ScrollView.Columns - Count % m_ScrollView.Columns);

    protected override void ShowSpare(Tile tile, int place)
    {
        if (place == 0 && CanWiden && (Category == EItemCategory.Roraz || IsTight)) tile.SetAdd(OnClickPossession);
        else tile.SetFree();
    }

    static UIPopupRorazInfo OpenRoraz(CRorazData roraz) => UIPopupRorazInfo.Open(roraz, hideButton: false);

    void OnClickPossession() => MoreRoom.Offer(Category);

    void OnClickBatchSell()
    {
        m_UIManager.ShowUIPage(EUIPage.UIInvenBatchSell, false);
        m_UIManager.GetUI<UIInvenBatchSell>()!.UpdateList(Category);
    }

    /// <summary>Shows the monster for which the player left another scene; closing it leads back there.</summary>
    public void ShowPopupRorazInfo(CSceneReturn cReturn)
    {
        if (m_DataManager.GetInvenRoraz(cReturn.nSID) is not { } roraz) return;
        var popup = OpenRoraz(roraz);
        popup.m_cbSceneReturn = () =>
        {
            popup.m_cbSceneReturn = null;
            StartRoutine(LeadBack(cReturn.eScene));
        };
    }

    /// <summary>One who has been sent off leaves a gift, which is read first.</summary>
    IEnumerator<Wait> LeadBack(eSCENE_TYPE scene)
    {
        while (m_UIManager.IsAnyPopupOpen) yield return Wait.Frame;
        if (m_UIManager.m_cSceneReturn is not null) m_UIManager.ChangeScene(scene); // else the player has gone on here
    }

    /// <summary>For a lesson: the tile of the first monster of a kind, brought into view.</summary>
    public Node? GetRorazSlotPos(int key) =>
        Category == EItemCategory.Roraz
            ? m_ScrollView.Reveal(m_DataManager.GetInvenRorazList().FindIndex(roraz => roraz.m_nKey == key))
            : null;
}
