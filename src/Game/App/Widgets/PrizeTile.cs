using Engine;

namespace Game;

/// <summary>Something to be won, with its amount from 2 on.</summary>
public class PrizeTile : Component
{
    [Linked] Sprite icon = null!;
    [Linked] Picture face = null!;
    [Linked] Label amount = null!;
    [Linked] Widget content = null!;
    [Linked] Node tick = null!;

    public void Show(string image, long count = 1, bool received = false)
    {
        icon.Image = image;
        face.Image = "";
        amount.Text = count > 1 ? $"{count:N0}" : "";
        content.Alpha = received ? 0.45f : 1;
        tick.SetActive(received);
    }

    public void Show(EGoodsType goods, long count, bool received = false) => Show(goods.ToString(), count, received);

    public void Show(CItemIcon prize, bool received = false)
    {
        Show(prize.eIconType == EItemIconType.Roraz ? CommonUtil.FigureFolder + prize.strIconName : prize.strIconName,
            prize.nValue, received);
        if (prize.eIconType == EItemIconType.Item && DataManager.Instance.GetBaseItem(prize.nItemKey)?.LineIcon is { } creature)
            face.Image = CommonUtil.GetPortrait(creature);
    }

    public void ShowUnknown() => Show("icon-question");
    public void ShowMissed() => Show("icon-miss");
}
