/*
 * Stages the longest lesson, from the catch of the Clovercat to the harvest, and the farewell that
 * follows as a lesson of its own. KingSteps joins the chapters, and InitKingRestore rebuilds the
 * hill for the progress at which one of them begins. The chapters share the tree, the cottage and
 * the two sites through fields, which the restore fills and later steps replace. The cottage's
 * progress is reported by its build button, and the battle takes place in another scene, so the
 * lesson continues after it from HillWon.
 */
using System.Numerics;
using Engine;
using EventSystem;
using EventSystem.Msg;
using QZO.TBL;
using static Game.GameSoundManager;

namespace Game;

// Dorud's hill: a guide finds his tree, the player builds a cottage and defeats him, then plants and harvests a tree.
public partial class UIBrakkaGOTutorial
{
    /// <summary>
    /// Challenge does not report this number. It has to be stored by the time the player returns
    /// from the battle, so that planting comes next.
    /// </summary>
    public const int HillWon = 5;

    /// <summary>The creature that finds the tree, and joins the player for good.</summary>
    [KeyOf<table_roraz>] public const int Clovercat = 1221141;
    [KeyOf<table_decoopt>] const int Cottage = 1032;
    [Text] const int Dorud = 81259, SendTreeGuide = 81106, TreeGuideSetsOff = 81042, WalkToTree = 81265;
    [Text] const int CottageName = 83032, AskTake = 83033, Yes = 821, MeadowDeck = 81062, WonLand = 81034;
    [Text] const int AskPlantHere = 81023, KolvaPicked = 81101, AskMap = 81196, Farewell = 2090;
    /// <summary>
    /// These leave out 5, which is HillWon. The restore compares them with &gt;=, so their order
    /// must follow the chapters.
    /// </summary>
    const int CatCaught = 1, TreeFound = 2, CottageBought = 3, CottageBuilt = 4, Harvested = 6;
    /// <summary>
    /// Key under which the angle of the cottage is kept on the device, since the progress number
    /// alone could not restore it.
    /// </summary>
    const string CottageAngle = "LessonCottageAngle";
    const EUIPage TreePopup = EUIPage.UIPopupBrakkaKingKolvaTree;
    const float TreeHeight = 7, TreeTop = 14, TreeArrival = 30;

    static readonly Vector3 treePosition = new(4, 0, 88);
    /// <summary>
    /// Works out as (4, 0, 58), just where the walk to the tree ends. Players who return after
    /// buying the cottage start here.
    /// </summary>
    static readonly Vector3 camp = treePosition - Vector3.UnitZ * TreeArrival;
    static readonly Vector3 cottagePosition = new(14, 0, 76);
    static readonly Vector3 catOffset = new(-5, 0, -9);

    /// <summary>
    /// Holds the dark tree at first, and the player's own tree once it is planted. Steps read it
    /// through functions to get the current one.
    /// </summary>
    KolvaTree m_goKolvaTree = null!;
    /// <summary>
    /// The cottage in this lesson, the landmark in the free views.
    /// </summary>
    Building m_goTempBuilding = null!;
    /// <summary>The building sites of the cottage and of the player's tree.</summary>
    Node cottageSite = null!, treeSite = null!;

