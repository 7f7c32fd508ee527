/*
 * Keeps a selection of sids from one category and turns it into a release or a sale. A tap on a
 * tile goes through Toggle, which changes the selection and calls Refresh. Refresh drops the sids
 * that can no longer be sold before it redraws the page and its totals. Monsters and stacks are
 * looked up from the sids each time they are needed, so the totals and the offer follow the
 * current inventory.
 */
using Engine;

namespace Game;

/// <summary>Releases several monsters or sells several whole stacks at once.</summary>
public class UIInvenBatchSell : BagPage
{
    [Text] const int TitleRoraz = 639, TitleItems = 506, Release = 531, Sell = 549, Envoy = 356, Picked = 7412;
    [Text] const int PickFirst = 7413, MustStay = 7414;

    [Linked] Label m_txtTitle = null!, m_txtPicked = null!, m_txtAction = null!;
    [Linked] Amount m_Count = null!, m_Coins = null!, m_Blocks = null!;
    [Linked] UICustomButton m_btnAction = null!;

    /// <summary>The selected monsters or stacks, in the order of selection.</summary>
    readonly List<long> m_listSellSid = [];

    /// <summary>
    /// OfType drops the nulls that the lookup gives for monsters no longer in the inventory.
    /// </summary>
    List<CRorazData> PickedRoraz => [.. m_listSellSid.Select(m_DataManager.GetInvenRoraz).OfType<CRorazData>()];

    /// <summary>
    /// Pairs each stack with its whole current volume, because this page has no way to sell a part
    /// of one.
    /// </summary>
    List<(CBaseItem Item, int Count)> PickedStacks =>
        [.. m_listSellSid
            .Select(sid => m_DataManager.GetInvenItem(Category, sid))
            .OfType<CBaseItem>()
            .Select(static item => (item, item.nVolume))];

    /// <summary>
    /// The selection is emptied first because a sid is looked up within the current category, so
    /// sids picked in another one must not be carried over.
    /// </summary>
    public override void UpdateList(EItemCategory category)
    {
        m_listSellSid.Clear();
        base.UpdateList(category);
    }

    protected override void Refresh()
    {
        bool bRoraz = Category == EItemCategory.Roraz;
        // Must run before anything below reads the selection: a monster that was locked or put in
        // a deck after it was picked is neither marked nor counted.
        m_listSellSid.RemoveAll(sid => !CanSell(sid));
        base.Refresh();
        m_txtTitle.Text = TableManager.GetString(bRoraz ? TitleRoraz : TitleItems);
        m_txtAction.Text = TableManager.GetString(bRoraz ? Release : Sell);
        m_Count.Show(Icon, bRoraz ? CapacityText(m_DataManager.IsCheckInventoryFull(Category, 0)) : $"{Count:N0}");
        // counts items, not stacks: "2 selected" would hide that one of the stacks has 131
        m_txtPicked.Text = CommonUtil.Format(m_listSellSid.Count > 0 ? Picked : PickFirst,
            bRoraz ? m_listSellSid.Count : PickedStacks.Sum(static stack => stack.Count));
        m_btnAction.SetColour(bRoraz ? "red" : "gold");
        // The collider stays enabled with an empty selection, so that a tap still reaches
        // OnClickSell, which answers with a hint.
        m_btnAction.SetEnable(enableCollider: true, m_listSellSid.Count > 0);
        m_Blocks.Node.SetActive(bRoraz);
        m_Blocks.Show("block_light", $"+{(bRoraz ? Sale.SumBlocks(PickedRoraz) : 0):N0}");
        long coins = bRoraz
            ? Sale.SumCoins(PickedRoraz)
            : PickedStacks.Sum(static stack => Sale.Price(stack.Item, stack.Count));
        m_Coins.Show(nameof(EGoodsType.Coin), $"+{coins:N0}");
    }

    bool CanSell(long sid) =>
        Category == EItemCategory.Roraz
            ? m_DataManager.GetInvenRoraz(sid) is { } roraz && !IsProtected(roraz)
            : m_DataManager.GetInvenItem(Category, sid) is not null;

    bool IsEnvoy(CRorazData roraz) => roraz.m_nSID == m_DataManager.GetAccount().nAgentRorazSID;
    bool IsProtected(CRorazData roraz) =>
        roraz.m_bInsertDeck || roraz.m_bInGuardDeck || roraz.m_bLocked || IsEnvoy(roraz);

    protected override void ShowRoraz(RorazSlot tile, CRorazData roraz)
    {
        // A protected monster gets a hint in place of Toggle, so a tap can't select it.
        tile.SetData(roraz, IsProtected(roraz) ? () => ShowHint(MustStay) : () => Toggle(roraz.m_nSID));
        if (IsEnvoy(roraz)) tile.SetCaption(TableManager.GetString(Envoy));
        tile.SetCheckSelling();
        tile.SetDim(IsProtected(roraz));
        tile.DisplaySelected(m_listSellSid.Contains(roraz.m_nSID));
    }

    protected override void ShowItem(ItemTile tile, CBaseItem item)
    {
        tile.SetData(item, () => Toggle(item.nSID));
        tile.DisplaySelected(m_listSellSid.Contains(item.nSID));
    }

    void Toggle(long sid)
    {
        // Remove returns false if the sid was not selected, and only then is it added. A stack
        // picked again after removal goes to the end of the order.
        if (!m_listSellSid.Remove(sid)) m_listSellSid.Add(sid);
        Refresh();
    }

    void ShowHint(int text) => m_UIManager.ShowActionMessage(TableManager.GetString(text));

    void OnClickSell()
    {
        if (m_listSellSid.Count == 0) ShowHint(PickFirst);
        else if (Category == EItemCategory.Roraz) Sale.Offer(PickedRoraz, OnClickBackButton);
        else Sale.Offer(PickedStacks, OnClickBackButton);
    }
}
