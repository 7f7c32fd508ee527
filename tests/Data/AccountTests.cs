/*
 * Checks how server replies and table rows turn into the state of an account: goods, other
 * counters, level, altar grade and the description of an opponent. A test adds the table rows it
 * needs, passes values in through Data, Account or a JSON reply, and reads the result back from
 * Data and Account, which hold the shared state. Rows have to be added before the call that looks
 * them up.
 */
using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;

namespace Tests;

public sealed class AccountTests : StoreTest
{
    [Theory]
    [InlineData(1, EGoodsType.Coin)]
    [InlineData(2, EGoodsType.Kolva)]
    [InlineData(3, EGoodsType.Banana)]
    [InlineData(4, EGoodsType.Heart)]
    [InlineData(5, EGoodsType.ManaPiece)]
    [InlineData(6, EGoodsType.CroudCoin)]
    [InlineData(701, EGoodsType.AltarTicket)]
    [InlineData(7, null)]
    [InlineData(101, null)]
    [InlineData(-5, null)]
    public void The_servers_counters_set_the_goods(int key, EGoodsType? type)
    {
        Data.UpdateGoods([new() { goods_item_key = key, goods_item_count = 30, goods_item_max_count = 40 }]);
        // The loop visits all goods, so a counter that also lands in a wrong type is caught. When
        // type is null no goods equal it, and all of them must stay at (0, 0).
        for (var goods = EGoodsType.None; goods <= EGoodsType.MAX; goods++)
            Assert.Equal(goods == type ? (30, 40) : (0, 0), (Data.GetGoodsCount(goods), Data.GetGoodsMaxCount(goods)));
    }

    [Fact]
    public void Some_counters_are_not_goods()
    {
        Reply<ResMissionList>($$"""
            {"shopRating":4,"accountGoodsList":[
             {"goods_item_key":{{GOODS_TYPE_SHOPITEM_REFRESH_TIME}},"goods_item_count":2},
             {"goods_item_key":{{GOODS_TYPE_BANANA_REFRESH_TIME}},"goods_item_count":3},
             {"goods_item_key":{{GOODS_TYPE_ALTAR_FIND_COUNT}},"goods_item_count":4},
             {"goods_item_key":{{GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT}},"goods_item_count":5},
             {"goods_item_key":{{GOODS_TYPE_ATTACK_STARTED}},"goods_item_count":2}]}
            """);
        Assert.Equal((2, 3), (Data.SHOP_CURRENT_UPDATE_COUNT, Data.BANANA_CHARGE_COUNT));
        Assert.Equal((4, 5, 4, false), // only a count of 1 means "started"
            (Account.nAltarFindCount, Account.nAltarTotalWinCnt, Account.nShopRating, Account.bAttackStarted));
    }

    // levels need 100, 200 and 300; the third is the last
    [Theory]
    [InlineData(1, 40, 59, 1, 99, 100)]
    [InlineData(1, 40, 60, 2, 0, 200)]
    [InlineData(1, 40, 100, 2, 40, 200)]
    [InlineData(2, 0, 900, 3, 0, 0)]
    [InlineData(9, 5, 10, 9, 5, 0)]
    public void Experience_raises_the_level(int level, int exp, int gain, int newLevel, int newExp, int next)
    {
        // From level 1 with 40, a gain of 60 reaches exactly 100: level 2 with 0 left and 200 as
        // the next need. A gain of 900 from level 2 ends at level 3, where the surplus is dropped.
        // Level 9 has no row, so the gain is ignored.
        for (int i = 1; i <= 3; i++)
            AddRows<table_account_level.Data.Values>([new()
            {
                _key = i, _next_exp = i * 100, _friend_max = (byte)(i * 10),
            }]);
        Data.InitAccount(new() { account_level = level, account_exp_value = exp });
        Account.UpdateGainExp(gain);
        Assert.Equal((newLevel, newExp, next), (Account.nLevel, Account.nCurrExp, Account.nNextExp));
        // Level 9 has no row to take a friend limit from.
        if (level < 9) Assert.Equal(newLevel * 10, Account.nMaxFriend);
        // At the last level and at level 9 the next need is 0, so a plain division would leave
        // this range.
        Assert.InRange(Account.GetExpRate(), 0, 1);
    }

    [Theory]
    [InlineData(950, EAltarGrade.Grandmaster, EAltarGrade.Master)]
    [InlineData(900, EAltarGrade.Grandmaster, EAltarGrade.Master)]
    [InlineData(850, EAltarGrade.Master, EAltarGrade.Master)]
    [InlineData(500, EAltarGrade.Diamond, EAltarGrade.Diamond)]
    [InlineData(3, EAltarGrade.Bronze, EAltarGrade.Bronze)]
    public void Only_a_comparison_with_the_best_players_makes_a_grandmaster(
        int points, EAltarGrade gradeByComparison, EAltarGrade gradeWithoutComparison)
    {
        AddRows<table_pvp_altar.Data.Values>(new() { _key = 10000, _min_point = 940 },
            new() { _key = 20000, _min_point = 800 }, new() { _key = 30000, _min_point = 400 });
        var user = new CUserAccount();
        // 900 is the score to compare with, and reaching it is enough. 900 points are below the
        // first row's 940 but still make a grandmaster here, while 950 points without the
        // comparison stop at Master. 3 points reach no row and give Bronze.
        user.SetAltarPointWithGrandPoint(900, points);
        Account.UpdateAltarRanking(points, 7);
        Assert.Equal((gradeByComparison, gradeWithoutComparison), (user.eAltarGrade, Data.GetAltarGrade()));
    }

    [Theory]
    [InlineData(35000, EAltarGrade.Diamond)]
    [InlineData(0, EAltarGrade.Bronze)]
    public void A_table_key_determines_the_grade(int key, EAltarGrade grade)
    {
        // This test adds no altar rows, so the grade has to follow from the key itself: 35000 need
        // not match a row exactly.
        Account.UpdateAltarRanking(0, key, 7);
        Assert.Equal((grade, 0), (Account.eAltarGrade, Account.nAltarRanking));
    }

    [Fact]
    public void A_bot_without_a_name_gets_one_from_the_texts()
    {
        AddRows<table_string.Data.Values>([new() { _key = 12, _en_US = "Momo" }]);
        var user = new CUserAccount();
        user.SetOpponent(new ResAltarFindOpponent { bot = true, nick_name_sid = 12, account_character = 2 });
        Assert.Equal(("Momo", false, EPlayerType.Kai), (user.strNickname, user.bOnline, user.ePlayerType));
        // The same user is filled again, so neither the bot's name nor its offline state may
        // remain.
        user.SetOpponent(new ResAltarFindOpponent { account_name = "Ana" });
        Assert.Equal(("Ana", true), (user.strNickname, user.bOnline));
    }
}
