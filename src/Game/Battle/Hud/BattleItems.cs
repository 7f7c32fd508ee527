using Engine;

namespace Game;

/// <summary>The potions and scrolls of a run through the castle. They use themselves.</summary>
public sealed class BattleItems : Component
{
    public readonly List<ActiveSkillItem> spellSkillList = [];

    float potionHPRate;

    public void InitItems(BattleOrder order)
    {
        potionHPRate = order.PotionHPRate;
        foreach (var (key, count) in order.Items) Add(key, count);
    }

    void Add(int key, int count)
    {
        if (ActiveSkillItem.Create(new Node("item", Node), key, count) is not { } item) return;
        if (item is skill_active_item active) active.fHealEnforcePercent = potionHPRate;
        spellSkillList.Add(item);
    }

    /// <summary>Takes over what the bag holds now.</summary>
    /// <param name="bought">They go along from now on.</param>
    public void RecoverItems(Func<int, int> stock, IEnumerable<int> bought)
    {
        foreach (int key in bought) if (!spellSkillList.Exists(item => item.ItemTypeKey == key)) Add(key, 0);
        foreach (var item in spellSkillList) item.StartItemCnt = item.ItemCnt = stock(item.ItemTypeKey);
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
