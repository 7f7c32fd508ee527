using QZO.TBL;

namespace Game;

/// <summary>Sells more slots for a category of the bag, one step at a time.</summary>
public static class BagExpansion
{
    [KeyOf<table_item>] public const int Ticket = 9400001;
    [Text] const int Title = 594, AskExtend = 595, CapacityChange = 7405;

    /// <summary>The groups in <see cref="table_inven_extend"/>, indexed by <see cref="EItemCategory"/>.</summary>
    static readonly int[] groups = [1, 4, 2, 3];

    /// <summary>Returns the next step that can be bought; null if there is none.</summary>
    public static table_inven_extend.Data.Values? NextStep(EItemCategory category)
    {
        int next = DataManager.Instance.GetSlotExtendKey(category) + 1;
        return TableManager.GetInvenSlotList(groups[(int)category]).Find(row => row._slot_number == next);
    }

    public static void Offer(EItemCategory category)
    {
        if (NextStep(category) is not { } step) return;
        var data = DataManager.Instance;
        var screens = UIManager.Instance;
        int capacity = data.GetMaxInvenSlot(category);
        var goods = (EGoodsType)step._cost_type;
        int owned = goods == EGoodsType.Craft // tickets, which are items in the bag
            ? data.GetInvenItemVolume(EItemCategory.Item, Ticket)
            : data.GetGoodsCount(goods);
        if (owned < step._extend_cost)
        {
            screens.LoadPopupLackGoods(goods);
            return;
        }
        var confirm = screens.GetUI<UIPopupConfirm>()!;
        confirm.SetTitle(TableManager.GetString(Title));
        confirm.SetConfirmName(TableManager.GetString(Title));
        confirm.SetItemIcon(goods == EGoodsType.Craft ? data.GetBaseItem(Ticket)!.strIcon : goods.ToString());
        confirm.SetValue(step._extend_cost);
        confirm.SetMessage(TableManager.GetString(AskExtend).Replace("%$", $"{step._extend_cost}")
            + "\n" + CommonUtil.Format(CapacityChange, capacity, capacity + step._extend_count));
        confirm.SetCallbackFunc(0, _ => NetManager.Instance.RequestInvenBuySlot(category));
        confirm.Show(true);
    }
}
