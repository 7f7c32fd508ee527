using System.Numerics;
using Engine;
using static Game.ETutorialType;

namespace Game;

/// <summary>
/// Chooses the next lesson in the field, and runs it in the overlay. Everything in these lessons is staged with the
/// field's own parts: the server only receives the progress, and the scene is set up from the progress alone.
/// </summary>
public partial class UIBrakkaGOTutorial : UIBase
{
    public enum EBrakkaTutorialType { Attack, King, KingFinish, FreeView_1, FreeView_2 }

    /// <param name="Restore">Sets the scene up for the stored progress, whatever was there before.</param>
    /// <param name="Team">The first of them follows the player.</param>
    sealed record FieldLesson(ETutorialType Progress, Coordinates Location, List<CRorazData> Team,
        Action Restore, Func<Step[]> Steps);

    const EUIPage Hud = EUIPage.UIAttackInven;
    const int FullWater = BrakkaAttackContainer.BRAKKA_WATER_MAX_COUNT;
    const float IdleStickAlpha = 0.35f;
    /// <summary>Seconds until trees and houses have made room for the lesson's objects.</summary>
    const float SceneryDelay = 0.4f;

    static readonly Coordinates village = new(40.74856, -73.98687);
    /// <summary>A clearing in the woods, on the land that the lesson on the map calls Windy Hill.</summary>
    static readonly Coordinates hill = new(40.76763, -74.00805);
    static readonly Coordinates square = new(48.859642, 2.292376);

    [Linked] UIBuildingNameSpawner buildingNames = null!;

    FieldLesson lesson = null!;
    LessonWorld world = null!;
    UIAttackInven m_goAttackInven = null!;

    public EBrakkaTutorialType m_eCurTutorial { get; private set; }

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    static GameManagerContainer Progress => GameManagerContainer.Instance;

    bool IsFreeView => m_eCurTutorial >= EBrakkaTutorialType.FreeView_1;
    int Reached => Progress.m_nTutorialStep[(int)lesson.Progress];

    public static EBrakkaTutorialType CheckStep() =>
        Progress.IsCheckTutorial(Preview_1) ? EBrakkaTutorialType.FreeView_1
        : Progress.IsCheckTutorial(Preview_3) ? EBrakkaTutorialType.FreeView_2
        : Progress.IsCheckTutorial(NewRenew) ? EBrakkaTutorialType.Attack
        : Progress.IsCheckTutorial(NewBrakkaGo_1) ? EBrakkaTutorialType.King : EBrakkaTutorialType.KingFinish;

    public override void Show(bool show)
    {
        base.Show(show);
        if (show) StartRoutine(StartTutorial());
    }

    IEnumerator<Wait> StartTutorial()
    {
        m_eCurTutorial = CheckStep();
        lesson = m_eCurTutorial switch
        {
            EBrakkaTutorialType.Attack => new(NewRenew, village, [new(SystemValues.LessonCreature, 0)],
                InitAttackRestore, AttackSteps),
            EBrakkaTutorialType.King => new(NewBrakkaGo_1, hill, LessonTeams.Mine(), InitKingRestore, KingSteps),
            EBrakkaTutorialType.KingFinish => new(NewBrakkaGo_2, SensorManager.LastPosition, LessonTeams.Mine(),
                InitKingFinishRestore, KingFinishSteps),
            EBrakkaTutorialType.FreeView_1 => new(Preview_1, SensorManager.LastPosition, [new(Thistlecat, 0)],
                InitFreeViewRestore_1, FreeViewSteps_1),
            _ => new(Preview_3, square, [new(Thistlecat, 0)], InitFreeViewRestore_2, FreeViewSteps_2),
        };
        Field.ShowGPSLoading(true);
        Field.isFieldState = true;
        Field.curFightPoint = PowerToShow();
        world = Stage.Find<LessonWorld>()!;
        world.Open(lesson.Location, IsFreeView ? EPlayerType.Vez : m_DataManager.GetAccount().ePlayerType,
            lesson.Team[0].m_nKey);
        m_goAttackInven = m_UIManager.GetUI<UIAttackInven>(Hud)!;
        m_goAttackInven.Show(true);
        yield return Wait.Frame;
        lesson.Restore();
        yield return Wait.Until(() => world.Location.Ground.IsReady);
        yield return Wait.RealSeconds(SceneryDelay);
        if (!Session.isLogin) yield break; // signed out meanwhile: the lesson would cover the message about it
        Device.TrimMemory();
        Field.ShowGPSLoading(false);
        m_SoundManager.PlayMusic(GameSoundManager.GameMusic.bgm_explore, 1);
        UILobbyTutorial.Open(new(lesson.Progress, lesson.Steps()) { MaySkip = !IsFreeView }, isSet: true);
    }

