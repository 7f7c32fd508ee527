using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Shows what may be found in a stage, until the next touch.</summary>
public class UIAdventureTooltip : UIBase
{
    const int Plain = 1, Doubled = 2;
    const float Margin = 44, Heading = 96, LeastWidth = 360, HalfRow = 110, Highest = 740;

    [Linked] Widget m_Widget = null!;
    [Linked] Grid m_Grid = null!;

    /// <summary>Only an open stage tells what it holds.</summary>
    public static void Look(CStageData stage, float row)
    {
        if (stage.IsEnable) UIManager.Instance.GetUI<UIAdventureTooltip>()!.Open(stage, row);
    }

    /// <param name="row">The height of the stage's row: it stands above that, or below where there is no room.</param>
    public void Open(CStageData stage, float row)
    {
        List<CItemIcon> icons = [.. Preview(stage)];
        if (icons.Count == 0) return;
        Show(true);
        m_Grid.Fill(icons, static (PrizeTile tile, CItemIcon icon) => tile.Show(icon));
        int columns = Math.Min(icons.Count, m_Grid.Columns);
        int rows = (icons.Count + columns - 1) / columns;
        m_Widget.Resize(new(Math.Max(LeastWidth, columns * m_Grid.CellWidth + Margin), rows * m_Grid.CellHeight + Heading));
        float way = HalfRow + m_Widget.Height / 2;
        m_Widget.Node.LocalPosition = new(0, row + HalfRow + m_Widget.Height <= Highest ? row + way : row - way, 0);
    }

    static IEnumerable<CItemIcon> Preview(CStageData stage)
    {
        if (table_preview_reward.Data.GetItem(stage.nKey) is not { } row) yield break;
        if (row._preview_icon_exp is Plain or Doubled)
            yield return Of(row._preview_icon_exp == Plain ? "Exp" : "IconEventExp");
        if (row._preview_icon_coin is Plain or Doubled)
            yield return Of(row._preview_icon_coin == Plain ? nameof(EGoodsType.Coin) : "IconEventGold");
        foreach (var slot in TableFormat.Fields(row.GetType()).Where(static field => field.Name.StartsWith("_slot_")))
            if (TableManager.GetItem((int)slot.GetValue(row)!) is { } item)
                yield return new(EItemIconType.Item, item._icon, 1, item._key);

        static CItemIcon Of(string icon) => new(EItemIconType.Goods, icon, 1, 0);
    }

    protected override void OnUpdate() { if (Pointer.Pressed || Pointer.WheelTurn != 0) Show(false); }
}
