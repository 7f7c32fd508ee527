using Game;
using QZO.TBL;

namespace Tests.Month;

// The player makes missing items, and first the missing ingredients for them. Materials that are not needed are used
// for optional items.
public partial class MonthOfPlay
{
    const int RedMask = 9100001, BlueMask = 9200001, GoldenMask = 9300001, Seed = 7000005, ExpBooster = 6100001;
    const int BattleBooster = 6100005;

    /// <summary>The number of stages per day from which on boosters are worth their price.</summary>
    const int BoosterMinStages = 15;

    static readonly int[] stageBoosters = [ExpBooster, 6100002, 6100003, 6100004];

    /// <summary>The missing items with their numbers, the most urgent first.</summary>
    Dictionary<int, int> MissingItems()
    {
        Dictionary<int, int> lacking = [];
        AddMissing(lacking, RedMask, profile.Fortresses + 1);
        AddMissing(lacking, BlueMask, profile.Fortresses + 1);
        AddMissing(lacking, CBaseItem.Blanket,
            Data.GetInvenItemList(EItemCategory.Egg).Sum(static egg => egg.nGrade * egg.nVolume));
        AddMissing(lacking, BattleBooster, 1);
        foreach (var (item, count) in NextSteps().SelectMany(static step => step.Cost.listMaterial))
            AddMissing(lacking, item, count);
        AddMissing(lacking, CRorazData.CardTweezers, 1 + CardsOutsideTeam.Count());
        AddMissing(lacking, Seed, Math.Min(1, profile.Areas));
        AddMissing(lacking, BattleSetupBuilder.Potion, SystemValues.CroudPotions);
        return lacking;
    }

    static void AddMissing(Dictionary<int, int> lacking, int item, int count)
    {
        if (count <= Owned(item) || !lacking.TryAdd(item, count - Owned(item))) return;
        foreach (var material in table_recipe.Data.GetItem(item)?.Materials() ?? [])
            AddMissing(lacking, material.Key, material.Count);
    }

    /// <summary>
    /// Returns optional items: scrolls for the castle, boosters for players with many stages, a seed for a second
    /// tree, and materials for the growth and awakening of other monsters.
    /// </summary>
    Dictionary<int, int> OptionalItems()
    {
        Dictionary<int, int> treats = [];
        if (Owned(EGoodsType.Coin) >= CoinReserve)
            foreach (var (item, count) in LaterSteps().SelectMany(static step => step.Cost.listMaterial))
                AddMissing(treats, item, count);
        foreach (int scroll in BattleSetupBuilder.Scrolls) AddMissing(treats, scroll, 1);
        if (profile.Stages >= BoosterMinStages)
            foreach (int booster in stageBoosters) AddMissing(treats, booster, 1);
        AddMissing(treats, Seed, Math.Min(2, profile.Areas));
        AddMissing(treats, CRorazData.AwakeningFruit,
            BookCandidates.Sum(static one => one.m_nGrade - one.m_nAwakeningCount));
        return treats;
    }

    void Workshop()
    {
        foreach (var job in Data.GetCraftList().FindAll(static slot => slot.nItemID != 0 && slot.GetRemainTime() < 0))
            Do(Net.RequestCraftComplete(job.nIndex));

        if (Crafting.NextSlot(Data.GetCraftList().Count) is { } bench && (EGoodsType)bench._cost_type switch
        {
            EGoodsType.Craft => Owned(BagExpansion.Ticket) >= bench._extend_cost,
            var goods => Owned(goods) >= 2 * bench._extend_cost,
        })
        {
            Do(Net.RequestCraftExtendSlot());
        }

        foreach (var slot in Data.GetCraftList().FindAll(static slot => slot.nItemID == 0))
        {
            var lacking = MissingItems();
            var wishes = NotInProduction(lacking);
            if (Data.FindDailyMission((int)MissionGoal.Crafted) is { bSuccess: false })
                wishes = wishes.Append(Owned(GoldenMask) == 0 ? GoldenMask : 0).Append(CBaseItem.Blanket);
            var recipe = wishes.Select(table_recipe.Data.GetItem).FirstOrDefault(CanMake)
                ?? NotInProduction(OptionalItems()).Select(table_recipe.Data.GetItem)
                    .FirstOrDefault(treat => CanMake(treat) && !treat!.Materials().Any(one => lacking.ContainsKey(one.Key)));
            if (recipe is null) continue;
            Do(Net.RequestCraftStart(slot.nIndex, recipe._key, 1));
            log.CraftedItems.Add(recipe._key);
        }
    }

    /// <summary>Returns the items that the workshop is not making yet.</summary>
    static IEnumerable<int> NotInProduction(Dictionary<int, int> lacking) => lacking
        .Where(static lack => lack.Value > Data.GetCraftList().Count(job => job.nItemID == lack.Key))
        .Select(static lack => lack.Key);

    static bool CanMake(table_recipe.Data.Values? recipe) =>
        recipe is not null
            && Owned(EGoodsType.Coin) >= recipe._cost_value
            && recipe.Materials().All(static one => Owned(one.Key) >= one.Count);
}
