/*
 * Exercises requests for the bag, land tax, guard decks, practice battles and the castle. Ask
 * returns the reply to a request that should succeed, and Result the code of one that may be
 * refused. Several tests send a request twice to show that it takes effect once. Arrange and Owned
 * go past the requests: the one sets up the player's state, the other reads it.
 */
using Game;
using Server;
using static Game.AccountGoodsVO;

namespace Tests.Server;

/// <summary>Requests that the server supports although no page of the game sends them.</summary>
public sealed class UnusedRequestTests : LandTest
{
    [Fact]
    public void Each_part_of_the_bag_can_be_requested_alone()
    {
        var all = Ask(new ReqInvenGetListAll()).data;
        var monsters = Ask(new ReqInvenGetRorazList()).data;
        var cards = Ask(new ReqInvenGetOptionCardList()).data;
        var items = Ask(new ReqInvenGetItemList()).data;
        var eggs = Ask(new ReqInvenGetEggList()).data;
        // Written as JSON, the lists are compared by content rather than by reference, so the four
        // must stand in the same order on both sides.
        Assert.Equal(Json.Write((object[])[all.roraz_list, all.option_list, all.item_list, all.egg_list]),
            Json.Write((object[])[monsters.roraz_list, cards.option_list, items.item_list, eggs.egg_list]));
        Assert.Equal([all.roraz_max, all.option_max, all.item_max, all.egg_max],
            [monsters.roraz_max, cards.option_max, items.item_max, eggs.egg_max]);
    }

    [Fact]
    public void The_tax_of_one_area_is_paid_once_and_counts_towards_the_totals()
    {
        Ask(PlantRequest(home));
        WaitHours(20);
        Login("id of Mara");
        var taxRequest = new ReqKingGetReward { king_area_x = home.X, king_area_y = home.Y };
        // A tuple is evaluated from left to right: the first request pays 600, the second finds
        // nothing left, and 10,000 + 600 coins remain.
        Assert.Equal((600, 0), (Ask(taxRequest).data.receive_reward, Ask(taxRequest).data.receive_reward));
        Assert.Equal(10600, Owned(GOODS_TYPE_COIN));
        var sums = Ask(new ReqKingMainSumInfo()).data.kingSumInfoVo;
        Assert.Equal((600, 600, 1), (sums.all_sum_coin, sums.sum_coin, sums.zone_count));
        Assert.Equal(eResult.KingNotPermission,
            Result(new ReqKingGetReward { king_area_x = home.X + 1, king_area_y = home.Y }));
    }

    [Fact]
    public void A_deck_can_be_emptied_unless_it_is_on_guard()
    {
        var reset = new ReqKingDeckReset { deck_index = 1 };
        Ask(PlantRequest(home));
        Assert.Equal(eResult.KingInUseDeck, Result(reset));
        Ask(new ReqKingDestroy { king_area_x = home.X, king_area_y = home.Y });
        Ask(reset);
        // deck_index counts from 1, so deck 1 is deck_list[0]. An emptied deck has 0 in each
        // place.
        Assert.Equal(new long[Decks.Size], GuardDecks.Members(Ask(new ReqKingDeckList()).data.deck_list[0]));
    }

    [Fact]
    public void A_practice_battle_in_the_field_ends_once_and_changes_no_coins()
    {
        long rival = Ask(new ReqAbsRankList()).data.rank_list[50].account_sid;
        var deck = Ask(new ReqAttackGetUserDeck { user_account_sid = rival }).data;
        Assert.Equal((rival, 4), (deck.account!.sid, deck.roraz.Count));
        Assert.Equal(eResult.NotExist, Result(new ReqAttackBattleStart { user_account_sid = accountSid }));
        var finish = new ReqAttackBattleFinish { user_account_sid = rival, win = true };
        Assert.Equal(eResult.Failed, Result(finish));
        long coins = Owned(GOODS_TYPE_COIN);
        // The stamina owned is read before the start request is sent, so equality means that the
        // start costs none.
        Assert.Equal(Owned(GOODS_TYPE_ATTACK_STAMINA),
            Ask(new ReqAttackBattleStart { user_account_sid = rival }).data.stamina);
        PassTime();
        Ask(finish);
        Assert.Equal(eResult.Failed, Result(new ReqAttackBattleFinish { user_account_sid = rival }));
        Assert.Equal(coins, Owned(GOODS_TYPE_COIN));
    }

    [Fact]
    public void A_draw_in_the_castle_ends_the_run_and_pays_for_the_rooms_before()
    {
        // Without a run a draw is refused, but a repeat after the run has ended is accepted and
        // pays nothing more: two rooms are paid once.
        Assert.Equal(eResult.Failed, Result(new ReqCrowdBattleDraw()));
        Arrange(static player => player.Edit<Castle>().Run = new() { Rooms = 2 });
        long coins = Owned(GOODS_TYPE_CROWD_COIN);
        Ask(new ReqCrowdBattleDraw());
        Ask(new ReqCrowdBattleDraw()); // a repeated report
        Assert.Equal(coins + 2 * SystemValues.CroudRoomCoins, Owned(GOODS_TYPE_CROWD_COIN));
    }
}
