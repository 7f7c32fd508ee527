using Engine;

namespace Game;

/// <summary>The hub of the game. It fetches the player's lists first, one after another behind the loading screen.</summary>
public class Scene_Lobby : SceneBase
{
    protected override void OnStart()
    {
        if (!InitSceneInSession()) return;
        GameManagerContainer.Instance.currentSceneType = eSCENE_TYPE.LOBBY;
        GameSoundManager.Instance.PlayMusic(GameSoundManager.GameMusic.bgm_lobby, 1);
        m_UIMgr.ShowLoading(true);
        Open(() => m_UIMgr.FindUI(EUIPage.UILobby) is not null, Lists(), ProcLobbyInit());
    }

    IEnumerator<Wait> ProcLobbyInit()
    {
        var data = DataManager.Instance;
        data.InitAchievement();
        Device.Reclaim();
        m_UIMgr.ResetLobbyUI();
        m_UIMgr.ShowLoading(false);

        if (Tracks.DueInLobby() is { } lesson) m_UIMgr.OpenLesson(lesson);
        bool claimed = m_UIMgr.m_bTutorial || m_UIMgr.IsOpen(EUIPage.UIPopup);
        m_UIMgr.MoveReservePage();
        yield return Wait.For(m_NetMgr.RequestAttend());
        yield return Wait.For(m_NetMgr.RequestMailList(0, 0, true));

        // one thing at most asks for the player's attention
        claimed = claimed || Newcomers.Greet();
        if (!claimed && CroudRun.IsNews && m_UIMgr.GetUI(EUIPage.UIPopupCroudContinue) is { } going)
        {
            going.Show(true);
            claimed = true;
        }
        if (!claimed && BrokenChain.IsNews)
        {
            BrokenChain.Ask();
            claimed = true;
        }
        claimed = claimed || m_UIMgr.CheckGoodsCaution(EGoodsType.Coin, EUIPage.UICraft);
        m_NetMgr.bInitialized = true;
        StartRoutine(FollowDays());
        if (!claimed) m_UIMgr.ShowArasGuide();
        if (m_UIMgr.m_eDirectGoodsShop != EGoodsType.None)
        {
            m_UIMgr.OpenShopPage((int)m_UIMgr.m_eDirectGoodsShop);
            m_UIMgr.m_eDirectGoodsShop = EGoodsType.None;
        }
        m_UIMgr.CheckOpeningPopup();
    }

    /// <summary>
    /// What is fetched before the lobby shows. The first three stay until the server changes them.
    /// It opens without what is only asked for: the failure has been told.
    /// </summary>
    IEnumerator<Wait> Lists()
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
        yield return Need(net.RequestMyRecord);

        Wait Need(Func<ReqBase?> ask) => StartRoutine(LoadList(ask));
    }
}
