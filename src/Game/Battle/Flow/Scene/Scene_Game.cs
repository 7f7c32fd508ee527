using System.Numerics;
using Engine;
using EventSystem;

namespace Game;

/// <summary>
/// The scene for battles. It sets up each battle behind a banner, connects it to the player and the server, and leaves
/// when it is over.
/// </summary>
public sealed partial class Scene_Game : SceneBase, Listener, IBattleHost
{
    [Text] const int AllSkillsAreAutomatic = 710;

    static Scene_Game? _instance;
    static BattleSetup? givenSetup;

    UI_StageLoading m_Loading = null!;
    Node _GUIRoot = null!;
    Node? hud;
    /// <summary>The effects that show the result over the field.</summary>
    readonly List<string> resultEffects = [];

    /// <summary>The current scene if it is a battle, otherwise null.</summary>
    public static Scene_Game? Instance => _instance != null ? _instance : null;
    public BattleManager Battle { get; private set; } = null!;

    BattleSetup Setup => Battle.Setup;
    public bool IsWon => Battle.battleRoundEndChecker.battle_winType == eWinType.win;

    /// <summary>Starts the battle that the player has chosen, in the running battle scene or in a new one.</summary>
    public static void Enter(EBattleType type)
    {
        UIManager.Instance.m_eCurrBattleType = type;
        if (Instance is { } scene) scene.InitGameScene();
        else UIManager.Instance.ChangeScene(eSCENE_TYPE.GAME);
    }

    /// <summary>Starts a battle with a given setup, such as that of the skill test.</summary>
    public static void Enter(BattleSetup setup)
    {
        givenSetup = setup;
        Enter(setup.Type);
    }

    protected override void OnCreate() => _instance = this;

    protected override void OnStart()
    {
        GameManagerContainer.Instance.currentSceneType = eSCENE_TYPE.GAME;
        InitScene();
        _GUIRoot = Stage.Find("UIPage")!;
        Handler.RegListner(OnEvent, eType.BattleFinished);
        InitGameScene();
    }

    protected override void OnDestroy() => Handler.RemoveListner(OnEvent);

    void InitGameScene()
    {
        StopAllRoutines();
        Open(isReady: static () => true, Begin());
    }

    /// <summary>Reopens the scene with the same battle.</summary>
    protected override void Reopen()
    {
        if (Battle != null) givenSetup = Setup;
        base.Reopen();
    }

    IEnumerator<Wait> Begin()
    {
        if (m_Loading == null) m_Loading = LoadPanel("UI_StageLoading")!.Get<UI_StageLoading>()!;
        HideResultEffect();
        m_UIMgr.HideUI();
        SetGUIRoot(false);
        shopOffer = new();
        Battle = BattleManager.ReadyBattle(givenSetup ?? BattleSetupBuilder.Build(m_UIMgr.m_eCurrBattleType), this);
        givenSetup = null;
        m_UIMgr.m_eCurrBattleType = Setup.Type;
        if (Setup.Type == EBattleType.BrakkaGo) m_NetMgr.RequestStageList();
        if (Setup is { IsLesson: true, Type: EBattleType.Altar })
            UILobbyTutorial.OpenTutorial(ETutorialType.Adventure);
        if (Setup.IsSkillTest) Battle.Add<SkillTest>();
        Stage.DestroyNow(hud);
        hud = LoadPanel("Panel_battle_Hud")
            ?? throw new InvalidOperationException("the template of the battle HUD is missing");
        Battle.PlayMusic();
        Device.TrimMemory();
        yield return m_Loading.Cover(Setup.Stage);
        Battle.StartBattle();
    }

    Wait IBattleHost.WaitBeforeRound() => m_Loading.Cover(null);

    void IBattleHost.SaveSetting(Action<SettingInfo> change)
    {
        change(GameManagerContainer.Instance.m_SettingInfo);
        CommonUtil.SaveSettingFile();
    }

    void IBattleHost.ExplainAutoLock() => m_UIMgr.ShowActionMessage(TableManager.GetString(AllSkillsAreAutomatic));

    /// <summary>Shows or hides the pages over the battlefield. Messages are not affected.</summary>
    public void SetGUIRoot(bool activate) => _GUIRoot.SetActive(activate);

    public void OnEvent(EventSystem.Msg.Base msg)
    {
        if (msg.Type == eType.BattleFinished) ShowResultEffect();
    }

    void ShowResultEffect()
    {
        bool hasCrown = IsWon && Setup.Type == EBattleType.RankBattle;
        // nearly every run through the castle ends with a defeat, even the player's best one
        bool isGoodRun = !IsWon && Setup.Type == EBattleType.CroudCastle && Battle.nCurrWave > 1;
        resultEffects.Add(Battle.battleRoundEndChecker.IsMatch ? IsWon ? "ef_ui_009" : "ef_ui_010"
            : IsWon ? "ef_ui_007" : isGoodRun ? "ef_ui_008_run" : "ef_ui_008");
        if (hasCrown) resultEffects.Add("ef_ui_014_1");
        foreach (string name in resultEffects)
            EffectManager.Instance.SetActiveUIPageEffect(name, new Vector3(0, 500, 0), addDictionary: true);
        BattleSounds.PlayResult(hasCrown
            ? GameSoundManager.GameSound.ef_win2
            : IsWon || isGoodRun ? GameSoundManager.GameSound.ef_win : GameSoundManager.GameSound.ef_lose);
    }

    public void HideResultEffect()
    {
        resultEffects.ForEach(EffectManager.Instance.SetInactiveEffect);
        resultEffects.Clear();
    }

    /// <summary>Returns to where the battle was started.</summary>
    public void Leave()
    {
        if (Setup.Type == EBattleType.BrakkaGo)
        {
            m_UIMgr.ChangeScene(eSCENE_TYPE.ATTACK);
            return;
        }
        m_UIMgr.SetReservePage(Setup.IsLesson ? EUIPage.MAX : Setup.Type switch
        {
            EBattleType.Adventure => EUIPage.UIAdventure,
            EBattleType.MahaClan => EUIPage.UIMahaClanMain,
            EBattleType.Altar or EBattleType.RankBattle => EUIPage.UIAltar,
            EBattleType.Friendly => EUIPage.UICommunity,
            EBattleType.PondMoon => EUIPage.UIPondOfMoonMain,
            _ => EUIPage.MAX,
        });
        m_UIMgr.ChangeScene(eSCENE_TYPE.LOBBY);
    }

    /// <summary>True if the player can open the menu. Lessons cannot be left.</summary>
    public bool HasMenu => !Setup.IsLesson && !m_UIMgr.m_bTutorial;

    protected override void OnUpdate()
    {
        if (Keys.Released(Key.Back) && !Setup.IsLesson) GoBack();
    }

    void GoBack()
    {
        // a page or a message over the field handles the key first
        if (_GUIRoot.Active || m_UIMgr.IsAnyPopupOpen)
        {
            if (!m_UIMgr.m_bTutorial && m_UIMgr.ProcEscape() && Stage.Find<ResultPageBase>() is { } outcome)
                outcome.OnClickBackButton();
        }
        else if (IsShowMsgBox()) CloseMenu();
        // also while a skill is running, unlike the button
        else if (HasMenu && Battle.IsUnderWay) ShowMessageBox_Draw();
    }
}
