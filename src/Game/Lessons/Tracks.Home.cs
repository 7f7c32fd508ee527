/*
 * Lists the steps of the lobby's main lesson, which the overlay runs in order, and the helpers
 * they call. Reports store the progress, and the From steps mark where a lesson that was left or
 * lost its target can start again. Restore then clears the screen, so that such a start does not
 * depend on which pages were open.
 */
using Engine;

namespace Game;

// The lesson of the lobby: the first friend grows, four friends make a team, and the first stage begins.
public static partial class Tracks
{
    /// <summary>
    /// The title is 2840 and the six pages are 2841 to 2846, one for each scene of the tale.
    /// </summary>
    [Text(Count = 7)] const int ManaTale = 2840;
    /// <summary>
    /// Values of the stored progress, which have to rise along the lesson. Welcomed is both
    /// reported and used to open a section, so the two uses must stay equal.
    /// </summary>
    const int Welcomed = 5, StageTeamReady = 11, FieldTeamReady = 14;
    const float BetweenFriends = 0.16f;
    const EUIPage Info = EUIPage.UIPopupRorazInfo;

    /// <summary>
    /// The upgrade step waits for the stored progress rather than for the tap, though the overlay
    /// moves on after three taps without effect. Both teams are gathered before the battle starts,
    /// each followed by its own report.
    /// </summary>
    static Step[] Home() =>
    [
        Step.Tell(ManaTale, nameof(TaleOfMana)),
        Step.Tap(EUIPage.UIMenuBottom, $"OnClickMenuItem({(int)EMenuTab.Bag})", OpenFirstFriend).Saying(2850),
        Step.Report(ETutorialType.NewRenew, Welcomed),

        Step.From(Welcomed, OpenFirstFriend),
        Step.Tap(Info, "OnClickGradeUp").Saying(3130).About(Info, "Model"),
        Step.Tap(EUIPage.UIPopupRorazUpgrade, "OnClickUpgrade")
            .Until(static () => Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] >= GrowthLessons.GradeRaised),
        Step.Tap(EUIPage.UIPopupRorazNoticeStat, OK).Bright(),

        Step.From(GrowthLessons.GradeRaised),
        Step.Do(static () => Restore(EUIPage.MAX)),
        Step.Tap(EUIPage.UILobby, $"OnButtonPress({(int)ELobbyContents.Stage})").Saying(3260),
        Step.Tap(static () => Spot.Open<UIBase>(EUIPage.UIAdventure)?.Node.GetInChildren<StageRoad>()?.Stone(0).Target),
        Step.Tap(static () => Spot.Open<UIAdventureReady>(EUIPage.UIAdventureReady)?.GetDeckSlotTransform(0), static () => { })
            .Saying(3230).Unless(static () => IsFull(ERorazDeckType.Stage)),
        Step.Run(static () => Gather(ERorazDeckType.Stage)),
        Step.Report(ETutorialType.NewRenew, StageTeamReady),
        Step.Run(static () => Gather(ERorazDeckType.Attack)),
        Step.Report(ETutorialType.NewRenew, FieldTeamReady),
        // the lesson goes along into the battle, whose result ends it
        Step.Tap(EUIPage.UIAdventureReady, "Start").Until(static () => false),
    ];

    /// <summary>A member of the lessons' team, at whatever grade.</summary>
    public static CRorazData? Pupil(int slot) =>
        Data.GetInvenRorazList()
            .Where(roraz => roraz.m_nKey / 10 == SystemValues.LessonTeam[slot] / 10)
            .MinBy(static roraz => roraz.m_nSID);

    /// <summary>Leaves only that page open, or the lobby.</summary>
    static void Restore(EUIPage page)
    {
        Screens.HideAllPopup();
        Screens.SetBackButtonProcess(Screens.GetCurrentPage());
        // MAX stands for no page at all, which leaves the lobby.
        if (page != EUIPage.MAX) Screens.ShowUIPage(page, true);
    }

    static void OpenFirstFriend()
    {
        Restore(EUIPage.UIInven);
        // Without a matching creature, only the inventory opens.
        if (Pupil(0) is { } friend) UIPopupRorazInfo.Open(friend, hideButton: false).OnClickToggleGrowth();
    }

    /// <summary>
    /// A 0 in the list is an empty slot. A deck that does not exist counts as not full.
    /// </summary>
    static bool IsFull(ERorazDeckType type) => Data.GetDeck(type, 0) is { } deck && !deck.listRorazSid.Contains(0);

    /// <summary>The team comes running, each one a note higher.</summary>
    static IEnumerator<Wait> Gather(ERorazDeckType type)
    {
        // Checks the deck again before each slot, so a full team ends the loop early and a
        // repeated run adds nobody twice.
        for (int slot = 0; slot < SystemValues.LessonTeam.Length && !IsFull(type); slot++)
        {
            if (Data.GetDeck(type, 0) is not { } deck
                || Pupil(slot) is not { } friend
                || deck.listRorazSid.Contains(friend.m_nSID))
            {
                continue;
            }
            // Waits for each answer before the next slot, because the next round reads the deck
            // again.
            yield return Wait.For(NetManager.Instance.RequestInvenDeckUpdate(deck.nSID, friend.m_nSID, slot));
            if (type != ERorazDeckType.Stage) continue; // nobody sees the field's
            // The pitch is 1 for the first slot, 1.06 for the second and 1.12 for the third.
            GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.snd_ui_slot, pitch: 1 + 0.06f * slot);
            yield return Wait.RealSeconds(BetweenFriends);
        }
    }
}
