using Engine;

namespace Game;

/// <summary>The potions and scrolls of a run through the castle. They are used automatically.</summary>
public sealed class BattleItems : Component
{
    public readonly List<ActiveSkillItem> spellSkillList = [];

    public void InitItems(BattleSetup setup)
    {
        foreach (var (key, count) in setup.Items)
        {
            if (ActiveSkillItem.Create(new Node("item", Node), key, count) is not { } item) continue;
            if (item is skill_active_item active) active.fHealEnforcePercent = setup.PotionHPRate;
            spellSkillList.Add(item);
        }
    }

    /// <summary>Refills the items from the bag. One that is used up stays so for the rest of the run.</summary>
    /// <param name="countToTake">Returns how many of an item the player takes along, by the item's key.</param>
    public void RecoverItems(Func<int, int> countToTake)
    {
        foreach (var item in spellSkillList.Where(static item => item.ItemCnt > 0))
        {
            item.ItemCnt = countToTake(item.ItemTypeKey);
            item.StartItemCnt = item.ItemCnt;
        }
    }

    /// <summary>Returns how many of each item were used since the last report, even if that one got lost.</summary>
    public List<AccountInventoryVO> Report()
    {
        var used = spellSkillList.ConvertAll(static item =>
            new AccountInventoryVO { item_key = item.ItemTypeKey, count = item.StartItemCnt - item.ItemCnt });
        foreach (var item in spellSkillList) item.StartItemCnt = item.ItemCnt;
        return used;
    }
}
