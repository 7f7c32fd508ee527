using Engine;
using static Game.ETutorialType;

namespace Game;

/// <summary>The lessons of the lobby, the first battle and the map. Here are the short ones, each about one page.</summary>
public static partial class Tracks
{
    [Text] const int ShopKnown = 2091, CraftKnown = 2092, AltarKnown = 2093;
    [KeyOf<QZO.TBL.table_world>] const int FirstStage = 10010101;
    /// <summary>The end of the second chapter, for which there is a present of eggs.</summary>
    [KeyOf<QZO.TBL.table_world>] public const int ShopStage = 10020110;
    const string OK = "OnClickClose";

    static UIManager Screens => UIManager.Instance;
    static DataManager Data => DataManager.Instance;
    static GameManagerContainer Progress => GameManagerContainer.Instance;

    static bool HasHadEggs => Progress.m_listEventTutorial.Contains(ReqEventTutorial.TUTORIAL_EVENT_HIGHIGRAS5);

    /// <summary>The shop has a present of eggs, whether or not the player is led there.</summary>
    public static bool EggsWait => IsCleared(ShopStage) && !HasHadEggs;

    static bool IsCleared(int stage) => Data.GetStageData(stage) is { IsClear: true };

    public static Track Of(ETutorialType type) => type switch
    {
        Adventure => new(type, FirstBattle()),
        NewRenew => new(type, Home()),
        BrakkaKing_1 => new(type, Lead(3300, ELobbyContents.KingOfBrakka, () => Leave(type, eSCENE_TYPE.GOOGLEMAP))),
        BrakkaKing_2 => new(type, ToTheHill()),
        BrakkaKing_3 => new(type, FirstTaxes()),
        HomeToBrakka => new(type, Lead(3550, ELobbyContents.BrakkaRaid, () => Leave(type, eSCENE_TYPE.TUTORIALBRAKKAGO))),
        _ => new Track(type, type switch
        {
            Altar => FirstRival(),
            Craft => FirstBlanket(),
            SHOP => FirstEggs(),
            BrakkaEvent => Lead(2600, ELobbyContents.BrakkaRaid, AcceptInvitation),
            Preview_2 => AroundTheWorld(),
            Preview_4 => Farewell(),
            _ => throw new ArgumentException($"{type} is not taught here"),
        })
        { MaySkip = false },
    };

    /// <summary>The lesson that waits in the lobby.</summary>
    public static ETutorialType? DueInLobby()
    {
        // the player has left between the first victory and its last button
        if (Progress.IsCheckTutorial(NewRenew) && IsCleared(FirstStage)) NetLogin.Report(NewRenew, UIAdventureResult.LessonDone);
        if (EggsWait) return SHOP;
        return new[] { NewRenew, BrakkaKing_1, HomeToBrakka }.Where(Progress.IsCheckTutorial).Cast<ETutorialType?>().FirstOrDefault();
    }

    /// <summary>Ends the road. The server gives what its lessons would have given, and fills the decks.</summary>
    public static Track SkipAll() =>
        new(NewBrakkaGo_2, [Step.Run(EndRoad).Frozen(), Step.Do(static () => Screens.ChangeScene(eSCENE_TYPE.ATTACK))]);

    static IEnumerator<Wait> EndRoad()
    {
        yield return Wait.For(NetLogin.Report(NewBrakkaGo_2, 1));
        var creatures = new ReqInvenGetListAll(); // one has grown, another has joined
        creatures.SendRequest();
        yield return Wait.For(creatures);
        var decks = new ReqInvenGetDeckList();
        decks.SendRequest();
        yield return Wait.For(decks);
        if (decks.Result == eResult.Success) Data.InitRorazDeck(decks.Reply.data.deck_list);
        Progress.m_SettingInfo.SetToggleOption(EOptionToggle.AttackGPS, false);
    }

    static void Leave(ETutorialType done, eSCENE_TYPE scene)
    {
        NetLogin.Report(done, 1);
        Screens.ChangeScene(scene);
    }

    static Step Toast(int text) => Step.Do(() => Screens.ShowActionMessage(TableManager.GetString(text)));

