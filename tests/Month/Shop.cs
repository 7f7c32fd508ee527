using Game;

namespace Tests.Month;

// The player buys missing materials, cards and experience boosters, and eggs for Kolva and hearts. Castle coins buy
// one golden egg a week, and are otherwise saved for King Mango.
public partial class MonthOfPlay
{
    const int CardBox = 8300005, MinCoinsAfterKolva = 120_000;

    int goldenEggs;

    void Shop()
    {
        foreach (var offer in Data.GetShopItemList().ToList())
            while (offer.nRemainCount > 0 && IsWanted(offer) && Buy(offer.nKey)) { }

        if (goldenEggs <= log.Today / EconomyReview.Week && Buy(SavingsGoal.GoldenEgg)) goldenEggs++;
        Buy(SavingsGoal.KingMango);
        while (Buy(SavingsGoal.BasketOfKolva, reserve: MinCoinsAfterKolva)) { }
        while (HasRoomFor(5) && (Buy(SavingsGoal.FivePremiumEggs) || Buy(SavingsGoal.FiveNormalEggs))) { }
    }

    bool IsWanted(CShopItemData offer) => offer.nTblTypeKey switch
    {
        CardBox => true,
        ExpBooster => Owned(ExpBooster) == 0 && Team.Exists(CanAwaken),
        BagExpansion.Ticket => Crafting.NextSlot(Data.GetCraftList().Count) is { _cost_type: (int)EGoodsType.Craft } bench
            && Owned(BagExpansion.Ticket) < bench._extend_cost,
        CRorazData.AwakeningFruit => BookCandidates.Any(static one => one.m_nGrade == one.m_nMaxGrade && CanAwaken(one)),
        var item when offer.eCvtPriceType == EGoodsType.Coin => MissingItems().ContainsKey(item)
            || Owned(EGoodsType.Coin) >= CoinReserve + offer.nPriceValue && OptionalItems().ContainsKey(item),
        _ => false,
    };

    /// <summary>Buys an offer. Returns false if the player cannot pay it and keep the given amount.</summary>
    bool Buy(int key, int reserve = 0)
    {
        var offer = new CShopItemData(key);
        if (Owned(offer.eCvtPriceType) < offer.nPriceValue + reserve) return false;
        Do(Net.RequestShopBuy(key, 1));
        return true;
    }
}
