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

    public void Show(CItemIcon reward, bool received = false)
    {
        bool isMonster = reward.eIconType == EItemIconType.Roraz;
        Show(isMonster ? CommonUtil.FigureFolder + reward.strIconName : reward.strIconName, reward.nValue, received);
        if (reward.eIconType != EItemIconType.Item) return;
        if (DataManager.Instance.GetBaseItem(reward.nItemKey)?.BlockMonsterIcon is { } monsterIcon)
            face.Image = CommonUtil.GetPortrait(monsterIcon);
    }

    /// <summary>Shows an entry of a reward that is drawn independently, with its chance if below 100%.</summary>
    public void Show(RewardEntry entry)
    {
        const int Certain = 10_000; // chances are in 1/10000
        Show(CItemIcon.Of(entry));
        if (entry.Chance < Certain) chance.Text = $"{100f * entry.Chance / Certain:0.#}%";
    }

    public void ShowUnknown() => Show("icon-question");
    public void ShowMissed() => Show("icon-miss");
}
