using Game;
using QZO.TBL;

namespace Tests.Month;

// What is lacking is made, and what is lacking for that.
public partial class MonthOfPlay
{
    const int RedMask = 9100001, BlueMask = 9200001, GoldenMask = 9300001, Seed = 7000005, ExpBooster = 6100001;
    const int BattleBooster = 6100005;

    /// <summary>By item, the most urgent first.</summary>
    Dictionary<int, int> Lacking()
    {
        Dictionary<int, int> lacking = [];
        Want(RedMask, temper.Fortresses + 1);
        Want(BlueMask, temper.Fortresses + 1);
        Want(CBaseItem.Blanket, Data.GetInvenItemList(EItemCategory.Egg).Sum(static egg => egg.nGrade * egg.nVolume));
        Want(BattleBooster, 1);
        foreach (var (item, count) in NextSteps().SelectMany(static step => step.Cost.listMaterial)) Want(item, count);
        Want(CRorazData.CardTweezers, 1 + CardsOutside.Count());
        Want(Seed, Math.Min(1, temper.Areas));
        Want(HandOver.Potion, SystemValues.CroudPotions);
        return lacking;

        void Want(int item, int count)
        {
            if (count <= Held(item) || !lacking.TryAdd(item, count - Held(item))) return;
            foreach (var material in table_recipe.Data.GetItem(item)?.Materials() ?? []) Want(material.Key, material.Count);
        }
    }

    void Workshop()
    {
        foreach (var job in Data.GetCraftList().FindAll(static slot => slot.nItemID != 0 && slot.GetRemainTime() < 0))
            Do(Net.RequestCraftComplete(job.nIndex));

        if (Crafting.NextSlot(Data.GetCraftList().Count) is { } bench && (EGoodsType)bench._cost_type switch
        {
            EGoodsType.Craft => Held(MoreRoom.Ticket) >= bench._extend_cost,
            var goods => Held(goods) >= 2 * bench._extend_cost,
        })
        {
            Do(Net.RequestCraftExtendSlot());
        }

        foreach (var slot in Data.GetCraftList().FindAll(static slot => slot.nItemID == 0))
        {
            var wishes = Lacking().Where(static lack => lack.Value > Data.GetCraftList().Count(job => job.nItemID == lack.Key))
                .Select(static lack => lack.Key);
            if (Data.FindDailyMission(CraftMission) is { bSuccess: false })
                wishes = wishes.Append(Held(GoldenMask) == 0 ? GoldenMask : 0).Append(CBaseItem.Blanket);
            if (wishes.Select(table_recipe.Data.GetItem).FirstOrDefault(CanMake) is not { } recipe) continue;
            Do(Net.RequestCraftStart(slot.nIndex, recipe._key, 1));
            diary.Made.Add(recipe._key);
        }
    }

    static bool CanMake(table_recipe.Data.Values? recipe) =>
        recipe is not null
            && Held(EGoodsType.Coin) >= recipe._cost_value
            && recipe.Materials().All(static one => Held(one.Key) >= one.Count);
}
