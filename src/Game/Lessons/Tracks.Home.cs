using Engine;

namespace Game;

// The long lesson of the lobby: the first friend grows, two decks are filled, and the first stage begins.
public static partial class Tracks
{
    [Text(Count = 7)] const int ManaTale = 2840;

    [KeyOf<QZO.TBL.table_item>] const int FirstCard = 1150001, FirstBooster = 6100002;
    const int Welcomed = 5;
    const EUIPage Info = EUIPage.UIPopupRorazInfo;

    static Step[] Home() =>
    [
        Step.Tell(ManaTale, nameof(TaleOfMana)),
        TapTab(EMenuTab.Bag).Saying(2850),
        Step.Report(ETutorialType.NewRenew, Welcomed),

        Step.From(Welcomed, static () => Restore(EUIPage.UIInven)),
        Step.Tap(static () => Spot.Open<UIInven>(EUIPage.UIInven)?.GetRorazSlotPos(Pupil(0)?.m_nKey ?? 0)).Saying(2860),
        .. Grow(3130, "OnClickToggleGrowth", "OnClickGradeUp"),
        Learn(EGrowthLesson.Grade, EUIPage.UIPopupRorazUpgrade, "OnClickUpgrade"),
        Step.Tap(EUIPage.UIPopupRorazNoticeStat, OK).Bright(),

        WithFirstFriend(EGrowthLesson.Grade),
        .. Grow(3120, "OnClickToggleGrowth", "OnClickExpUp"),
        Learn(EGrowthLesson.Awakening, EUIPage.UIPopupConfirm, "OnClickConfirm"),
        Step.Tap(EUIPage.UIPopupRorazNoticeStat, OK).Bright(),

        WithFirstFriend(EGrowthLesson.Awakening),
        .. Grow(3140, "OnClickToggleGrowth", "OnClickResetAwakeningScore"),
        Step.Tap(static () => Spot.Open<UIBase>(EUIPage.UIPopupResetAwakening)?.Node.GetInChildren<CInnerAwakening>()?.Node),
        Step.Tap(EUIPage.UIPopupResetAwakening, "OnClickReset"),
        Learn(EGrowthLesson.RollAgain, EUIPage.UIPopupInvenConfirm, "OnClickConfirm"),
        Step.Tap(EUIPage.UIPopupResetAwakeningComplete, OK).Bright(),

        WithFirstFriend(EGrowthLesson.RollAgain),
        .. Grow(3150, "OnClickToggleSkill", "OnClickActiveSkillUp"),
        Learn(EGrowthLesson.Skill, EUIPage.UIPopupRorazSkillUp, "OnClickSkillUp"),
        Step.Pause(0.8f),

        WithFirstFriend(EGrowthLesson.Skill),
        .. Grow(3170, "OnClickToggleSkill", "OnClickLeaderBuffUp"),
        Learn(EGrowthLesson.LeaderSkill, EUIPage.UIPopupRorazSkillUp, "OnClickSkillUp"),
        Step.Pause(0.8f),

        WithFirstFriend(EGrowthLesson.LeaderSkill),
        Step.Tap(Info, "Red slot").Saying(3160),
        Step.Tap(static () => Spot.Open<UIPopupOptCardList>(EUIPage.UIPopupOptCardList)?.GetCardRow(FirstCard)),
        Learn(EGrowthLesson.Card, EUIPage.UIPopupItemInfo, "OnClickCardEquip"),
        Step.Pause(0.8f),
        Step.Tap(Info, "Close").Saying(3220),
        TapTab(EMenuTab.Decks),

        // the numbers of the decks count from 8 again, so the decks themselves say how far the player has come
        Step.From((int)EGrowthLesson.Card, static () => Restore(EUIPage.UIDeckViewAll)),
        .. Place(ERorazDeckType.Stage, 0, report: 8, dialogue: 3230),
        .. Place(ERorazDeckType.Stage, 1, report: 9),
        .. Place(ERorazDeckType.Stage, 2, report: 10),
        .. Place(ERorazDeckType.Stage, 3, report: 11),
        .. Place(ERorazDeckType.Attack, 1, report: 12, dialogue: 3240),
        .. Place(ERorazDeckType.Attack, 2, report: 13),
        .. Place(ERorazDeckType.Attack, 3, report: 14),
        Step.Tap(EUIPage.UIMyInfo, "OnClickBuff").Saying(3250),
        Step.Tap(static () => Spot.Open<UIPopupBuff>(EUIPage.UIPopupBuff)?.GetUseButton(FirstBooster)).Until(() => Has(EGrowthLesson.Booster)),
        Step.Tap(EUIPage.UIPopupBuff, "Close").Bright(),
        TapTab(EMenuTab.Lobby),

        Step.From((int)EGrowthLesson.Booster, static () => Restore(EUIPage.MAX)),
        Step.Tap(EUIPage.UILobby, $"OnButtonPress({(int)ELobbyContents.Stage})").Saying(3260),
        Step.Tap(static () => Spot.Open<UIBase>(EUIPage.UIAdventure)?.Node.GetInChildren<AdventureSlot>()?.EnterButton).Saying(3270),
        // the lesson goes along into the battle, whose result ends it
        Step.Tap(EUIPage.UIAdventureReady, "Start").Saying(3290).Until(static () => false),
    ];

    /// <summary>A member of the lessons' team, at whatever grade.</summary>
    static CRorazData? Pupil(int slot) =>
        Data.GetInvenRorazList().Where(roraz => roraz.m_nKey / 10 == SystemValues.LessonTeam[slot] / 10).MinBy(static roraz => roraz.m_nSID);

    static bool Has(EGrowthLesson lesson) => Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] >= (int)lesson;

    /// <summary>Leaves only that page open, or the lobby.</summary>
    static void Restore(EUIPage page)
    {
        Screens.HideAllPopup();
        Screens.SetBackButtonProcess(Screens.GetCurrentPage());
        if (page != EUIPage.MAX) Screens.ShowUIPage(page, true);
    }

    static Step WithFirstFriend(EGrowthLesson reached) => Step.From((int)reached, static () =>
    {
        Restore(EUIPage.UIInven);
        if (Pupil(0) is { } friend) UIPopupRorazInfo.Open(friend, hideButton: false);
    });

    static Step[] Grow(int dialogue, string drawer, string button) => [Step.Tap(Info, drawer).Saying(dialogue), Step.Tap(Info, button)];

    /// <summary>The tap that asks the server; its reply reports the progress.</summary>
    static Step Learn(EGrowthLesson lesson, EUIPage page, string button) => Step.Tap(page, button).Until(() => Has(lesson));

    static IEnumerable<Step> Place(ERorazDeckType deck, int slot, int report, int dialogue = 0)
    {
        bool IsFilled() => Data.GetDeck(deck, 0)?.Slots[slot] is not null;
        Node? Slot() => Spot.Open<UIDeckViewAll>(EUIPage.UIDeckViewAll)?.GetSlotPos(deck, slot);
        Node? Tile() => Spot.Open<UIPopupRorazEntry>(EUIPage.UIPopupRorazEntry)?.GetSlotTranform(Pupil(slot)?.m_nKey ?? 0);
        yield return Step.Tap(Slot).Saying(dialogue).Unless(IsFilled);
        yield return Step.Tap(Tile).Until(IsFilled).Unless(IsFilled);
        yield return Step.Report(ETutorialType.NewRenew, report);
    }
}
