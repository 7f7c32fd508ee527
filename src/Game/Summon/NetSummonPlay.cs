using EventSystem;
using EventSystem.Msg;

namespace Game;

/// <summary>Handles the replies of the card summon.</summary>
public class NetSummonPlay : NetBase
{
    protected override void Handlers()
    {
        On<CResAttackArBattleStart>(OnRecvArBattleStart);
        On<CResAttackArBattleFinish>(OnRecvArBattleFinish);
    }

    static void OnRecvArBattleStart(CResAttackArBattleStart cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Handler.Broadcast(new SommonPlay_BattleStarted(int.CreateSaturating(cEvent.data.today_max_rewardgold), int.CreateSaturating(cEvent.data.today_rewardgold)));
    }

    static void OnRecvArBattleFinish(CResAttackArBattleFinish cEvent)
    {
        if (Succeeded(cEvent.data)) Handler.Broadcast(new SommonPlay_BattleFinished(int.CreateSaturating(cEvent.data.today_rewardgold)));
    }
}
