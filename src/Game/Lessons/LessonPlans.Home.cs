/*
 * Builds the steps that take the player from the first dialogue in the lobby to the start of the
 * first stage. Home only puts the list together; its lambdas read the open pages, the inventory
 * and the progress later, while the steps run. In the growth part a tap sends a request, the reply
 * brings new progress in NewRenew, HasLearnt sees it, and the next Step.From names the same value
 * with an action that opens the pages needed from there. In the deck part the decks themselves
 * decide which steps are left out.
 */
using Engine;

namespace Game;

// The long lesson in the lobby: the player's first monster grows, two decks are filled, and the first stage begins.
public static partial class LessonPlans
{
    [Text(Count = 7)] const int ManaTale = 2840;
    /// <summary>
    /// FirstCard finds a row in the card list, FirstBooster a button in UIPopupBuff. FirstVisits
    /// has constants with the same values, so a change here has to be made there too.
    /// </summary>
    [KeyOf<QZO.TBL.table_item>] const int FirstCard = 1150001, FirstBooster = 6100002;
    /// <summary>The progress in <see cref="ETutorialType.NewRenew"/> after the first dialogues.</summary>
    const int Welcomed = 5;
    const EUIPage MonsterInfo = EUIPage.UIPopupRorazInfo;
    const string BackButton = "OnClickBackButton";