    void InitKingRestore()
    {
        bool caught = Reached >= CatCaught;
        // The lesson starts with 75 mileage, which the catch fills up and the result after it
        // resets to 0.
        Clear(Reached >= CottageBought ? camp : default, gps: false,
            caught ? FullWater - 1 : FullWater, caught ? 0 : FirstMileage, Dorud);
        BuildVillage();
        cottageSite = world.AddClearing(cottagePosition, 12);
        treeSite = world.AddClearing(treePosition, 14);
        world.AddClearing(camp, 14);
        m_goKolvaTree = world.AddTree(treePosition, isDark: true);
        // SendGuide makes the tree appear when the cat has found it.
        m_goKolvaTree.Node.SetActive(Reached >= TreeFound);
        m_goAttackInven.SetTutorialKolvaTree(caught ? 1 : 0);
        // The guide is in the inventory only between the catch and her search, hence the exact
        // comparison.
        m_goAttackInven.SetTutorialHawk(Reached == CatCaught ? 1 : 0);
        // The creature is worth just what is missing: MAILLEAGE_MAX - 75, added to the 75 from the
        // start, reaches the maximum.
        if (!caught) AddWild(Clovercat, Field.MAILLEAGE_MAX - FirstMileage);
        if (Reached >= CottageBuilt) world.AddBuilding(Cottage, cottagePosition, Prefs.GetInt(CottageAngle));
        // Only at this progress is the walk to the tree still ahead, so only then does the guide
        // have to point to it again. The target is set before the call, as in SendGuide.
        if (Reached != TreeFound) return;
        world.Guide.Target = () => m_goKolvaTree;
        world.Guide.PlayAniUseItemRoraz(0, world.Avatar.Node, GameSound.ef_zz6, pause: 0);
    }

    /// <summary>
    /// Each From repeats the number that the chapter before it ends with, so playing on and
    /// resuming lead to the same scene. PlaceCottage has no Report here because ShowPlan's button
    /// sends it.
    /// </summary>
    Step[] KingSteps() =>
    [
        From(0),
        .. Catch(meet: 3340, fight: 0, CatCaught, mileage: Field.MAILLEAGE_MAX - FirstMileage),
        ShowPopupResult(CatchResultType.MILLEAGE).OnEnter(() =>
        {
            // Sets the same mileage and item counts as the restore does once the cat is caught.
            m_goAttackInven.TutorialMilleage(0);
            m_goAttackInven.SetTutorialHawk(1);
            m_goAttackInven.SetTutorialKolvaTree(1);
        }),
        From(CatCaught), .. SendClovercat(), Report(TreeFound),
        From(TreeFound), .. MeetDorud(), .. BuyCottage(), Report(CottageBought),
        From(CottageBought), .. PlaceCottage(),
        From(CottageBuilt), .. Challenge(),
        From(HillWon), .. PlantTree(), .. Harvest(),
    ];

    /// <summary>
    /// The popups are opened in their tutorial form, and the last tap only closes them. The search
    /// itself is staged by SendGuide, and the caller reports the tree as found after it.
    /// </summary>
    Step[] SendClovercat() =>
    [
        Step.Say(3350).Bright(),
        TapItem(EFieldButton.Guide,
            static () => UIPopupBrakkaSpecifiedRoraz.OpenSpecificRoraz_Tutorial(
                Clovercat, TableManager.GetString(SendTreeGuide)))
            .Saying(3360),
        Step.Tap(static () => Tile(Clovercat), static () => UIPopupBrakkaSpecifiedRoraz.Page.SetData_Tutorial()),
        Step.Tap(EUIPage.UIPopupBrakkaSpecifiedRoraz, "Click_KolvaUse", m_UIManager.HideAllPopup),
        Step.Do(() =>
        {
            // The item is used up, as the restore shows it from TreeFound on.
            m_goAttackInven.SetTutorialHawk(0);
            Announce(TreeGuideSetsOff);
        }),
        .. SendGuide(Clovercat, () => m_goKolvaTree, GameSound.ef_zz6),
    ];

    /// <summary>
    /// The walk ends 30 m from the tree, close enough to tap it. Closing the popup keeps the
    /// button's own action, as no other is given.
    /// </summary>
    Step[] MeetDorud() =>
    [
        .. Walk(3370, WalkToTree, () => m_goKolvaTree.Node, TreeTop, TreeArrival),
        TapDarkTree(),
        Step.Pause(1),
        Step.Tap(TreePopup, nameof(UIPopupBrakkaKingKolvaTree.Click_Close)).Saying(3380).Bright(),
    ];

