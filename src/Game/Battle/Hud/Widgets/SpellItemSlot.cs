using Engine;

namespace Game;

/// <summary>The slot of a potion or scroll: the number left, if more than one, and the time to its next use.</summary>
public sealed class SpellItemSlot : Component
{
    [Linked] Sprite icon = null!, potionTimer = null!;
    [Linked] Label count = null!;

    ActiveSkillItem item = null!;
    int nCount = -1;

    public void Show(ActiveSkillItem spell)
    {
        item = spell;
        icon.Image = TableManager.GetItem(spell.ItemTypeKey)!._icon;
    }

    protected override void OnLateUpdate()
    {
        potionTimer.Amount = item.Fill;
        icon.Grey = item.ItemCnt == 0;
        if (nCount == item.ItemCnt) return;
        nCount = item.ItemCnt;
        count.Text = nCount > 1 ? NumberFormat.Times(nCount) : "";
    }
}