    /// <summary>
    /// Each step relies on the pages that the steps before it have left open. A Learn step and the
    /// Step.From after it belong together: Learn waits for Grade, then Step.From starts at Grade.
    /// Whoever moves or adds a lesson has to keep such pairs intact.
    /// </summary>
    static Step[] Home() =>
    [
        Step.Tell(ManaTale, nameof(TaleOfMana)),
        TapTab(EMenuTab.Bag).Saying(2850),
        .. SayAll(2860, 2870, 2880, 2890, 3100, 3110, 3120),
        Step.Report(ETutorialType.NewRenew, Welcomed),

        Step.From(Welcomed, static () => ShowOnly(EUIPage.UIInven)),
        Step.Tap(static () => Spot.FindOpen<UIInven>(EUIPage.UIInven)?.GetRorazSlotPos(TeamMember(0)?.m_nKey ?? 0)),
        SayAboutMonster(3130),
        .. TapInDrawer("OnClickToggleGrowth", "OnClickGradeUp"),
        Learn(EGrowthLesson.Grade, EUIPage.UIPopupRorazUpgrade, "OnClickUpgrade"),
        Step.Tap(EUIPage.UIPopupRorazNoticeStat, CloseButton).Bright(),

        Step.From((int)EGrowthLesson.Grade, OpenFirstMonster),
        .. TapInDrawer("OnClickToggleGrowth", "OnClickExpUp"),
        Learn(EGrowthLesson.Awakening, EUIPage.UIPopupConfirm, "OnClickConfirm"),
        Step.Tap(EUIPage.UIPopupRorazNoticeStat, CloseButton).Bright(),

        Step.From((int)EGrowthLesson.Awakening, OpenFirstMonster),
        SayAboutMonster(3140),
        .. TapInDrawer("OnClickToggleGrowth", "OnClickResetAwakeningScore"),
        Step.Tap(static () =>
            Spot.FindOpen<UIBase>(EUIPage.UIPopupResetAwakening)?.Node.GetInChildren<CInnerAwakening>()?.Node),
        Step.Tap(EUIPage.UIPopupResetAwakening, "OnClickReset"),
        Learn(EGrowthLesson.RollAgain, EUIPage.UIPopupInvenConfirm, "OnClickConfirm"),
        Step.Tap(EUIPage.UIPopupResetAwakeningComplete, CloseButton).Bright(),

        Step.From((int)EGrowthLesson.RollAgain, OpenFirstMonster),
        SayAboutMonster(3150),
        .. TapInDrawer("OnClickToggleSkill", "OnClickActiveSkillUp"),
        Learn(EGrowthLesson.Skill, EUIPage.UIPopupRorazSkillUp, "OnClickSkillUp"),
        Step.Pause(0.8f),

        Step.From((int)EGrowthLesson.Skill, OpenFirstMonster),
        .. TapInDrawer("OnClickToggleSkill", "OnClickLeaderBuffUp"),
        Learn(EGrowthLesson.LeaderSkill, EUIPage.UIPopupRorazSkillUp, "OnClickSkillUp"),
        Step.Pause(0.8f),

        Step.From((int)EGrowthLesson.LeaderSkill, OpenFirstMonster),
        SayAboutMonster(3160),
        SayAboutCards(3170, "Red slot"),
        SayAboutCards(3180, "Yellow slot"),
        SayAboutCards(3190, "Blue slot"),
        SayAboutCards(3200, "Special slot"),
        Step.Tap(MonsterInfo, "Red slot").Saying(3210),
        Step.Tap(static () => Spot.FindOpen<UIPopupOptCardList>(EUIPage.UIPopupOptCardList)?.GetCardRow(FirstCard)),
        Learn(EGrowthLesson.Card, EUIPage.UIPopupItemInfo, "OnClickCardEquip"),
        Step.Pause(0.8f),

        // the steps of the decks report from 8 again, so only the decks themselves show how far the player has come
        Step.From((int)EGrowthLesson.Card, static () =>
        {
            // With no member in the stage deck, the monster's page is needed for the tap on Close
            // with dialogue 3220. With one or more, only the lobby stays, and the next two steps
            // drop out because neither of their pages is open.
            if (MemberCount(ERorazDeckType.Stage) == 0) OpenFirstMonster();
            else ShowOnly(EUIPage.MAX);
        }),
        Step.Tap(MonsterInfo, "Close").Saying(3220).Unless(static () => !Screens.IsOpen(MonsterInfo)),
        Step.Tap(EUIPage.UIInven, BackButton).Unless(static () => !Screens.IsOpen(EUIPage.UIInven)),
        SayAboutDecks(3230).Unless(static () => MemberCount(ERorazDeckType.Stage) > 0),
        .. FillSlot(ERorazDeckType.Stage, 0, report: 8),
        .. FillSlot(ERorazDeckType.Stage, 1, report: 9),
        .. FillSlot(ERorazDeckType.Stage, 2, report: 10),
        .. FillSlot(ERorazDeckType.Stage, 3, report: 11),
        SayAboutDecks(3240).Unless(static () => MemberCount(ERorazDeckType.Attack) > 1),
        Step.Pause(1).Unless(static () => IsFull(ERorazDeckType.Attack)).OnEnter(static () =>
        {
            // The page has to be open before it can scroll: FindOpen looks for an open page, and
            // on null the call after it is left out without an error.
            ShowDecks();
            Spot.FindOpen<UIDeckViewAll>(EUIPage.UIDeckViewAll)?.SetScrollPos(ERorazDeckType.Attack);
        }),
        // this deck has its first member from the start
        .. FillSlot(ERorazDeckType.Attack, 1, report: 12),
        .. FillSlot(ERorazDeckType.Attack, 2, report: 13),
        .. FillSlot(ERorazDeckType.Attack, 3, report: 14),
        Step.Tap(EUIPage.UIDeckViewAll, BackButton).Unless(static () => !Screens.IsOpen(EUIPage.UIDeckViewAll)),
        Step.Tap(EUIPage.UIMyInfo, "OnClickBuff").Saying(3250),
        Step.Tap(static () => Spot.FindOpen<UIPopupBuff>(EUIPage.UIPopupBuff)?.GetUseButton(FirstBooster))
            .Until(static () => HasLearnt(EGrowthLesson.Booster)),
        Step.Tap(EUIPage.UIPopupBuff, "Close").Bright(),

        Step.From((int)EGrowthLesson.Booster, static () => ShowOnly(EUIPage.MAX)),
        Step.Tap(EUIPage.UILobby, $"OnButtonPress({(int)ELobbyContents.Stage})").Saying(3260),
        Step.Say(3270),
        Step.Say(3280).Showing(static () => Spot.FindNode(EUIPage.UIAdventure, "Present")),
        Step.Tap(static () =>
            Spot.FindOpen<UIBase>(EUIPage.UIAdventure)?.Node.GetInChildren<StageRoad>()?.GetStone(0).Target),
        // this step never ends here: the lesson continues in the battle, and its result ends it
        Step.Tap(EUIPage.UIAdventureReady, "Start").Saying(3290).Until(static () => false),
    ];

    static IEnumerable<Step> SayAll(params int[] dialogues) => dialogues.Select(Step.Say);
    static Step SayAboutMonster(int dialogue) => Step.Say(dialogue).About(MonsterInfo, "Model");
    /// <summary>
    /// The slot is looked up in a lambda, when the step needs it, because the monster's page need
    /// not be open while Home builds the list.
    /// </summary>
    static Step SayAboutCards(int dialogue, string slot) =>
        SayAboutMonster(dialogue).Showing(() => Spot.FindNode(MonsterInfo, slot));

