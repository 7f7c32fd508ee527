using Game;

namespace Tests.Month;

// The player opens boxes, sells treasures and hatches eggs immediately, releases monsters that are neither used nor
// promising, and sells surplus materials.
public partial class MonthOfPlay
{
    /// <summary>
    /// How many of each material are kept at least: enough blocks to raise a new monster to grade 4. More are kept if
    /// a monster's next grade needs them.
    /// </summary>
    const int KeptPerMaterial = 35;

    static List<CBaseItem> Items => Data.GetInvenItemList(EItemCategory.Item);

    static bool HasRoomFor(int creatures) =>
        Data.GetInvenCount(EItemCategory.Roraz) + creatures + 10 < Data.GetMaxInvenSlot(EItemCategory.Roraz);

    void Eggs()
    {
        while (Items.Find(static thing => thing.IsUseableItem() && thing.nType is not (CBaseItem.Cube or CBaseItem.Mango)) is { } box)
            Do(Net.RequestItemUse(box.nKey, box.nSID));
        while (Items.Find(static thing => thing.eSubType == EItemSubType.OnlySell) is { } treasure)
            Do(Net.RequestItemSellList([new() { inven_item_key = treasure.nKey, count = treasure.nVolume }]));
        while (HasRoomFor(1) && Data.GetInvenItemList(EItemCategory.Egg).Where(static egg => egg.nGrade <= Owned(CBaseItem.Blanket))
            .MaxBy(static egg => egg.nGrade) is { } egg)
        {
            Do(Net.RequestHatchEgg(egg.nSID, egg.nKey));
        }
    }

    /// <summary>Uses one booster of each kind at the start of the day.</summary>
    void Boosters()
    {
        foreach (var booster in Items.FindAll(static thing => thing.eBoostType != EBoostType.MAX))
            Do(Net.RequestUseBuffItem(booster.nKey, 1));
    }

    void Sales()
    {
        var raised = Team.Concat(Successors).Concat(BookCandidates).Select(BlockOf).ToList();
        var needed = ByStrength.Select(GrowthCost.OfGrade).OfType<GrowthCost>().SelectMany(static cost => cost.listMaterial)
            .GroupBy(static one => one.nItemKey).ToDictionary(static item => item.Key, static item => item.Max(static one => one.nVolume));
        int Surplus(CBaseItem thing) =>
            thing.nVolume - Math.Max(KeptPerMaterial, needed.GetValueOrDefault(thing.nKey));
        List<ReqSalesItem> surplus = [.. Items
            .Where(thing => thing.eSubType == EItemSubType.Material && Surplus(thing) > 0 && !raised.Contains(thing.nKey))
            .Select(thing => new ReqSalesItem { inven_item_key = thing.nKey, count = Surplus(thing) })];
        if (surplus.Count > 0) Do(Net.RequestItemSellList(surplus));
    }

    void Farewells()
    {
        var kept = ByStrength.Take(TeamSize + ReserveCount).Concat(CroudRun.Deck!.Members).Concat(Successors).Concat(BookCandidates)
            .Concat(ByStrength.GroupBy(static one => one.m_eClass).Select(static kind => kind.MaxBy(Potential)!));
        long[] leaving = [.. ByStrength.Except(kept).Where(static one => one is { m_bInsertDeck: false, m_nBrakkaDeckIndex: < 0 }
            && one.m_nSID != Account.nAgentRorazSID)
            .Select(static one => one.m_nSID)];
        if (leaving.Length > 0) Do(Net.RequestInvenRorazReturn(leaving));
    }
}
