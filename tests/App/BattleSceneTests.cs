/*
 * Drives Scene_Game frame by frame against a nested Battle that records the scene's calls in
 * order. The constructor loads the tables, moves the data folder to a temporary one, creates
 * battle and scene, and runs two frames, so a test starts with the loading banner already up.
 * Tests then play the battle's part by setting its properties, click through the message boxes,
 * and read Calls, the clock's scale and the state of Screens. Dispose puts the device settings
 * back.
 */
using Engine;
using Game;
using static Tests.ScriptedServer;

namespace Tests.App;

/// <summary>The scene of battles around a battle that only writes down what it is told.</summary>
public sealed class BattleSceneTests : OnScreen
{
    /// <summary>
    /// Has no logic of its own: tests set IsCompleteLoadRoraz or IsUnderWay as input, while a value
    /// such as IsWaitingForRevive shows what the scene has written.
    /// </summary>
    sealed class Battle : Component, IBattle
    {
        public readonly List<string> Calls = [];

        public CStageData? stageData { get; set; }
        public bool IsCompleteLoadRoraz { get; set; }
        public bool IsUnderWay { get; set; }
        public bool IsPaused { get; set; }
        public int nAddedReviveCost { get; set; }
        public bool IsWaitingForRevive { get; set; }
        public bool IsUsedCroudRevive { get; set; }

        public void ReadyBattle() => Calls.Add("ready");
        public void StartBattle() => Calls.Add("start");
        /// <summary>
        /// The two texts differ so that a test can tell which flag the scene passed.
        /// </summary>
        public void SurrenderBattle(bool bMenu) => Calls.Add(bMenu ? "surrender from the menu" : "surrender");
    }

    /// <summary>
    /// Field initialisers run before the constructor body, so this still holds the values from
    /// before DataFolder is changed.
    /// </summary>
    readonly (string Folder, Language Language) before = (Device.DataFolder, Device.Language);
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("roraz");
    readonly Battle battle;
    readonly Scene_Game scene;

    public BattleSceneTests()
    {
        RealTables.Load();
        Device.DataFolder = folder.FullName;
        // The battle comes first, so that it exists when the scene starts.
        battle = new Node("BattleManager").Add<Battle>();
        scene = new Node("Scene_Game").Add<Scene_Game>();
        Frames(2);
    }

    public override void Dispose()
    {
        base.Dispose();
        folder.Delete(true);
        (Device.DataFolder, Device.Language) = before;
    }

    /// <summary>
    /// SingleOrDefault throws on two boxes, so each use of Box also checks that no second one is
    /// open.
    /// </summary>
    static Panel_MessageDialog? Box => Stage.FindAll<Panel_MessageDialog>().SingleOrDefault();
    static UI_StageLoading? Banner => Stage.Find<UI_StageLoading>();
    /// <summary>
    /// A pause shows in two places, the clock and the battle, and both must be lifted.
    /// </summary>
    bool Runs => Clock.Scale == 1 && !battle.IsPaused;

    // ---- the way into a battle

    [Fact]
    public void A_battle_begins_once_the_banner_was_seen_and_the_units_stand_ready()
    {
        // Units that are ready early do not cut the banner short: after 90 frames only "ready" has
        // been called.
        battle.IsCompleteLoadRoraz = true;
        Frames(90);
        Assert.Equal(["ready"], battle.Calls);
        // Now the other condition is missing: the banner outstays its time until the units are
        // ready, and then goes within two frames.
        battle.IsCompleteLoadRoraz = false;
        Frames(60);
        Assert.NotNull(Banner);
        battle.IsCompleteLoadRoraz = true;
        Frames(2);
        Assert.Null(Banner);
        Assert.Equal(["ready", "start"], battle.Calls);
    }

    [Fact]
    public void The_next_battle_is_fought_in_the_same_scene()
    {
        battle.IsCompleteLoadRoraz = true;
        Frames(120);
        Assert.Null(Stage.Find("UIPage"));
        // The GUI root is switched on again first, so that the last assertion shows the second
        // start putting it away.
        scene.SetGUIRoot(true);
        scene.StartRoutine("InitGameScene");
        Frames(90);
        Assert.NotNull(Banner);
        Frames(30);
        Assert.Equal(["ready", "start", "ready", "start"], battle.Calls);
        Assert.Null(Stage.Find("UIPage"));
    }

