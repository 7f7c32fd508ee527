/*
 * Checks what depends on the server's clock: the daily reset, the ends of rankings and boosts, and
 * the regeneration of bananas and tickets. A test sets the time with Data.SetCurrentTime, lets it
 * run on with PassSeconds or Frames, and reads the counters and timers from Data and Account.
 * Check times and boost ends are compared with that clock, so it is set before the results are
 * read. Until a valid time has arrived, nothing may expire.
 */
using Engine;
using Game;

namespace Tests;

public sealed class ClockTests : StoreTest
{
    /// <summary>
    /// From 23:00:00 to 01:01:00 are 2 hours and 1 minute, 7260 s. At 01:01:00 itself a full day
    /// remains. At 00:30:00 the reset is not the one 31 minutes ahead but that of the following
    /// day: 86400 + 1860 = 88260 s.
    /// </summary>
    [Theory]
    [InlineData("2026-03-01 23:00:00", 7260)]
    [InlineData("2026-03-01 01:01:00", 86400)]
    [InlineData("2026-03-01 00:30:00", 88260)]
    public void The_daily_reset_happens_at_a_minute_past_one(string time, float seconds)
    {
        Data.SetCurrentTime(time);
        // The second round starts right at a reset and shows that the next one follows a full day
        // later without a new reply.
        for (int day = 0; day < 2; day++, seconds = 86400)
        {
            Data.BANANA_CHARGE_COUNT = 5;
            Data.SHOP_CURRENT_UPDATE_COUNT = 2;
            PassSeconds(seconds - 1);
            Assert.Equal((5, 2), (Data.BANANA_CHARGE_COUNT, Data.SHOP_CURRENT_UPDATE_COUNT));
            PassSeconds(1);
            Assert.Equal((0, 0), (Data.BANANA_CHARGE_COUNT, Data.SHOP_CURRENT_UPDATE_COUNT));
        }
        Assert.True(NetManager.Instance.IsDayRefresh(EDayRefreshType.MISSION));
    }

    [Fact]
    public void The_latest_reply_determines_when_the_daily_reset_happens()
    {
        Data.BANANA_CHARGE_COUNT = 5;
        Data.SetCurrentTime("2026-03-01 23:00:00");
        PassSeconds(7000);
        // The first reply put the reset 7260 s ahead, of which 260 s are left. The second puts it
        // at 3 hours and 1 minute, 10860 s, and the old moment must pass without effect.
        Data.SetCurrentTime("2026-03-01 22:00:00");
        PassSeconds(10859);
        Assert.Equal(5, Data.BANANA_CHARGE_COUNT);
        PassSeconds(1);
        Assert.Equal(0, Data.BANANA_CHARGE_COUNT);
    }

