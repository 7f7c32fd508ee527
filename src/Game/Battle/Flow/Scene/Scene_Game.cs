using System.Numerics;
using Engine;
using EventSystem;

namespace Game;

/// <summary>
/// The scene of battles: sets each up behind a banner, asks the player and the server for it, and leads out when it is
/// over.
/// </summary>
public sealed partial class Scene_Game : SceneBase, Listener, IBattleHost
{
    [Text] const int FightsAlone = 710;

    static Scene_Game? _instance;
    static BattleOrder? givenOrder;

    UI_StageLoading m_Loading = null!;
    Node _GUIRoot = null!;
    Node? hud;
    /// <summary>What is shown over the field when the battle has ended.</summary>
    readonly List<string> resultEffects = [];

    /// <summary>The running scene, if it is one of battles.</summary>
    public static Scene_Game? Instance => _instance != null ? _instance : null;
    public BattleManager Battle { get; private set; } = null!;

    BattleOrder Order => Battle.Order;
    public bool IsWon => Battle.battleRoundEndChecker.battle_winType == eWinType.win;

    /// <summary>Begins the battle that a mode has handed over: in this scene if it is there, else in a new one.</summary>
    public static void Enter(EBattleType type)
    {
        UIManager.Instance.m_eCurrBattleType = type;
        if (Instance is { } scene) scene.InitGameScene();
        else UIManager.Instance.ChangeScene(eSCENE_TYPE.GAME);
    }

    /// <summary>The same for a battle that no mode has chosen.</summary>
    public static void Enter(BattleOrder order) => Enter((givenOrder = order).Type);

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
        Open(static () => true, Begin());
    }

    /// <summary>Tries again to show the same battle.</summary>
    protected override void Reopen()
    {
        if (Battle != null) givenOrder = Order;
        base.Reopen();
    }

    IEnumerator<Wait> Begin()
    {
        if (m_Loading == null) m_Loading = LoadPanel("UI_StageLoading")!.Get<UI_StageLoading>()!;
        HideResultEffect();
        m_UIMgr.HideUI();
        SetGUIRoot(false);
        shopOffer = new();
        Battle = BattleManager.ReadyBattle(givenOrder ?? HandOver.Order(m_UIMgr.m_eCurrBattleType), this);
        givenOrder = null;
        m_UIMgr.m_eCurrBattleType = Order.Type;
        if (Order.Type == EBattleType.BrakkaGo) m_NetMgr.RequestStageList();
        if (Order is { IsLesson: true, Type: EBattleType.Altar }) UILobbyTutorial.OpenTutorial(ETutorialType.Adventure);
        if (Order.IsSkillTest) Battle.Add<SkillTest>();
        Stage.DestroyNow(hud);
        hud = LoadPanel("Panel_battle_Hud") ?? throw new InvalidOperationException("a battle needs its panel");
        Battle.PlayMusic();
        Device.Reclaim();
        yield return m_Loading.Cover(Order.Stage);
        Battle.StartBattle();
    }

    Wait IBattleHost.Cover() => m_Loading.Cover(null);

    void IBattleHost.Remember(Action<SettingInfo> choice)
    {
        choice(GameManagerContainer.Instance.m_SettingInfo);
        CommonUtil.SaveSettingFile();
    }

    void IBattleHost.TellNobodyCommands() => m_UIMgr.ShowActionMessage(TableManager.GetString(FightsAlone));

    /// <summary>Shows or hides the pages over the battlefield; messages stay.</summary>
    public void SetGUIRoot(bool activate) => _GUIRoot.SetActive(activate);

    public void OnEvent(EventSystem.Msg.Base msg)
    {
        if (msg.Type == eType.BattleFinished) ShowResultEffect();
    }

    void ShowResultEffect()
    {
        bool crown = IsWon && Order.Type == EBattleType.RankBattle;
        // nearly every run through the castle ends with a defeat, also the best so far
        bool wellFought = !IsWon && Order.Type == EBattleType.CroudCastle && Battle.nCurrWave > 1;
        resultEffects.Add(Battle.battleRoundEndChecker.IsMatch ? IsWon ? "ef_ui_009" : "ef_ui_010"
            : IsWon ? "ef_ui_007" : wellFought ? "ef_ui_008_run" : "ef_ui_008");
        if (crown) resultEffects.Add("ef_ui_014_1");
        foreach (string name in resultEffects)
            EffectManager.Instance.SetActiveUIPageEffect(name, new Vector3(0, 500, 0), addDictionary: true);
        BattleSounds.Finish(crown
            ? GameSoundManager.GameSound.ef_win2
            : IsWon || wellFought ? GameSoundManager.GameSound.ef_win : GameSoundManager.GameSound.ef_lose);
    }

    /// <summary>The page of the result takes the place of its banner.</summary>
    public void HideResultEffect()
    {
        resultEffects.ForEach(EffectManager.Instance.SetInactiveEffect);
        resultEffects.Clear();
    }

    /// <summary>Back to where the battle's mode was entered.</summary>
    public void Leave()
    {
        if (Order.Type == EBattleType.BrakkaGo)
        {
            m_UIMgr.ChangeScene(eSCENE_TYPE.ATTACK);
            return;
        }
        m_UIMgr.SetReservePage(Order.IsLesson ? EUIPage.MAX : Order.Type switch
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

    /// <summary>Lessons are fought to their end.</summary>
    public bool HasMenu => !Order.IsLesson && !m_UIMgr.m_bTutorial;

    protected override void OnUpdate()
    {
        if (Keys.Released(Key.Back) && !Order.IsLesson) GoBack();
    }

    void GoBack()
    {
        // a page or a message over the field has the key first
        if (_GUIRoot.Active || m_UIMgr.IsAnyPopupOpen)
        {
            if (!m_UIMgr.m_bTutorial && m_UIMgr.ProcEscape() && Stage.Find<OutcomePage>() is { } outcome)
                outcome.OnClickBackButton();
        }
        else if (IsShowMsgBox()) CloseMenu();
        else if (HasMenu && Battle.IsUnderWay) ShowMessageBox_Draw(); // also under a skill, unlike the button
    }
}
