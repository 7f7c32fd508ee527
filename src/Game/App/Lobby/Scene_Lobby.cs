/*
 * Starts the lobby scene. OnStart checks the session, puts up the loading screen and hands Open a
 * readiness test, the loading of the lists and ProcLobbyInit. That routine resets the page, sends
 * two requests in turn and then offers popups, with isBusy carrying from step to step whether
 * something already has the player's attention.
 */
using Engine;

namespace Game;

/// <summary>The lobby. First loads the player's lists, one after another, behind the loading screen.</summary>
public class Scene_Lobby : HomeScene
{
    protected override void OnStart()
    {
        if (!InitSceneInSession()) return;
        GameManagerContainer.Instance.currentSceneType = eSCENE_TYPE.LOBBY;
        GameSoundManager.Instance.PlayMusic(GameSoundManager.GameMusic.bgm_lobby, 1);
        m_UIMgr.ShowLoading(true);
        Open(() => m_UIMgr.FindUI(EUIPage.UILobby) is not null, LoadLists(), ProcLobbyInit());
    }

    IEnumerator<Wait> ProcLobbyInit()
    {
        Device.TrimMemory();
        m_UIMgr.ResetLobbyUI();
        m_UIMgr.ShowLoading(false);

        if (LessonPlans.DueInLobby() is { } lesson) UILobbyTutorial.OpenTutorial(lesson);
        bool isBusy = m_UIMgr.m_bTutorial;
        m_UIMgr.MoveReservePage();
        yield return Wait.For(m_NetMgr.RequestAttend());
        yield return Wait.For(m_NetMgr.RequestMailList(0, 0, blocksInput: true));

        // open at most one of the following popups
        if (!isBusy && DataManager.Instance.GetAccount().nCroudPoint != 0)
        {
            m_UIMgr.OpenPopup(EUIPage.UIPopupCroudContinue);
            isBusy = true;
        }
        // Both checks rely on short-circuiting: once isBusy is true, neither ShowAll nor
        // CheckGoodsCaution is called. With nCroudPoint at 5 and no tutorial, the popup above
        // opens and both are skipped.
        isBusy = isBusy || UnseenMonsters.ShowAll();
        isBusy = isBusy
            || !m_UIMgr.IsOpen(EUIPage.UIPopup) && m_UIMgr.CheckGoodsCaution(EGoodsType.Coin, EUIPage.UICraft);
        m_NetMgr.bInitialized = true;
        StartRoutine(ReloadOnNewDay());
        if (!isBusy || m_UIMgr.m_bTutorial) m_UIMgr.ShowArasGuide(); // during a tutorial, this only drops the guide
        if (m_UIMgr.m_eDirectGoodsShop != EGoodsType.None)
        {
            m_UIMgr.OpenShopPage((int)m_UIMgr.m_eDirectGoodsShop);
            // Cleared after use, or the next visit to the lobby would open the shop again.
            m_UIMgr.m_eDirectGoodsShop = EGoodsType.None;
        }
        m_UIMgr.CheckOpeningPopup();
    }
}
