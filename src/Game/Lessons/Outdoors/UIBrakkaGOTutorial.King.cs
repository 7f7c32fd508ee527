using System.Numerics;
using Engine;
using EventSystem;
using EventSystem.Msg;
using QZO.TBL;
using static Game.GameSoundManager;

namespace Game;

// Dorud's hill: a guide finds his tree, a cottage is built, he is beaten, and the player's own tree bears fruit.
public partial class UIBrakkaGOTutorial
{
    public const int HillWon = 5;

    const int Clovercat = WonHill.Clovercat;
    [Text] const int Dorud = 81259, Picked = 81101, Farewell = 2090;
    const int CatCaught = 1, TreeFound = 2, CottageBought = 3, CottageBuilt = 4, Harvested = 6;
    const string CottageAngle = "LessonCottageAngle";
    const EUIPage TreePopup = EUIPage.UIPopupBrakkaKingKolvaTree;
    const float TreeHeight = 7, TreeArrival = 26;

    static readonly Vector3 treePlace = new(4, 0, 88);
    static readonly Vector3 camp = treePlace - Vector3.UnitZ * TreeArrival;
    static readonly Vector3 cottagePlace = new(-6, 0, 76);
    static readonly Vector3 catBesideTree = new(5, 0, -9);

    KolvaTree m_goKolvaTree = null!;
    Building m_goTempBuilding = null!;
    /// <summary>The ground on which the tree will stand.</summary>
    Node treeSite = null!;

    void InitKingRestore()
    {
        bool caught = Reached >= CatCaught;
        Clear(Reached >= CottageBought ? camp : default, gps: false, caught ? FullWater - 1 : FullWater, caught ? 0 : FirstMileage, Dorud);
        OpenWay();
        world.Clearing(cottagePlace, 12);
        treeSite = world.Clearing(treePlace, 14);
        world.Clearing(camp, 14);
        m_goKolvaTree = world.AddTree(treePlace, isDark: true);
        m_goKolvaTree.Node.SetActive(Reached >= TreeFound);
        m_goAttackInven.SetTutorialKolvaTree(caught ? 1 : 0);
        m_goAttackInven.SetTutorialHawk(Reached == CatCaught ? 1 : 0);
        if (!caught) AddWild(Clovercat, Field.MAILLEAGE_MAX - FirstMileage);
        if (Reached >= CottageBuilt) world.AddBuilding(WonHill.Cottage, cottagePlace, Prefs.GetInt(CottageAngle));
        if (Reached != TreeFound) return;
        world.Guide.Target = () => m_goKolvaTree;
        world.Guide.PlayAniUseItemRoraz(0, world.Avatar.Node, GameSound.ef_zz6, pause: 0);
    }

