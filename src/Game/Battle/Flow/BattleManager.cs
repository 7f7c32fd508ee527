using Engine;
using EventSystem;
using static Game.eFSM_Battle_State;

namespace Game;

/// <summary>
/// One battle, fought from its <see cref="BattleOrder"/>. It holds what all parts of the battle share; the states lead it from
/// round to round, and the checker of its kind says when a round is over.
/// </summary>
public sealed partial class BattleManager : SingletonBehaviour<BattleManager>
{
    static readonly HashSet<string> preCalcOptionCardMap =
    [
        "account_card_copy", "roraz_atk_def_hp_r", "account_mp_recovery_spd_r", "account_max_mp", "account_skill_lv",
        "account_deck_cost_down", "account_spirit_spd_r", "account_stage_coin_up", "account_altar_coin_up",
        "roraz_atk_range_r", "roraz_cooldown_r", "roraz_mana_cost_r", "roraz_atk_spd", "roraz_mspd_r", "roraz_da_r",
        "roraz_eva_r", "roraz_cri_atk_r", "roraz_cri_r", "roraz_max_hp_r", "roraz_def_r", "roraz_atk_r",
    ];

    bool bSkillsOn, bPassivesGiven;

    public BattleOrder Order { get; internal set; } = null!;
    public IBattleHost Host { get; private set; } = null!;
    public EBattleType BattleType => Order.Type;
    public CStageData stageData => Order.Stage;

    public GameBattle.FSMSystem<eFSM_Battle_State> Fsm { get; } = new();
    public BattleRoundEndChecker battleRoundEndChecker { get; private set; } = null!;
    public Summoner Mine { get; private set; } = null!;
    public Summoner Opponent { get; private set; } = null!;
    public Terrain Terrain { get; private set; } = null!;
    public TimeScaler TimeScaler { get; private set; } = null!;
    public SkillUse SkillUse { get; private set; } = null!;
    public BlowOrder BlowOrder { get; private set; } = null!;
    public ProjectileManager ProjectileManager { get; private set; } = null!;
    public RorazPool rorazPoolMgr { get; private set; } = null!;
    public BattleClock Clock { get; private set; } = null!;
    public BattleControls Controls { get; private set; } = null!;
    public BattleItems Items { get; private set; } = null!;

    /// <summary>The wave or round, from 0; in the castle the room, from 1.</summary>
    public int nCurrWave { get; internal set; }
    /// <summary>Rounds won in the ranking.</summary>
    public int nMyWinCount, nOpponentWinCount;
    public float fGameSpeed { get; internal set; } = 1;
    /// <summary>The opponents of the coming round are there.</summary>
    public bool IsCompleteLoadRoraz { get; internal set; }

    public eFSM_Battle_State CurrentStateID => Fsm.GetCurrentStateID();
    /// <summary>It has begun and is not decided: only so long can it be given up.</summary>
    public bool IsUnderWay => CurrentStateID != ReadyToGame && !battleRoundEndChecker.IsDecided;
    public bool IsRoundStarted => CurrentStateID == Battle;
    /// <summary>A round runs, and nobody has won it yet.</summary>
    public bool IsFighting => IsRoundStarted && bSkillsOn && battleRoundEndChecker.battle_winType == eWinType.none;
    /// <summary>A skill may begin: one at a time, and only while a round runs.</summary>
    public bool bUsableSkill => bSkillsOn && !SkillUse.IsRunning;
    /// <summary>The clock, the SP and all cool times stand still.</summary>
    public bool IsTimeStop => !bSkillsOn || SkillUse.IsAimed || TimeScaler.IsPaused;
    /// <summary>Its rounds are announced by their number.</summary>
    public bool IsShowRound => stageData.eType is not (EWorldType.Altar or EWorldType.BrakkaGo);
    public int nBossSetKey => battleRoundEndChecker is CroudChecker castle ? castle.nBossSetKey : stageData.nBossSetKey;

    public Summoner GetSummoner(ePlayerType playerType) => playerType == ePlayerType._1 ? Mine : Opponent;
    public float GetComboMap() => SkillUse.Circle.ComboBonus;
    /// <summary>Cards of that kind are in a monster's stats before the battle.</summary>
    public static bool IsContinedPreCalcOptionCard(string name) => preCalcOptionCardMap.Contains(name);

    // ---- setting up

    /// <summary>Makes the battle of an order on a node of its own; the one before ends now.</summary>
    public static BattleManager ReadyBattle(BattleOrder order, IBattleHost host)
    {
        if (Existing is { } earlier) earlier.Node.DestroyNow();
        var battle = new Node("BattleManager").Add<BattleManager>();
        battle.SetUp(order, host);
        return battle;
    }