    /// <summary>
    /// Fits the dark tree only: it opens the popup with isDiri set, while PlantTree opens it
    /// without.
    /// </summary>
    Step TapDarkTree() =>
        Step.Tap(() => m_goKolvaTree.Node, static () => UIPopupBrakkaKingKolvaTree.Page.Init_Tutorial(isDiri: true))
            .Above(TreeHeight)
            .Bright();

    /// <summary>The steps for buying a cottage. The market opens at the page with cottages.</summary>
    Step[] BuyCottage()
    {
        // Looks up the group of the cottage in the table, so the page follows if the cottage is
        // moved to another group.
        static void OpenMarket() =>
            UIPopupBrakkaMarket.Page.Open(table_decoopt.Data.GetItem(Cottage)!._deco_group);
        static PriceButton? Price()
        {
            // Null until the market is open and its list has a first cell with a price. The cells
            // are reused by the scroll view, so the button is looked up each time instead of being
            // kept.
            var market = Spot.FindOpen<UIBase>(EUIPage.UIPopupBrakkaMarket);
            return market?.Node.GetInChildren<UIScrollViewReuse>()?.CellOf(0)?.GetInChildren<PriceButton>();
        }
        // Nothing is bought: agreeing runs an empty action, and the cottage is put up later by
        // ShowPlan. The price is shown as 0 coins to match.
        static void AskToBuy() =>
            Purchase.Ask(CommonUtil.Format(AskTake, TableManager.GetString(CottageName)), static () => { }, Yes);
        return
        [
            TapItem(EFieldButton.Market, OpenMarket).Saying(3390),
            Step.Tap(static () => Price()?.Node, AskToBuy)
                .Saying(3400)
                .OnEnter(static () => Price()?.Show(EGoodsType.Coin, 0)),
            Step.Tap(EUIPage.UIPopup, "OnButtonPress(0)").Until(() => !m_UIManager.IsOpen(EUIPage.UIPopup)),
            Step.Do(m_UIManager.HideAllPopup),
        ];
    }

    /// <summary>The steps for building the cottage: the player taps the site, turns the plan and confirms.</summary>
    Step[] PlaceCottage() =>
    [
        // the dialogue waits for the camera, otherwise it would have to make room for the site
        Step.Pause(0.6f).OnEnter(() => ShowSite(cottagePosition)),
        Step.Tap(() => cottageSite, ShowPlan).Saying(3410).About(Hud, "Build message").Bright(),
        Step.Await(() => Reached >= CottageBuilt)
            .Showing(static () => Spot.FindNode(Hud, nameof(UIAttackInven.Click_BuildOk)))
            .Interactive(),
        Step.Await(() => m_goTempBuilding.IsPickable),
    ];

    /// <summary>Shows the plan of the cottage. The HUD's arrows turn it, and its button builds it.</summary>
    void ShowPlan()
    {
        // Expects ShowSite to have run, which brings the grid and the camera to the site.
        world.Plan.DecoKey = Cottage;
        world.Plan.MoveTo(cottagePosition);
        // Has to come after ShowSite, which switches the building controls off.
        m_goAttackInven.UIBuildingBuild(true, isTutorial: true);
        m_goAttackInven.eventBuildOk = () =>
        {
            // Stored before the progress is reported, so a restore at CottageBuilt finds the
            // angle. It is also read before the plan is cleared.
            Prefs.Set(CottageAngle, world.Plan.Angle);
            m_goTempBuilding = world.AddBuilding(Cottage, cottagePosition, world.Plan.Angle);
            m_goTempBuilding.Rise();
            world.Plan.Clear();
            ShowSite(null);
            world.Face(cottagePosition);
            // Comes last because it lets the waiting step end. The step after that reads
            // m_goTempBuilding, which must be the new cottage by then.
            NetLogin.Report(lesson.Progress, CottageBuilt);
        };
    }