    /// <summary>
    /// The world type picks the banner, with two exceptions: MahaClan data shows its own banner for
    /// None and nothing for Normal, and Altar is split further by the current battle type.
    /// </summary>
    [Theory]
    [InlineData(EWorldType.Normal, "enterStage 2-7")]
    [InlineData(EWorldType.Croud, "enterStage 2-7")]
    [InlineData(EWorldType.None, "")]
    [InlineData(EWorldType.None, "enterMaha", EStageDataType.MahaClan)]
    [InlineData(EWorldType.Normal, "", EStageDataType.MahaClan)]
    [InlineData(EWorldType.Altar, "enterAltar", EStageDataType.Adventure, EBattleType.Altar)]
    [InlineData(EWorldType.Altar, "enterAltarRank", EStageDataType.Adventure, EBattleType.RankBattle)]
    [InlineData(EWorldType.Altar, "enterBrakkaGo", EStageDataType.Adventure, EBattleType.BrakkaGo)]
    [InlineData(EWorldType.BrakkaGo, "enterBrakkaGo")]
    [InlineData(EWorldType.Friendly, "")]
    [InlineData(EWorldType.PondMoon, "enterMoon")]
    [InlineData(EWorldType.RankBattle, "enterAltarRank")]
    public void The_banner_names_what_is_fought(EWorldType world, string shown, EStageDataType data = default, EBattleType type = default)
    {
        Screens.m_eCurrBattleType = type;
        Banner!.SetLoadingLabel(new() { eType = world, eDataType = data, nChapter = 2, nStage = 7 });
        // Every active banner is joined into one string, so a second one left visible fails the
        // case. A label's text follows its name, as in "enterStage 2-7" for chapter 2, stage 7.
        var banners = Banner.Node.Children.Where(child => child.ActiveInTree && child.Name.StartsWith("enter"));
        Assert.Equal(shown, string.Join(' ', banners.Select(child => child.Name + child.Child("Body")!.Child("Label")?.Get<Label>()!.Text.Insert(0, " "))));
    }

    // ---- leaving

    [Theory]
    [InlineData(EBattleType.Adventure, true, "", EUIPage.UIAdventure)]
    [InlineData(EBattleType.MahaClan, true, "", EUIPage.UIMahaClanMain)]
    [InlineData(EBattleType.Altar, true, "surrender", EUIPage.UIAltar)]
    [InlineData(EBattleType.RankBattle, false, "surrender from the menu")]
    [InlineData(EBattleType.Friendly, false, "surrender from the menu")]
    [InlineData(EBattleType.CroudCastle, true, "surrender from the menu")]
    [InlineData(EBattleType.BrakkaGo, false, "surrender")]
    [InlineData(EBattleType.PondMoon, true, "surrender from the menu")]
    public void Every_mode_has_its_way_out(EBattleType type, bool guide, string told, EUIPage next = EUIPage.MAX)
    {
        // The frames in the constructor may already have recorded "ready", which would spoil the
        // comparison below.
        battle.Calls.Clear();
        Screens.m_eCurrBattleType = type;
        scene.ShowMessageBox_Draw();
        Frames();
        Assert.Equal((false, "Leave this battle?"), (Runs, Box!.labelMessage.Text));
        Box.Click_OK();

        // Checked without another frame: OK lifts the pause at once. Adventure, for example, calls
        // nothing on the battle and reserves UIAdventure; modes without a page of their own leave
        // MAX.
        Assert.Equal((true, told, next), (Runs, string.Join(' ', battle.Calls), Screens.m_eReservePage));
        // Only a mode that does not surrender goes straight to the lobby; the others are still in
        // the battle scene here.
        Assert.Equal(told == "", Screens.m_eCurScene == eSCENE_TYPE.LOBBY);
        Device.Language = Language.Korean; // the guide speaks no other
        Screens.ShowArasGuide();
        Assert.Equal(guide, Screens.IsOpen(EUIPage.UIPopupRavarudeGuide));
    }

