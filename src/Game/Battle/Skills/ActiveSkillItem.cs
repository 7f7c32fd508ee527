using Engine;
using QZO.TBL;

namespace Game;

/// <summary>
/// A potion or a scroll in the croud castle. It belongs to no unit, costs no SP, and works until its uses are gone.
/// </summary>
public abstract class ActiveSkillItem : ActiveSkill
{
    public enum eSkillItemType { potion = 'P', active_scroll = 'Q', passive_scroll = 'R' }

    public int ItemTypeKey => itemTable._key;
    public bool IsPotion => (eSkillItemType)itemTable._item_type == eSkillItemType.potion;
    /// <summary>The uses left.</summary>
    public int ItemCnt { get; set => field = Math.Max(0, value); }
    /// <summary>The uses there were when the server last heard of them.</summary>
    public int StartItemCnt;
    /// <summary>How much of its slot the timer covers; all once it is used up.</summary>
    public float Fill => !IsRunning ? 1 : fMaxCoolTime > 0 ? Math.Clamp(fCurrCoolTime / fMaxCoolTime, 0, 1) : 0;

    protected table_item.Data.Values itemTable = null!;
    protected static List<Roraz> Team(ePlayerType side) => Battle.GetSummoner(side).Igrases;

    /// <summary>Puts so many of an item to work; none when its rows are missing.</summary>
    public static ActiveSkillItem? Create(Node node, int itemKey, int count)
    {
        if (TableManager.GetItem(itemKey) is not { } row || table_roraz_skill.Data.GetItem(row._type_key) is not { } skill)
        {
            Journal.Once($"item {itemKey} has no skill");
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

    /// <summary>One use goes to a unit through a passive that it has lent.</summary>
    internal void Serve(Roraz unit)
    {
        ItemCnt--;
        TellHit(unit);
    }

    /// <summary>It has been used: the cool time begins again.</summary>
    public void ResetCoolTime() => Spend();

    protected sealed override (float SP, float CoolTime) Price => (0, skillTableInfo._cooltime * 0.01f);
    protected sealed override (float Damage, float Time) Strength() =>
        (skillTableInfo._skill_value * 0.0001f, skillTableInfo._buff_value_1);

    protected override void OnUpdate()
    {
        if (ItemCnt == 0) OnExit();
        if (IsRunning) base.OnUpdate();
    }

    protected override void End() => Spend();
}
