/*
 * Tests what a player meets outside of battles: the lists of the lobby, login rewards, mails,
 * missions, offers of the shop and the files that the server provides over HTTP. Each test lets
 * Mara join a new world, except the last one, which needs no player. Ask is used where a request
 * should succeed, and Send or Result where the code of a refusal is checked. Tests about days set
 * the clock and log in again, and envelope holds the counters that came with the latest reply.
 */
using System.Net;
using Game;
using QZO.TBL;
using static Game.AccountMailboxVO;
using static Game.ReqMailboxAllReceiveMailbox;

namespace Tests.Server;

public sealed class LobbyTests : ServerTest
{
    [Fact]
    public void The_lobby_gets_all_its_lists()
    {
        Join("Mara");
        var package = Ask(new ReqEventList()).data.event_list[0];
        // The number of the event is the key of a shop item, and its text is the path of a picture
        // below content/.
        Assert.Equal((EventVO.EVENT_TYPE_SHOP_PACKAGE, 1),
            (package.event_type, (int)TableManager.GetShopItem(package.event_value_int)!._sell_type));
        Assert.Equal("image/png",
            Get("content/"
                + package.event_value_string).EnsureSuccessStatusCode().Content.Headers.ContentType!.MediaType);
        Assert.Equal([1, 2, 3], Ask(new ReqMakingGetMakingList()).data.makingList.Select(slot => slot.idx));
        Assert.NotEmpty(Ask(new ReqShopGetItemList()).data.item_list);
        Assert.Equal(10000, Goods(AccountGoodsVO.GOODS_TYPE_COIN));
        Ask(new ReqShopPackageList());
        Ask(new ReqAdventureGetStageList());
        // Assert.All accepts an empty list, so throwIfEmpty is needed here and below to notice a
        // missing one.
        Assert.All(Ask(new ReqMahaList()).data.list, clan => Assert.NotEqual("", clan.title_en), throwIfEmpty: true);
        Assert.All(Ask(new ReqMissionList()).data.list_mission,
            mission => Assert.Equal((0, false), (mission.complete_count, mission.recv_reward)), throwIfEmpty: true);
        Assert.All(Ask(new ReqDictionaryList()).data.dictionary_list,
            entry => Assert.Equal((1, 0), (entry.initial, entry.initial_recv)), throwIfEmpty: true);
        var friends = Ask(new ReqCommunityFriendList()).data;
        Assert.Equal(3, friends.friendList.Count);
        Assert.NotEqual(0, friends.inven_sid);
        var helpers = Ask(new ReqAdventureGetHelperList()).data;
        Assert.All(helpers.friendList.Concat(helpers.noFriendList), helper => Assert.NotEqual(0, helper.roraz_key),
            throwIfEmpty: true);
        var castle = Ask(new ReqCrowdGetInfo()).data;
        Assert.Equal(0, castle.crowd_point);
        Assert.NotEqual(0, castle.topRankerigras_list.voRoraz10.sid);
        // The ranks must run from 1 to 100 in order, without gaps or ties.
        Assert.Equal(Enumerable.Range(1, 100), Ask(new ReqAbsRankList()).data.rank_list.Select(row => row.rank));
        Assert.NotEqual("", Ask(new ReqMoonPondGetInfo()).data.mbackday_account_name);
        Assert.InRange(Ask(new ReqMoonPondDailyMissionList()).data.mission_level, 701, 705);
        Ask(new ReqKingDeckList());
        Ask(new ReqKingAreaList());
        Assert.Equal(8, Ask(new ReqKingMyInfo()).data.kingmyInfo.inven_roraz_count);
        Ask(new ReqAltarGetInfo());
    }

