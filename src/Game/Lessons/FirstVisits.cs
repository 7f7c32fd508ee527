using static Game.EGrowthLesson;

namespace Game;

/// <summary>
/// What makes a friend grow is taught when the player opens it for the first time, one thing a visit. A mark invites there. Nothing
/// is taught before the road has ended, over another lesson, or to who has done it already.
/// </summary>
public static class FirstVisits
{
    [KeyOf<QZO.TBL.table_item>] const int FirstCard = 1150001, FirstBooster = 6100002;
    const EUIPage Info = EUIPage.UIPopupRorazInfo;

    static GameManagerContainer Progress => GameManagerContainer.Instance;
    static int Reached => Progress.m_nTutorialStep[(int)ETutorialType.NewRenew];

    static bool Knows(EGrowthLesson lesson) => GrowthLessons.After(Reached, lesson) == Reached;

    /// <summary>Whether that could be taught now, on this creature.</summary>
    public static bool Awaits(EGrowthLesson lesson, CRorazData? friend)
    {
        if (Reached < GrowthLessons.RoadDone || Progress.IsCheckTutorial(ETutorialType.NewBrakkaGo_2) || Knows(lesson)) return false;
        if (lesson == Booster) return Holds(FirstBooster);
        if (friend is null || friend.m_nSID != Tracks.Pupil(0)?.m_nSID) return false;
        return lesson switch
        {
            Awakening => friend.m_nAwakeningCount == 0 && Holds(CRorazData.AwakeningFruit),
            RollAgain => friend.m_nAwakeningCount > 0,
            Skill => friend.m_nSkillLevel == 1 && friend.m_nMaxSkillLevel > 1,
            LeaderSkill => friend.m_nLeaderSkillLevel == 1 && friend.m_nMaxLeaderBuffLevel > 1,
            Card => friend.CardIn(0) == 0 && Holds(FirstCard),
            _ => false,
        };
    }

    /// <summary>Whether its page has something new to show.</summary>
    public static bool Invites(CRorazData? friend) =>
        Awaits(Awakening, friend)
            || Awaits(RollAgain, friend)
            || Awaits(Skill, friend)
            || Awaits(LeaderSkill, friend)
            || Awaits(Card, friend);

    static bool Holds(int item) =>
        DataManager.Instance.GetInvenItemVolume(item / 1_000_000 == 1 ? EItemCategory.Card : EItemCategory.Item, item)
            > 0;

    /// <summary>Teaches the first of these that waits. False when none does.</summary>
    public static bool Greet(CRorazData? friend, params ReadOnlySpan<EGrowthLesson> lessons)
    {
        if (UIManager.Instance is { m_bTutorial: true } or { IsAtHome: false }) return false;
        foreach (var lesson in lessons)
            if (Awaits(lesson, friend))
            {
                UILobbyTutorial.Open(new(ETutorialType.NewRenew, Of(lesson)) { MaySkip = false });
                return true;
            }
        return false;
    }

    static Step[] Of(EGrowthLesson lesson) => lesson switch
    {
        Awakening =>
        [
            Step.Tap(Info, "OnClickExpUp").Saying(3120).About(Info, "Model"),
            Ask(lesson, EUIPage.UIPopupConfirm, "OnClickConfirm"),
            Read(EUIPage.UIPopupRorazNoticeStat),
        ],
        RollAgain =>
        [
            Step.Tap(Info, "OnClickResetAwakeningScore").Saying(3140).About(Info, "Model"),
            Step.Tap(static () => Spot.Open<UIBase>(EUIPage.UIPopupResetAwakening)?.Node.GetInChildren<CInnerAwakening>()?.Node),
            Step.Tap(EUIPage.UIPopupResetAwakening, "OnClickReset"),
            Ask(lesson, EUIPage.UIPopupInvenConfirm, "OnClickConfirm"),
            Read(EUIPage.UIPopupResetAwakeningComplete),
        ],
        Skill =>
        [
            Step.Tap(Info, "OnClickActiveSkillUp").Saying(3150).About(Info, "Model"),
            Ask(lesson, EUIPage.UIPopupRorazSkillUp, "OnClickSkillUp"),
        ],
        LeaderSkill =>
        [
            Step.Tap(Info, "OnClickLeaderBuffUp").Saying(3170).About(Info, "Model"),
            Ask(lesson, EUIPage.UIPopupRorazSkillUp, "OnClickSkillUp"),
        ],
        Card =>
        [
            Step.Tap(static () => Spot.Open<UIPopupOptCardList>(EUIPage.UIPopupOptCardList)?.GetCardRow(FirstCard)).Saying(3160),
            Ask(lesson, EUIPage.UIPopupItemInfo, "OnClickCardEquip"),
        ],
        _ =>
        [
            Step.Tap(static () => Spot.Open<UIPopupBuff>(EUIPage.UIPopupBuff)?.GetUseButton(FirstBooster))
                .Saying(3250)
                .Until(static () => Knows(Booster)),
        ],
    };

    /// <summary>The tap that asks the server; its reply reports the progress.</summary>
    static Step Ask(EGrowthLesson lesson, EUIPage page, string button) => Step.Tap(page, button).Until(() => Knows(lesson));

    static Step Read(EUIPage page) => Step.Tap(page, "OnClickClose").Bright();
}
