using Engine;

namespace Game;

/// <summary>
/// Base of the lobby and the territory map, where the menu opens the bag, the shop and the game modes. Loads their
/// lists.
/// </summary>
public abstract class HomeScene : SceneBase
{
    // set before the lists are requested: on a slow connection, the day may change before all have arrived
    DateTime gameDay = DataManager.Instance.Today;
    DateTime calendarDate = CommonUtil.GetNowDate().Date;

    /// <summary>
    /// Loads the lists that the scene needs. The first three are skipped while they are up to date. If a required list
    /// fails, the player must retry or sign out; the scene can open without the others.
    /// </summary>
    protected IEnumerator<Wait> LoadLists()
    {
        DataManager.Instance.CheckInDeckRorazAll();
        var net = m_NetMgr;
        yield return StartRoutine(PendingBattleReport.Resend());
        if (!net.InitEventList) yield return LoadRequired(net.RequestEventList);
        if (!net.InitCraftItem) yield return LoadRequired(net.RequestCraftItemList);
        if (!net.InitShopItem) yield return LoadRequired(() => net.RequestShopItemList(refresh: false));
        yield return Wait.For(net.RequestShopDisablePackage());
        yield return LoadRequired(net.RequestStageList);
        yield return Wait.For(net.RequestMahaClanList());
        yield return LoadRequired(net.RequestMissionList);
        yield return LoadRequired(net.RequestArchiveRorazList);
        yield return Wait.For(net.RequestFriendList());
        yield return LoadRequired(net.RequestHelperList);
        yield return LoadRequired(net.RequestCroudInitialize);
        yield return Wait.For(net.RequestAbsRankingList());
        yield return LoadRequired(net.RequestPondInfo);
        yield return LoadRequired(net.RequestKingDeckList);
        yield return LoadRequired(() => net.RequestMyRecord());
        DataManager.Instance.InitAchievement();

        Wait LoadRequired(Func<ReqBase?> send) => StartRoutine(LoadList(send));
    }

    /// <summary>Reloads the daily lists when a new day begins or the clock has been corrected.</summary>
    protected IEnumerator<Wait> ReloadOnNewDay()
    {
        var data = DataManager.Instance;
        while (true)
        {
            yield return Wait.RealSeconds(1);
            bool isSameDay = data.Today == gameDay && calendarDate == CommonUtil.GetNowDate().Date;
            // requests for the pond or the castle end a run, even one that is about to start; the attendance calendar
            // must not cover a tutorial or a hatching egg
            if (isSameDay
                || m_UIMgr.m_bTutorial
                || m_UIMgr.IsOpen(EUIPage.UIConnectServer)
                || m_UIMgr.IsOpen(EUIPage.UIPopupAltarStartEff)
                || m_UIMgr.IsOpen(EUIPage.UIPopupBreakEgg))
            {
                continue;
            }
            calendarDate = CommonUtil.GetNowDate().Date;
            m_NetMgr.RequestMahaClanList(); // the clans' entry rules change at midnight, before the daily reset
            if (data.Today == gameDay) continue;
            gameDay = data.Today;
            m_NetMgr.RequestAttend();
            m_NetMgr.RequestEventList();
            m_NetMgr.RequestMissionList();
            m_NetMgr.RequestShopDisablePackage();
            m_NetMgr.RequestShopItemList(refresh: false);
            m_NetMgr.RequestPondInfo();
            m_NetMgr.RequestCroudInitialize();
            m_NetMgr.RequestMyRecord(blocksInput: false); // includes the coins earned by summoning today
        }
    }
}
