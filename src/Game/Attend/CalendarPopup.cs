using Engine;
using QZO.TBL;

namespace Game;

/// <summary>A calendar with a reward for each day. Rewards that were received are stamped.</summary>
public abstract class CalendarPopup : UIBase
{
    const int Week = 7, RowHeight = 208;

    [Linked] UIScrollViewReuse m_Grid = null!;

    /// <summary>Opens a calendar and stamps today's reward. Does nothing if the calendar is unknown.</summary>
    public void Open(int tableKey, int recvIndex)
    {
        if (table_attend.Data.GetItem(tableKey) is not { } calendar) return;
        Fill(calendar, recvIndex);
        m_Grid.CellOf(recvIndex - 1)?.Get<AttendSlot>()!.ActiveStamp();
    }

    protected void Fill(table_attend.Data.Values calendar, int today)
    {
        var rewards = calendar.Rewards();
        Show(true);
        m_Grid.Columns = rewards.Length > Week ? 5 : 4;
        bool isWeek = rewards.Length == Week; // the last day's tile is wider and fills the row
        m_Grid.Centered = !isWeek;
        int rows = (rewards.Length + m_Grid.Columns - 1) / m_Grid.Columns;
        m_Grid.Resize(new(m_Grid.Width, rows * RowHeight + m_Grid.Pad.X + m_Grid.Pad.Y));
        m_Grid.Fill(rewards.Index(), (AttendSlot slot, (int Index, int RewardKey) entry) =>
        {
            int day = entry.Index + 1;
            var prize = TableManager.GetReward(entry.RewardKey)?.Prizes().FirstOrDefault() ?? default;
            slot.Show(CItemIcon.Of(prize), day, today, isWide: isWeek && day == Week);
        });
    }
}
