/*
 * Pays out the coins of a summon battle within limits of time and day. Start stores the moment the
 * battle began, and Finish needs it to work out how many coins were possible in the time that
 * passed. SummonBattle holds the running battle and SummonDay the coins already paid today.
 */
using Game;

namespace Server.Operations;

/// <summary>The battle on a printed card. The client counts the coins, and the server limits them.</summary>
static class SummonOperations
{
    /// <summary>The shortest possible time between two kills: no skill is faster.</summary>
    const double MinSecondsPerKill = 0.4;

    public static ResAttackArBattleStart Start(Player player, ReqAttackArBattleStart request)
    {
        player.Edit<SummonBattle>().Begun = player.Now;
        return new() { today_rewardgold = player.EditDaily<SummonDay>().Gold, today_max_rewardgold = SystemValues.SummonDailyCoins };
    }

    [Report]
    public static ResAttackArBattleFinish Finish(Player player, ReqAttackArBattleFinish request)
    {
        var battle = player.Edit<SummonBattle>();
        var today = player.EditDaily<SummonDay>();
        RefusedException.ThrowIf(battle.Begun == null || request.reward_gold < 0);
        double seconds = (player.Now - battle.Begun!.Value).TotalSeconds;
        if (seconds < 0) seconds = SystemValues.SummonSeconds; // the clock was set back
        // A battle that ended too early is refused. After a clock change the time is exactly the
        // minimum, which passes.
        RefusedException.ThrowIf(seconds < SystemValues.SummonSeconds);
        // Each start pays once: another Finish is refused until Start has run again.
        battle.Begun = null;

        // The cast drops the unfinished kill: 41 seconds allow 102 kills, not 102.5, each worth at
        // most SummonMaxCoins.
        long possible = (long)(seconds / MinSecondsPerKill) * SystemValues.SummonMaxCoins;
        long remaining = Math.Max(0, SystemValues.SummonDailyCoins - today.Gold);
        // A claim that is too high is cut down, not refused. Once the day's limit is reached, the
        // player gets 0.
        int gold = (int)Math.Min(request.reward_gold, Math.Min(possible, remaining));
        today.Gold += gold;
        player.Edit<Record>().summon_coin_count += gold;
        player.Add(AccountGoodsVO.GOODS_TYPE_COIN, gold);
        return new() { account_sid = player.Sid, today_rewardgold = today.Gold, receive_gold = gold };
    }
}

[Stored("summon", IsExpendable = true)]
sealed class SummonBattle
{
    public DateTime? Begun;
}

[Stored("summon-day")]
sealed class SummonDay : Daily
{
    public int Gold;
}