    [Fact]
    public void The_login_reward_comes_by_mail_once_a_day()
    {
        Join("Mara");
        var first = Ask(new ReqAttend()).data;
        Assert.Equal((true, 1, 1), (first.recv_reward, first.attend_key, first.attend_recv_index));
        // A second request on the same day succeeds but brings no reward.
        Assert.False(Ask(new ReqAttend()).data.recv_reward);

        var mail = Assert.Single(Ask(new ReqMailboxGetMailboxList()).data.mailboxList);
        Assert.Equal("2026-04-03 12:00:00", mail.expire_date); // after 30 days
        Assert.Equal(5000, Ask(new ReqMailboxReceiveMailbox { mailbox_key = mail.sid }).data.receive_coin);
        // The 10000 coins of a new player and the 5000 from the mail. Receiving removes the mail,
        // so it cannot be paid twice.
        Assert.Equal(15000, Goods(AccountGoodsVO.GOODS_TYPE_COIN));
        Assert.Equal(eResult.NotExist, Send(new ReqMailboxReceiveMailbox { mailbox_key = mail.sid }).data.result);

        clock.Time = new(2026, 3, 5, 1, 0, 59); // the next day begins at 01:01
        Login("id of Mara");
        Assert.False(Ask(new ReqAttend()).data.recv_reward);
        // Two seconds after the limit at 01:01:00 the next reward is due, whereas at 01:00:59 it
        // was not, although the date had changed already.
        clock.Time = new(2026, 3, 5, 1, 1, 2);
        Assert.Equal(2, Ask(new ReqAttend()).data.attend_recv_index);
        // The rewards of 4 and 5 March were the first and second, so the six days from 6 to 11
        // March bring the third to the eighth.
        for (int day = 6; day <= 11; day++)
        {
            clock.Time = new(2026, 3, day, 9, 0, 0);
            Login("id of Mara");
            Ask(new ReqAttend());
        }
        // Asks again on 11 March only to read the state: after seven rewards the second table
        // takes over, and the count goes on with 8.
        var monthly = Ask(new ReqAttend()).data;
        Assert.Equal((2, 8), (monthly.attend_key, monthly.attend_recv_index));

        // Indexes start at 0, so [1..7] are the rewards of days 2 to 7 and [7] is that of day 8.
        // Day 1 is left out because its mail has been received. Seven mails must remain, in this
        // order.
        int[] rewardKeys =
            [.. table_attend.Data.GetItem(1)!.Rewards()[1..7], table_attend.Data.GetItem(2)!.Rewards()[7]];
        var promised = rewardKeys.Select(static key => TableManager.GetReward(key)!.Entries().Single());
        var received = Ask(new ReqMailboxGetMailboxList()).data.mailboxList
            .Where(static mail => mail.mailbox_type == MAILBOX_TYPE_NORMAL_REWARD_ATTEND);
        Assert.Equal(promised.Select(static prize => (prize.Type, prize.Key, (long)prize.Amount)),
            received.Select(static mail =>
                (mail.mailbox_item_type, mail.mailbox_item_key, mail.mailbox_item_value)));
    }

