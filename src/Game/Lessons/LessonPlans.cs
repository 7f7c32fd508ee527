using Engine;
using static Game.ETutorialType;

namespace Game;

/// <summary>The lessons of the lobby, the first battle and the map. This file has the short ones.</summary>
public static partial class LessonPlans
{
    [Text] const int ShopKnown = 2091, CraftKnown = 2092, AltarKnown = 2093;
    [KeyOf<QZO.TBL.table_world>] const int FirstStage = 10010101;
    /// <summary>The last stage of the second chapter, after which the player gets free eggs.</summary>
    [KeyOf<QZO.TBL.table_world>] public const int ShopStage = 10020110;
    const string CloseButton = "OnClickClose";

    static UIManager Screens => UIManager.Instance;
    static DataManager Data => DataManager.Instance;
    static GameManagerContainer Progress => GameManagerContainer.Instance;

    static bool HasReceivedEggs => Progress.m_listEventTutorial.Contains(ReqEventTutorial.TUTORIAL_EVENT_HIGHIGRAS5);

    /// <summary>True if the player can still get the free eggs in the shop, even without the lesson.</summary>
    public static bool HasFreeEggs => IsCleared(ShopStage) && !HasReceivedEggs;

    static bool IsCleared(int stage) => Data.GetStageData(stage) is { IsClear: true };

    public static LessonPlan Of(ETutorialType type) => type switch
    {
        Adventure => new(type, FirstBattle()),
        NewRenew => new(type, Home()),
        BrakkaKing_1 => new(type,
            LeaveLobby(3300, ELobbyContents.KingOfBrakka, () => Leave(type, eSCENE_TYPE.GOOGLEMAP))),
        BrakkaKing_2 => new(type, ToTheHill()),
        BrakkaKing_3 => new(type, FirstTaxes()),
        HomeToBrakka => new(type,
            LeaveLobby(3550, ELobbyContents.BrakkaRaid, () => Leave(type, eSCENE_TYPE.TUTORIALBRAKKAGO))),
        _ => new LessonPlan(type, type switch
        {
            Altar => FirstRival(),
            Craft => FirstBlanket(),
            SHOP => FirstEggs(),
            BrakkaEvent => LeaveLobby(2600, ELobbyContents.BrakkaRaid, AcceptInvitation),
            Preview_2 => AroundTheWorld(),
            Preview_4 => Farewell(),
            _ => throw new ArgumentException($"{type} is not taught here"),
        })
        { MaySkip = false },
    };

    /// <summary>Returns the next lesson in the lobby; null if there is none.</summary>
    public static ETutorialType? DueInLobby()
    {
        // the player quit after the first victory, before the last button of its result: report it now
        if (Progress.IsCheckTutorial(NewRenew) && IsCleared(FirstStage))
            NetLogin.Report(NewRenew, UIAdventureResult.LessonDone);
        if (HasFreeEggs) return SHOP;
        return new[] { NewRenew, BrakkaKing_1, HomeToBrakka }
            .Where(Progress.IsCheckTutorial)
            .Cast<ETutorialType?>()
            .FirstOrDefault();
    }

    /// <summary>Skips all main lessons. The server gives what they would have given, and fills the decks.</summary>
    public static LessonPlan SkipAll() =>
        new(NewBrakkaGo_2,
            [Step.Run(FinishLessons).Frozen(), Step.Do(static () => Screens.ChangeScene(eSCENE_TYPE.ATTACK))]);

