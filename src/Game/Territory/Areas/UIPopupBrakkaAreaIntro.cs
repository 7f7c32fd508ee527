using Engine;

namespace Game;

/// <summary>Says what the map is for to who holds no land yet, once a day or as often as they like.</summary>
public class UIPopupBrakkaAreaIntro : TerritoryPopup
{
    [Linked] Node _goCheckIcon = null!;

    static SettingInfo Settings => GameManagerContainer.Instance.m_SettingInfo;
    static int Today => Device.WallClock.GetLocalNow().Day;

    public static bool IsDue =>
        Settings.IsBrakkaTodayPopupHide != Today
            && !DataManager.Instance.GetBrakkaAreaList().Exists(static area => area.IsMine);

    protected override void Refresh() => _goCheckIcon.SetActive(true);

    public void OnClickToggleCheck() => _goCheckIcon.SetActive(!_goCheckIcon.Active);

    public override void EscapeProc() => Click_Confirm();

    public void Click_Confirm()
    {
        Settings.SetBrakkaTodayPopupHide(_goCheckIcon.Active ? Today : 0);
        CommonUtil.SaveSettingFile();
        Show(false);
    }
}
