using Engine;
using EventSystem;
using static Game.eFSM_Battle_State;

namespace Game;

/// <summary>
/// A battle, created from a <see cref="BattleSetup"/>. It holds what all parts of the battle share. The states lead it
/// from round to round, and a <see cref="BattleRoundEndChecker"/> decides when a round is over.
/// </summary>
public sealed partial class BattleManager : SingletonBehaviour<BattleManager>
{
    /// <summary>The effects of cards that are included in a monster's stats before the battle.</summary>
    static readonly HashSet<string> preCalcOptionCardMap =
    [
        "account_card_copy", "roraz_atk_def_hp_r", "account_mp_recovery_spd_r", "account_max_mp", "account_skill_lv",
        "account_deck_cost_down", "account_spirit_spd_r", "account_stage_coin_up", "account_altar_coin_up",
        "roraz_atk_range_r", "roraz_cooldown_r", "roraz_mana_cost_r", "roraz_atk_spd", "roraz_mspd_r", "roraz_da_r",
        "roraz_eva_r", "roraz_cri_atk_r", "roraz_cri_r", "roraz_max_hp_r", "roraz_def_r", "roraz_atk_r",
    ];

    bool areSkillsEnabled, havePassivesStarted;

    public BattleSetup Setup { get; internal set; } = null!;
    public IBattleHost Host { get; private set; } = null!;
    public EBattleType BattleType => Setup.Type;
    public CStageData stageData => Setup.Stage;

    public GameBattle.FSMSystem<eFSM_Battle_State> Fsm { get; } = new();
    public BattleRoundEndChecker battleRoundEndChecker { get; private set; } = null!;
    public Summoner Mine { get; private set; } = null!;
    public Summoner Opponent { get; private set; } = null!;
    public Terrain Terrain { get; private set; } = null!;
    public TimeScaler TimeScaler { get; private set; } = null!;
    public SkillUse SkillUse { get; private set; } = null!;
    public HitOrder HitOrder { get; private set; } = null!;
    public ProjectileManager ProjectileManager { get; private set; } = null!;
    public RorazPool rorazPoolMgr { get; private set; } = null!;
    public BattleClock Clock { get; private set; } = null!;
    public BattleControls Controls { get; private set; } = null!;
    public BattleItems Items { get; private set; } = null!;

    /// <summary>The wave or round, from 0; in the castle the room, from 1.</summary>
    public int nCurrWave { get; internal set; }
    /// <summary>Rounds won by each side in a ranking match.</summary>
    public int nMyWinCount, nOpponentWinCount;
    public float fGameSpeed { get; internal set; } = 1;
    /// <summary>True once the opponents of the next round have been created.</summary>
    public bool IsCompleteLoadRoraz { get; internal set; }

    public eFSM_Battle_State CurrentStateID => Fsm.GetCurrentStateID();
    /// <summary>True if the battle has begun and is not decided yet. Only then can the player give up.</summary>
    public bool IsUnderWay => CurrentStateID != ReadyToGame && !battleRoundEndChecker.IsDecided;
    public bool IsRoundStarted => CurrentStateID == Battle;
    /// <summary>True while a round is fought and not decided. False during a revival.</summary>
    public bool IsFighting =>
        IsRoundStarted && areSkillsEnabled && battleRoundEndChecker.battle_winType == eWinType.none;
    /// <summary>True if a skill can start: skills are enabled, and no other skill blocks it.</summary>
    public bool bUsableSkill => areSkillsEnabled && !SkillUse.IsRunning;
    /// <summary>True while the clock, SP and all cooldowns are stopped.</summary>
    public bool IsTimeStop => !areSkillsEnabled || SkillUse.IsAimed || TimeScaler.IsPaused;
    /// <summary>True if each round is announced with its number.</summary>
    public bool IsShowRound => stageData.eType is not (EWorldType.Altar or EWorldType.BrakkaGo);
    public int nBossSetKey =>
        battleRoundEndChecker is CroudChecker castle ? castle.nBossSetKey : stageData.nBossSetKey;

    public Summoner GetSummoner(ePlayerType playerType) => playerType == ePlayerType._1 ? Mine : Opponent;
    public float GetComboMap() => SkillUse.Circle.ComboBonus;
    public static bool IsContinedPreCalcOptionCard(string name) => preCalcOptionCardMap.Contains(name);

    // ---- setting up

    /// <summary>Destroys the previous battle, if there is one, and creates a new one on its own node.</summary>
    public static BattleManager ReadyBattle(BattleSetup setup, IBattleHost host)
    {
        if (Existing is { } earlier) earlier.Node.DestroyNow();
        var battle = new Node("BattleManager").Add<BattleManager>();
        battle.SetUp(setup, host);
        return battle;
    }

