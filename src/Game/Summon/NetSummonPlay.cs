/*
 * Turns the replies to the start and the finish of a battle into events with the day's reward
 * gold; a reply that did not succeed broadcasts nothing.
 */
using EventSystem;
using EventSystem.Msg;

namespace Game;

/// <summary>Handles the replies of the card summon.</summary>
public class NetSummonPlay : NetBase
{
    protected override void RegisterHandlers()
    {
        On<CResAttackArBattleStart>(OnRecvArBattleStart);
        On<CResAttackArBattleFinish>(OnRecvArBattleFinish);
    }

    static void OnRecvArBattleStart(CResAttackArBattleStart reply)
    {
        if (!Succeeded(reply.data)) return;
        // An amount beyond the range of int becomes int.MaxValue instead of wrapping round or
        // throwing.
        Handler.Broadcast(new SommonPlay_BattleStarted(int.CreateSaturating(reply.data.today_max_rewardgold),
            int.CreateSaturating(reply.data.today_rewardgold)));
    }

    static void OnRecvArBattleFinish(CResAttackArBattleFinish reply)
    {
        if (Succeeded(reply.data))
            Handler.Broadcast(new SommonPlay_BattleFinished(int.CreateSaturating(reply.data.today_rewardgold)));
    }
}