    /// <summary>Returns the player's monster in this slot of the lessons' team, at any grade; null if none.</summary>
    static CRorazData? TeamMember(int slot) =>
        Data.GetInvenRorazList()
            .Where(roraz => roraz.m_nKey / 10 == SystemValues.LessonTeam[slot] / 10)
            .MinBy(static roraz => roraz.m_nSID);

    /// <summary>
    /// Progress is a single number, so any value at or beyond the lesson's own counts as learnt,
    /// not just an exact match.
    /// </summary>
    static bool HasLearnt(EGrowthLesson lesson) =>
        Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] >= (int)lesson;

    /// <summary>Closes everything but this page; <see cref="EUIPage.MAX"/> leaves only the lobby.</summary>
    static void ShowOnly(EUIPage page)
    {
        // These two calls act on what is open now, so they come before the new page is shown;
        // afterwards they could close that page as well.
        Screens.HideAllPopup();
        Screens.SetBackButtonProcess(Screens.GetCurrentPage());
        if (page != EUIPage.MAX) Screens.ShowUIPage(page, stack: true);
    }

    /// <summary>
    /// Restores what a player sees who has tapped the monster in the bag: its page above the
    /// inventory. The closing steps count on both layers. If the player has no such monster, only
    /// the inventory opens.
    /// </summary>
    static void OpenFirstMonster()
    {
        ShowOnly(EUIPage.UIInven);
        if (TeamMember(0) is { } monster) UIPopupRorazInfo.Open(monster, hideButton: false);
    }

    /// <summary>Opens a drawer and taps a button in it. The drawer may still be open from an earlier step.</summary>
    static Step[] TapInDrawer(string drawer, string button) =>
    [
        Step.Tap(MonsterInfo, drawer).Unless(() => Spot.FindNode(MonsterInfo, button) is { ActiveInTree: true }),
        Step.Tap(MonsterInfo, button),
    ];

    /// <summary>Waits for the tap that sends a request. The server's reply contains the new progress.</summary>
    static Step Learn(EGrowthLesson lesson, EUIPage page, string button) =>
        Step.Tap(page, button).Until(() => HasLearnt(lesson));

    // ---- decks

    static int MemberCount(ERorazDeckType type) => Data.GetDeck(type, 0)?.Members.Count() ?? 0;
    /// <summary>
    /// Full means as many members as the lessons' team has, whatever the number of slots. A missing
    /// deck counts as 0 members.
    /// </summary>
    static bool IsFull(ERorazDeckType type) => MemberCount(type) == SystemValues.LessonTeam.Length;

    /// <summary>
    /// Several steps call this in a row, so the check keeps the page from being stacked twice.
    /// </summary>
    static void ShowDecks()
    {
        if (!Screens.IsOpen(EUIPage.UIDeckViewAll)) Screens.ShowUIPage(EUIPage.UIDeckViewAll, stack: true);
    }

    static Step SayAboutDecks(int dialogue) => Step.Say(dialogue).OnEnter(ShowDecks);

    /// <summary>
    /// Yields two taps and a report for one slot; the same index picks the slot and the team
    /// member. If slots 0 and 1 are filled already, their four taps drop out, their reports remain,
    /// and the player's first tap is on slot 2.
    /// </summary>
    static IEnumerable<Step> FillSlot(ERorazDeckType deck, int slot, int report)
    {
        bool IsFilled() => Data.GetDeck(deck, 0)?.Slots[slot] is not null;
        Node? Slot() => Spot.FindOpen<UIDeckViewAll>(EUIPage.UIDeckViewAll)?.GetSlotPos(deck, slot);
        // TeamMember compares keys without their last digit, so 1231 and 1234 would be the same
        // monster. The tile is therefore found by the key of the monster the player really has.
        Node? Tile() => Spot.FindOpen<UIPopupRorazEntry>(EUIPage.UIPopupRorazEntry)
            ?.GetSlotTranform(TeamMember(slot)?.m_nKey ?? 0);
        // Opens the decks itself, since the dialogue that also does so is left out once the deck
        // has members.
        yield return Step.Tap(Slot).OnEnter(ShowDecks).Unless(IsFilled);
        // The tap alone does not end this step; it lasts until the deck's data has a member in the
        // slot.
        yield return Step.Tap(Tile).Until(IsFilled).Unless(IsFilled);
        yield return Step.Report(ETutorialType.NewRenew, report);
    }
}
