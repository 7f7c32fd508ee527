/*
 * Shows how many bananas the player has and requests a refill when the button is pressed. Refresh
 * reads the cost and both amounts anew each time, and hides the button once the bananas are full.
 */
using Engine;

namespace Game;

/// <summary>Offers to refill the bananas for Kolva, at the current price.</summary>
public class UIPopupPurchase : UIBase
{
    [Text] const int AskRefill = 110, BananasAreFull = 135;

    [Linked] Label m_txtMessage = null!;
    [Linked] Gauge m_Bananas = null!;
    [Linked] PriceButton m_btnRefill = null!;

    protected override EData Shows => EData.Goods;

    protected override void Refresh()
    {
        int cost = m_DataManager.GetBananaChargeCost();
        var owned = m_DataManager.GetGoodsCount(EGoodsType.Banana);
        var max = m_DataManager.GetGoodsMaxCount(EGoodsType.Banana);
        m_txtMessage.Text = owned < max ? CommonUtil.Format(AskRefill, cost) : TableManager.GetString(BananasAreFull);
        m_Bananas.Show(owned, max);
        m_btnRefill.Node.SetActive(owned < max);
        m_btnRefill.Show(EGoodsType.Kolva, cost);
    }

    void OnClickPurchase()
    {
        // The popup closes before the reply is known. NetShop then reports the outcome, including
        // bananas that have become full in the meantime.
        Show(false);
        m_NetManager.RequestShopCharge(EGoodsType.Banana);
    }
}
