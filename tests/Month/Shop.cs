using Game;

namespace Tests.Month;

// From the shelves what is lacking, cards and experience; eggs for Kolva and hearts. The castle's coins buy a golden
// egg a week, and are saved for King Mango.
public partial class MonthOfPlay
{
    const int CardBox = 8300005, CoinsKept = 120_000;

    int goldenEggs;

    void Shop()
    {
        foreach (var offer in Data.GetShopItemList().ToList())
            while (offer.nRemainCount > 0 && IsWanted(offer) && Buy(offer.nKey)) { }

        if (goldenEggs <= diary.Today / Review.Week && Buy(Wish.GoldenEgg)) goldenEggs++;
        Buy(Wish.KingMango);
        while (Buy(Wish.BasketOfKolva, keeping: CoinsKept)) { }
        while (HasRoomFor(5) && (Buy(Wish.FivePremiumEggs) || Buy(Wish.FiveNormalEggs))) { }
    }

    bool IsWanted(CShopItemData offer) => offer.nTblTypeKey switch
    {
        CardBox => true,
        ExpBooster => Held(ExpBooster) == 0 && Team.Exists(CanAwaken),
        BagExpansion.Ticket => Crafting.NextSlot(Data.GetCraftList().Count) is { _cost_type: (int)EGoodsType.Craft } bench
            && Held(BagExpansion.Ticket) < bench._extend_cost,
        CRorazData.AwakeningFruit => ForTheBook.Any(static one => one.m_nGrade == one.m_nMaxGrade && CanAwaken(one)),
        var item when offer.eCvtPriceType == EGoodsType.Coin => Lacking().ContainsKey(item)
            || Held(EGoodsType.Coin) >= SpareCoins + offer.nPriceValue && Treats().ContainsKey(item),
        _ => false,
    };

    /// <summary>False when it cannot be paid.</summary>
    bool Buy(int key, int keeping = 0)
    {
        var offer = new CShopItemData(key);
        if (Held(offer.eCvtPriceType) < offer.nPriceValue + keeping) return false;
        Do(Net.RequestShopBuy(key, 1));
        return true;
    }
}
