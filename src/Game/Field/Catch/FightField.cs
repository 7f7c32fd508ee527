using Engine;
using QZO.TBL;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// The fight for a wild monster. The monsters of the player's deck (the friends) run up to it one after another and
/// attack, while taps fill a gauge. Its final level is the rating of the catch.
/// </summary>
public class FightField : Component
{
    /// <summary>Level of the gauge above which the wild monster is dazed.</summary>
    const float DazedLevel = 0.6f;
    /// <summary>Seconds until the first friend starts running, and between two friends.</summary>
    const float FirstStartDelay = 1.5f, StartInterval = 0.5f;
    const float AttackRange = 1.7f, FirstHitDelay = 0.4f;
    /// <summary>Seconds from the first hit of the last friend to the end of the fight.</summary>
    const float FinalSeconds = 2.5f;

    static FightField? undecided;

    Action<DeployVO, string, int>? mCallbackBattleComplete;
    DeployVO? enemy;
    FightStage? stage;
    Panel_FightField? panel;
    int mRorazUnitCount, mArriveRorazCount;
    /// <summary>The chance before the fight, in percent. The panel still needs it after the fight has ended.</summary>
    int initialPercent;
    table_roraz.Data.Values? kind;
    bool? verdict;

    /// <summary>The fight whose creature has yet to show whether it joins. The result popup waits for it.</summary>
    public static FightField? Undecided => undecided != null ? undecided : null;

    /// <summary>Called when the stage of the fight has been removed.</summary>
    public Action? Closed;

    public TapGauge Gauge { get; private set; } = new();
    /// <summary>The chance of a catch, in percent, if the fight ended now.</summary>
    public int Chance => CatchOdds.AfterFight(initialPercent, Gauge.Rating, kind);
    public bool IsRunning => enemy is not null;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    /// <summary>Running speed of the friends, in units of the stage per second.</summary>
    static float Speed => Field.ATTECH_SPEED / 2;

    public static FightField Create(Node? parent) => new Node(nameof(FightField), parent).Add<FightField>();

    /// <param name="callbackBattle">Receives the marker's record, its uuid and the rating.</param>
    public void InitUserRoraz(Action<DeployVO, string, int> callbackBattle) =>
        mCallbackBattleComplete = callbackBattle;

    /// <summary>Starts a fight of the field deck against the creature of the current marker.</summary>
    public void StartFightField() =>
        StartFightField(Field.curMarkerData?.data ?? new(),
            Field.arrAttackDeck.Select(static member => member.roraz_key));

    /// <param name="team">Keys of the player's monsters. Unknown keys are ignored.</param>
    public void StartFightField(DeployVO wild, IEnumerable<int> team)
    {
        if (IsRunning) return;
        if (stage != null) Clear();
        enemy = wild;
        Gauge = new();
        mArriveRorazCount = 0;
        Field.isRorazFightMode = true;
        initialPercent = CatchOdds.Percent(Field.curMarkerIsTouchOn, Field.curRemainExpandRange >= 1,
            Field.curFightPoint, wild.roraz_power_current);
        kind = wild.table_values;
        stage = PrefabLoader.GetPrefab(nameof(FightStage))!.Instantiate(Node).Get<FightStage>()!;
        if (GameManagerContainer.Instance.m_SettingInfo.IsAttackAR
            && Stage.Find<UIGPSItemPackage>() is { } markers && markers.GetItem(wild.uuid) is { } marker)
            stage.SetUpOutside(marker.objMarker.Position, Stage.Find<GyroCamCtrl>()!.Get<Camera>()!,
                Field.transformAvatar!, markers.Node);
        else stage.SetUpOnMeadow();
        var friends = stage.PlaceFighters(wild.table_values, team.Select(table_roraz.Data.GetItem));
        mRorazUnitCount = friends.Count;
        var layer = UIManager.Instance.GetUIParent(EUILayer.Above);
        panel = ResourceManager.LoadObject(PrefabLoader.GetPrefab(nameof(Panel_FightField)), layer)!
            .Get<Panel_FightField>()!;
        panel.Follow(this);
        GameSoundManager.Instance.PlaySFX(GameSound.ef_battle);
        GameSoundManager.Instance.PlayMusic(GameMusic.bgm_capture, 1);
        foreach (var (i, friend) in friends.Index())
            StartRoutine(Approach(friend, FirstStartDelay + i * StartInterval));
        if (friends.Count == 0) CallAfter(0, BattleEffectDone);
    }

    /// <summary>Fills the gauge. Does nothing until the first friend has started running.</summary>
    public void Tap()
    {
        if (!IsRunning || Gauge.Friends == 0) return;
        Gauge.Tap();
        stage!.Squash();
    }

    IEnumerator<Wait> Approach(FightStage.Fighter friend, float delay)
    {
        yield return Wait.Seconds(delay);
        Gauge.AddFriend();
        panel!.ShowRemainingFriends(mRorazUnitCount - Gauge.Friends,
            (friend.Distance - AttackRange) / Speed + FirstHitDelay + FinalSeconds);
        stage!.StartRunning(friend);
        while (friend.Distance > AttackRange)
        {
            yield return Wait.Frame;
            friend.Advance(Speed * Clock.Delta);
        }
        StartRoutine(stage.Attack(friend));
        yield return Wait.Seconds(FirstHitDelay);
        if (++mArriveRorazCount == mRorazUnitCount) CallAfter(FinalSeconds, BattleEffectDone);
    }

    protected override void OnUpdate()
    {
        if (!IsRunning) return;
        Gauge.Decay(Clock.Delta);
        stage!.IsDazed = Gauge.Value > DazedLevel;
    }

    public void BattleEffectDone()
    {
        if (enemy is not { } wild) return;
        enemy = null;
        StopAllRoutines();
        CancelCalls();
        if (mArriveRorazCount > 0)
            StartRoutine(AwaitVerdict(isHidden: wild.type == DeployVO.eType.Attack));
        else Clear();
        mCallbackBattleComplete?.Invoke(wild, wild.uuid, Gauge.Rating);
    }

    // ---- the verdict

    /// <param name="isHidden">A hidden creature leaves if it is not caught. Others can be tried again.</param>
    IEnumerator<Wait> AwaitVerdict(bool isHidden)
    {
        undecided = this;
        verdict = null;
        panel!.SlideOut();
        yield return StartRoutine(stage!.Decide(() => verdict, isHidden));
        if (verdict == true) yield return panel.Flash();
        Clear();
    }

    /// <summary>Passes on the server's answer, which the creature then acts out.</summary>
    /// <returns>A wait that ends when the result may be shown.</returns>
    public Wait ShowVerdict(bool joins)
    {
        verdict = joins;
        return Wait.Until(() => Undecided != this);
    }

    /// <summary>Removes the stage if the request is refused or lost: there is no result to act out then.</summary>
    public void CloseIfFailed(IWaitable request)
    {
        if (Undecided == this) StartRoutine(Ending());

        IEnumerator<Wait> Ending()
        {
            yield return Wait.For(request);
            if (verdict is null) Clear();
        }
    }

    protected override void OnDisabled() { if (stage != null) Clear(); }

    void Clear()
    {
        enemy = null;
        undecided = null;
        StopAllRoutines();
        CancelCalls();
        foreach (var part in (Node[])[stage!.Node, panel!.Node])
        {
            part.SetActive(false); // Destroy() takes effect later: they would cover the field for one more frame
            part.Destroy();
        }
        stage = null;
        if (BrakkaAttackContainer.IsThisClassExist) Field.isRorazFightMode = false;
        Closed?.Invoke();
    }
}
