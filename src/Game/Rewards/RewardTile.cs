/*
 * Shows a reward on one of two tiles that share a title: one for a Roraz, the other for everything
 * else. Activate turns one on and the other off, so a reused tile keeps nothing of its last reward
 * in view.
 */
using Engine;

namespace Game;

/// <summary>The tile of a reward, with its name below it.</summary>
public class RewardTile : Component
{
    [Linked] ItemTile thing = null!;
    [Linked] RorazSlot creature = null!;
    [Linked] Label title = null!;

    public Node ActiveNode => creature.Node.Active ? creature.Node : thing.Node;

    public void Show(CItemIcon icon, Action onTap)
    {
        var data = DataManager.Instance;
        // A Roraz whose key has no base data falls through to the item tile.
        if (icon.eIconType == EItemIconType.Roraz && data.GetBaseRoraz(icon.nItemKey) is { } roraz)
        {
            Activate(creature, roraz.m_strName);
            creature.SetData(roraz, onTap);
            return;
        }
        // Without base data, a blank item carries the icon's own picture.
        var item = data.GetBaseItem(icon.nItemKey) ?? new() { strIcon = icon.strIconName };
        // For goods the icon name must be a member of EGoodsType, or Enum.Parse throws.
        string name = icon.eIconType == EItemIconType.Goods
            ? CommonUtil.GetGoodsString(Enum.Parse<EGoodsType>(icon.strIconName))
            : item.strName;
        Activate(thing, name);
        thing.SetData(item, icon.nValue, onTap);
    }

    public void ShowUnknown(Action onTap)
    {
        Activate(thing, "");
        thing.SetData(new() { strIcon = "icon-question" }, onTap);
    }

    void Activate(Tile active, string name)
    {
        thing.Node.SetActive(active == thing);
        creature.Node.SetActive(active == creature);
        title.Text = name;
    }
}