    [Fact]
    public void Whoever_neither_leaves_nor_saves_fights_on()
    {
        // The save question replaces the leave question, and cancelling it leads back there; only
        // the second cancel resumes the battle.
        Screens.m_eCurrBattleType = EBattleType.CroudCastle;
        scene.ShowMessageBox_Draw();
        Frames();
        Box!.OnClickSaveBtn();
        Frames();
        Assert.Equal((false, "Save your run and leave?"), (Runs, Box!.labelMessage.Text));
        Box.Click_Cancel();
        Frames();
        Assert.Equal((false, "Leave this battle?"), (Runs, Box!.labelMessage.Text));
        Box.Click_Cancel();
        Assert.Equal((true, false), (Runs, scene.IsShowMsgBox()));

        scene.ShowMessageBox_Save();
        Box!.Click_OK();
        Assert.True(Stage.Quitting);
    }

    [Fact]
    public void A_scene_that_ends_under_an_open_box_leaves_no_pause_behind()
    {
        // The scene holds the clock at 0 while its box is open. If it were destroyed without
        // giving that up, whatever comes next would stand still.
        scene.ShowMessageBox_Draw();
        Assert.Equal(0, Clock.Scale);
        scene.Node.DestroyNow();
        Assert.Equal((1, null), (Clock.Scale, Scene_Game.Instance));
    }

    [Fact]
    public void The_back_key_opens_one_box_while_the_battle_lasts()
    {
        // Before the battle is under way the key does nothing. A second press neither closes the
        // box nor stacks another, and after a cancel the key works again.
        PressBack();
        Assert.Null(Box);
        battle.IsUnderWay = true;
        PressBack();
        var first = Box;
        PressBack();
        Assert.Same(first, Box);
        Box!.Click_Cancel();
        PressBack();
        Assert.NotNull(Box);
    }

    // ---- defeat

    [Theory]
    [InlineData(EBattleType.Adventure, "Kolva", "adventure/stage_revival")]
    [InlineData(EBattleType.MahaClan, "Kolva", "maha/revival")]
    [InlineData(EBattleType.CroudCastle, "CroudCoin", "crowd/crowd_battle_revive")]
    public void The_fallen_get_up_for_the_price_of_their_mode(EBattleType type, string goods, string request)
    {
        using var server = new ScriptedServer(Reply("""{"data":{"result":1}}"""));
        WebAgent.url = server.Address;
        Screens.m_eCurrBattleType = type;
        // Price and purse are both 5, so having exactly enough must do; the next test has one coin
        // less.
        battle.nAddedReviveCost = 5;
        DataManager.Instance.GetAccount().UpdateGoods(Enum.Parse<EGoodsType>(goods), 5);
        scene.ShowMessageBox_Lose();
        Frames();
        Assert.Contains(Box!.Node.GetAllInChildren<Sprite>(), sprite => sprite.Image == goods);
        Assert.Contains(Box.Node.GetAllInChildren<Label>(), label => label.Text == "5");
        Box.btnYes.Get<UICustomButton>()!.Click();

        // The revive is noted before the server's answer is awaited, and only CroudCastle marks
        // its revive as used.
        Assert.Equal((true, true, type == EBattleType.CroudCastle), (Runs, battle.IsWaitingForRevive, battle.IsUsedCroudRevive));
        // The request is sent in the background, so frames are stepped until it arrives.
        WebAgentTests.StepUntil(() => server.Requests.Count > 0);
        Assert.Contains(request, server.Requests.First());
    }

    [Fact]
    public void Whoever_cannot_pay_can_only_give_up()
    {
        Screens.m_eCurrBattleType = EBattleType.CroudCastle;
        battle.nAddedReviveCost = 5;
        DataManager.Instance.GetAccount().UpdateGoods(EGoodsType.CroudCoin, 4);
        scene.ShowMessageBox_Lose();
        Frames();
        // Without the money, Yes must leave the box open, for No is clicked on it next.
        Box!.btnYes.Get<UICustomButton>()!.Click();
        Assert.False(battle.IsWaitingForRevive);
        Box!.btnNo.Get<UICustomButton>()!.Click();
        Assert.Equal("surrender from the menu", battle.Calls[^1]);
    }
}
