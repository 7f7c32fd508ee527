using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Shows what may be found in a stage, until the next touch.</summary>
public class UIAdventureTooltip : UIBase
{
    const int Doubled = 2;
    const float Margin = 44, Heading = 96, LeastWidth = 360, HalfRow = 110, Highest = 740;

    [Linked] Widget m_Widget = null!;
    [Linked] Grid m_Grid = null!;

    /// <param name="fRow">The height of the stage's row: it stands above that, or below where there is no room.</param>
    public void Open(CStageData stage, float fRow)
    {
        List<string> icons = [.. Preview(stage)];
        if (icons.Count == 0) return;
        Show(true);
        m_Grid.Fill(icons, static (PrizeTile tile, string strIcon) => tile.Show(strIcon));
        int nColumns = Math.Min(icons.Count, m_Grid.Columns), nRows = (icons.Count + nColumns - 1) / nColumns;
        m_Widget.Resize(new(Math.Max(LeastWidth, nColumns * m_Grid.CellWidth + Margin), nRows * m_Grid.CellHeight + Heading));
        float fWay = HalfRow + m_Widget.Height / 2;
        m_Widget.Node.LocalPosition = new(0, fRow + HalfRow + m_Widget.Height <= Highest ? fRow + fWay : fRow - fWay, 0);
    }

    static IEnumerable<string> Preview(CStageData stage)
    {
        if (table_preview_reward.Data.GetItem(stage.nKey) is not { } row) yield break;
        if (row._preview_icon_exp != 0) yield return row._preview_icon_exp == Doubled ? "IconEventExp" : "Exp";
        if (row._preview_icon_coin != 0) yield return row._preview_icon_coin == Doubled ? "IconEventGold" : nameof(EGoodsType.Coin);
        foreach (var slot in TableFormat.Fields(row.GetType()).Where(static field => field.Name.StartsWith("_slot_")))
            if (TableManager.GetItem((int)slot.GetValue(row)!) is { } item) yield return item._icon;
    }

    protected override void OnUpdate() { if (Pointer.Pressed || Pointer.WheelTurn != 0) Show(false); }
}
