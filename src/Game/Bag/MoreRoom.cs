using QZO.TBL;

namespace Game;

/// <summary>Widens a shelf of the bag, step by step.</summary>
public static class MoreRoom
{
    [KeyOf<table_item>] public const int Ticket = 9400001;
    [Text] const int Title = 594, Question = 595, Largest = 7404, Places = 7405;

    /// <summary>The groups of the table of extensions, by <see cref="EItemCategory"/>.</summary>
    static readonly int[] groups = [1, 4, 2, 3];

    public static void Offer(EItemCategory eCategory)
    {
        var (data, screens) = (DataManager.Instance, UIManager.Instance);
        int nNext = data.GetSlotExtendKey(eCategory) + 1, nRoom = data.GetMaxInvenSlot(eCategory);
        if (TableManager.GetInvenSlotList(groups[(int)eCategory]).Find(row => row._slot_number == nNext) is not { } step)
        {
            UIPopupInvenConfirm.Notice(TableManager.GetString(Largest));
            return;
        }
        var eGoods = (EGoodsType)step._cost_type;
        if ((eGoods == EGoodsType.Craft ? data.GetInvenItemVolume(EItemCategory.Item, Ticket) : data.GetGoodsCount(eGoods)) < step._extend_cost)
        {
            screens.LoadPopupLackGoods(eGoods);
            return;
        }
        var confirm = screens.GetUI<UIPopupConfirm>(EUIPage.UIPopupConfirm)!;
        confirm.SetTitle(TableManager.GetString(Title));
        confirm.SetConfirmName(TableManager.GetString(Title));
        confirm.SetConfirmState(true);
        confirm.SetItemIcon(eGoods == EGoodsType.Craft ? data.GetBaseItem(Ticket)!.strIcon : eGoods.ToString());
        confirm.SetValue(step._extend_cost);
        confirm.SetMessage(TableManager.GetString(Question).Replace("%$", $"{step._extend_cost}")
            + "\n" + CommonUtil.Format(Places, nRoom, nRoom + step._extend_count));
        confirm.SetCallbackFunc(0, _ => NetManager.Instance.RequestInvenBuySlot(eCategory));
        confirm.Show(true);
    }
}