    /// <summary>The combat points of the player's own deck. Without one, those of the lesson's team.</summary>
    int PowerToShow()
    {
        if (m_DataManager.GetCurrentDeck(ERorazDeckType.Attack) is { } deck && !deck.IsEmpty() && !IsFreeView)
            return deck.Members.Sum(static roraz => roraz.m_nCombatPoint);
        lesson.Team.ForEach(static roraz => roraz.UpdateAwakeningStat([])); // calculates its combat points
        return lesson.Team.Sum(static roraz => roraz.m_nCombatPoint);
    }

    // ---- setting the scene

    /// <summary>Clears the scene, and resets the HUD.</summary>
    /// <param name="owner">Text key of the land owner's name; 0 for the player, null to hide the name.</param>
    void Clear(Vector3 position, bool gps, int water, int mileage, int? owner)
    {
        buildingNames.DespawnAll();
        world.Clear(position);
        SetGps(gps);
        ShowSite(null);
        DimStickIcon(true);
        var hud = m_goAttackInven;
        hud.InitTutorialItemCnt();
        hud.ChangeWaterCount(water);
        hud.TutorialMilleage(mileage);
        hud.TutorialKingNickNameShow(owner is not null, owner ?? 0);
        hud.TutorialNameIcon(isKing: !IsFreeView);
        hud.TutorialItemLeftShow(m_eCurTutorial is EBrakkaTutorialType.King or EBrakkaTutorialType.KingFinish);
        hud.TutorialItemRightShow(!IsFreeView);
        hud.m_goKolvaBtn.SetActive(false);
        hud.Node.GetInChildren<GoodsDrawer>()?.Node.SetActive(false);
        if (!IsFreeView) return;
        foreach (string name in (string[])[nameof(hud.Click_Menu), nameof(hud.Click_Post)])
            Spot.FindNode(Hud, name)?.SetActive(false);
    }

    void SetGps(bool on)
    {
        Progress.m_SettingInfo.IsAttackGPS = on;
        CommonUtil.SaveSettingFile();
        m_goAttackInven.UpdateGPSMode(false);
    }

    void DimStickIcon(bool isDim) => m_goAttackInven.m_goMoveStick.Get<Widget>()!.Alpha = isDim ? IdleStickAlpha : 1;

    void ShowSite(Vector3? site)
    {
        world.ShowSite(site);
        m_goAttackInven.UIFieldShow(site is null, hide_stick: site is not null);
        m_goAttackInven.UIBuildingBuild(false);
    }

    void Announce(int text) => Announce(TableManager.GetString(text));
    void Announce(string message) => m_UIManager.ShowActionMessage(message, isBrakkaKing: true);

    // ---- steps that the lessons share

    Step From(int progress) => Step.From(progress, m_UIManager.HideAllPopup + lesson.Restore);
    Step Report(int progress) => Step.Report(lesson.Progress, progress);

    static Step TapItem(EFieldButton button, Action instead) => Step.Tap(Hud, $"ClickItemUse({(int)button})", instead);
    static Step Agree() => Step.Tap(EUIPage.UIPopupAttackDialog, nameof(UIPopupAttackDialog.Click_OK)).Bright();

    Step Finish(int progress, eSCENE_TYPE scene) => Report(progress).OnEnter(() => FirstScene.Open(scene));

    /// <summary>
    /// Lets the player walk until the goal is within the given distance. Meanwhile the HUD only shows its stick,
    /// because its other buttons would have real effects.
    /// </summary>
    /// <param name="dialogue">A single line, shown until the player sets off.</param>
    /// <param name="task">The text that repeats the task at the edge of the screen.</param>
    Step[] Walk(int dialogue, int task, Func<Node?> goal, float markHeight, float arrivalDistance) =>
    [
        Step.Await(() => world.IsSettingOff)
            .Saying(dialogue)
            .Showing(() => m_goAttackInven.m_goMoveStick)
            .Interactive()
            .OnEnter(() =>
            {
                world.BeginWalk(goal()!, markHeight);
                m_goAttackInven.UIShow(false);
                DimStickIcon(false);
                Announce(task);
            }),
        Step.Await(() => world.DistanceTo(goal()!) < arrivalDistance).Interactive(),
        Step.Do(() =>
        {
            world.EndWalk();
            world.Guide.End();
            world.Face(goal()!.Position);
            m_goAttackInven.UIShow(true);
            DimStickIcon(true);
        }),
    ];

    /// <summary>Sends a cat, which looks around, runs off and leaves an arrow. The hidden object appears.</summary>
    Step[] SendGuide(int cat, Func<ZoneObject> hidden, GameSoundManager.GameSound call) =>
    [
        Step.Await(() => world.Guide.Arrow != null).OnEnter(() =>
        {
            world.Guide.Target = hidden;
            world.Guide.PlayAniUseItemRoraz(cat, world.Avatar.Node, call, pause: 0.5f);
        }),
        Step.Pause(0.8f).OnEnter(() =>
        {
            hidden().Node.SetActive(true);
            Tween.Scale(hidden().Node, Vector3.One, 0.6f).From(new(0.01f)).With(Ease.OutBack);
            m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_zz1);
        }),
    ];
}
