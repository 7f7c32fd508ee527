/*
 * Completes the daily missions one after another by playing the mode that each belongs to, then
 * collects the rewards and checks the purse. Each action returns to where it began, the lobby or
 * the workshop, because it may have to run several times. The rewards are added up before the
 * first one is collected, so the expected totals start from the purse as it was then.
 */
using Game;
using Tests.Battle;

namespace Tests.Journeys;

/// <summary>The daily missions, each completed in its own mode.</summary>
public sealed class DutiesJourney : BattleJourney
{
    /// <summary>Repeats an action until the client knows that its mission is complete.</summary>
    void Complete(MissionGoal goal, Action action)
    {
        // The goal's count is the most repetitions allowed. With a count of 3, a mission that is
        // still open after the third action fails here instead of looping forever.
        int remaining = Data.FindDailyMission((int)goal)!.nEndCount;
        for (; !Data.FindDailyMission((int)goal)!.bSuccess; remaining--)
        {
            Assert.True(remaining > 0, $"{goal} is not counted");
            action();
        }
    }

    void ReturnToLobby()
    {
        Player.EnterLobby();
        Screens.HideAllPopup();
    }

    void Clear(CStageData stage)
    {
        new StageAdmission(stage).Start(Data.GetHelperList()[0].nSid);
        // The bound is an index, so a last index of 2 means three rounds.
        for (int wave = 0; wave <= stage.nLastWaveIndex; wave++) DecideRound(win: true);
        Until(() => CanPress("Again"), "the result", 60);
        ReturnToLobby();
    }

    [Fact]
    public void All_daily_missions_can_be_completed_and_paid_including_the_one_for_all_others()
    {
        Account.nSelectStageKey = FirstStage;
        Complete(MissionGoal.StageCleared, () => Clear(Data.GetStageData(FirstStage)!));
        // The assignment stores the stage in the account and also hands it to Clear.
        Complete(MissionGoal.FortressBeaten,
            () => Clear(Account.cMahaStage = UIMahaClanMain.StagesOf(Data.GetMahaClan(101)!)[0]));
        Complete(MissionGoal.AltarBattle, () =>
        {
            foreach (string button in (string[])["Altar", "Search", "Start"]) Press(button);
            DecideRound(win: true);
            See("To the altar", timeout: 60);
            ReturnToLobby();
        });
        Complete(MissionGoal.CroudRoom, () =>
        {
            CroudRun.StartOrResume(Screens);
            DecideRound(win: true);
            Until(static () => Account.nCroudPoint > 0, "the next room", 60);
            ReturnToLobby();
            // Ends the run, so that a repetition starts a new one instead of resuming this one.
            WaitForSuccess(Net.RequestCroudContinueCancel(0));
            Press("OK"); // the coins
        });
        Press("Workshop");
        Complete(MissionGoal.Crafted, () =>
        {
            Press("Craft");
            foreach (string question in (string[])["What shall we make?", "Craft Warm Blanket ×1"])
            {
                // Both questions are answered by a button with the same text, so each must be on
                // screen before the press.
                See(question);
                Press("Craft");
            }
            RunFor(1);
        });
        Back();

        var missions = Data.GetDailyMissionList();
        int RewardIn(EGoodsType goods) =>
            missions.Where(mission => mission.eGoods == goods).Sum(static mission => mission.nGoodsCount);
        var currencies = missions.Select(static mission => mission.eGoods).Distinct().ToList();
        // Several missions may pay in the same currency: with 100 in the purse and rewards of 10
        // and 20, 130 are expected.
        var expected = currencies.ConvertAll(goods => Data.GetGoodsCount(goods) + RewardIn(goods));
        Press("Missions");
        foreach (var _ in missions)
        {
            // Brings the first uncollected mission into view. The short wait below lets the reply
            // mark it as received, or the next turn would scroll to it again.
            Screens.FindUI(EUIPage.UIPopupMission)!.Node
                .GetInChildren<UIScrollViewReuse>()!
                .ScrollTo(missions.FindIndex(static one => !one.bRecvReward));
            Press("Collect");
            RunFor(0.1f);
        }
        Assert.False(Data.IsMissionReward());
        Assert.Equal(expected, currencies.ConvertAll(Data.GetGoodsCount));
    }
}
