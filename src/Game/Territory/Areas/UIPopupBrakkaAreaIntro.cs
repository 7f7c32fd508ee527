using Engine;

namespace Game;

/// <summary>Explains the map each time it opens, until the player chooses not to see this again today.</summary>
public class UIPopupBrakkaAreaIntro : TerritoryPopup
{
    [Linked] Node _goCheckIcon = null!;

    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;
    /// <summary>The day of the month, which is all that the settings store.</summary>
    static int Today => Device.WallClock.GetLocalNow().Day;

    public static bool IsDue => Settings.IsBrakkaTodayPopupHide != Today;

    protected override void Refresh() => _goCheckIcon.SetActive(false);

    public void OnClickToggleCheck() => _goCheckIcon.SetActive(!_goCheckIcon.Active);

    public override void EscapeProc() => Click_Confirm();

    public void Click_Confirm()
    {
        Settings.SetBrakkaTodayPopupHide(_goCheckIcon.Active ? Today : 0);
        CommonUtil.SaveSettingFile();
        Show(false);
    }
}