    static IEnumerator<Wait> FinishLessons()
    {
        yield return Wait.For(NetLogin.Report(NewBrakkaGo_2, 1));
        var inventory = new ReqInvenGetListAll(); // one monster has grown, another has joined
        inventory.SendRequest();
        yield return Wait.For(inventory);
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

    /// <summary>Leads out of the lobby, by one of its large buttons.</summary>
    static Step[] LeaveLobby(int dialogue, ELobbyContents button, Action leave) =>
        [Step.Tap(EUIPage.UILobby, $"OnButtonPress({(int)button})", static () => { }).Saying(dialogue),
            Step.Do(leave)];

    static void AcceptInvitation()
    {
        Progress.m_SettingInfo.CompleteBrakkaEvent();
        Screens.ChangeScene(eSCENE_TYPE.ATTACK);
    }

    static Step[] FirstRival() =>
    [
        Step.Tap(EUIPage.UIAltar, "Search").Saying(2110).Unless(static () => AltarRules.Tickets < 1),
        Step.Await(static () => !Screens.IsOpen(EUIPage.UIConnectServer)),
        // a player who quits now already has a rival, and needs no explanation of how to find one
        Step.Report(Altar, 1),
        Step.Say(2120)
            .Bright()
            .About(EUIPage.UIAltarReady, "Rival")
            .Unless(static () => !Screens.IsOpen(EUIPage.UIAltarReady)),
        Toast(AltarKnown),
    ];

    /// <summary>The lesson about the workshop. Only the blanket is free, even if other items are being made.</summary>
    static Step[] FirstBlanket()
    {
        static bool IsAtWork() => Data.GetCraftList().Exists(static slot => slot.nItemID == CBaseItem.Blanket);
        static UIPopupCraftItem? Recipes() => Spot.FindOpen<UIPopupCraftItem>(EUIPage.UIPopupCraftItem);
        static Node? CraftButton(ECraftState state) =>
            Spot.FindOpen<UICraft>(EUIPage.UICraft)?.GetCraftSlotButtonPos(state);
        return
        [
            Step.Tap(static () => CraftButton(ECraftState.Wait)).Saying(2130),
            Step.Tap(static () => Recipes()?.RevealRecipe(CBaseItem.Blanket),
                static () => Recipes()?.SetDriectSelectItem(CBaseItem.Blanket)).Saying(2140),
            Step.Tap(EUIPage.UIPopupCraftItem, "OnPressCraft"),
            Step.Tap(EUIPage.UIPopupInvenConfirm, "OnClickConfirm").Until(IsAtWork),
            Step.Report(Craft, 1),

            Step.From(1),
            // if it has finished by now, it only has to be collected
            Step.Tap(static () => CraftButton(ECraftState.Craft))
                .Saying(2150)
                .Unless(static () => CraftButton(ECraftState.Craft) == null)
                .Until(static () =>
                    CraftButton(ECraftState.Craft) == null || Screens.IsOpen(EUIPage.UIPopupCraftItemImmediate)),
            Step.Tap(static () => CraftButton(ECraftState.Complete)).Unless(static () =>
                CraftButton(ECraftState.Complete) == null || CraftButton(ECraftState.Craft) != null),
            Step.Tap(EUIPage.UIPopupCraftItemImmediate, "OnClickImmediate").Until(static () => !IsAtWork())
                .Unless(static () => !Screens.IsOpen(EUIPage.UIPopupCraftItemImmediate)),
            Step.Report(Craft, 2),
            Step.Tap(EUIPage.UIPopupCraftResult, CloseButton).Bright(),

            Step.From(2),
            Step.Say(2160),
            Toast(CraftKnown),
            Step.Report(Craft, 3),
        ];
    }

    static Step[] FirstEggs() =>
    [
        TapTab(EMenuTab.Shop).Saying(2480),
        Step.Tap(EUIPage.UIShop, $"OnClickContents({UIShop.LinkTarget.Eggs})"),
        Step.Tap(EUIPage.UIShopRoraz, "OnClickGacha(1)").Saying(2490),
        Step.Tap(EUIPage.UIPopup, "OnButtonPress(0)").Until(static () => !Screens.IsOpen(EUIPage.UIPopup)),
        Step.Await(static () => HasReceivedEggs || Screens.IsOpen(EUIPage.UIPopup)),
        Step.Await(static () => !Screens.IsOpen(EUIPage.UIPopupBreakEgg)).Interactive(),
        Step.Say(2500).Unless(static () => !HasReceivedEggs),
        Toast(ShopKnown).Unless(static () => !HasReceivedEggs),
    ];
}