    void SetUp(BattleSetup setup, IBattleHost host)
    {
        Setup = setup;
        Host = host;
        Clock = new(setup);
        Controls = new(this);
        BattleRandom.Seed(setup.Seed);
        Terrain = Terrain.Instance;
        Terrain.Init();
        TimeScaler = Add<TimeScaler>();
        SkillUse = Add<SkillUse>();
        HitOrder = Add<HitOrder>();
        ProjectileManager = new Node("Projectiles", Node).Add<ProjectileManager>();
        rorazPoolMgr = new Node("RorazPool", Node).Add<RorazPool>();
        Items = new Node("Items", Node).Add<BattleItems>();
        Mine = CreateSummoner(ePlayerType._1);
        Opponent = CreateSummoner(ePlayerType._2);
        battleRoundEndChecker = BattleRoundEndChecker.For(setup.Type);
        Node.Add(battleRoundEndChecker);
        InitStates();
        Controls.Init();
        SoftResetBattle(setup);
        Items.InitItems(setup);
    }

    Summoner CreateSummoner(ePlayerType playerType)
    {
        var side = new Node($"summoner{playerType}", Node).Add<Summoner>();
        side.Init(this, playerType);
        return side;
    }

    void InitStates()
    {
        Fsm.AddState<BattleState_ReadyToGame>(Node, ReadyToGame);
        Fsm.AddState<BattleState_RoundStarting>(Node, RoundStarting);
        Fsm.AddState<BattleState_Battle>(Node, Battle);
        Fsm.AddState<BattleState_ForceDraw>(Node, ForceDraw);
        Fsm.AddState<BattleState_RoundEnding>(Node, RoundEnding);
        Fsm.AddState<BattleState_BattleEnding>(Node, BattleEnding);
        Fsm.ChangeState(ReadyToGame);
    }

    /// <summary>Creates the units of both sides, and resets the clock.</summary>
    internal void SoftResetBattle(BattleSetup setup)
    {
        Setup = setup;
        IsSurrender = false;
        SkillUse.Circle.ResetCombo();
        Mine.InitRoraz(setup.Mine, helper: setup.Helper);
        Mine.SP.SetUp(setup.Mine, endless: false);
        battleRoundEndChecker.Begin();
        SetBattleDeckEffect();
        Clock.ResetGameRemainedTime(setup.CroudLostSeconds);
        ResetCameraControl();
    }

    /// <summary>Creates the opponents of a round and lets them walk in.</summary>
    internal void SetOpponent(Team? team, int bosses = 0)
    {
        Opponent.InitRoraz(team ?? Team.Empty, bosses);
        bool areSkillsFree = !battleRoundEndChecker.IsMatch || BattleType == EBattleType.BrakkaGo;
        Opponent.SP.SetUp(Opponent.Team, endless: areSkillsFree);
        SetSkillCooltimer(false);
        IsCompleteLoadRoraz = true;
        if (bosses > 0) BattleEvents.Raise(new(BattleEventKind.BossComes, Opponent.leaderRoraz));
        if (IsLastRound) PlayMusic();
    }

    internal void SetBattleDeckEffect()
    {
        Mine.GiveDeckBonuses();
        Opponent.GiveDeckBonuses();
    }

    bool IsLastRound => nCurrWave > 0 && nCurrWave == battleRoundEndChecker.nIdxRoundMax;

    /// <summary>Plays the music of the stage, or the boss music in the last wave or room.</summary>
    public void PlayMusic()
    {
        string name = IsLastRound ? nameof(GameSoundManager.GameMusic.bgm_chapter_boss)
            : stageData.eType == EWorldType.Altar ? nameof(GameSoundManager.GameMusic.bgm_altar) : stageData.strMapBGM;
        if (BattleSounds.IsEnabled && !Skills.IsNone(name)) GameSoundManager.Instance.PlayMusic(name, 1);
    }

    // ---- running

    public void StartBattle()
    {
        Handler.Broadcast(new EventSystem.Msg.BattleStarted());
        Fsm.ChangeState(RoundStarting);
    }

    /// <summary>Starts a moment of slow motion.</summary>
    public void showTimeEffect()
    {
        if (IsFighting) Fsm.ChangeState(ForceDraw);
    }

    internal void EnforcePassiveSkill()
    {
        Mine.EnforcePassiveSkill(force: !havePassivesStarted || battleRoundEndChecker.RenewsPassives);
        Opponent.EnforcePassiveSkill(force: true);
        havePassivesStarted = true;
    }

    /// <summary>Starts or stops the clock, SP, cooldowns and skills.</summary>
    public void SetSkillCooltimer(bool activate)
    {
        areSkillsEnabled = activate;
        foreach (var side in (ReadOnlySpan<Summoner>)[Mine, Opponent])
        {
            side.AutoSkill.Set_ChkSkillCondition(activate);
            foreach (var unit in side.Igrases) unit.activeSkill?.ResetSkillChecker(activate);
        }
    }

    /// <summary>Removes all shots, and makes the surviving units stand idle without their timed buffs.</summary>
    public void ResetIgrases()
    {
        ProjectileManager.DespawnEffectAll();
        Mine.ResetUnits();
        Opponent.ResetUnits();
    }

    public void OnUnitDown(Roraz unit) => battleRoundEndChecker.OnUnitDown(unit);

    protected override void OnUpdate()
    {
        if (TimeScaler.IsPaused) Stage.MarkIdle();
        if (IsTimeStop) return;
        float seconds = Engine.Clock.Delta;
        Mine.SP.Step(seconds);
        Opponent.SP.Step(seconds);
        if (!IsFighting) return;
        Clock.Step(seconds);
        battleRoundEndChecker.OnClock();
    }
}
