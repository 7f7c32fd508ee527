/*
 * Fills one row of the mission list from a CMission and keeps that mission for the row's two click
 * handlers.
 */
using Engine;

namespace Game;

/// <summary>A mission with its reward, its progress, and a button to go there or to receive the reward.</summary>
public class DailyMissionSlot : ListRow
{
    [Linked] PrizeTile prize = null!;
    [Linked] Label task = null!;
    [Linked] Gauge progress = null!;
    [Linked] Node go = null!, receive = null!, tick = null!;

    CMission mission = null!;
    Action<EUIPage> goTo = null!;

    public void Show(CMission mission, Action<EUIPage> goTo)
    {
        this.mission = mission;
        this.goTo = goTo;
        // Capped, since the server's count can pass the goal: 5 of 3 is shown as 3 of 3.
        int count = Math.Min(mission.nCurCount, mission.nEndCount);
        bool canReceive = mission is { bSuccess: true, bRecvReward: false };
        SetStyle(golden: canReceive, faded: mission.bRecvReward);
        prize.Show(mission.eGoods, mission.nGoodsCount);
        task.Text = mission.strDesc;
        progress.Show(count, mission.nEndCount);
        go.SetActive(!mission.bSuccess && mission.eShortCutPage != EUIPage.MAX);
        receive.SetActive(canReceive);
        tick.SetActive(mission.bRecvReward);
    }

    void OnClickGo() => goTo(mission.eShortCutPage);
    /// <summary>
    /// Sends nType, not nKey, because NetMission looks up the mission of the reply by type.
    /// </summary>
    void OnClickReceive() => NetManager.Instance.RequestMissionAcquire(mission.nType);
}
