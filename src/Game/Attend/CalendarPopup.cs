using Engine;
using QZO.TBL;

namespace Game;

/// <summary>The attendance calendar: a reward for each day, with a stamp once it was received.</summary>
public abstract class CalendarPopup : UIBase
{
    const int DaysPerWeek = 7, RowHeight = 208;

    [Linked] UIScrollViewReuse m_Grid = null!;

    /// <summary>Opens the calendar, and stamps today's reward. Does nothing if the table lacks the calendar.</summary>
    /// <param name="today">The day whose reward was just received, from 1.</param>
    public void Open(int tableKey, int today)
    {
        if (table_attend.Data.GetItem(tableKey) is not { } calendar) return;
        Fill(calendar, today);
        m_Grid.CellOf(today - 1)?.Get<AttendSlot>()!.ActiveStamp();
    }

    protected void Fill(table_attend.Data.Values calendar, int today)
    {
        var rewards = calendar.Rewards();
        Show(true);
        m_Grid.Columns = rewards.Length > DaysPerWeek ? 5 : 4;
        bool isWeek = rewards.Length == DaysPerWeek; // the last day's tile is wider and fills the row
        m_Grid.Centered = !isWeek;
        int rows = (rewards.Length + m_Grid.Columns - 1) / m_Grid.Columns;
        m_Grid.Resize(new(m_Grid.Width, rows * RowHeight + m_Grid.Pad.X + m_Grid.Pad.Y));
        m_Grid.Fill(rewards.Index(), (AttendSlot slot, (int Index, int RewardKey) entry) =>
        {
            int day = entry.Index + 1;
            var reward = TableManager.GetReward(entry.RewardKey)?.Entries().FirstOrDefault() ?? default;
            slot.Show(CItemIcon.Of(reward), day, today, isWide: isWeek && day == DaysPerWeek);
        });
    }
}
