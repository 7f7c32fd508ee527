/*
 * Checks that a finished mission pays once and that its count restarts on a new day. The
 * constructor advances the missions on the server and then requests the list, so that the client
 * knows of it.
 */
using Game;
using Server;

namespace Tests.Journeys;

public sealed class MissionJourney : Journey
{
    public MissionJourney()
    {
        StartInLobby();
        // Seven clears exceed the goal of five; the page must still show 5/5.
        OnServer(static player => player.AdvanceMissions(MissionGoal.StageCleared, times: 7));
        Player.Ask(new ReqMissionList());
    }

    [Fact]
    public void A_finished_mission_pays_once()
    {
        int before = Data.GetGoodsCount(EGoodsType.Kolva);
        Press("Missions");
        See("Clear five adventure stages");
        See("5/5");
        Press("Collect");
        See("You received: Kolva ×10");
        Assert.Equal(before + 10, Data.GetGoodsCount(EGoodsType.Kolva));
        Assert.False(CanPress("Collect"));
        Assert.False(Data.IsMissionReward());
        Press("Close");
        Until(() => CanPress("Adventure"), "the lobby");
    }

    [Fact]
    public void On_a_new_day_the_missions_begin_at_0()
    {
        // Imitates a change of day without moving the clock: the server's counts are emptied and
        // the client refreshes its daily data.
        OnServer(static player => player.EditDaily<DayMissions>().Counts.Clear());
        NetManager.Instance.InitDayRefreshList();
        Press("Missions");
        See("Clear five adventure stages");
        See("0/5");
        Assert.False(CanPress("Collect"));
    }
}
