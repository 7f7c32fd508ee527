using Engine;

namespace Game;

/// <summary>The hub of the game. It fetches the player's lists first, one after another behind the loading screen.</summary>
public class Scene_Lobby : SceneBase
{
    const int ShopLessonStage = 10020110, ShopLesson = 1;

    static readonly ETutorialType[] lessons = [ETutorialType.NewRenew, ETutorialType.BrakkaKing_1, ETutorialType.HomeToBrakka];

    protected override void OnStart()
    {
        if (!Session.IsHeld)
        {
            Stage.LoadScene("Scene_Loading");
            return;
        }
        InitScene();
        GameManagerContainer.Instance.currentSceneType = eSCENE_TYPE.LOBBY;
        GameSoundManager.Instance.PlayMusic(GameSoundManager.GameMusic.bgm_lobby, 1);
        m_UIMgr.ShowLoading(true);
        StartRoutine(ProcLobbyInit());
    }

    IEnumerator<Wait> ProcLobbyInit()
    {
        var data = DataManager.Instance;
        data.CheckInDeckRorazAll();
        foreach (var list in Lists()) yield return StartRoutine(list);
        data.InitAchievement();
        m_UIMgr.ResetLobbyUI();
        m_UIMgr.ShowLoading(false);

        bool bClaimed = OpenLesson();
        m_UIMgr.MoveReservePage();
        if (!m_UIMgr.m_bTutorial) yield return StartRoutine(Ask<CResAttend>(m_NetMgr.RequestAttend));
        yield return StartRoutine(Ask<CResMailboxGetMailboxList>(() => m_NetMgr.RequestMailList(0, 0, true)));
        if (m_UIMgr.FindUI(EUIPage.UIMenuTop) is UIMenuTop menu) menu.CheckNewMark();

        // one thing at most asks for the player's attention
        if (!bClaimed && data.GetAccount().nCroudPoint != 0 && m_UIMgr.GetUI(EUIPage.UIPopupCroudContinue) is { } going)
        {
            going.Show(true);
            bClaimed = true;
        }
        bClaimed = bClaimed || m_UIMgr.CheckGoodsCaution(EGoodsType.Coin, EUIPage.UICraft);
        m_NetMgr.bInitialized = true;
        if (!bClaimed) m_UIMgr.ShowArasGuide();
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
    IEnumerable<IEnumerator<Wait>> Lists()
    {
        var net = m_NetMgr;
        if (!net.InitEventList) yield return LoadList<CResEventList>(net.RequestEventList, () => net.InitEventList);
        if (!net.InitCraftItem) yield return LoadList<CResMakingGetMakingList>(net.RequestCraftItemList);
        if (!net.InitShopItem) yield return LoadList<CResShopGetItemList>(() => net.RequestShopItemList(false));
        yield return Ask<CResShopPackageList>(net.RequestShopDisablePackage);
        yield return LoadList<CResAdventureGetStageList>(net.RequestStageList);
        yield return Ask<CResMahaList>(net.RequestMahaClanList);
        yield return LoadList<CResMissionList>(net.RequestMissionList);
        yield return LoadList<CResDictionaryList>(net.RequestArchiveRorazList);
        yield return Ask<CResCommunityFriendList>(net.RequestFriendList);
        yield return LoadList<CResAdventureGetHelperList>(net.RequestHelperList);
        yield return LoadList<CResCrowdGetInfo>(net.RequestCroudInitialize);
        yield return Ask<CResAbsRankList>(net.RequestAbsRankingList);
        net.InitRecvData = false;
        yield return LoadList<CResMoonPondGetInfo>(net.RequestPondInfo, () => net.InitRecvData); // its handler asks for the missions
        yield return LoadList<CResKingDeckList>(() => net.RequestKingDeckList(false));
        yield return LoadList<CResKingMyInfo>(net.RequestMyRecord);
    }

    /// <summary>Opens the lesson that waits, or the one about the shop, which comes before all others. True for the latter.</summary>
    bool OpenLesson()
    {
        var progress = GameManagerContainer.Instance;
        bool bShop = DataManager.Instance.GetStageData(ShopLessonStage) is { IsClear: true } && !progress.m_listEventTutorial.Contains(ShopLesson);
        ETutorialType? eLesson = bShop ? ETutorialType.SHOP : lessons.Where(progress.IsCheckTutorial).Cast<ETutorialType?>().FirstOrDefault();
        if (eLesson is null || m_UIMgr.GetUI(EUIPage.UILobbyTutorial) is not { } page) return false;
        page.Show(true);
        (page as ILessonPage)?.OpenTutorial(eLesson.Value);
        return bShop;
    }
}

/// <summary>Leads through a lesson on the real screens.</summary>
public interface ILessonPage { void OpenTutorial(ETutorialType eType); }
