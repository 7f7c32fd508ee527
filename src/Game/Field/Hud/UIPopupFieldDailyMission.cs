/*
 * Shows the progress of the daily missions and lets the player hide them for the day. Open pairs
 * today's counts with their targets, and SetData draws them by index. Confirming, also by the
 * escape key, saves the choice and then broadcasts the event for the welcome popup.
 */
using Engine;
using EventSystem;
using EventSystem.Msg;

namespace Game;

/// <summary>Shows the three daily missions when the player enters the field. The welcome popup follows.</summary>
public class UIPopupFieldDailyMission : FieldPopup
{
    /// <summary>
    /// The texts have consecutive keys, 81336 to 81338, in the order of the arrays that Open
    /// builds: captures, boxes, trees.
    /// </summary>
    [Text(Count = 3)] const int FirstMission = 81336;

    [Linked] Label[] _missionMsgs = [];
    [Linked] Node[] _missionCheckIcons = [];
    /// <summary>The tick of "Hide for today".</summary>
    [Linked] Node _PopupShow = null!;

    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;
    static int Today => DataManager.Instance.Today.Day; // not the calendar day: it lasts until the daily reset

    public static bool IsHiddenToday => Settings.IsAttackDailyMissionHide == Today;

    public static void Open()
    {
        var done = Field.todayMissionInfo;
        UIManager.Instance.GetUI<UIPopupFieldDailyMission>()!.SetData(
            [done.mission_capture_roraz, done.mission_find_giftbox, done.mission_remove_tree],
            [SystemValues.DailyCaptures, SystemValues.DailyBoxes, SystemValues.DailyTrees]);
    }

    public void SetData(int[] nCurMissions, int[] nMaxMissions)
    {
        Show(true);
        foreach (var (i, label) in _missionMsgs.Index())
        {
            // Caps the count at the target, so 7 of 5 reads as 5 of 5; the check icon compares the
            // uncapped count.
            label.Text = CommonUtil.Format(FirstMission + i, Math.Min(nCurMissions[i], nMaxMissions[i]),
                nMaxMissions[i]);
            _missionCheckIcons[i].SetActive(nCurMissions[i] >= nMaxMissions[i]);
        }
    }

    public void Click_ToggleComboBox() => _PopupShow.SetActive(!_PopupShow.Active);
    public override void EscapeProc() => Click_Confirm();

    public void Click_Confirm()
    {
        // 0 is no day of a month, so it never equals Today and the missions are shown again.
        Settings.SetAttackDailyMissionHide(_PopupShow.Active ? Today : 0);
        CommonUtil.SaveSettingFile();
        Show(false);
        Handler.Broadcast(new BrakkaFieldEvent(BrakkaFieldEvent.eEventType.welcomePopup));
    }
}
