/*
 * Stages the lesson whose progress runs from 0 to 4. InitAttackRestore builds the scene from
 * Reached alone, and AttackSteps returns the steps that StartTutorial hands to the overlay. The
 * steps change the HUD by hand to the same values that the restore would set, so both have to be
 * changed together. Catch, ShowPopupResult, BuildVillage and AddWild also serve the lesson on the
 * hill.
 */
using System.Numerics;
using Engine;
using QZO.TBL;

namespace Game;

// The first visit to the field: the player catches a creature, walks to a box, and drinks.
public partial class UIBrakkaGOTutorial
{
    [KeyOf<table_roraz>] const int FirstCatch = 1041232;
    [KeyOf<table_decoopt>] const int TownHall = 10011, Observatory = 10017;
    [Text] const int WalkToBox = 81262;
    /// <summary>
    /// Report stores these numbers, and From marks where the steps for them begin. The restore
    /// compares them with &gt;=, so they must rise in the order of play.
    /// </summary>
    const int Caught = 2, BoxOpened = 3, Refreshed = 4;
    const int FirstMileage = 75, WildPower = 6000;
    const EUIPage Result = EUIPage.UIPopupCatchResult;
    const string WildId = "1", BoxId = "2";
    /// <summary>
    /// BoxArrival both ends the walk and sets how far from the box a returning player starts.
    /// </summary>
    const float MarkerHeight = 2.5f, BoxTop = 5, BoxArrival = 30;

    [KeyOf<table_roraz>] static readonly int[] villagers = [1031535, 1051515, 1061524];
    /// <summary>
    /// Paired with villagers by index. Zip stops at the shorter list, so a key without a position
    /// would add no creature.
    /// </summary>
    static readonly Vector3[] villagerPositions = [new(-12, 0, 44), new(15, 0, 66), new(-16, 0, 92)];
    static readonly Vector3 wildPosition = new(-1, 0, 17), boxPosition = new(3, 0, 80);

    /// <summary>Diri's creatures, which haunt the village until a green tree grows there.</summary>
    List<WildCreature> m_goEffectRoraz = [];

    /// <summary>
    /// Null while there is no such marker, so steps call it through a function when they need it.
    /// </summary>
    Node? Marker(string uuid) => world.Markers.GetItem(uuid)?.objMarker;

    void InitAttackRestore()
    {
        bool caught = Reached >= Caught;
        bool opened = Reached >= BoxOpened;
        // A player who has opened the box returns to where the walk ended: 80 - 30 gives (3, 0,
        // 50). Others begin at the origin.
        var position = opened ? boxPosition - Vector3.UnitZ * BoxArrival : default;
        // The catch costs one water and earns 75 mileage, so both values depend on it. GPS stays
        // off after the box, because the steps that turn it off come earlier.
        Clear(position, gps: HasLocation && !opened,
            caught ? FullWater - 1 : FullWater, caught ? FirstMileage : 0, owner: null);
        BuildVillage();
        if (!caught) AddWild(FirstCatch, FirstMileage);
        // Once the box is open, its water is in the inventory instead of on the field.
        if (opened) m_goAttackInven.SetTutorialWater(1);
        else world.AddMarker(new() { uuid = BoxId, deploy_type = DeployVO.DEPLOY_TYPE_ITEM_RECOVERY }, boxPosition);
    }

    /// <summary>
    /// True if the device knows its location. Otherwise GPS mode is off from the start, as the player could not walk
    /// in it.
    /// </summary>
    static bool HasLocation => SensorManager.Fix is not null;

    /// <summary>Builds a straight path, past two buildings and the creatures that haunt the village.</summary>
    void BuildVillage()
    {
        // Clearings at 0, 16, 32, 48 and 64 with a radius of 12 overlap, which leaves no gap in
        // the path.
        for (int ahead = 0; ahead < boxPosition.Z; ahead += 16) world.AddClearing(new(0, 0, ahead), 12);
        world.AddBuilding(TownHall, new(-27, 0, 72), -30);
        world.AddBuilding(Observatory, new(26, 0, 112), 20);
        m_goEffectRoraz = [.. villagers.Zip(villagerPositions, world.AddCreature)];
    }

    /// <summary>
    /// Both lessons with a catch use the same id and place, which lets Catch find the creature in
    /// either.
    /// </summary>
    void AddWild(int key, int points) => world.AddMarker(new()
    {
        uuid = WildId, deploy_type = DeployVO.DEPLOY_TYPE_RORAZ, deploy_key = key,
        roraz_point = points, roraz_power_current = WildPower,
    }, wildPosition);

