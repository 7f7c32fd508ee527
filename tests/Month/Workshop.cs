using Game;
using QZO.TBL;

namespace Tests.Month;

// What is lacking is made, and what is lacking for that. What nothing lacks goes into treats.
public partial class MonthOfPlay
{
    const int RedMask = 9100001, BlueMask = 9200001, GoldenMask = 9300001, Seed = 7000005, ExpBooster = 6100001;
    const int BattleBooster = 6100005;

    /// <summary>In stages: for so many a booster is worth its price.</summary>
    const int LongEvening = 15;

    static readonly int[] eveningBoosters = [ExpBooster, 6100002, 6100003, 6100004];

    /// <summary>By item, the most urgent first.</summary>
    Dictionary<int, int> Lacking()
    {
        Dictionary<int, int> lacking = [];
        Want(lacking, RedMask, temper.Fortresses + 1);
        Want(lacking, BlueMask, temper.Fortresses + 1);
        Want(lacking, CBaseItem.Blanket, Data.GetInvenItemList(EItemCategory.Egg).Sum(static egg => egg.nGrade * egg.nVolume));
        Want(lacking, BattleBooster, 1);
        foreach (var (item, count) in NextSteps().SelectMany(static step => step.Cost.listMaterial)) Want(lacking, item, count);
        Want(lacking, CRorazData.CardTweezers, 1 + CardsOutside.Count());
        Want(lacking, Seed, Math.Min(1, temper.Areas));
        Want(lacking, BattleSetupBuilder.Potion, SystemValues.CroudPotions);
        return lacking;
    }

    static void Want(Dictionary<int, int> lacking, int item, int count)
    {
        if (count <= Held(item) || !lacking.TryAdd(item, count - Held(item))) return;
        foreach (var material in table_recipe.Data.GetItem(item)?.Materials() ?? []) Want(lacking, material.Key, material.Count);
    }

    /// <summary>
    /// Scrolls for the castle, boosters for a long evening, a seed for a second tree, and what the next of the others
    /// need to grow and to awaken.
    /// </summary>
    Dictionary<int, int> Treats()
    {
        Dictionary<int, int> treats = [];
        if (Held(EGoodsType.Coin) >= SpareCoins)
            foreach (var (item, count) in LaterSteps().SelectMany(static step => step.Cost.listMaterial))
                Want(treats, item, count);
        foreach (int scroll in BattleSetupBuilder.Scrolls) Want(treats, scroll, 1);
        if (temper.Stages >= LongEvening)
            foreach (int booster in eveningBoosters) Want(treats, booster, 1);
        Want(treats, Seed, Math.Min(2, temper.Areas));
        Want(treats, CRorazData.AwakeningFruit, ForTheBook.Sum(static one => one.m_nGrade - one.m_nAwakeningCount));
        return treats;
    }

    void Workshop()
    {
        foreach (var job in Data.GetCraftList().FindAll(static slot => slot.nItemID != 0 && slot.GetRemainTime() < 0))
            Do(Net.RequestCraftComplete(job.nIndex));

        if (Crafting.NextSlot(Data.GetCraftList().Count) is { } bench && (EGoodsType)bench._cost_type switch
        {
            EGoodsType.Craft => Held(BagExpansion.Ticket) >= bench._extend_cost,
            var goods => Held(goods) >= 2 * bench._extend_cost,
        })
        {
            Do(Net.RequestCraftExtendSlot());
        }

        foreach (var slot in Data.GetCraftList().FindAll(static slot => slot.nItemID == 0))
        {
            var lacking = Lacking();
            var wishes = Missing(lacking);
            if (Data.FindDailyMission(CraftMission) is { bSuccess: false })
                wishes = wishes.Append(Held(GoldenMask) == 0 ? GoldenMask : 0).Append(CBaseItem.Blanket);
            var recipe = wishes.Select(table_recipe.Data.GetItem).FirstOrDefault(CanMake)
                ?? Missing(Treats()).Select(table_recipe.Data.GetItem)
                    .FirstOrDefault(treat => CanMake(treat) && !treat!.Materials().Any(one => lacking.ContainsKey(one.Key)));
            if (recipe is null) continue;
            Do(Net.RequestCraftStart(slot.nIndex, recipe._key, 1));
            diary.Made.Add(recipe._key);
        }
    }

    /// <summary>Those that are not being made already.</summary>
    static IEnumerable<int> Missing(Dictionary<int, int> lacking) => lacking
        .Where(static lack => lack.Value > Data.GetCraftList().Count(job => job.nItemID == lack.Key))
        .Select(static lack => lack.Key);

    static bool CanMake(table_recipe.Data.Values? recipe) =>
        recipe is not null
            && Held(EGoodsType.Coin) >= recipe._cost_value
            && recipe.Materials().All(static one => Held(one.Key) >= one.Count);
}
