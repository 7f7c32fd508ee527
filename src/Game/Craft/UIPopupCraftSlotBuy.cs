/*
 * Asks the player whether to buy a crafting slot and requests it on agreement. Open fills in the
 * question and the price from one extension step before it shows the popup. If the step's cost
 * type is Craft, the price is paid in ticket items, so the name and icon come from the ticket
 * instead of the goods type.
 */
using Engine;
using Extension = QZO.TBL.table_inven_extend.Data.Values;

namespace Game;

/// <summary>Asks whether to buy another crafting slot.</summary>
public class UIPopupCraftSlotBuy : UIBase
{
    [Text] const int AskBuy = 124;

    [Linked] Label m_txtMessage = null!;
    [Linked] PriceButton m_btnBuy = null!;

    static CBaseItem Ticket => DataManager.Instance.GetBaseItem(BagExpansion.Ticket)!;

    public static void Open(Extension step)
    {
        var popup = UIManager.Instance.GetUI<UIPopupCraftSlotBuy>()!;
        var goods = (EGoodsType)step._cost_type;
        string priceName = goods == EGoodsType.Craft ? Ticket.strName : CommonUtil.GetGoodsString(goods);
        popup.m_txtMessage.Text = CommonUtil.Format(AskBuy, priceName);
        ShowPrice(popup.m_btnBuy, step);
        popup.Show(true);
    }

    /// <summary>Shows the price of a slot: goods, or tickets from the bag.</summary>
    public static void ShowPrice(PriceButton button, Extension step)
    {
        // For tickets, the button also needs one callback that counts those in the bag and another
        // that opens the popup for lacking goods.
        if ((EGoodsType)step._cost_type != EGoodsType.Craft)
            button.Show((EGoodsType)step._cost_type, step._extend_cost);
        else button.Show(Ticket.strIcon, step._extend_cost,
            static () => DataManager.Instance.GetInvenItemVolume(EItemCategory.Item, BagExpansion.Ticket),
            static () => UIManager.Instance.LoadPopupLackGoods(EGoodsType.Craft));
    }

    /// <summary>
    /// The request carries neither the step nor its price.
    /// </summary>
    void OnEventSlotBuy()
    {
        Show(false);
        m_NetManager.RequestCraftExtendSlot();
    }
}
