using Engine;
using QZO.TBL;

namespace Game;

/// <summary>A potion or scroll in the Croud Castle. It has no unit, costs no SP and has a number of uses.</summary>
public abstract class ActiveSkillItem : ActiveSkill
{
    public enum eSkillItemType { potion = 'P', active_scroll = 'Q', passive_scroll = 'R' }

    public int ItemTypeKey => itemTable._key;
    public bool IsPotion => (eSkillItemType)itemTable._item_type == eSkillItemType.potion;
    /// <summary>The number of uses left.</summary>
    public int ItemCnt { get; set => field = Math.Max(0, value); }
    /// <summary>The number of uses left after the last report to the server or refill from the bag.</summary>
    public int StartItemCnt;
    /// <summary>The fraction of the slot that the cooldown covers; 1 if the item is used up.</summary>
    public float Fill => !IsRunning ? 1 : fMaxCoolTime > 0 ? Math.Clamp(fCurrCoolTime / fMaxCoolTime, 0, 1) : 0;

    protected table_item.Data.Values itemTable = null!;
    protected static List<Roraz> Team(ePlayerType side) => Battle.GetSummoner(side).Igrases;

    /// <summary>Creates an item with a number of uses, and activates it. Null if its table rows are missing.</summary>
    public static ActiveSkillItem? Create(Node node, int itemKey, int count)
    {
        if (TableManager.GetItem(itemKey) is not { } row
            || table_roraz_skill.Data.GetItem(row._type_key) is not { } skill)
        {
            Logger.WarnOnce($"item {itemKey} has no skill");
            return null;
        }
        bool active = (eSkillItemType)row._item_type is eSkillItemType.potion or eSkillItemType.active_scroll;
        ActiveSkillItem item = active ? node.Add<skill_active_item>() : node.Add<skill_passive_item>();
        item.itemTable = row;
        item.ItemCnt = count;
        item.StartItemCnt = count;
        item.SetOwner(null, skill);
        item.OnEnter();
        return item;
    }

    /// <summary>Takes a use for a buff that one of the scroll's passives has given to a unit.</summary>
    internal void UseOn(Roraz unit)
    {
        ItemCnt--;
        RaiseHit(unit);
    }

    public void ResetCoolTime() => StartCooldown();

    protected sealed override (float SP, float CoolTime) CostAndCooldown => (0, skillTableInfo._cooltime * 0.01f);
    protected sealed override (float Damage, float Time) Strength() =>
        (skillTableInfo._skill_value * 0.0001f, skillTableInfo._buff_value_1);

    protected override void OnUpdate()
    {
        if (ItemCnt == 0) OnExit();
        if (IsRunning) base.OnUpdate();
    }

    protected override void End() => StartCooldown();
}
