using Game;

namespace Tests.Month;

// Boxes are opened, treasures sold and eggs hatched at once; whoever has no place and no future is sent off, and what piles up is sold.
public partial class MonthOfPlay
{
    /// <summary>
    /// So much of each material is kept, and what somebody's next grade asks for: of blocks enough to take a newcomer
    /// to grade 4.
    /// </summary>
    const int Stock = 35;

    static List<CBaseItem> Things => Data.GetInvenItemList(EItemCategory.Item);

    static bool HasRoomFor(int creatures) =>
        Data.GetInvenCount(EItemCategory.Roraz) + creatures + 10 < Data.GetMaxInvenSlot(EItemCategory.Roraz);

    void Eggs()
    {
        while (Things.Find(static thing => thing.IsUseableItem() && thing.nType is not (CBaseItem.Cube or CBaseItem.Mango)) is { } box)
            Do(Net.RequestItemUse(box.nKey, box.nSID));
        while (Things.Find(static thing => thing.eSubType == EItemSubType.OnlySell) is { } treasure)
            Do(Net.RequestItemSellList([new() { inven_item_key = treasure.nKey, count = treasure.nVolume }]));
        while (HasRoomFor(1) && Data.GetInvenItemList(EItemCategory.Egg).Where(static egg => egg.nGrade <= Held(CBaseItem.Blanket))
            .MaxBy(static egg => egg.nGrade) is { } egg)
        {
            Do(Net.RequestHatchEgg(egg.nSID, egg.nKey));
        }
    }

    /// <summary>One of each kind as the sitting begins.</summary>
    void Boosters()
    {
        foreach (var booster in Things.FindAll(static thing => thing.eBoostType != EBoostType.MAX))
            Do(Net.RequestUseBuffItem(booster.nKey, 1));
    }

    void Sales()
    {
        var raised = Team.Concat(Hopefuls).Concat(ForTheBook).Select(BlockOf).ToList();
        var needed = ByMight.Select(GrowthCost.OfGrade).OfType<GrowthCost>().SelectMany(static cost => cost.listMaterial)
            .GroupBy(static one => one.nItemKey).ToDictionary(static item => item.Key, static item => item.Max(static one => one.nVolume));
        int Surplus(CBaseItem thing) => thing.nVolume - Math.Max(Stock, needed.GetValueOrDefault(thing.nKey));
        List<ReqSalesItem> surplus = [.. Things
            .Where(thing => thing.eSubType == EItemSubType.Material && Surplus(thing) > 0 && !raised.Contains(thing.nKey))
            .Select(thing => new ReqSalesItem { inven_item_key = thing.nKey, count = Surplus(thing) })];
        if (surplus.Count > 0) Do(Net.RequestItemSellList(surplus));
    }

    void Farewells()
    {
        var kept = ByMight.Take(TeamSize + Reserves).Concat(CroudRun.Deck!.Members).Concat(Hopefuls).Concat(ForTheBook)
            .Concat(ByMight.GroupBy(static one => one.m_eClass).Select(static kind => kind.MaxBy(Promise)!));
        long[] leaving = [.. ByMight.Except(kept).Where(static one => one is { m_bInsertDeck: false, m_nBrakkaDeckIndex: < 0 }
            && one.m_nSID != Account.nAgentRorazSID)
            .Select(static one => one.m_nSID)];
        if (leaving.Length > 0) Do(Net.RequestInvenRorazReturn(leaving));
    }
}