    static Step TapTab(EMenuTab tab) => Step.Tap(EUIPage.UIMenuBottom, $"OnClickMenuItem({(int)tab})");

    /// <summary>Out of the lobby, by one of its great buttons.</summary>
    static Step[] Lead(int dialogue, ELobbyContents way, Action leave) =>
        [Step.Tap(EUIPage.UILobby, $"OnButtonPress({(int)way})", static () => { }).Saying(dialogue), Step.Do(leave)];

    static void AcceptInvitation()
    {
        Progress.m_SettingInfo.CompleteBrakkaEvent();
        Screens.ChangeScene(eSCENE_TYPE.ATTACK);
    }

    static Step[] FirstRival() =>
    [
        Step.Tap(EUIPage.UIAltar, "Search").Saying(2110).Unless(static () => AltarRules.Tickets < 1),
        Step.Await(static () => !Screens.IsOpen(EUIPage.UIConnectServer)),
        Step.Report(Altar, 1), // who quits now has a rival, and need not be told how to find one
        Step.Say(2120).Bright().About(EUIPage.UIAltarReady, "Rival").Unless(static () => !Screens.IsOpen(EUIPage.UIAltarReady)),
        Toast(AltarKnown),
    ];

    /// <summary>Only the blanket is free, whatever else is at work.</summary>
    static Step[] FirstBlanket()
    {
        static bool IsAtWork() => Data.GetCraftList().Exists(static slot => slot.nItemID == CBaseItem.Blanket);
        static UIPopupCraftItem? Recipes() => Spot.Open<UIPopupCraftItem>(EUIPage.UIPopupCraftItem);
        static Node? Bench(ECraftState state) => Spot.Open<UICraft>(EUIPage.UICraft)?.GetCraftSlotButtonPos(state);
        return
        [
            Step.Tap(static () => Bench(ECraftState.Wait)).Saying(2130),
            Step.Tap(static () => Recipes()?.GetRecipe(CBaseItem.Blanket),
                static () => Recipes()?.SetDriectSelectItem(CBaseItem.Blanket)).Saying(2140),
            Step.Tap(EUIPage.UIPopupCraftItem, "OnPressCraft"),
            Step.Tap(EUIPage.UIPopupInvenConfirm, "OnClickConfirm").Until(IsAtWork),
            Step.Report(Craft, 1),

            Step.From(1),
            // one that has finished by now only wants to be emptied
            Step.Tap(static () => Bench(ECraftState.Craft)).Saying(2150).Unless(static () => Bench(ECraftState.Craft) == null)
                .Until(static () => Bench(ECraftState.Craft) == null || Screens.IsOpen(EUIPage.UIPopupCraftItemImmediate)),
            Step.Tap(static () => Bench(ECraftState.Complete)).Unless(static () =>
                Bench(ECraftState.Complete) == null || Bench(ECraftState.Craft) != null),
            Step.Tap(EUIPage.UIPopupCraftItemImmediate, "OnClickImmediate").Until(static () => !IsAtWork())
                .Unless(static () => !Screens.IsOpen(EUIPage.UIPopupCraftItemImmediate)),
            Step.Report(Craft, 2),
            Step.Tap(EUIPage.UIPopupCraftResult, OK).Bright(),

            Step.From(2),
            Step.Say(2160),
            Toast(CraftKnown),
            Step.Report(Craft, 3),
        ];
    }

    static Step[] FirstEggs() =>
    [
        TapTab(EMenuTab.Shop).Saying(2480),
        Step.Tap(EUIPage.UIShop, $"OnClickContents({UIShop.Door.Eggs})"),
        Step.Tap(EUIPage.UIShopRoraz, "OnClickGacha(1)").Saying(2490),
        Step.Tap(EUIPage.UIPopup, "OnButtonPress(0)").Until(static () => !Screens.IsOpen(EUIPage.UIPopup)),
        Step.Await(static () => HasHadEggs || Screens.IsOpen(EUIPage.UIPopup)),
        Step.Await(static () => !Screens.IsOpen(EUIPage.UIPopupBreakEgg)).Open(),
        Step.Say(2500).Unless(static () => !HasHadEggs),
        Toast(ShopKnown).Unless(static () => !HasHadEggs),
    ];
}
