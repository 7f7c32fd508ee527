using Engine;

namespace Game;

/// <summary>One mission: its reward, how far it has come, and what there is to do about it.</summary>
public class DailyMissionSlot : ListRow
{
    [Linked] PrizeTile prize = null!;
    [Linked] Label task = null!;
    [Linked] Gauge progress = null!;
    [Linked] Node go = null!, receive = null!, tick = null!;

    CMission shown = null!;
    Action<EUIPage> goTo = null!;

    public void Show(CMission mission, Action<EUIPage> goTo)
    {
        shown = mission;
        this.goTo = goTo;
        int count = Math.Min(mission.nCurCount, mission.nEndCount);
        bool due = mission is { bSuccess: true, bRecvReward: false };
        SetLook(golden: due, faded: mission.bRecvReward);
        prize.Show(mission.eGoods, mission.nGoodsCount);
        task.Text = mission.strDesc;
        progress.Show(count, mission.nEndCount);
        go.SetActive(!mission.bSuccess && mission.eShortCutPage != EUIPage.MAX);
        receive.SetActive(due);
        tick.SetActive(mission.bRecvReward);
    }

    void OnClickGo() => goTo(shown.eShortCutPage);
    void OnClickReceive() => NetManager.Instance.RequestMissionAcquire(shown.nType);
}
