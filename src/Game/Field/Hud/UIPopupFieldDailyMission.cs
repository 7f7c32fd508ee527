using Engine;

namespace Game;

/// <summary>
/// The three missions of the day, on a note that comes with the field and goes by itself. Who closes it has seen it for
/// the day.
/// </summary>
public class UIPopupFieldDailyMission : UIBase
{
    [Text(Count = 3)] const int FirstMission = 81336;
    const float SeenFor = 8;

    [Linked] Label[] _missionMsgs = [];
    [Linked] Node[] _missionCheckIcons = [];

    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;
    static int Today => DataManager.Instance.Today.Day; // the missions go on after midnight

    public static void Open()
    {
        if (Settings.IsAttackDailyMissionHide != Today) Count();
    }

    /// <summary>While the note is seen, it keeps count.</summary>
    public static void CountAgain()
    {
        if (UIManager.Instance.IsOpen(EUIPage.UIPopupFieldDailyMission)) Count();
    }

    static void Count()
    {
        var done = BrakkaAttackContainer.Instance.todayMissionInfo;
        UIManager.Instance.GetUI<UIPopupFieldDailyMission>()!.SetData(
            [done.mission_capture_roraz, done.mission_find_giftbox, done.mission_remove_tree],
            [SystemValues.DailyCaptures, SystemValues.DailyBoxes, SystemValues.DailyTrees]);
    }

    public void SetData(int[] nCurMissions, int[] nMaxMissions)
    {
        Show(true);
        foreach (var (i, label) in _missionMsgs.Index())
        {
            label.Text = CommonUtil.Format(FirstMission + i, Math.Min(nCurMissions[i], nMaxMissions[i]), nMaxMissions[i]);
            _missionCheckIcons[i].SetActive(nCurMissions[i] >= nMaxMissions[i]);
        }
        CancelCalls();
        CallAfter(SeenFor, () => Show(false));
    }

    public override void OnClickClose()
    {
        Settings.SetAttackDailyMissionHide(Today);
        CommonUtil.SaveSettingFile();
        Show(false);
    }
}