    void SetUp(BattleOrder order, IBattleHost host)
    {
        Order = order;
        Host = host;
        Clock = new(order);
        Controls = new(this);
        Luck.Seed(order.Seed);
        (Terrain = Terrain.Instance).Init();
        TimeScaler = Add<TimeScaler>();
        SkillUse = Add<SkillUse>();
        BlowOrder = Add<BlowOrder>();
        ProjectileManager = new Node("Projectiles", Node).Add<ProjectileManager>();
        rorazPoolMgr = new Node("RorazPool", Node).Add<RorazPool>();
        Items = new Node("Items", Node).Add<BattleItems>();
        Mine = CreateSummoner(ePlayerType._1);
        Opponent = CreateSummoner(ePlayerType._2);
        Node.Add(battleRoundEndChecker = BattleRoundEndChecker.For(order.Type));
        InitStates();
        Controls.Init();
        SoftResetBattle(order);
        Items.InitItems(order);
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

    /// <summary>Both sides anew, with a full clock.</summary>
    internal void SoftResetBattle(BattleOrder order)
    {
        Order = order;
        IsSurrender = false;
        SkillUse.Circle.ResetCombo();
        Mine.InitRoraz(order.Mine, helper: order.Helper);
        Mine.SP.SetUp(order.Mine, endless: false);
        battleRoundEndChecker.Begin();
        SetBattleDeckEffect();
        Clock.ResetGameRemainedTime(order.CroudLostSeconds);
        ResetCameraControl();
    }

    /// <summary>The opponents of the coming round walk in.</summary>
    internal void SetOpponent(Team? team, int bosses = 0)
    {
        Opponent.InitRoraz(team ?? Team.Nobody, bosses);
        Opponent.SP.SetUp(Opponent.Team, endless: !battleRoundEndChecker.IsMatch || BattleType == EBattleType.BrakkaGo);
        SetSkillCooltimer(false);
        IsCompleteLoadRoraz = true;
        if (bosses > 0) BattleEvents.Tell(new(BattleEventKind.BossComes, Opponent.leaderRoraz));
        if (IsFinale) PlayMusic();
    }

    internal void SetBattleDeckEffect()
    {
        Mine.GiveDeckBonuses();
        Opponent.GiveDeckBonuses();
    }

    bool IsFinale => nCurrWave > 0 && nCurrWave == battleRoundEndChecker.nIdxRoundMax;

    /// <summary>The music of its place, or of the last wave or room.</summary>
    public void PlayMusic()
    {
        string name = IsFinale ? nameof(GameSoundManager.GameMusic.bgm_chapter_boss)
            : stageData.eType == EWorldType.Altar ? nameof(GameSoundManager.GameMusic.bgm_altar) : stageData.strMapBGM;
        if (BattleSounds.On && !Skills.IsNone(name)) GameSoundManager.Instance.PlayMusic(name, 1);
    }

    // ---- running

    public void StartBattle()
    {
        Handler.Broadcast(new EventSystem.Msg.BattleStarted());
        Fsm.ChangeState(RoundStarting);
    }

    public void showTimeEffect()
    {
        if (IsFighting) Fsm.ChangeState(ForceDraw);
    }

    internal void EnforcePassiveSkill()
    {
        Mine.EnforcePassiveSkill(force: !bPassivesGiven || battleRoundEndChecker.RenewsPassives);
        Opponent.EnforcePassiveSkill(force: true);
        bPassivesGiven = true;
    }

    /// <summary>Lets skills, cool times, SP and the clock run, or stops them all.</summary>
    public void SetSkillCooltimer(bool activate)
    {
        bSkillsOn = activate;
        foreach (var side in (ReadOnlySpan<Summoner>)[Mine, Opponent])
        {
            side.AutoSkill.Set_ChkSkillCondition(activate);
            foreach (var unit in side.Igrases) unit.activeSkill?.ResetSkillChecker(activate);
        }
    }

    /// <summary>Nothing flies any more, and all who are left stand still without their timed buffs.</summary>
    public void ResetIgrases()
    {
        ProjectileManager.DespawnEffectAll();
        Mine.ResetUnits();
        Opponent.ResetUnits();
    }

    public void OnUnitDown(Roraz unit) => battleRoundEndChecker.OnUnitDown(unit);

    protected override void OnUpdate()
    {
        if (TimeScaler.IsPaused) Stage.Rest();
        if (IsTimeStop) return;
        float seconds = Engine.Clock.Delta;
        Mine.SP.Step(seconds);
        Opponent.SP.Step(seconds);
        if (!IsFighting) return;
        Clock.Step(seconds);
        battleRoundEndChecker.OnClock();
    }
}
