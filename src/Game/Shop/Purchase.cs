namespace Game;

/// <summary>Asks the player to confirm a purchase.</summary>
public static class Purchase
{
    [Text] const int Buy = 126;

    /// <summary>Asks whether to buy an offer once, or says which goods the player lacks for it.</summary>
    public static void Ask(CShopItemData offer, string question)
    {
        if (!DataManager.Instance.IsCheckGoods(offer.eCvtPriceType, offer.nPriceValue))
            UIManager.Instance.LoadPopupLackGoods(offer.eCvtPriceType);
        else Ask(question, () => NetManager.Instance.RequestShopBuy(offer.nKey, 1));
    }

    /// <summary>
    /// Asks a question with one button. It closes when a new day begins, as offers and prices change then. In a lesson
    /// it stays until the player presses the button.
    /// </summary>
    public static void Ask(string question, Action onConfirmed, int button = Buy)
    {
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strMessage = question;
        info.strButton1 = TableManager.GetString(button);
        info.cbButtons[0] = _ => onConfirmed();
        info.bHideClose = UIManager.Instance.m_bTutorial;
        var day = DataManager.Instance.Today;
        if (!info.bHideClose) info.IsOver = () => DataManager.Instance.Today != day;
        UIManager.Instance.LoadPopup(info);
    }

    /// <summary>Formats a text with the kind of goods, the price, and further arguments.</summary>
    public static string Question(int text, CShopItemData offer, params object[] args) =>
        CommonUtil.Format(text, [CommonUtil.GetGoodsString(offer.eCvtPriceType), offer.nPriceValue, .. args]);
}