    /// <summary>
    /// The two GPS steps are passed over if GPS is already off, as it is without a known location.
    /// The walk needs it off. Opening the box is reported before its result popup, and the lobby
    /// button's own action is replaced by nothing because Finish opens that scene.
    /// </summary>
    Step[] AttackSteps() =>
    [
        From(0),
        .. Catch(meet: 2770, fight: 2780, Caught, mileage: FirstMileage),
        Step.Do(() => m_goAttackInven.TutorialMilleage(FirstMileage)),

        From(Caught),
        Step.Say(2790).Bright(),
        Step.Say(2800).Showing(static () => Spot.FindNode(Hud, "Stamina")),
        Step.Tap(Hud, nameof(UIAttackInven.Click_GPSMode)).Saying(2810).Unless(static () => !IsGpsOn),
        Agree().Unless(static () => !IsGpsOn),
        .. Walk(2815, WalkToBox, () => Marker(BoxId), BoxTop, BoxArrival),
        Step.Tap(() => Marker(BoxId), () => world.Markers.GetItem(BoxId)!.OpenMarker()).Above(MarkerHeight).Bright(),
        Report(BoxOpened),
        Step.Pause(0.8f).OnEnter(() => world.Markers.RemoveMarkerDelay(world.Markers.GetItem(BoxId))),
        ShowPopupResult(CatchResultType.GET_BRAKKA_WATER, 1).OnEnter(() => m_goAttackInven.SetTutorialWater(1)),

        From(BoxOpened),
        TapItem(EFieldButton.Water, Drink).Saying(2820),
        Step.Pause(1.2f),
        Step.Tap(Hud, nameof(UIAttackInven.Click_Menu)).Saying(2830),
        Step.Tap(EUIPage.UIPopupAttackMenu, nameof(UIPopupAttackMenu.Click_Lobby), static () => { }),
        Finish(Refreshed, eSCENE_TYPE.LOBBY),
    ];

    static bool IsGpsOn => Progress.m_SettingInfo.IsAttackGPS;

    /// <summary>The steps of a catch. The fight and its gauge are real, but the creature is always caught.</summary>
    Step[] Catch(int meet, int fight, int progress, int mileage) =>
    [
        Step.Tap(() => Marker(WildId), () =>
        {
            // Sets the current marker first: the fight, the removal after the catch and the result
            // popup read it from Field.
            Field.SetCurrentMarkerData(world.Markers.GetItem(WildId)!, isTouchOn: true);
            m_UIManager.OpenPopup(EUIPage.UIPopupMarkerRorazInfo);
        }).Above(MarkerHeight).Saying(meet).Bright(),
        Step.Tap(EUIPage.UIPopupMarkerRorazInfo, nameof(UIPopupMarkerRorazInfo.Click_Catch), StartFight)
            .Saying(fight)
            .Bright()
            .About(EUIPage.UIPopupMarkerRorazInfo, "Model"),
        Step.Await(() => !world.Fight.IsRunning).Interactive(),
        Report(progress).OnEnter(() =>
        {
            // Undoes StartFight's hiding of the HUD and takes one water, as the restore does for
            // this progress.
            world.Markers.RemoveMarkerData(Field.curMarkerData);
            m_goAttackInven.Node.SetActive(true);
            m_goAttackInven.ChangeWaterCount(FullWater - 1);
            m_SoundManager.PlayMusic(GameSoundManager.GameMusic.bgm_explore, 1);
        }),
        ShowPopupResult(CatchResultType.SUCCESS, SystemValues.CatchLessonPoints.Value, mileage,
            SystemValues.CatchLessonHearts.Value),
    ];

    /// <summary>
    /// Runs in place of the popup's catch button. The next step waits until the fight is no longer
    /// running, so it must have been started here.
    /// </summary>
    void StartFight()
    {
        m_UIManager.HideUI(EUIPage.UIPopupMarkerRorazInfo);
        m_goAttackInven.Node.SetActive(false);
        world.Fight.StartFightField(Field.curMarkerData!.data, lesson.Team.Select(static roraz => roraz.m_nKey));
    }

    /// <summary>
    /// Entering the step opens the popup, and closing it ends the step. The values depend on the
    /// type: a successful catch passes points, mileage and hearts, water passes its amount, and the
    /// mileage result passes none.
    /// </summary>
    Step ShowPopupResult(CatchResultType type, params long[] values) =>
        Step.Await(() => !m_UIManager.IsOpen(Result)).Interactive().OnEnter(() =>
        {
            var popup = m_UIManager.GetUI<UIPopupCatchResult>(Result)!;
            popup.isTutorial = true;
            popup.SetResult(new(type, values) { Marker = Field.curMarkerData?.data }, null);
            popup.Show(true);
        });

    /// <summary>
    /// Gives back the one water spent on the catch and empties the inventory slot. It needs a
    /// companion, on whom the effect is shown.
    /// </summary>
    void Drink()
    {
        m_goAttackInven.ChangeWaterCount(FullWater);
        m_goAttackInven.SetTutorialWater(0);
        m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_item_water);
        UIAttackField.ShowFieldEffect(eFieldEffectType.Recovery, world.Avatar.Lead!);
    }
}
