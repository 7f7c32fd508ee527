/*
 * Lists the daily missions and requests them on opening if the day's list is still due; the rows
 * call back GoTo to leave for another page.
 */
using Engine;

namespace Game;

/// <summary>The daily missions, with a tab that opens the attendance calendar.</summary>
public class UIPopupMission : UIBase
{
    [Linked] Choice tabs = null!;
    [Linked] UIScrollViewReuse list = null!;

    bool IsNewDay => m_NetManager.IsDayRefresh(EDayRefreshType.MISSION);

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) return;
        list.ResetPosition();
        if (IsNewDay) m_NetManager.RequestMissionList();
    }

    protected override EData Shows => EData.Missions;

    /// <summary>
    /// Stays empty while a new list is due, so that yesterday's progress isn't shown or collected.
    /// </summary>
    protected override void Refresh() =>
        list.Fill(IsNewDay ? [] : m_DataManager.GetDailyMissionList(),
            (DailyMissionSlot row, CMission mission) => row.Show(mission, GoTo));

    void GoTo(EUIPage page)
    {
        Show(false);
        if (page == EUIPage.UIAltar) m_NetManager.RequestAltarInfo(); // its reply opens the page
        else m_UIManager.ShowUIPage(page, stack: true);
    }

    void OpenAttend()
    {
        // Puts the choice back to the first tab before closing, so that the popup doesn't reopen
        // with the calendar's tab marked.
        tabs.Chosen = 0;
        Show(false);
        m_UIManager.GetUI<UIPopupAttend>()!.Open();
    }
}
