using Game;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class AdventureTests : ServerTest
{
    const int First = 10010101, Second = 10010102;

    readonly long deck;

    public AdventureTests()
    {
        Join("Mara");
        deck = envelope.resInvenDeckList!.deck_list[0].sid;
    }

    ResAdventureStageFinish Clear(int stage, long secondsLeft = 999, long friend = 0)
    {
        Ask(new ReqAdventureStageStart { stage_key = stage, friend_sid = friend });
        return Ask(new ReqAdventureStageFinish { deck_sid = deck, stage_key = stage, win = true, battle_time = secondsLeft }).data;
    }

    [Fact]
    public void A_cleared_stage_pays_and_opens_the_next()
    {
        Assert.Equal(eResult.Failed, Send(new ReqAdventureStageStart { stage_key = Second }).data.result);
        Ask(new ReqAdventureStageStart { stage_key = First });
        Assert.Equal(57, Goods(GOODS_TYPE_BANANA));
        Assert.Equal("2026-03-04 12:00:00", envelope.resBananaStartTime);
        Assert.Equal(eResult.NotExist, Send(new ReqAdventureStageFinish { deck_sid = 1, stage_key = First, win = true }).data.result);

        var won = Ask(new ReqAdventureStageFinish { deck_sid = deck, stage_key = First, win = true, battle_time = 999 }).data;
        Assert.Equal((true, 3, 5), (won.is_first_clear, won.receive_star, won.receive_kolva));
        Assert.Equal(10000 + won.receive_coin, Goods(GOODS_TYPE_COIN));
        Assert.Equal(4, won.upgrade_roraz_list.Count);
        Assert.All(won.upgrade_roraz_list, grown => Assert.Equal((eResult.Success, won.receive_exp), (grown.result, grown.rorazVo.exp)));
        Assert.NotEmpty(won.receive_reward_list[0].item_list);
        Assert.Equal(eResult.Failed, Send(new ReqAdventureStageFinish { deck_sid = deck, stage_key = First, win = true, battle_time = 1 }).data.result);

        var again = Clear(First, -5);
        Assert.Equal((false, 1, 0), (again.is_first_clear, again.receive_star, again.receive_kolva));
        Clear(Second);
        Assert.Equal([(First, 3), (Second, 3)], Ask(new ReqAdventureGetStageList()).data.stage_list.Select(record => ((int)record.stage_key, record.star)));
        Assert.Equal(3, Ask(new ReqMissionList()).data.list_mission.Single(mission => mission.mission_sid == 1).complete_count);
    }

    [Fact]
    public void A_lost_battle_gives_nothing_and_a_revival_costs_more_each_time()
    {
        Ask(new ReqAdventureStageStart { stage_key = First });
        Assert.Equal([5, 10, 20, 40], Enumerable.Range(1, 4).Select(count =>
        {
            long before = Goods(GOODS_TYPE_KOLVA);
            Assert.Equal(count, Ask(new ReqAdventureStageRevival { stage_key = First }).data.revival_count);
            return before - Goods(GOODS_TYPE_KOLVA);
        }));
        Assert.Equal(eResult.NotEnoughKolva, Send(new ReqAdventureStageRevival { stage_key = First }).data.result);
        Assert.Equal(eResult.Failed, Send(new ReqAdventureStageRevival { stage_key = Second }).data.result);

        var lost = Ask(new ReqAdventureStageFinish { deck_sid = deck, stage_key = First, win = false }).data;
        Assert.Equal((0, 0, 0, 0), (lost.receive_star, lost.receive_coin, lost.receive_exp, lost.receive_reward_list.Count));
        Assert.Empty(Ask(new ReqAdventureGetStageList()).data.stage_list);
    }

    [Fact]
    public void Stars_bring_one_present_and_battles_raise_the_level()
    {
        int level = 1;
        for (int stage = First; stage < First + 4; stage++)
        {
            Assert.Equal(eResult.Failed, Send(new ReqAdventureReceiveReward()).data.result);
            level = Clear(stage).character_level;
        }
        Assert.Equal(level, Login("id of Mara").account_level);
        Assert.InRange(level, 2, 5);
        Clear(First + 4);

        var mail = Ask(new ReqAdventureReceiveReward()).data.mailboxVo;
        Assert.Equal((AccountMailboxVO.MAILBOX_ITEM_TYPE_ITEM, 7600001), (mail.mailbox_item_type, mail.mailbox_item_key));
        Assert.Equal(eResult.AdventureDuplicateStarReward, Send(new ReqAdventureReceiveReward()).data.result);
    }

    [Fact]
    public void A_friend_in_battle_earns_more_hearts_than_a_stranger()
    {
        var helpers = Ask(new ReqAdventureGetHelperList()).data;
        Clear(First, friend: helpers.friendList[0].friend_account_sid);
        Assert.Equal(105, Goods(GOODS_TYPE_HART));
        Clear(Second, friend: helpers.noFriendList[0].friend_account_sid);
        Assert.Equal(108, Goods(GOODS_TYPE_HART));
        long bananas = Goods(GOODS_TYPE_BANANA);
        Assert.Equal(eResult.NotExist, Send(new ReqAdventureStageStart { stage_key = First, friend_sid = 999999 }).data.result);
        Assert.Equal(bananas, Goods(GOODS_TYPE_BANANA));
    }

    /// <summary>A banana grows in 180 seconds; three were paid.</summary>
    [Theory]
    [InlineData(179, 57, "12:00:00")]
    [InlineData(370, 59, "12:06:00")]
    [InlineData(9999, 60, "14:46:39")]
    public void Bananas_grow_while_they_are_not_full(int seconds, int bananas, string since)
    {
        Ask(new ReqAdventureStageStart { stage_key = First });
        clock.Time = clock.Time.AddSeconds(seconds);
        Login("id of Mara");
        Assert.Equal((bananas, $"2026-03-04 {since}"), ((int)Goods(GOODS_TYPE_BANANA), envelope.resBananaStartTime));
    }
}
