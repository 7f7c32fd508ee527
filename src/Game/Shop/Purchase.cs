namespace Game;

/// <summary>The question that stands before everything the shop sells.</summary>
public static class Purchase
{
    [Text] const int Buy = 126;

    /// <summary>Asks before one of an offer is bought, or says what the player lacks for it.</summary>
    public static void Ask(CShopItemData offer, string question)
    {
        if (!DataManager.Instance.IsCheckGoods(offer.eCvtPriceType, offer.nPriceValue))
            UIManager.Instance.LoadPopupLackGoods(offer.eCvtPriceType);
        else Ask(question, () => NetManager.Instance.RequestShopBuy(offer.nKey, 1));
    }

    /// <summary>
    /// Asks a question with one button. Offers and prices are the day's, so it ends with the day. In a lesson it cannot
    /// be closed without an answer.
    /// </summary>
    public static void Ask(string question, Action agreed, int button = Buy)
    {
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strMessage = question;
        info.strButton1 = TableManager.GetString(button);
        info.cbButtons[0] = _ => agreed();
        info.bHideClose = UIManager.Instance.m_bTutorial;
        var day = DataManager.Instance.Today;
        if (!info.bHideClose) info.IsOver = () => DataManager.Instance.Today != day;
        UIManager.Instance.LoadPopup(info);
    }

    /// <summary>A text whose first two places take the kind of goods and the price.</summary>
    public static string Question(int text, CShopItemData offer, params object[] what) =>
        CommonUtil.Format(text, [CommonUtil.GetGoodsString(offer.eCvtPriceType), offer.nPriceValue, .. what]);
}
