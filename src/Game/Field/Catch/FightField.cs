using Engine;
using QZO.TBL;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// The fight for a wild monster. The player's friends run up to it one after another and strike, while taps fill a gauge.
/// What is in the gauge at the end is the rating of the catch.
/// </summary>
public class FightField : Component
{
    /// <summary>From here on the gauge makes the wild one dizzy.</summary>
    const float Dizzy = 0.6f;
    const float FirstStart = 1.5f, StartsApart = 0.5f, Reach = 1.7f, FirstBlow = 0.4f, LastEffort = 2.5f;

    static FightField? undecided;

    Action<DeployVO, string, int>? mCallbackBattleComplete;
    DeployVO? enemy;
    FightStage? stage;
    Panel_FightField? panel;
    int mRorazUnitCount, mArriveRorazCount;
    /// <summary>
    /// The chance before the fight, and of what kind the creature is: both are asked for after its end too.
    /// </summary>
    int percent;
    table_roraz.Data.Values? kind;
    bool? comes;

    /// <summary>The one whose creature has yet to show how it has decided: its result waits for that.</summary>
    public static FightField? Undecided => undecided != null ? undecided : null;

    /// <summary>Called when the field is free again.</summary>
    public Action? Closed;

    public TapGauge Gauge { get; private set; } = new();
    /// <summary>The chance of a catch, in percent, if the fight ended now.</summary>
    public int Chance => CatchOdds.AfterFight(percent, Gauge.Rating, kind);
    public bool IsRunning => enemy is not null;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    /// <summary>Units a second: friends take a step in every other frame.</summary>
    static float Speed => Field.ATTECH_SPEED / 2;

    public static FightField Create(Node? parent) => new Node(nameof(FightField), parent).Add<FightField>();

    /// <param name="callbackBattle">Hears the marker's record, its uuid and the rating.</param>
    public void InitUserRoraz(Action<DeployVO, string, int> callbackBattle) => mCallbackBattleComplete = callbackBattle;

    /// <summary>The field deck against the current marker.</summary>
    public void StartFightField() =>
        StartFightField(Field.curMarkerData?.data ?? new(), Field.arrAttackDeck.Select(static member => member.roraz_key));

    /// <param name="team">Keys of monsters; those that the tables do not know stay away.</param>
    public void StartFightField(DeployVO wild, IEnumerable<int> team)
    {
        if (IsRunning) return;
        if (stage != null) Clear();
        enemy = wild;
        Gauge = new();
        mArriveRorazCount = 0;
        Field.isRorazFightMode = true;
        percent = CatchOdds.Percent(Field.curMarkerIsTouchOn, Field.curRemainExpandRange >= 1, Field.curFightPoint,
            wild.roraz_power_current);
        kind = wild.table_values;
        stage = PrefabLoader.GetPrefab(nameof(FightStage))!.Instantiate(Node).Get<FightStage>()!;
        if (GameManagerContainer.Instance.m_SettingInfo.IsAttackAR
            && Stage.Find<UIGPSItemPackage>() is { } markers && markers.GetItem(wild.uuid) is { } marker)
            stage.SetUpOutside(marker.objMarker.Position, Stage.Find<GyroCamCtrl>()!.Get<Camera>()!, Field.transformAvatar!, markers.Node);
        else stage.SetUpOnMeadow();
        var friends = stage.Fill(wild.table_values, team.Select(table_roraz.Data.GetItem));
        mRorazUnitCount = friends.Count;
        var layer = UIManager.Instance.GetUIParent(EUILayer.Above);
        panel = ResourceManager.LoadObject(PrefabLoader.GetPrefab(nameof(Panel_FightField)), layer)!
            .Get<Panel_FightField>()!;
        panel.Follow(this);
        GameSoundManager.Instance.PlaySFX(GameSound.ef_battle);
        GameSoundManager.Instance.PlayMusic(GameMusic.bgm_capture, 1);
        foreach (var (i, friend) in friends.Index()) StartRoutine(Approach(friend, FirstStart + i * StartsApart));
        if (friends.Count == 0) CallAfter(0, BattleEffectDone);
    }

    /// <summary>Counts once the first friend has set off.</summary>
    public void Tap()
    {
        if (!IsRunning || Gauge.Runners == 0) return;
        Gauge.Tap();
        stage!.Poke();
    }

    IEnumerator<Wait> Approach(FightStage.Fighter friend, float delay)
    {
        yield return Wait.Seconds(delay);
        Gauge.Join();
        panel!.CountIn(mRorazUnitCount - Gauge.Runners, (friend.Distance - Reach) / Speed + FirstBlow + LastEffort);
        stage!.SetOff(friend);
        while (friend.Distance > Reach)
        {
            yield return Wait.Frame;
            friend.Advance(Speed * Clock.Delta);
        }
        StartRoutine(stage.Attack(friend));
        yield return Wait.Seconds(FirstBlow);
        if (++mArriveRorazCount == mRorazUnitCount) CallAfter(LastEffort, BattleEffectDone);
    }

    protected override void OnUpdate()
    {
        if (!IsRunning) return;
        Gauge.Pass(Clock.Delta);
        stage!.IsDazed = Gauge.Value > Dizzy;
    }

    public void BattleEffectDone()
    {
        if (enemy is not { } wild) return;
        enemy = null;
        StopAllRoutines();
        CancelCalls();
        if (mArriveRorazCount > 0) StartRoutine(AwaitVerdict(isShy: wild.type == DeployVO.eType.Attack)); else Clear();
        mCallbackBattleComplete?.Invoke(wild, wild.uuid, Gauge.Rating);
    }

    // ---- the verdict

    /// <param name="isShy">A hidden one leaves the field if it is not caught. All others can be tried again.</param>
    IEnumerator<Wait> AwaitVerdict(bool isShy)
    {
        undecided = this;
        comes = null;
        panel!.Sink();
        yield return StartRoutine(stage!.Decide(() => comes, isShy));
        if (comes == true) yield return panel.Flash();
        Clear();
    }

    /// <summary>The answer is there, and the creature shows it.</summary>
    /// <returns>What to wait for before the result may be seen.</returns>
    public Wait Conclude(bool joins)
    {
        comes = joins;
        return Wait.Until(() => Undecided != this);
    }

    /// <summary>Without a verdict the stage closes: the request was refused, or is lost.</summary>
    public void EndWith(IWaitable request)
    {
        if (Undecided == this) StartRoutine(Ending());

        IEnumerator<Wait> Ending()
        {
            yield return Wait.For(request);
            if (comes is null) Clear();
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
            part.SetActive(false); // or they would hide the field and who stands in it for one more frame
            part.Destroy();
        }
        stage = null;
        if (BrakkaAttackContainer.IsThisClassExist) Field.isRorazFightMode = false;
        Closed?.Invoke();
    }
}
