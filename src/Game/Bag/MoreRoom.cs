/*
 * Sells the next extension of a bag category. Offer asks Next for the table row to buy, compares
 * its cost with what the player holds, and shows either the popup for lacking goods or a
 * confirmation whose callback sends the request. No slot count changes here: NetBag stores the new
 * numbers when the reply arrives.
 */
using QZO.TBL;

namespace Game;

/// <summary>Widens a shelf of the bag, step by step.</summary>
public static class MoreRoom
{
    [KeyOf<table_item>] public const int Ticket = 9400001;
    [Text] const int Title = 594, Question = 595, Places = 7405;

    /// <summary>The groups of the table of extensions, by <see cref="EItemCategory"/>.</summary>
    static readonly int[] groups = [1, 4, 2, 3];

    /// <summary>The next step, if there is one to buy.</summary>
    public static table_inven_extend.Data.Values? Next(EItemCategory category)
    {
        // With a current key of 2, the row numbered 3 is wanted; if the group has no such row,
        // Find returns null and Offer shows nothing.
        int next = DataManager.Instance.GetSlotExtendKey(category) + 1;
        return TableManager.GetInvenSlotList(groups[(int)category]).Find(row => row._slot_number == next);
    }

    public static void Offer(EItemCategory category)
    {
        if (Next(category) is not { } step) return;
        var data = DataManager.Instance;
        var screens = UIManager.Instance;
        int room = data.GetMaxInvenSlot(category);
        var goods = (EGoodsType)step._cost_type;
        // A Craft cost is paid with tickets, which are counted as an item in the bag, not as
        // goods.
        int held = goods == EGoodsType.Craft
            ? data.GetInvenItemVolume(EItemCategory.Item, Ticket)
            : data.GetGoodsCount(goods);
        if (held < step._extend_cost)
        {
            screens.LoadPopupLackGoods(goods);
            return;
        }
        var confirm = screens.GetUI<UIPopupConfirm>()!;
        confirm.SetTitle(TableManager.GetString(Title));
        confirm.SetConfirmName(TableManager.GetString(Title));
        confirm.SetItemIcon(goods == EGoodsType.Craft ? data.GetBaseItem(Ticket)!.strIcon : goods.ToString());
        confirm.SetValue(step._extend_cost);
        // With room for 50 and a step of 5, the second line is given 50 and 55.
        confirm.SetMessage(TableManager.GetString(Question).Replace("%$", $"{step._extend_cost}")
            + "\n" + CommonUtil.Format(Places, room, room + step._extend_count));
        confirm.SetCallbackFunc(0, _ => NetManager.Instance.RequestInvenBuySlot(category));
        confirm.Show(true);
    }
}
