using Engine;
using EventSystem;

namespace Game;

/// <summary>The scene of battles: sets each up behind a banner, and pauses it while the player answers a box.</summary>
public sealed partial class Scene_Game : SceneBase, Listener
{
    static Scene_Game? _instance;

    IBattle m_Battle = null!;
    UI_StageLoading m_Loading = null!;
    Node _GUIRoot = null!;

    /// <summary>The running scene, if it is one of battles.</summary>
    public static Scene_Game? Instance => _instance != null ? _instance : null;

    protected override void OnCreate() => _instance = this;

    protected override void OnStart()
    {
        GameManagerContainer.Instance.currentSceneType = eSCENE_TYPE.GAME;
        InitScene();
        m_Battle = IBattle.Current!;
        m_Loading = LoadPanel("UI_StageLoading")!.Get<UI_StageLoading>()!;
        _GUIRoot = Stage.Find("UIPage")!;
        Handler.RegListner(OnEvent, eType.ShowBattleResult);
        StartRoutine(InitGameScene());
    }

    protected override void OnDestroy()
    {
        Handler.RemoveListner(OnEvent);
        Clock.Release(Pause); // a reply may end the scene under an open box
    }

    /// <summary>Sets up the next battle and begins it. A page of results starts this again, by name, to fight on in the same scene.</summary>
    IEnumerator<Wait> InitGameScene()
    {
        m_Loading.Node.SetActive(true);
        yield return Wait.Frame;
        m_Battle.ReadyBattle();
        var stage = m_Battle.stageData;
        m_Loading.SetLoadingLabel(stage);
        if (stage is { eType: EWorldType.Altar }) GameSoundManager.Instance.PlayMusic(GameSoundManager.GameMusic.bgm_altar, 1);
        else if (stage is not (null or { strMapBGM: "0" })) GameSoundManager.Instance.PlayMusic(stage.strMapBGM, 1);
        yield return Wait.Until(() => m_Loading.bCompleteLoadingAction);
        m_Battle.StartBattle();
        SetGUIRoot(false);
    }

    /// <summary>Shows or hides the pages over the battlefield; messages stay.</summary>
    public void SetGUIRoot(bool bActivate) => _GUIRoot.SetActive(bActivate);

    public void OnEvent(EventSystem.Msg.Base msg)
    {
        if (m_UIMgr.GetCurrentPage() != EUIPage.UIAltar) return;
        m_UIMgr.m_eCurrBattleType = EBattleType.Altar;
        m_UIMgr.ShowUIPage(EUIPage.UIAltarReady, true);
    }

    protected override void OnUpdate()
    {
        if (Keys.Released(Key.Back) && m_Battle.IsUnderWay) ShowMessageBox_Draw();
    }
}