    [Fact]
    public void The_servers_time_continues_while_the_game_is_paused()
    {
        Data.SetCurrentTime("2026-02-28 23:59:50");
        Clock.RequestScale("pause", 0);
        PassSeconds(12.5f);
        // 12.5 s after 23:59:50 it is 00:00:02.5, and the half second is cut off. An end time
        // equal to the current second already counts as reached.
        Assert.Equal(new DateTime(2026, 3, 1, 0, 0, 2), CommonUtil.GetNowDate());
        Assert.True(CommonUtil.IsEndTime("2026-03-01 00:00:02"));
        Assert.False(CommonUtil.IsEndTime("2026-03-01 00:00:03"));
        Assert.Equal(86400 + 7, CommonUtil.GetRemainTime("2026-03-02 00:00:09"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("tomorrow")]
    public void Nothing_ends_before_the_server_has_sent_a_time(string time)
    {
        Data.BANANA_CHARGE_COUNT = 5;
        // The end of a boost is in milliseconds since 1970, so 1 would be long over by a real
        // clock. The 200,000 s below are more than two days and would include a reset.
        Account.arrRemainBoost[0] = 1;
        Data.SetCurrentTime(time);
        PassSeconds(200_000);
        Assert.False(CommonUtil.IsEndTime("2000-01-01 00:00:00"));
        Assert.Equal((1, 5), (Account.GetActiveBuffCount(), Data.BANANA_CHARGE_COUNT));
    }

    [Fact]
    public void The_time_until_the_reset_becomes_negative_until_the_next_reply()
    {
        // The value is in milliseconds. 5.999 s less 7 s is -1.001 s, which is rounded down to -2.
        Data.SetDayRemainTime(5999);
        PassSeconds(7);
        Assert.Equal(-2, Data.DAY_REMAIN_TIME);
        Data.SetDayRemainTime(60_000);
        Assert.Equal(60, Data.DAY_REMAIN_TIME);
    }

    /// <summary>
    /// The periods change at 01:01, not at midnight. 2026-12-31 is a Thursday, so at 23:01 the day
    /// and the month have 2 hours left, and the week runs until Monday 01:01, 3 days and 2 hours
    /// away. Exactly at 01:01 the next period counts in full.
    /// </summary>
    [Theory]
    [InlineData("2026-12-31 23:01:00", 2, 3 * 24 + 2, 2)]
    [InlineData("2027-01-01 00:01:00", 1, 3 * 24 + 1, 1)]
    [InlineData("2027-01-01 01:01:00", 24, 3 * 24, 31 * 24)]
    [InlineData("2028-02-29 01:01:00", 24, 6 * 24, 24)]
    public void A_ranking_ends_with_its_last_day_and_the_next_begins_immediately(
        string time, int day, int week, int month)
    {
        Data.SetCurrentTime(time);
        // The expected order day, week, month relies on the numeric order of ESeason.
        Assert.Equal([day, week, month],
            Enum.GetValues<ESeason>().Select(static season => season.SecondsLeft() / 3600.0));
    }

    // 60 s for one unit, 30 s with the boost
    [Theory]
    [InlineData(5, 125, false, 7, 5, 60)]
    [InlineData(5, 125, true, 9, 5, 30)]
    [InlineData(8, 125, true, 10, 5, 30)]
    [InlineData(5, 59, false, 5, 59, 60)]
    [InlineData(10, 125, false, 10, 125, -1)]
    [InlineData(12, 125, false, 12, 125, -1)]
    [InlineData(5, -600, false, 5, -600, 60)] // the server's clock was set back
    public void Bananas_and_tickets_regenerate_up_to_their_maximum(
        int amount, int passed, bool boost, int expectedAmount, int expectedTimer, int charge)
    {
        // The tables hold hundredths of a second, so 6000 means 60 s. Bananas and tickets take it
        // from different rows and columns.
        AddRows<QZO.TBL.table_system_value.Data.Values>(new() { _key = 3, _value_1 = 6000 },
            new() { _key = 110, _value_2 = 6000 });
        Data.SetCurrentTime("2026-03-01 12:00:00");
        // 125 s make two units of 60 s with 5 s left over, or four units of 30 s with the same
        // rest. At the maximum nothing is used up: the timer keeps its 125 s and the charge time
        // is -1.
        var start = CommonUtil.GetNowDate().AddSeconds(-passed).ToString("yyyy-MM-dd HH:mm:ss");
        Data.SetBananaCheckTime(start);
        Data.SetAltarTicketCheckTime(start);
        Account.UpdateGoods(EGoodsType.Banana, amount, 10);
        Account.UpdateGoods(EGoodsType.AltarTicket, amount, 10);
        if (boost) Account.arrRemainBoost[(int)EBoostType.Banana] = Account.arrRemainBoost[(int)EBoostType.Altar] = long.MaxValue;

        int bananas = -1, tickets = -1;
        Assert.Equal((expectedAmount, expectedAmount),
            (Account.GetCalcBananaValue(ref bananas), Account.GetCalcTicketValue(ref tickets)));
        // The calls above must also have stored the new amounts, not just returned them.
        Assert.Equal((expectedAmount, expectedAmount),
            (Data.GetGoodsCount(EGoodsType.Banana), Data.GetGoodsCount(EGoodsType.AltarTicket)));
        Assert.Equal((expectedTimer, expectedTimer), (Data.BANANA_LAST_TIME, Data.TICKET_LAST_TIME));
        Assert.Equal((charge, charge), (bananas, tickets));
    }

    [Fact]
    public void Nothing_regenerates_without_a_charge_time()
    {
        int charge = 9;
        Account.UpdateGoods(EGoodsType.Banana, 1, 10);
        PassSeconds(1000);
        // The call runs before charge is read, so the 9 must have been overwritten with 0.
        Assert.Equal((1, 0), (Account.GetCalcBananaValue(ref charge), charge));
    }

    [Fact]
    public void Boosts_end_by_the_servers_clock()
    {
        Data.SetCurrentTime("2026-03-01 12:00:00");
        // The boost ends 5 s after the current time. Key 804 has the same end but a count of 0,
        // and so starts no boost.
        long end = (long)(new DateTime(2026, 3, 1, 12, 0, 5) - DateTime.UnixEpoch).TotalMilliseconds;
        Reply<ResMissionList>($$"""
            {"accountGoodsList":[{"goods_item_key":803,"goods_item_count":1,"goods_item_max_count":{{end}}},
                                 {"goods_item_key":804,"goods_item_count":0,"goods_item_max_count":{{end}}}]}
            """);
        Assert.Equal((true, false), (Data.IsBoost(EBoostType.Banana), Data.IsBoost(EBoostType.Altar)));
        Data.SetBananaCheckTime("2026-03-01 11:59:40");
        Frames(4, 1);
        Assert.Equal(1, Account.CheckBoostRemainTime(EBoostType.Banana));
        Frames(2, 1);
        Assert.False(Data.IsBoost(EBoostType.Banana));
        // From 11:59:40 to the end at 12:00:05 are 25 s that count twice, and one normal second
        // follows: 51.
        Assert.Equal(2 * 25 + 1, Data.BANANA_LAST_TIME); // what regenerated twice as fast is not lost

        Account.arrRemainBoost[(int)EBoostType.Banana] = end;
        Data.SetCurrentTime("2026-03-01 12:01:00");
        Data.SetBananaCheckTime("2026-03-01 12:00:00"); // the server has already considered the end of the boost
        // The 5 s of boost after 12:00:00 are not doubled here, or the timer would show 65.
        Assert.Equal((0, 60), (Account.GetActiveBuffCount(), Data.BANANA_LAST_TIME));
    }

    [Theory]
    [InlineData(0, 10)]
    [InlineData(2, 40)]
    [InlineData(5, 80)] // it doubles three times at most
    public void Each_refill_of_a_day_doubles_the_price(int bought, int price)
    {
        Assert.Equal(0, Data.GetBananaChargeCost());
        // _value_2 is the first price and _value_3 the limit of doublings: 10 * 2 * 2 = 40 after
        // two refills, and 10 * 8 = 80 from the third on. Without the row the price is 0.
        AddRows<QZO.TBL.table_system_value.Data.Values>([new() { _key = 3, _value_2 = 10, _value_3 = 3 }]);
        Data.BANANA_CHARGE_COUNT = bought;
        Assert.Equal(price, Data.GetBananaChargeCost());
    }
}
