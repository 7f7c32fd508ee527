using Game;
using Tests.Battle;

namespace Tests.Journeys;

/// <summary>A day's missions, each done in its own mode.</summary>
public sealed class DutiesJourney : BattleJourney
{
    /// <summary>Does it until the lobby knows the mission of that kind to be done.</summary>
    void Fulfil(MissionGoal goal, Action once)
    {
        for (int left = Data.FindDailyMission((int)goal)!.nEndCount; !Data.FindDailyMission((int)goal)!.bSuccess; left--)
        {
            Assert.True(left > 0, $"{goal} is not counted");
            once();
        }
    }

    void Home()
    {
        Player.EnterLobby();
        Screens.HideAllPopup();
    }

    void Clear(CStageData stage)
    {
        new Admission(stage).Start(Data.GetHelperList()[0].nSid);
        for (int wave = 0; wave <= stage.nLastWaveIndex; wave++) Decide(win: true);
        Until(() => CanPress("Again"), "the result", 60);
        Home();
    }

    [Fact]
    public void All_are_done_and_paid_and_so_is_the_one_for_doing_all()
    {
        Account.nSelectStageKey = FirstStage;
        Fulfil(MissionGoal.StageCleared, () => Clear(Data.GetStageData(FirstStage)!));
        Fulfil(MissionGoal.FortressBeaten, () => Clear(Account.cMahaStage = UIMahaClanMain.StagesOf(Data.GetMahaClan(101)!)[0]));
        Fulfil(MissionGoal.AltarBattle, () =>
        {
            foreach (string button in (string[])["Altar", "Search", "Start"]) Press(button);
            Decide(win: true);
            See("To the altar", patience: 60);
            Home();
        });
        Fulfil(MissionGoal.CroudRoom, () =>
        {
            CroudRun.StartOrResume(Screens);
            Decide(win: true);
            Until(static () => Account.nCroudPoint > 0, "the next room", 60);
            Home();
            Done(Net.RequestCroudContinueCancel(0));
            Press("OK"); // the coins
        });
        Press("Workshop");
        Fulfil(MissionGoal.Crafted, () =>
        {
            Press("Craft");
            foreach (string question in (string[])["What shall we make?", "Craft Warm Blanket ×1"])
            {
                See(question);
                Press("Craft");
            }
            RunFor(1);
        });
        Back();

        var missions = Data.GetDailyMissionList();
        int Prizes(EGoodsType goods) => missions.Where(mission => mission.eGoods == goods).Sum(static mission => mission.nGoodsCount);
        var kinds = missions.Select(static mission => mission.eGoods).Distinct().ToList();
        var expected = kinds.ConvertAll(goods => Data.GetGoodsCount(goods) + Prizes(goods));
        Press("Missions");
        foreach (var _ in missions)
        {
            Screens.FindUI(EUIPage.UIPopupMission)!.Node
                .GetInChildren<UIScrollViewReuse>()!
                .ScrollTo(missions.FindIndex(static one => !one.bRecvReward));
            Press("Collect");
            RunFor(0.1f);
        }
        Assert.False(Data.IsMissionReward());
        Assert.Equal(expected, kinds.ConvertAll(Data.GetGoodsCount));
    }
}
