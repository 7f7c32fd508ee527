using Engine;

namespace Game;

/// <summary>Where the castle's shop is open; the numbers are those of its shelves in the table.</summary>
public enum ECroudShop { Lobby = 7, Battle, BattleEnd }

/// <summary>The castle's shop: beside its gate, for a short while between two rooms, and after a run.</summary>
public class UICroudShop : UIBase
{
    [Linked] UIScrollViewReuse m_Shelves = null!;
    [Linked] Amount m_CroudCoin = null!;
    [Linked] Purse m_Purse = null!;
    [Linked] Countdown m_Timer = null!;
    [Linked] Node m_goMyGoods = null!, m_goFooter = null!, m_goBattle = null!, m_goFinish = null!;
    [Linked] PriceButton m_BtnReplay = null!;

    ECroudShop m_eMode = ECroudShop.Lobby;

    public static void Open(ECroudShop mode)
    {
        var page = UIManager.Instance.GetUI<UICroudShop>(EUIPage.UICroudShop)!;
        page.m_eMode = mode;
        UIManager.Instance.ShowUIPage(EUIPage.UICroudShop, mode == ECroudShop.Lobby);
        page.m_Shelves.ResetPosition();
        if (mode == ECroudShop.Battle) page.m_Timer.Show(SystemValues.CroudShopSeconds);
    }

    protected override EData Shows => EData.Goods;

    protected override void Refresh()
    {
        m_CroudCoin.Show(EGoodsType.CroudCoin, m_DataManager.GetGoodsCount(EGoodsType.CroudCoin));
        m_Purse.Show();
        m_goMyGoods.SetActive(!m_UIManager.IsOpen(EUIPage.UIMyInfo)); // the lobby shows them itself
        m_goFooter.SetActive(m_eMode != ECroudShop.Lobby);
        m_goBattle.SetActive(m_eMode == ECroudShop.Battle);
        m_goFinish.SetActive(m_eMode == ECroudShop.BattleEnd);
        CroudRun.ShowFee(m_BtnReplay);
        List<CShopItemData> offers = [.. QZO.TBL.table_shop.Data._list.Where(row => row._sell_type == (int)m_eMode).Select(static row => new CShopItemData(row))];
        m_Shelves.Fill(Shelf.Places(offers), static (ShopItemSlot shelf, (int Place, CShopItemData? Offer) one) =>
            shelf.Show(one.Offer, one.Place, static offer => UIPopupItemBuy.Open(offer, unlimit: true)));
    }

    public override void OnClickBack()
    {
        if (m_eMode == ECroudShop.Lobby) base.OnClickBack();
        else OnClickClose();
    }

    /// <summary>On to the next room, or after a run to the lobby.</summary>
    public override void OnClickClose()
    {
        m_UIManager.HideAllPopup();
        Show(false);
        if (Scene_Game.Instance is not { } scene) return;
        if (m_eMode == ECroudShop.Battle) scene.OnCloseShop();
        else scene.Leave();
    }

    void OnClickReplay() => CroudRun.SetOut(this);
}