    /// <summary>
    /// Listens only while the page is enabled, and OnDisabled removes the same handler, so no
    /// events reach a page that is switched off.
    /// </summary>
    protected override void OnEnabled() => Handler.RegListner(OnEvent, eType.BrakkaFieldEvent);
    protected override void OnDisabled() => Handler.RemoveListner(OnEvent);

    void OnEvent(Base msg)
    {
        // The turning arrows arrive as zoomButton events. Their first argument goes to the plan
        // unchanged, and other events are ignored.
        if (msg is BrakkaFieldEvent { eventType: BrakkaFieldEvent.eEventType.zoomButton } turn)
            world.Plan.Turning = turn.arg1;
    }

    /// <summary>
    /// Null while the picker is closed or has no slot for the key. It serves both the search for
    /// the tree and the choice of the team.
    /// </summary>
    static Node? Tile(int rorazKey) =>
        Spot.FindOpen<UIPopupRorazEntry>(EUIPage.UIPopupRorazEntry)?.GetSlotTranform(rorazKey);

    /// <summary>
    /// Adds two taps for each member of the lesson's team: a team of three gives slots 0, 1 and 2.
    /// The select button's own action is replaced by nothing, as the last step enters the battle.
    /// </summary>
    Step[] Challenge() =>
    [
        Step.Say(3420).Bright(),
        TapDarkTree().OnEnter(() => world.Face(treePosition)),
        Step.Tap(TreePopup, nameof(UIPopupBrakkaKingKolvaTree.Click_Battle), () =>
        {
            m_UIManager.HideUI(TreePopup);
            // Starts with 0 here and is opened again with slot + 1 after each choice, so the third
            // choice passes 3.
            UIPopupBrakkaDeckList.Page.Open_Tutorial(0);
        }),
        Step.Say(3430),
        .. Enumerable.Range(0, lesson.Team.Count).SelectMany(ChooseFriend),
        Step.Tap(EUIPage.UIPopupBrakkaDeckList, "OnClickSelect", static () => { }).Saying(3440),
        // this step never ends: players resume with the next one when they return from the battle
        Step.Await(static () => false).OnEnter(static () => Scene_Game.Enter(EBattleType.BrakkaGo)),
    ];

    /// <summary>
    /// The first tap opens the picker for the slot, the second accepts only the friend that the
    /// team has there. The deck page is then opened again with one more slot.
    /// </summary>
    Step[] ChooseFriend(int slot) =>
    [
        Step.Tap(
            () => Spot.FindOpen<UIBase>(EUIPage.UIPopupBrakkaDeckList)?
                .Node.GetInChildren<BrakkaKnightDeck>()?.DeckInfo.GetSlot(slot),
            () => LessonTeams.OpenPicker(TableManager.GetString(MeadowDeck), slot)),
        Step.Tap(() => Tile(lesson.Team[slot].m_nKey), () =>
        {
            m_UIManager.HideUI(EUIPage.UIPopupRorazEntry);
            UIPopupBrakkaDeckList.Page.Open_Tutorial(slot + 1);
            // The pitch rises with each slot: 1, 1.06, 1.12.
            m_SoundManager.PlaySFX(GameSound.snd_ui_slot, pitch: 1 + 0.06f * slot);
        }),
    ];

