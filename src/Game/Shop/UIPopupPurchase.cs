using Engine;

namespace Game;

/// <summary>Refills the bananas for Kolva, at the price of the moment.</summary>
public class UIPopupPurchase : UIBase
{
    [Text] const int AskRefill = 110, Full = 135;

    [Linked] Label m_txtMessage = null!;
    [Linked] Gauge m_Bananas = null!;
    [Linked] PriceButton m_btnRefill = null!;

    protected override EData Shows => EData.Goods;

    protected override void Refresh()
    {
        int cost = m_DataManager.GetBananaChargeCost();
        var held = m_DataManager.GetGoodsCount(EGoodsType.Banana);
        var most = m_DataManager.GetGoodsMaxCount(EGoodsType.Banana);
        m_txtMessage.Text = held < most ? CommonUtil.Format(AskRefill, cost) : TableManager.GetString(Full);
        m_Bananas.Show(held, most);
        m_btnRefill.Node.SetActive(held < most);
        m_btnRefill.Show(EGoodsType.Kolva, cost);
    }

    void OnClickPurchase()
    {
        Show(false);
        m_NetManager.RequestShopCharge(EGoodsType.Banana);
    }
}
