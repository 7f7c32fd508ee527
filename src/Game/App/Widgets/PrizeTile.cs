using Engine;
using QZO.TBL;

namespace Game;

/// <summary>The tile of a reward. The amount is shown if greater than 1.</summary>
public class PrizeTile : Component
{
    [Linked] Sprite icon = null!;
    [Linked] Picture face = null!;
    [Linked] Label amount = null!, chance = null!;
    [Linked] Widget content = null!;
    [Linked] Node tick = null!;

    public void Show(string image, long count = 1, bool received = false)
    {
        icon.Image = image;
        face.Image = "";
        amount.Text = count > 1 ? $"{count:N0}" : "";
        chance.Text = "";
        content.Alpha = received ? 0.45f : 1;
        tick.SetActive(received);
    }

    public void Show(EGoodsType goods, long count, bool received = false) => Show(goods.ToString(), count, received);

    public void Show(CItemIcon prize, bool received = false)
    {
        Show(prize.eIconType == EItemIconType.Roraz ? CommonUtil.FigureFolder + prize.strIconName : prize.strIconName,
            prize.nValue, received);
        if (prize.eIconType == EItemIconType.Item && DataManager.Instance.GetBaseItem(prize.nItemKey)?.BlockMonsterIcon is { } creature)
            face.Image = CommonUtil.GetPortrait(creature);
    }

    /// <summary>Shows an entry of a reward that is drawn independently, with its chance if below 100%.</summary>
    public void Show(Prize prize)
    {
        const int Certain = 10_000;
        Show(CItemIcon.Of(prize));
        if (prize.Chance < Certain) chance.Text = $"{100f * prize.Chance / Certain:0.#}%";
    }

    public void ShowUnknown() => Show("icon-question");
    public void ShowMissed() => Show("icon-miss");
}
