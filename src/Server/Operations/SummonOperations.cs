using Game;

namespace Server.Operations;

/// <summary>The battle on a card. The client counts its gold; the server pays what the time and the day's limit allow.</summary>
static class SummonOperations
{
    /// <summary>The shortest time between two kills: no skill is over sooner.</summary>
    const double SecondsOfAKill = 0.4;

    public static ResAttackArBattleStart Start(Player player, ReqAttackArBattleStart request)
    {
        player.Own<SummonBattle>().Begun = player.Now;
        return new() { today_rewardgold = player.Daily<SummonDay>().Gold, today_max_rewardgold = SystemValues.SummonDailyCoins };
    }

    [Report]
    public static ResAttackArBattleFinish Finish(Player player, ReqAttackArBattleFinish request)
    {
        var battle = player.Own<SummonBattle>();
        var today = player.Daily<SummonDay>();
        Refusal.If(battle.Begun == null || request.reward_gold < 0);
        double seconds = (player.Now - battle.Begun!.Value).TotalSeconds;
        if (seconds < 0) seconds = SystemValues.SummonSeconds; // a clock set back costs nothing
        Refusal.If(seconds < SystemValues.SummonSeconds);
        battle.Begun = null;

        long possible = (long)(seconds / SecondsOfAKill) * SystemValues.SummonMostCoins;
        long left = Math.Max(0, SystemValues.SummonDailyCoins - today.Gold);
        int gold = (int)Math.Min(request.reward_gold, Math.Min(possible, left));
        today.Gold += gold;
        player.Own<Record>().summon_coin_count += gold;
        player.Add(AccountGoodsVO.GOODS_TYPE_COIN, gold);
        return new() { account_sid = player.Sid, today_rewardgold = today.Gold, receive_gold = gold };
    }
}

[Stored("summon", CanBeginAnew = true)]
sealed class SummonBattle
{
    public DateTime? Begun;
}

[Stored("summon-day")]
sealed class SummonDay : Daily
{
    public int Gold;
}