    Step[] KingSteps() =>
    [
        From(0),
        .. Catch(meet: 3340, fight: 0, CatCaught, mileage: Field.MAILLEAGE_MAX - FirstMileage),
        ShowPopupResult(CatchResultType.MILLEAGE).After(() =>
        {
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

    Step[] SendClovercat() =>
    [
        TapItem(EFieldButton.Guide, () => m_goAttackInven.SetTutorialHawk(0)).Saying(3350),
        .. SendGuide(Clovercat, () => m_goKolvaTree, GameSound.ef_zz6),
    ];

    Step[] MeetDorud() =>
    [
        .. Walk(3370, () => m_goKolvaTree.Node, TreeHeight, TreeArrival),
        TapDarkTree(),
        Step.Pause(1),
        Step.Tap(TreePopup, nameof(UIPopupBrakkaKingKolvaTree.Click_Close)).Saying(3380).Bright(),
    ];

    Step TapDarkTree() => Step.Tap(() => m_goKolvaTree.Node, static () => UIPopupBrakkaKingKolvaTree.Page.Init_Tutorial())
        .Above(TreeHeight).Bright();

    /// <summary>The market opens at the cottage.</summary>
    Step[] BuyCottage()
    {
        static void OpenMarket() =>
            UIPopupBrakkaMarket.Page.Open(table_decoopt.Data.GetItem(WonHill.Cottage)!._deco_group);
        static PriceButton? Price()
        {
            var market = Spot.Open<UIBase>(EUIPage.UIPopupBrakkaMarket);
            return market?.Node.GetInChildren<UIScrollViewReuse>()?.CellOf(0)?.GetInChildren<PriceButton>();
        }
        return
        [
            TapItem(EFieldButton.Market, OpenMarket).Saying(3390),
            Step.Tap(static () => Price()?.Node, m_UIManager.HideAllPopup)
                .Saying(3400)
                .After(static () => Price()?.Show(EGoodsType.Coin, 0)),
        ];
    }

    /// <summary>The cottage stands on its site, where the player turns it and has it built.</summary>
    Step[] PlaceCottage() =>
    [
        Step.Await(() => Reached >= CottageBuilt)
            .Saying(3410)
            .Showing(static () => Spot.On(Hud, nameof(UIAttackInven.Click_BuildOk)))
            .About(static () => Spot.On(Hud, "Arrows"))
            .Open()
            .After(() =>
        {
            ShowSite(cottagePlace);
            ShowPlan();
        }),
        Step.Await(() => m_goTempBuilding.IsPickable),
    ];

    /// <summary>The HUD's arrows turn it, and its button builds it.</summary>
    void ShowPlan()
    {
        world.Plan.DecoKey = WonHill.Cottage;
        world.Plan.MoveTo(cottagePlace);
        m_goAttackInven.UIBuildingBuild(true, isTutorial: true);
        m_goAttackInven.eventBuildOk = () =>
        {
            Prefs.Set(CottageAngle, world.Plan.Angle);
            (m_goTempBuilding = world.AddBuilding(WonHill.Cottage, cottagePlace, world.Plan.Angle)).Rise();
            world.Plan.Clear();
            ShowSite(null);
            world.Face(cottagePlace);
            NetLogin.Report(outing.Progress, CottageBuilt);
        };
    }

    protected override void OnEnabled() => Handler.RegListner(OnEvent, eType.BrakkaFieldEvent);
    protected override void OnDisabled() => Handler.RemoveListner(OnEvent);

    void OnEvent(Base msg)
    {
        if (msg is BrakkaFieldEvent { eventType: BrakkaFieldEvent.eEventType.zoomButton } turn) world.Plan.Turning = turn.arg1;
    }

    /// <summary>The deck fills itself with those who have come along.</summary>
    Step[] Challenge()
    {
        Step Fill(int members) => Step.Pause(0.16f).After(() =>
        {
            UIPopupBrakkaDeckList.Page.Open_Tutorial(members);
            if (members > 0) m_SoundManager.PlaySFX(GameSound.snd_ui_slot, pitch: 1 + 0.06f * members);
        });
        return
        [
            Step.Say(3420).Bright(),
            TapDarkTree().After(() => world.Face(treePlace)),
            Step.Tap(TreePopup, nameof(UIPopupBrakkaKingKolvaTree.Click_Battle), () => m_UIManager.HideUI(TreePopup)),
            .. Enumerable.Range(0, outing.Team.Count + 1).Select(Fill),
            Step.Tap(EUIPage.UIPopupBrakkaDeckList, "OnClickSelect", static () => { }).Saying(3440),
            Step.Do(static () => Scene_Game.Enter(EBattleType.BrakkaGo)),
        ];
    }

    Step[] PlantTree() =>
    [
        Step.Say(3450).Bright().After(() => m_goKolvaTree.Sink()),
        TapItem(EFieldButton.Seed, () =>
        {
            if (m_goKolvaTree != null) m_goKolvaTree.Node.Destroy();
            ShowSite(treePlace);
        }).Saying(3455),
        Step.Tap(() => treeSite, static () => { }).Bright(),
        Step.Await(() => m_goKolvaTree.IsPickable).After(() =>
        {
            ShowSite(null);
            m_goAttackInven.SetTutorialKolvaTree(0);
            m_goAttackInven.TutorialKingNickNameShow(true, 0);
            (m_goKolvaTree = world.AddTree(treePlace, isDark: false)).Rise();
            m_goEffectRoraz.ForEach(static creature => creature.RunAway(then: creature.Node.Destroy));
        }),
        Step.Pause(0.8f),
        // she is back from her errand, and stays
        Step.Say(3460).Bright().After(() => ShowCat(treePlace + catBesideTree)),
    ];

    Step[] Harvest() =>
    [
        Step.Pause(1.2f).After(() =>
        {
            m_goKolvaTree.ShowFruit(true);
            m_goAttackInven.m_goKolvaBtn.SetActive(true);
            m_goAttackInven.KolvaHarvestEffect(true);
        }),
        Step.Tap(() => m_goAttackInven.m_goKolvaBtn, () =>
        {
            m_goKolvaTree.Harvest();
            m_goAttackInven.m_goKolvaBtn.SetActive(false);
            Announce(CommonUtil.Format(Picked, SystemValues.HarvestLessonKolva.Value));
        }).Saying(3470).Bright(),
        Report(Harvested),
        Step.Pause(1.8f),
        TapItem(EFieldButton.Map, static () => { }).Saying(3480),
        Step.Do(static () => FirstScene.Open(eSCENE_TYPE.GOOGLEMAP)),
    ];

    // ---- the farewell, where the player really is

    /// <summary>The hill has come along, and stands where it will stand for good.</summary>
    void InitKingFinishRestore()
    {
        Clear(default, gps: false, FullWater - 1, 0, owner: 0);
        if (WonHill.Near(outing.Place) is not { } site) return;
        world.Clearing(site.Tree, 14);
        world.Clearing(site.Cottage, 12);
        world.AddTree(site.Tree, isDark: false);
        world.AddBuilding(WonHill.Cottage, site.Cottage);
        ShowCat(site.Cat);
        world.Face(site.Tree);
    }

    void ShowCat(Vector3 place)
    {
        world.AddCreature(Clovercat, place);
        m_SoundManager.PlaySFX(GameSound.ef_zz6);
    }

    Step[] KingFinishSteps() =>
    [
        From(0),
        Step.Say(3560).Bright(),
        Step.Say(3570).Bright(),
        Report(1),
        Step.Do(static () =>
        {
            Progress.m_SettingInfo.SetGuideHide(EGuideType.Ravarude, true); // it would tell them all again
            CommonUtil.SaveSettingFile();
        }),
        Step.Pause(3.5f).After(() => Announce(TableManager.GetString(Farewell))),
        Step.Do(Tracks.GoOut),
    ];
}
