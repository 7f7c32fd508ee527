/*
 * Shows the shop's pages with goods, sold out, with bonus events and as purchase popups. SellOut
 * and Restock wait for the server's answer and then change the client's lists, since an answer
 * that came later would replace the changes. AddBonusEvents instead replaces the event list at
 * once, so it has to run before the page opens.
 */
using Game;

namespace Workbench;

sealed class ShopSamples : Samples
{
    const int FirstPackage = 5001, Potions = 3007, Mango = 3005, MostCoins = 2205, SomeKolva = 2101, SomeHearts = 2301;

    public ShopSamples()
    {
        AddPages(EUIPage.UIShop, EUIPage.UIShopRoraz);
        AddPage<UIShop>(after: static _ => SellOut(), variant: "empty");
        AddPage<UIShop>(static _ => AddBonusEvents(MostCoins, SomeKolva, SomeHearts), variant: "events");
        AddPage<UIShopItem>(after: static page => Restock(page, UsesMaxValues ? 24 : 5));
        AddPage<UIShopItem>(after: static page => Restock(page, 0), variant: "empty");
        foreach (var goods in (EGoodsType[])[EGoodsType.Heart, EGoodsType.Kolva])
            Add(nameof(UIShopGoods), () => UIShopGoods.Open(goods), variant: $"{goods}");
        Add(nameof(UIShopGoods), ShowBonus, variant: "Coin");
        Add(nameof(UIPopupItemBuy), static () => UIPopupItemBuy.Open(new(FirstPackage + (UsesMaxValues ? 2 : 0)), isUnlimited: false),
            variant: "package");
        Add(nameof(UIPopupItemBuy),
            static () => UIPopupItemBuy.Open(new(UsesMaxValues ? Mango : Potions), isUnlimited: true));
        // Sets 12 bananas only for the ordinary player; with maximum values the account keeps what
        // it was filled with.
        AddPage<UIPopupPurchase>(static _ =>
        {
            if (!UsesMaxValues) Data.GetAccount().UpdateGoods(EGoodsType.Banana, 12);
        });
    }

    static void SellOut() => NetManager.Instance.RequestShopDisablePackage().Then(Screens, static _ =>
    {
        // Enters each package under its own key, which marks it as disabled. CleanUp empties the
        // same collection.
        foreach (var package in Data.GetGameEvent().GetShopPackage())
            Data.GetShopDisablePackage()[package.nTblKey] = package.nTblKey;
        CleanUp = Data.GetShopDisablePackage().Clear;
    });

    static void Restock(UIShopItem page, int count) =>
        NetManager.Instance.RequestShopItemList(refresh: false).Then(page, _ =>
        {
            var offers = Data.GetShopItemList();
            offers.Clear();
            // Sorts before Take, so that with maximum values the longest names are among those
            // kept. Otherwise every offer has sort key 0, and the stable sort keeps the order of
            // the table.
            offers.AddRange(TableManager.GetShopItemList(CShopItemData.FirstDailyOfferKey, 99)
                .Select(static row => new CShopItemData(row))
                .OrderByDescending(static offer => UsesMaxValues ? offer.strName.Length : 0)
                .Take(count));
            // Makes the fourth offer sold out; with fewer than four offers, as in the "empty"
            // variant, nothing happens.
            offers.ElementAtOrDefault(3)?.nRemainCount = 0;
        });

    static void ShowBonus()
    {
        AddBonusEvents(MostCoins);
        UIShopGoods.Open(EGoodsType.Coin);
    }

    static void AddBonusEvents(params int[] offers)
    {
        // Replaces the whole event list with one event per offer key, so CleanUp has to request
        // the real list again.
        Data.InitGameEvent([.. offers.Select(static offer => new EventVO
        {
            event_type = EventVO.EVENT_TYPE_SHOP_PRODUCT_ADDCOUNT,
            date_always = true,
            event_value_int = offer,
            event_value_long = 36_000,
        })]);
        CleanUp = static () => Player.Ask(new ReqEventList());
    }
}
