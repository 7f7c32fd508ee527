/*
 * Stages two short visits that end by reporting progress 1 and opening the map. Each pairs a
 * restore method, which builds the scene, with a method that lists its steps. They share
 * m_goTempBuilding as the landmark to tap, so the restore has to run before a step looks for it.
 * With no progress in between, From(0) is the one place to resume.
 */
using System.Numerics;
using QZO.TBL;

namespace Game;

// Two visits to the field for players who have no name yet. They walk as Vez.
public partial class UIBrakkaGOTutorial
{
    [KeyOf<table_roraz>] const int Thistlecat = 1331124;
    [Text] const int Nobody = 81003, Vez = 3002, Henchman = 81299;
    [Text] const int TapTheHall = 81294, WalkToTower = 81295;
    const float LandmarkHeight = 4, TowerTop = 22, TowerArrival = 50;

    void InitFreeViewRestore_1()
    {
        // The real surroundings may be built up, so the player and the landmark, 42 m to the
        // north, are placed from the nearest free point.
        var position = world.Location.NearestFreePoint(default, 1);
        Clear(position, gps: true, FullWater, 0, Nobody);
        m_goTempBuilding = world.AddBuilding(TownHall, position + Vector3.UnitZ * 42);
        buildingNames.Spawn(m_goTempBuilding, Decorations.Name(TownHall));
    }

    Step[] FreeViewSteps_1() =>
    [
        From(0),
        TapLandmark().Saying(3580).OnEnter(() => Announce(TapTheHall)),
        LeaveForMap(3590),
        Finish(1, eSCENE_TYPE.GOOGLEMAP),
    ];

    void InitFreeViewRestore_2()
    {
        Clear(default, gps: false, FullWater, 0, Henchman);
        // The steps send the companion away before the guide of the same kind runs off, so a
        // restore has to bring her back.
        world.Avatar.ShowLead(Thistlecat);
        world.AddClearing(default, 14);
        m_goTempBuilding = world.AddBuilding(Observatory, new(6, 0, 110));
        // Stays hidden until SendGuide reveals it.
        m_goTempBuilding.Node.SetActive(false);
        world.AddBuilding(Cottage, new(-16, 0, 60), -30);
    }

    Step[] FreeViewSteps_2() =>
    [
        From(0),
        Step.Say(3650).Bright(),
        Step.Do(() => world.Avatar.ShowLead(0)),
        .. SendGuide(Thistlecat, () => m_goTempBuilding, GameSoundManager.GameSound.ef_zz7),
        .. Walk(3660, WalkToTower, () => m_goTempBuilding.Node, TowerTop, TowerArrival),
        TapLandmark().Saying(3665),
        LeaveForMap(3670).OnEnter(() => m_goAttackInven.TutorialKingNickNameShow(true, Vez)),
        Finish(1, eSCENE_TYPE.GOOGLEMAP),
    ];

    Step TapLandmark() => Step.Tap(() => m_goTempBuilding.Node, () =>
    {
        m_goTempBuilding.ShowEffect("ef_kolvatreeon").DestroyAfter(2);
        m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_zz4);
    }).Above(LandmarkHeight).Bright();

    /// <summary>
    /// The button's own action is replaced by nothing, because the Finish step after it opens the
    /// map.
    /// </summary>
    static Step LeaveForMap(int dialogue) => TapItem(EFieldButton.Map, static () => { }).Saying(dialogue).Bright();
}
