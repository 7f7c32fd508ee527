namespace Game;

/// <summary>The attendance calendar in the lobby.</summary>
public class UIPopupAttend : CalendarPopup
{
    [Text] const int NotArrived = 107200, TryAgain = 827;

    /// <summary>Opens the calendar. If it has not been loaded, offers to request it again.</summary>
    public void Open()
    {
        if (QZO.TBL.table_attend.Data.GetItem(m_DataManager.ATTEND_TABLE_KEY) is { } calendar)
            Fill(calendar, m_DataManager.ATTEND_RECV_INDEX);
        else m_UIManager.Confirm(NotArrived, RequestAgain, TryAgain);

        void RequestAgain() => m_NetManager.RequestAttend()?.Then(this, _ => { if (!IsActivate) Open(); });
    }
}
