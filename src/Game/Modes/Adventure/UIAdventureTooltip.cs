using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Shows the possible rewards of a stage, until the player taps or scrolls.</summary>
public class UIAdventureTooltip : UIBase
{
    /// <summary>The table's values for the icons of experience and coins. Others show no icon.</summary>
    const int NormalIcon = 1, DoubledIcon = 2;
    const float Margin = 44, HeadingHeight = 96, MinWidth = 360, Gap = 110, MaxTop = 740;

    [Linked] Widget m_Widget = null!;
    [Linked] Grid m_Grid = null!;

    /// <summary>Opens the tooltip, unless the stage is locked.</summary>
    public static void ShowFor(CStageData stage, float stageY)
    {
        if (stage.IsEnable) UIManager.Instance.GetUI<UIAdventureTooltip>()!.Open(stage, stageY);
    }

    /// <param name="stageY">The y position of its stone or card. If possible, the tooltip is above it.</param>
    public void Open(CStageData stage, float stageY)
    {
        List<CItemIcon> icons = [.. Preview(stage)];
        if (icons.Count == 0) return;
        Show(true);
        m_Grid.Fill(icons, static (PrizeTile tile, CItemIcon icon) => tile.Show(icon));
        int columns = Math.Min(icons.Count, m_Grid.Columns);
        int rows = (icons.Count + columns - 1) / columns;
        m_Widget.Resize(new(
            Math.Max(MinWidth, columns * m_Grid.CellWidth + Margin),
            rows * m_Grid.CellHeight + HeadingHeight));
        float distance = Gap + m_Widget.Height / 2;
        bool fitsAbove = stageY + Gap + m_Widget.Height <= MaxTop;
        m_Widget.Node.LocalPosition = new(0, fitsAbove ? stageY + distance : stageY - distance, 0);
    }

    static IEnumerable<CItemIcon> Preview(CStageData stage)
    {
        if (table_preview_reward.Data.GetItem(stage.nKey) is not { } row) yield break;
        if (row._preview_icon_exp is NormalIcon or DoubledIcon)
            yield return Of(row._preview_icon_exp == NormalIcon ? "Exp" : "IconEventExp");
        if (row._preview_icon_coin is NormalIcon or DoubledIcon)
            yield return Of(row._preview_icon_coin == NormalIcon ? nameof(EGoodsType.Coin) : "IconEventGold");
        foreach (var slot in TableFormat.Fields(row.GetType()).Where(static field => field.Name.StartsWith("_slot_")))
            if (TableManager.GetItem((int)slot.GetValue(row)!) is { } item)
                yield return new(EItemIconType.Item, item._icon, 1, item._key);

        static CItemIcon Of(string icon) => new(EItemIconType.Goods, icon, 1, 0);
    }

    protected override void OnUpdate() { if (Pointer.Pressed || Pointer.WheelDelta != 0) Show(false); }
}
