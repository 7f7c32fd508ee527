/*
 * Checks how a summoning battle pays coins. The constructor joins as Mara, and Play then runs a
 * whole cycle: start a battle, move the test clock past SummonSeconds, report a claim. Coins reads
 * the balance that the tests compare with the server's answers. A claim is paid only after a start
 * and the full battle time.
 */
using Game;

namespace Tests.Server;

public sealed class SummonTests : ServerTest
{
    public SummonTests() => Join("Mara");

    long Coins => Owned(AccountGoodsVO.GOODS_TYPE_COIN);

    /// <summary>
    /// Returns the running total of the day, not the payment for this battle.
    /// </summary>
    long Play(long claimed)
    {
        Ask(new ReqAttackArBattleStart());
        PassTime(SystemValues.SummonSeconds);
        return Ask(new ReqAttackArBattleFinish { reward_gold = claimed }).data.today_rewardgold;
    }

    [Fact]
    public void Coins_for_summoning_are_paid_up_to_the_daily_limit()
    {
        long before = Coins;
        long limit = SystemValues.SummonDailyCoins;
        // The second claim is cut to limit - 120, and the third adds nothing.
        Assert.Equal([120, limit, limit], new[] { Play(120), Play(long.MaxValue), Play(5) });
        Assert.Equal(before + limit, Coins);

        clock.Time = clock.Time.AddDays(1);
        Login("id of Mara");
        var start = Ask(new ReqAttackArBattleStart()).data;
        Assert.Equal((0, limit), (start.today_rewardgold, start.today_max_rewardgold));
    }

    [Fact]
    public void A_summoning_battle_is_paid_once_and_only_after_its_full_time()
    {
        eResult Claim(long gold) => Result(new ReqAttackArBattleFinish { reward_gold = gold });
        Assert.Equal(eResult.Failed, Claim(10));
        Ask(new ReqAttackArBattleStart());
        PassTime(SystemValues.SummonSeconds - 1);
        Assert.Equal(eResult.Failed, Claim(10));
        PassTime(1);
        // Evaluated left to right: the refused -10 leaves the battle open for the 10, which closes
        // it for the 11.
        Assert.Equal([eResult.Failed, eResult.Success, eResult.Failed], new[] { Claim(-10), Claim(10), Claim(11) });
    }

    [Fact]
    public void A_repeated_summoning_report_is_paid_once_but_a_second_battle_with_the_same_coins_is_paid()
    {
        long before = Coins;
        foreach (int battle in (int[])[1, 2])
        {
            Ask(new ReqAttackArBattleStart());
            PassTime(SystemValues.SummonSeconds);
            // Both reports answer 39, but the balance grows by 78 over two battles, not 156.
            for (int sent = 0; sent < 2; sent++)
                Assert.Equal(39,
                    Ask(new ReqAttackArBattleFinish { reward_gold = 39, battle = battle }).data.receive_gold);
        }
        Assert.Equal(before + 2 * 39, Coins);
    }

    [Fact]
    public void Setting_the_clock_back_costs_no_coins()
    {
        Ask(new ReqAttackArBattleStart());
        PassTime(SystemValues.SummonSeconds); // the length of the battle
        PassTime(-300); // the clock is set back
        Assert.Equal(39, Ask(new ReqAttackArBattleFinish { reward_gold = 39 }).data.receive_gold);
    }
}
