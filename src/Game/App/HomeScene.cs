using Engine;

namespace Game;

/// <summary>
/// A scene in which the player is at home: its menu opens the pages of the bag, the shop and the modes, and their lists
/// are there.
/// </summary>
public abstract class HomeScene : SceneBase
{
    // of which day the lists are: on a slow line it can turn before all have come
    DateTime day = DataManager.Instance.Today;
    DateTime date = CommonUtil.GetNowDate().Date;

    /// <summary>
    /// What is fetched before the scene shows. The first three stay until the server changes them.
    /// It opens without what is only asked for: the failure has been told.
    /// </summary>
    protected IEnumerator<Wait> Lists()
    {
        DataManager.Instance.CheckInDeckRorazAll();
        var net = m_NetMgr;
        yield return StartRoutine(UnansweredFinish.SendAgain());
        if (!net.InitEventList) yield return Need(net.RequestEventList);
        if (!net.InitCraftItem) yield return Need(net.RequestCraftItemList);
        if (!net.InitShopItem) yield return Need(() => net.RequestShopItemList(false));
        yield return Wait.For(net.RequestShopDisablePackage());
        yield return Need(net.RequestStageList);
        yield return Wait.For(net.RequestMahaClanList());
        yield return Need(net.RequestMissionList);
        yield return Need(net.RequestArchiveRorazList);
        yield return Wait.For(net.RequestFriendList());
        yield return Need(net.RequestHelperList);
        yield return Need(net.RequestCroudInitialize);
        yield return Wait.For(net.RequestAbsRankingList());
        yield return Need(net.RequestPondInfo);
        yield return Need(net.RequestKingDeckList);
        yield return Need(() => net.RequestMyRecord());
        DataManager.Instance.InitAchievement();

        Wait Need(Func<ReqBase?> ask) => StartRoutine(LoadList(ask));
    }

    /// <summary>What counts by the day is fetched anew when the day turns or a wrong clock is set right.</summary>
    protected IEnumerator<Wait> FollowDays()
    {
        var data = DataManager.Instance;
        while (true)
        {
            yield return Wait.RealSeconds(1);
            // asking for the pond or the castle ends a run, also one that is just setting out;
            // the calendar must not cover a lesson or an egg that hatches
            if (data.Today == day && date == CommonUtil.GetNowDate().Date
                || m_UIMgr.m_bTutorial
                || m_UIMgr.IsOpen(EUIPage.UIConnectServer)
                || m_UIMgr.IsOpen(EUIPage.UIPopupAltarStartEff)
                || m_UIMgr.IsOpen(EUIPage.UIPopupBreakEgg))
            {
                continue;
            }
            date = CommonUtil.GetNowDate().Date;
            m_NetMgr.RequestMahaClanList(); // whom the clans let in changes at midnight already
            if (data.Today == day) continue;
            day = data.Today;
            m_NetMgr.RequestAttend();
            m_NetMgr.RequestEventList();
            m_NetMgr.RequestMissionList();
            m_NetMgr.RequestShopDisablePackage();
            m_NetMgr.RequestShopItemList(false);
            m_NetMgr.RequestPondInfo();
            m_NetMgr.RequestCroudInitialize();
            m_NetMgr.RequestMyRecord(covered: false); // it has what the cards have brought today
        }
    }
}
