/*
 * Registers samples of the inventory, batch selling, item popups, received items and egg hatching.
 * The contents come from the account's own inventory through Data, ordered so that long names come
 * first. Some samples go on to press buttons, through TapTiles and Hatch, to reach a state that
 * opening the page alone does not show.
 */
using Game;

namespace Workbench;

sealed class BagSamples : Samples
{
    const int SpeckledEgg = 3100001, GoldenEgg = 3100004;

    public BagSamples()
    {
        AddPages(EUIPage.UIPopupRorazFilter, EUIPage.UIPopupEggSort, EUIPage.UIPopupOptCardSort,
            EUIPage.UIPopupItemSort);
        // The range leaves out the last value of the enum, which is the highest, as GetValues
        // sorts by value. Each pass has its own category variable, so the lambda keeps the right
        // one until it runs.
        foreach (var category in Enum.GetValues<EItemCategory>()[..^1])
            AddPage<UIInven>(page => page.UpdateList(category), variant: $"{category}");
        foreach (var category in (EItemCategory[])[EItemCategory.Roraz, EItemCategory.Item])
            AddPage<UIInvenBatchSell>(page => page.UpdateList(category), PickSome, variant: $"{category}");
        AddPage<UIInven>(ShowEmpty, variant: "empty");
        Add(nameof(UIPopupConfirm), static () => BagExpansion.Offer(EItemCategory.Roraz), variant: "room");

        foreach (var category in (EItemCategory[])[EItemCategory.Egg, EItemCategory.Card, EItemCategory.Item])
            AddPage<UIPopupItemInfo>(page => page.Open(FindStack(category)), variant: $"{category}");
        AddPage<UIPopupItemSell>(static page => page.SetData(FindStack(EItemCategory.Item)));
        AddPage<UIPopupMisteryBox>(static page => page.Open(0),
            static page => TapTiles(page.Node.GetInChildren<UIScrollViewReuse>()!, 3));

        Add(nameof(UIPopupItemRecv), static () => UIPopupItemRecv.Open([IconOf(Creatures[0])]), variant: "one");
        Add(nameof(UIPopupItemRecv),
            static () =>
                UIPopupItemRecv.Open([new(EItemIconType.Goods, "Coin", 30_000, 0), .. ItemIcons.Take(2)], pack: true),
            variant: "pack");
        // The list holds one creature plus up to 4 items, or up to 30 with maximum values; Take
        // accepts fewer if the inventory has less.
        Add(nameof(UIPopupItemRecv),
            static () =>
                UIPopupItemRecv.Open([IconOf(Creatures[0]), .. ItemIcons.Take(UsesMaxValues ? 30 : 4)],
                    UsesMaxValues ? 9_999_999 : 300),
            variant: "list", seconds: 2.8f);

        Add(nameof(UIPopupBreakEgg),
            static () => UIPopupBreakEgg.Open(Creatures, Data.GetBaseItem(UsesMaxValues ? SpeckledEgg : GoldenEgg)),
            seconds: 1.2f);
        Add(nameof(UIPopupBreakEgg), static () => Hatch("Tap"), variant: "breaking", seconds: 1.5f);
        Add(nameof(UIPopupBreakEgg), static () => Hatch("Skip"), variant: "hatched", seconds: 2);
    }

    /// <summary>Returns the largest stack; with maximum values, the one with the longest description.</summary>
    static CBaseItem FindStack(EItemCategory category) =>
        UsesMaxValues
            ? Data.GetInvenItemList(category).MaxBy(static item => item.strDesc.Length)!
            : Data.GetInvenItemList(category).MaxBy(static item => item.nVolume)!;

    /// <summary>
    /// Read from the inventory on each use, longest names first. It may hold fewer than asked for,
    /// and the samples that take Creatures[0] need at least one.
    /// </summary>
    static List<CRorazData> Creatures =>
        [.. Data.GetInvenRorazList().OrderByDescending(static roraz => roraz.m_strName.Length).Take(UsesMaxValues ? 10 : 3)];

    static CItemIcon IconOf(CRorazData roraz) => new(EItemIconType.Roraz, roraz.m_strIconName, 1, roraz.m_nKey);

    /// <summary>
    /// Items and cards are sorted together by name length; at equal length items stay before cards,
    /// because the sort is stable.
    /// </summary>
    static IEnumerable<CItemIcon> ItemIcons =>
        Data.GetInvenItemList(EItemCategory.Item).Concat(Data.GetInvenItemList(EItemCategory.Card))
        .OrderByDescending(static item => item.strName.Length)
        .Select(static item => new CItemIcon(EItemIconType.Item, item.strIcon, item.nVolume, item.nKey));

    static void PickSome(UIInvenBatchSell page) => TapTiles(page, UsesMaxValues ? 25 : 3);

    static void TapTiles(Engine.Component parent, int count)
    {
        // ToList fixes the choice of tiles before the first click, so clicks that change the nodes
        // cannot disturb the loop.
        foreach (var tile in parent.Node.GetAllInChildren<Tile>().Take(count).ToList())
            tile.Get<UICustomButton>()!.Click();
    }

    /// <summary>
    /// Opens the popup, waits until the named button's node is active, and only then clicks it. The
    /// node is looked up once, right after opening, so it must exist by then even if it is still
    /// inactive.
    /// </summary>
    static void Hatch(string button)
    {
        UIPopupBreakEgg.Open(Creatures);
        var node = Screens.FindUI(EUIPage.UIPopupBreakEgg)!.Node.FindBelow(button)!;
        Player.Until(() => node.Active);
        node.Get<UICustomButton>()!.Click();
    }

    /// <summary>
    /// Shows the card list without cards. Their sids, keys and counts are copied before they are
    /// removed, as the copies are what both the removal and the later restoring through CleanUp
    /// work from. The page is updated last, so that it reads the emptied inventory.
    /// </summary>
    static void ShowEmpty(UIInven page)
    {
        var cards = Data.GetInvenItemList(EItemCategory.Card).ConvertAll(static card => new AccountInventoryVO
        {
            sid = card.nSID, item_key = card.nKey, item_type = AccountInventoryVO.INVENTORY_ITEM_TYPE_OPT, count = card.nVolume,
        });
        cards.ForEach(Data.RemoveInvenItem);
        CleanUp = cards.Store;
        page.UpdateList(EItemCategory.Card);
    }
}
