using Engine;

namespace Game;

/// <summary>The potions and scrolls of a run through the castle. They use themselves.</summary>
public sealed class BattleItems : Component
{
    public readonly List<ActiveSkillItem> spellSkillList = [];

    public void InitItems(BattleOrder order)
    {
        foreach (var (key, count) in order.Items)
        {
            if (ActiveSkillItem.Create(new Node("item", Node), key, count) is not { } item) continue;
            if (item is skill_active_item active) active.fHealEnforcePercent = order.PotionHPRate;
            spellSkillList.Add(item);
        }
    }

    /// <summary>Fills up from the bag what still has uses. What is used up stays so for the run.</summary>
    public void RecoverItems(Func<int, int> stock)
    {
        foreach (var item in spellSkillList.Where(static item => item.ItemCnt > 0))
        {
            item.ItemCnt = stock(item.ItemTypeKey);
            item.StartItemCnt = item.ItemCnt;
        }
    }

    /// <summary>How many of each were used since the last report. The next one counts from here, whatever becomes of this one.</summary>
    public List<AccountInventoryVO> Report()
    {
        var used = spellSkillList.ConvertAll(static item =>
            new AccountInventoryVO { item_key = item.ItemTypeKey, count = item.StartItemCnt - item.ItemCnt });
        foreach (var item in spellSkillList) item.StartItemCnt = item.ItemCnt;
        return used;
    }
}