    /// <summary>
    /// Runs from a restored scene, in which the dark tree still stands. It sinks first, then the
    /// site is shown, and the new tree grows only after the player has agreed.
    /// </summary>
    Step[] PlantTree() =>
    [
        Agree().OnEnter(static () => Field.Notice(WonLand)),
        Step.Say(3450).Bright().OnEnter(() => m_goKolvaTree.Sink()),
        TapItem(EFieldButton.Seed, () =>
        {
            // Frees the site for the new tree. The test allows for one that is already gone.
            if (m_goKolvaTree != null) m_goKolvaTree.Node.Destroy();
            ShowSite(treePosition);
        }).Saying(3455),
        Step.Tap(() => treeSite, static () => Propose(AskPlantHere, ButtonWords.Plant)).Bright(),
        Agree(),
        Step.Await(() => m_goKolvaTree.IsPickable).OnEnter(() =>
        {
            // Returns the camera and the HUD to the player before the tree rises.
            ShowSite(null);
            // The seed is used up, and key 0 puts the player's name in place of Dorud's.
            m_goAttackInven.SetTutorialKolvaTree(0);
            m_goAttackInven.TutorialKingNickNameShow(true, 0);
            // Must be set on entering the step, because its condition waits for this new tree to
            // become pickable.
            m_goKolvaTree = world.AddTree(treePosition, isDark: false);
            m_goKolvaTree.Rise();
            // Each creature is destroyed only when its run has ended.
            m_goEffectRoraz.ForEach(static creature => creature.RunAway(then: creature.Node.Destroy));
        }),
        Step.Pause(0.8f),
        // the Clovercat is back from her search, and stays
        Step.Pause(1).OnEnter(() =>
        {
            // Puts her at (-1, 0, 79), beside the tree on the player's side.
            world.AddCreature(Clovercat, treePosition + catOffset);
            m_SoundManager.PlaySFX(GameSound.ef_zz6);
        }),
        Step.Tap(TreePopup, nameof(UIPopupBrakkaKingKolvaTree.Click_Close))
            .Saying(3460)
            .Bright()
            .OnEnter(static () => UIPopupBrakkaKingKolvaTree.Page.Init_Tutorial(isDiri: false)),
    ];

    /// <summary>
    /// The harvest is reported before the question about the map, so it is already stored when the
    /// scene changes.
    /// </summary>
    Step[] Harvest() =>
    [
        Step.Pause(1.2f).OnEnter(() =>
        {
            m_goKolvaTree.ShowFruit(true);
            // Clear hides this button, so it has to be shown before the next step asks for a tap
            // on it.
            m_goAttackInven.m_goKolvaBtn.SetActive(true);
            m_goAttackInven.KolvaHarvestEffect(true);
        }),
        Step.Tap(() => m_goAttackInven.m_goKolvaBtn, () =>
        {
            // The tree and the HUD are changed here on the device, and the amount in the message
            // comes from SystemValues.
            m_goKolvaTree.Harvest();
            m_goAttackInven.KolvaHarvestEffect(false);
            Announce(CommonUtil.Format(KolvaPicked, SystemValues.HarvestLessonKolva.Value));
        }).Saying(3470).Bright(),
        Report(Harvested),
        Step.Pause(1.8f),
        TapItem(EFieldButton.Map, static () => Propose(AskMap, ButtonWords.ToTheMap)).Saying(3480),
        Agree(),
        Step.Do(static () => FirstScene.Open(eSCENE_TYPE.GOOGLEMAP)),
    ];

    /// <summary>Asks a question without a "No" button: the lesson waits until the player agrees.</summary>
    static void Propose(int question, int button) =>
        Field.ShowMessage(UIPopupAttackDialog.MessageType.OK, null, TableManager.GetString(question),
            btnYesTitle: TableManager.GetString(button));

    // ---- the farewell, at the player's real location

    void InitKingFinishRestore() =>
        Clear(world.Location.NearestFreePoint(default, 1), gps: false, FullWater - 1, 0, owner: null);

    /// <summary>
    /// Reports before the farewell, so the lesson already counts while the message is up. Finish
    /// would open the scene at once, so Report and the opening are separate here, with 3.5 seconds
    /// between them to read it.
    /// </summary>
    Step[] KingFinishSteps() =>
    [
        From(0),
        Step.Say(3560).Bright(),
        Step.Say(3570).Bright(),
        Report(1),
        Step.Pause(3.5f).OnEnter(() => Announce(Farewell)),
        Step.Do(static () => FirstScene.Open(eSCENE_TYPE.ATTACK)),
    ];
}
