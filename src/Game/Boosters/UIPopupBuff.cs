/*
 * Lists the boosters and handles their use. Refresh fills one BuffSlot per booster with the owned
 * count, the seconds left and a callback. That callback either sends a request to use one or, if
 * none is owned, opens a notice that leads to the workshop.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>All kinds of boosters, with the number owned and the remaining time of the active boosts.</summary>
public class UIPopupBuff : UIBase
{
    [Text] const int NoneOwned = 172;
    // types of items
    const int FirstBooster = 61, LastBooster = 69;

    [Linked] Layout m_Grid = null!;

    protected override EData Shows => EData.Items | EData.Goods;

    protected override void Refresh()
    {
        // Rows come from the item table, not the bag, so boosters the player lacks appear too,
        // with a count of 0.
        var boosters = table_item.Data._list.Where(static row => row._item_type is >= FirstBooster and <= LastBooster);
        m_Grid.Fill(boosters.Select(row => m_DataManager.GetBaseItem(row._key)!), (BuffSlot row, CBaseItem item) =>
            row.SetData(item, OwnedCount(item), RemainingSeconds(item.eBoostType), () => OnCallbackUseItem(item)));
    }

    /// <summary>Returns the "use" button of a booster, for a lesson to point at.</summary>
    public Node? GetUseButton(int itemKey) =>
        Node.GetAllInChildren<BuffSlot>().Find(row => row.ItemKey == itemKey)?.UseButton;

    /// <summary>
    /// MAX has no boost time to look up; the 0 makes the row hide its timer and lose its golden
    /// style.
    /// </summary>
    int RemainingSeconds(EBoostType type) =>
        type == EBoostType.MAX ? 0 : m_DataManager.GetAccount().CheckBoostRemainTime(type);

    int OwnedCount(CBaseItem item) => m_DataManager.GetInvenItemVolume(EItemCategory.Item, item.nKey);

    void OnCallbackUseItem(CBaseItem item)
    {
        // Counts again at the tap instead of relying on the number the row was filled with.
        if (OwnedCount(item) > 0)
        {
            m_NetManager.RequestUseBuffItem(item.nKey, 1);
            return;
        }
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strMessage = TableManager.GetString(NoneOwned);
        info.strButton1 = TableManager.GetString(ButtonWords.ToTheWorkshop);
        info.cbButtons[0] = _ =>
        {
            m_UIManager.ShowUIPage(EUIPage.UICraft, stack: true);
            Show(false);
        };
        m_UIManager.LoadPopup(info);
    }
}