    [Fact]
    public void All_mails_of_a_group_are_received_together_except_friend_requests_and_lost_defences()
    {
        Join("Mara");
        Arrange(static player =>
        {
            player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_ITEM_TYPE_COIN, amount: 5);
            player.SendMail(MAILBOX_TYPE_FRIEND_REQUEST);
            player.SendMail(MAILBOX_TYPE_FRIEND_USED, MAILBOX_ITEM_TYPE_HART, amount: 5);
            player.SendMail(MAILBOX_TYPE_BATTLE_DEFENSE_FAIL);
            player.SendMail(MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS);
        });
        // Receives one group and returns the types that are left. The three calls build on each
        // other, so each expects the mails that the one before has left.
        IEnumerable<int> TypesLeftAfterReceiving(int group)
        {
            Ask(new ReqMailboxAllReceiveMailbox { mailbox_group = group });
            return Ask(new ReqMailboxGetMailboxList()).data.mailboxList.Select(static mail => mail.mailbox_type);
        }
        Assert.Equal(
            [MAILBOX_TYPE_FRIEND_REQUEST, MAILBOX_TYPE_FRIEND_USED, MAILBOX_TYPE_BATTLE_DEFENSE_FAIL,
                MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS],
            TypesLeftAfterReceiving(MAILBOX_GROUP_NORMAL));
        Assert.Equal(
            [MAILBOX_TYPE_FRIEND_REQUEST, MAILBOX_TYPE_BATTLE_DEFENSE_FAIL, MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS],
            TypesLeftAfterReceiving(MAILBOX_GROUP_FRIEND));
        // The mail about land that was held goes with this group, while the lost defence stays,
        // like the friend request.
        Assert.Equal([MAILBOX_TYPE_FRIEND_REQUEST, MAILBOX_TYPE_BATTLE_DEFENSE_FAIL],
            TypesLeftAfterReceiving(MAILBOX_GROUP_BRAKKA));
    }

    [Fact]
    public void A_changed_list_is_reported_with_every_reply_until_the_next_login()
    {
        Join("Mara");
        Ask(new ReqMissionList());
        // The request for missions serves as a neutral one, whose reply shows the counters without
        // changing a list.
        Assert.Equal((0, 0, 0), (envelope.refresh_mailbox, envelope.refresh_friend, envelope.refresh_dictionary));
        Ask(new ReqAttend());
        long mails = envelope.refresh_mailbox;
        Assert.NotEqual(0, mails);
        // Even reading the mails does not reset the counter; only the next login does.
        Ask(new ReqMailboxGetMailboxList());
        Ask(new ReqMissionList());
        Assert.Equal(mails, envelope.refresh_mailbox);

        Login("id of Mara");
        Ask(new ReqMissionList());
        Assert.Equal(0, envelope.refresh_mailbox);
        clock.Time = clock.Time.AddDays(1);
        Login("id of Mara");
        Ask(new ReqAttend());
        // The counter must differ from that of the day before, or the new mail could be taken for
        // a change already seen.
        Assert.NotEqual(mails, envelope.refresh_mailbox);
    }

    [Fact]
    public void The_reward_of_a_finished_mission_is_mailed_if_it_was_not_collected_that_day()
    {
        Join("Mara");
        Arrange(static player =>
        {
            player.AdvanceMissions(MissionGoal.StageCleared, 5);
            player.AdvanceMissions(MissionGoal.Crafted, 2);
            player.AdvanceMissions(MissionGoal.AltarWon);
            player.AdvanceMissions(MissionGoal.CroudRoom, 2);
        });
        // This reward is collected in time, so no mail may be sent for it later.
        Ask(new ReqMissionAcquire { mission_type = (int)MissionGoal.AltarWon });
        AccountMailboxVO[] Mails() => [.. Ask(new ReqMailboxGetMailboxList()).data.mailboxList
            .Where(static mail => mail.mailbox_type == AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_MISSIONS)];
        Assert.Empty(Mails());
        clock.Time = clock.Time.AddDays(2);
        Login("id of Mara");
        var mail = Assert.Single(Mails());
        Assert.Equal((AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA, 15),
            (mail.mailbox_item_type, mail.mailbox_item_value));
        // Going back to the day of the missions must not pay for them again, neither on request
        // nor by another mail.
        clock.Time = clock.Time.AddDays(-2);
        Login("id of Mara");
        Assert.Equal(eResult.Failed, Result(new ReqMissionAcquire { mission_type = (int)MissionGoal.StageCleared }));
        Assert.Single(Mails());
    }

    [Fact]
    public void Rewards_that_were_not_earned_and_new_offers_that_cannot_be_paid_are_refused()
    {
        Join("Mara");
        Assert.Equal(eResult.Failed,
            Send(new ReqMissionAcquire { mission_type = ReqMissionAcquire.MISSION_TYPE_STAGE }).data.result);
        // A type that no mission has is refused in the same way as an unfinished mission.
        Assert.Equal(eResult.Failed, Send(new ReqMissionAcquire { mission_type = -5 }).data.result);
        Assert.Equal(eResult.NotExist, Send(new ReqMailboxReceiveMailbox { mailbox_key = 3 }).data.result);
        // costs 5, 10, 20 and 40 of the 100 Kolva
        for (int i = 0; i < 4; i++) Ask(new ReqShopGetItemList { reset_list = true });
        // 100 − (5 + 10 + 20 + 40) = 25. The fifth request is refused and must leave these 25
        // untouched.
        Assert.Equal(25, Goods(AccountGoodsVO.GOODS_TYPE_KOLVA));
        Assert.Equal(eResult.NotEnoughKolva, Send(new ReqShopGetItemList { reset_list = true }).data.result);
        Assert.Equal(25, Goods(AccountGoodsVO.GOODS_TYPE_KOLVA));
    }

    [Fact]
    public void An_unknown_request_fails_without_ending_the_session()
    {
        Join("Mara");
        Assert.Equal(eResult.Failed, Result(new ReqUnknown()));
        // The failure is in the result only. The envelope reports no error, so the session goes
        // on, as the next request shows.
        Assert.Equal(0, envelope.error);
        Ask(new ReqSessionCheck());
    }

    [Fact]
    public void The_server_provides_maintenance_status_bundles_and_web_pages()
    {
        Assert.False(Get<ResSystemCheckMaintenance>("content/maintenance.json").is_maintenance);
        // The server runs on while the text is written: the file switches maintenance on, and its
        // content without the line break becomes the message.
        Write("maintenance.txt", "Back at noon.\n");
        var status = Get<ResSystemCheckMaintenance>("content/maintenance.json");
        Assert.Equal((true, "Back at noon."), (status.is_maintenance, status.message_en));

        var bundles = Get<ResSystemBundleUrl>("content/bundle_url.json").bundle_url;
        // The address of the bundles is that of the running server, so it has to follow its host
        // and port.
        Assert.Equal(new Uri(server.Address, "content/").AbsoluteUri, bundles);
        Assert.True(Get("content/Android.bundle/Android.bundle").Content.Headers.ContentLength > 0);
        Assert.Equal("text/html", Get("content/guide.html").Content.Headers.ContentType?.MediaType);
        // %2f is an encoded slash. A path that leaves content/ this way must not be found,
        // although the same bundle is available at its regular address above.
        Assert.Equal(HttpStatusCode.NotFound,
            Get("content/..%2fbundles%2fAndroid.bundle%2fAndroid.bundle").StatusCode);

        Ask(new ReqSystemCheckVersion { major = 0, minor = 1 });
        Assert.Equal(eResult.Failed, Send(new ReqSystemCheckVersion { major = 9 }).data.result);
    }
}
