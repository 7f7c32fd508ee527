/*
 * Checks the adventure stages on the server: prices, rewards, stars, helpers, revivals, refunds
 * and the goods that regenerate with time. A battle is a start request, some time on the test's
 * clock, and a finish request with the client's report; Clear does all three for a win. The server
 * keeps the open battle between the requests, so their order matters, and many tests check that a
 * refused or repeated request changes nothing. Arrange changes a player's data directly where
 * playing would take too long.
 */
using Game;
using Server;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class AdventureTests : ServerTest
{
    const int First = 10010101, Second = 10010102, BananaBooster = 6100003, AltarBooster = 6100004;
    const int StageMission = 1, HelperMission = 7;

    /// <summary>
    /// The sid of Mara's first deck, taken from the envelope that Join leaves behind. It stays
    /// valid when the server restarts on the same folder.
    /// </summary>
    readonly long deck;

    public AdventureTests()
    {
        Join("Mara");
        deck = envelope.resInvenDeckList!.deck_list[0].sid;
    }

    /// <summary>
    /// Wins a stage from start to end. Time has to pass in between, because a win that comes too
    /// soon is refused. The default of 999 seconds left is more than a battle can have and earns
    /// three stars; friend 0 means no helper.
    /// </summary>
    ResAdventureStageFinish Clear(int stage, long secondsLeft = 999, long friend = 0)
    {
        Ask(new ReqAdventureStageStart { stage_key = stage, friend_sid = friend });
        PassTime();
        return Ask(new ReqAdventureStageFinish { deck_sid = deck, stage_key = stage, win = true, battle_time = secondsLeft }).data;
    }

    [Fact]
    public void A_cleared_stage_pays_and_opens_the_next()
    {
        Assert.Equal(eResult.Failed, Send(new ReqAdventureStageStart { stage_key = Second }).data.result);
        Ask(new ReqAdventureStageStart { stage_key = First });
        // The stage costs three of the 60 bananas. Being below the maximum, they begin to
        // regenerate now, hence the start time in the next line.
        Assert.Equal(57, Goods(GOODS_TYPE_BANANA));
        Assert.Equal("2026-03-04 12:00:00", envelope.resBananaStartTime);
        PassTime();
        // A report with an unknown deck is refused but leaves the battle open, as the valid report
        // below still succeeds.
        Assert.Equal(eResult.NotExist,
            Send(new ReqAdventureStageFinish { deck_sid = 1, stage_key = First, win = true }).data.result);

        var won = Ask(new ReqAdventureStageFinish { deck_sid = deck, stage_key = First, win = true, battle_time = 999 }).data;
        Assert.Equal((true, 3, 5), (won.is_first_clear, won.receive_star, won.receive_kolva));
        // A new player owns 10000 coins. The stage's coins and those of the roulette are listed
        // separately, and both are paid.
        Assert.Equal(10000 + won.receive_coin + Assert.Single(won.receive_roulette_reward_list).coin,
            Goods(GOODS_TYPE_COIN));
        // All four monsters of the deck gain the same experience.
        Assert.Equal(4, won.upgrade_roraz_list.Count);
        Assert.All(won.upgrade_roraz_list,
            grown => Assert.Equal((eResult.Success, won.receive_exp), (grown.result, grown.rorazVo.exp)));
        Assert.NotEmpty(won.receive_reward_list[0].item_list);
        Assert.Equal(won.receive_reward_list[0].item_list.Count + won.receive_roulette_reward_list[0].item_list.Count,
            won.update_item_list.Count);
        // The battle is over, and this report differs from the accepted one in battle_time. An
        // identical one would count as a repetition and get the first reply again.
        Assert.Equal(eResult.Failed,
            Send(new ReqAdventureStageFinish
            {
                deck_sid = deck, stage_key = First, win = true, battle_time = 1,
            }).data.result);

        var again = Clear(First, -5);
        // A slow second win brings one star and no kolva, but the stage list below still shows the
        // best result of three stars.
        Assert.Equal((false, 1, 0), (again.is_first_clear, again.receive_star, again.receive_kolva));
        Clear(Second);
        Assert.Equal([(First, 3), (Second, 3)],
            Ask(new ReqAdventureGetStageList()).data.stage_list.Select(record => ((int)record.stage_key, record.star)));
        // First was won twice and Second once.
        Assert.Equal(3,
            Ask(new ReqMissionList()).data.list_mission.Single(mission => mission.mission_sid == StageMission).complete_count);
    }

    /// <summary>The client shows exactly the prices and rewards of events that the server applies.</summary>
    [Theory]
    [InlineData("2026-03-06 12:00", 1, 3)]
    [InlineData("2026-03-07 01:00", 1, 3)] // a Saturday, but a day begins at 01:01
    [InlineData("2026-03-07 01:02", 2, 3)]
    [InlineData("2026-03-09 01:00", 2, 3)]
    [InlineData("2026-03-10 12:00", 1, 2)] // a Tuesday
    public void Stages_pay_double_at_the_weekend_and_cost_less_on_Tuesdays(string when, int factor, int bananas)
    {
        // A game day runs from 01:01 to 01:01, so Saturday at 01:00 still belongs to Friday, and
        // Monday at 01:00 to Sunday.
        clock.Time = DateTime.Parse(when);
        Login("id of Mara");
        var eventList = Ask(new ReqEventList()).data.event_list;
        // Client code calculates its prices from the server's event list and the same time. If the
        // two sides disagreed, a player would see another price than the one that is charged.
        DataManager.Instance.SetCurrentTime(Player.FormatTime(clock.Time));
        var events = new CGameEventList();
        events.AddEventList(eventList);
        Assert.Equal(bananas, events.GetBananaConsume(3));
        Assert.Equal(factor > 1 || bananas < 3, events.IsEvent(EEventType.Adventure));

        long before = Owned(GOODS_TYPE_BANANA);
        Ask(new ReqAdventureStageStart { stage_key = First });
        Assert.Equal(before - bananas, Owned(GOODS_TYPE_BANANA));
        clock.Time = clock.Time.AddMinutes(2);
        // The stage gives 300 coins, and thus 600 at the weekend.
        Assert.Equal(300 * factor,
            Ask(new ReqAdventureStageFinish { deck_sid = deck, stage_key = First, win = true }).data.receive_coin);
    }

    [Fact]
    public void A_battle_with_a_helper_counts_for_the_mission_only_after_its_end()
    {
        long friend = Ask(new ReqCommunityFriendList()).data.friendList[0].friend_account_sid;
        int HelperMissionCount() => Ask(new ReqMissionList()).data.list_mission
            .Single(static mission => mission.mission_sid == HelperMission).complete_count;
        // The first battle is abandoned by starting the second. Neither start may count, and the
        // finish counts one battle even though it is lost.
        Ask(new ReqAdventureStageStart { stage_key = First, friend_sid = friend });
        Ask(new ReqAdventureStageStart { stage_key = First, friend_sid = friend });
        Assert.Equal(0, HelperMissionCount());
        PassTime();
        Ask(new ReqAdventureStageFinish { deck_sid = deck, stage_key = First, win = false });
        Assert.Equal(1, HelperMissionCount());
    }

    [Fact]
    public void The_last_boss_of_a_difficulty_pays_its_reward_once()
    {
        // With clear_flag set, a win is no first clear any more, which keeps the usual kolva for
        // it out of the sums below.
        Arrange(static player => player.Edit<global::Server.Operations.AdventureOperations.Journey>().Stages.AddRange(
            // cleared before this reward existed
            ((int[])[10030109, 10030110]).Select(static key =>
                new AccountStageVO { stage_key = key, clear_flag = 1 })));
        var ended = Clear(10030110);
        // The player had 100 kolva, and the end of the difficulty adds 100.
        Assert.Equal((true, 100, 200),
            (ended.ends_road, ended.receive_reward_list.Sum(static prize => prize.kolva), Owned(GOODS_TYPE_KOLVA)));
        Assert.False(Clear(10030110).ends_road);
        Assert.Equal(200, Owned(GOODS_TYPE_KOLVA));
        // What the client shows as the reward for a first clear: 5 for an ordinary stage, and 5 +
        // 100 for the one that ends the difficulty.
        Assert.Equal((5, 105), (new CStageData(10030109).FirstClearKolva, new CStageData(10030110).FirstClearKolva));
    }

    /// <summary>The time limit is 180 seconds, but the client's clock starts five seconds lower.</summary>
    [Theory]
    [InlineData(long.MaxValue, 3, 3)]
    [InlineData(90, 3, 85)]
    [InlineData(89, 2, 86)]
    [InlineData(45, 2, 130)]
    [InlineData(44, 1, 131)]
    [InlineData(long.MinValue, 1, 175)]
    public void Stars_and_the_record_depend_on_the_time_that_was_left(long left, int stars, int record)
    {
        // Three stars need 90 seconds left, half of the limit, and two need 45, a quarter.
        Assert.Equal(stars, Clear(First, left).receive_star);
        // The record is the time used, 175 minus the time left: 90 left gives 85. Impossible
        // reports are held within bounds, so the largest number gives 3 and the smallest 175.
        Assert.Equal(record, Ask(new ReqAdventureGetStageList()).data.stage_list[0].score);
    }

    [Fact]
    public void A_battle_with_a_revival_earns_neither_more_stars_nor_a_better_record()
    {
        Ask(new ReqAdventureStageStart { stage_key = First });
        Ask(new ReqAdventureStageRevival { stage_key = First });
        PassTime();
        // Without the revival, 170 seconds left would mean three stars and a record of 5. With it
        // the win counts like the slowest one, with one star and 175, until a later win without
        // revival improves it.
        Assert.Equal(1,
            Ask(new ReqAdventureStageFinish
            {
                deck_sid = deck, stage_key = First, win = true, battle_time = 170,
            }).data.receive_star);
        Assert.Equal(175, Ask(new ReqAdventureGetStageList()).data.stage_list[0].score);
        Assert.Equal(3, Clear(First).receive_star);
    }

    /// <summary>At the highest speed, three seconds of game time take two seconds.</summary>
    [Theory]
    [InlineData(0, eResult.Failed)]
    [InlineData(1.9, eResult.Failed)]
    [InlineData(2, eResult.Success)]
    [InlineData(-3600, eResult.Success)]
    public void A_win_needs_a_minimum_time_unless_the_clock_was_set_back(double seconds, eResult result)
    {
        Ask(new ReqAdventureStageStart { stage_key = First });
        // A negative value sets the clock back, here by an hour. The time since the start is then
        // meaningless, and the win is accepted rather than lost.
        PassTime(seconds);
        Assert.Equal(result, Result(WinReport(First)));
    }

    /// <summary>
    /// Has the same content as the report that Clear sends by default, so that after Clear it is a
    /// repetition and not a new report.
    /// </summary>
    ReqAdventureStageFinish WinReport(int stage) =>
        new() { deck_sid = deck, stage_key = stage, win = true, battle_time = 999 };

    [Fact]
    public void A_battle_report_that_is_repeated_gets_the_same_reply_and_is_booked_once_even_after_a_restart()
    {
        string answer = Json.Write(Clear(First));
        long coins = Goods(GOODS_TYPE_COIN);
        // Starts a new server on the same folder. The reply to a repeated report must therefore
        // come from saved data, and a new login is needed for a session.
        server.Dispose();
        server = Start(folder);
        Login("id of Mara");
        Assert.Equal(answer, Json.Write(Ask(WinReport(First)).data));
        Assert.Equal(coins, Goods(GOODS_TYPE_COIN));

        // After another start the same report belongs to a new battle, and is paid again.
        Assert.False(Clear(First).is_first_clear);
        Assert.True(Goods(GOODS_TYPE_COIN) > coins);
    }

    [Fact]
    public void Only_the_latest_battle_of_an_account_can_be_finished()
    {
        // No battle has been started yet.
        Assert.Equal(eResult.Failed, Result(WinReport(First)));
        Clear(First);
        Ask(new ReqAdventureStageStart { stage_key = Second });
        // Replaces the open battle, so the report for Second is refused although that stage was
        // started and paid for.
        Ask(new ReqAdventureStageStart { stage_key = First }); // the first battle was left without a report
        PassTime();
        Assert.Equal(eResult.Failed, Result(WinReport(Second)));
        // A deck of the player's own, but of the kind for another mode.
        var pondDeck = Deck(AccountDeckVO.DECK_TYPE_MOONPOND_4).sid;
        Assert.Equal(eResult.Failed,
            Result(new ReqAdventureStageFinish { deck_sid = pondDeck, stage_key = First, win = true }));

        // Battles belong to an account: Mara's open battle is of no use to Lora.
        Join("Lora");
        Assert.Equal(eResult.Failed,
            Result(new ReqAdventureStageFinish { deck_sid = Deck(1).sid, stage_key = First, win = true }));
        Login("id of Mara");
        // The refused reports, and another player's login, have left Mara's battle open.
        Ask(WinReport(First));
    }

    [Theory]
    [InlineData("no bananas", eResult.NotEnoughBanana)]
    [InlineData("full bag", eResult.Failed)]
    [InlineData("no leader", eResult.Failed)]
    [InlineData("too costly", eResult.Failed)]
    [InlineData("unknown helper", eResult.NotExist)]
    [InlineData("locked", eResult.Failed)]
    [InlineData("an arena", eResult.NotExist)]
    public void A_refused_start_costs_and_gives_nothing(string problem, eResult result)
    {
        long helper = problem == "unknown helper"
            ? 999999
            : Ask(new ReqAdventureGetHelperList()).data.friendList[0].friend_account_sid;
        // Sets up the one problem that the row names, with everything else in order: two bananas
        // for a price of three, a bag with 100 monsters, an empty first place in the deck, or
        // monsters too costly for it. The remaining rows need no preparation, since they choose
        // another helper or stage.
        Arrange(player =>
        {
            if (problem == "no bananas") player.Set(GOODS_TYPE_BANANA, 2);
            while (problem == "full bag" && player.Monsters.List.Count < 100) player.AddMonster(1021215);
            if (problem == "no leader") player.Edit<Decks>()[deck].roraz1_inven_sid = 0;
            if (problem == "too costly") player.Monsters.List.ForEach(monster => monster.roraz_key = 8012526);
        });
        long bananas = Owned(GOODS_TYPE_BANANA);
        int stage = problem switch { "locked" => Second, "an arena" => 11000000, _ => First };
        Assert.Equal(result, Result(new ReqAdventureStageStart { stage_key = stage, friend_sid = helper }));
        // The helper's hearts must not be paid either, so they stay at 100.
        Assert.Equal((bananas, 100), (Goods(GOODS_TYPE_BANANA), Goods(GOODS_TYPE_HART)));
        PassTime();
        // A refused start must not open a battle, or a reward could still be claimed for it.
        Assert.Equal(eResult.Failed, Result(WinReport(stage)));
    }

    [Fact]
    public void A_lost_battle_has_no_reward_and_each_revival_costs_more()
    {
        Ask(new ReqAdventureStageStart { stage_key = First });
        // Measures the price of each revival as the kolva that disappears. Together they cost 75,
        // and the remaining 25 do not pay for a fifth.
        Assert.Equal([5, 10, 20, 40], Enumerable.Range(1, 4).Select(count =>
        {
            long before = Goods(GOODS_TYPE_KOLVA);
            Assert.Equal(count, Ask(new ReqAdventureStageRevival { stage_key = First }).data.revival_count);
            return before - Goods(GOODS_TYPE_KOLVA);
        }));
        Assert.Equal(eResult.NotEnoughKolva, Send(new ReqAdventureStageRevival { stage_key = First }).data.result);
        // Second is not the stage of the open battle.
        Assert.Equal(eResult.Failed, Send(new ReqAdventureStageRevival { stage_key = Second }).data.result);

        var lost = Ask(new ReqAdventureStageFinish { deck_sid = deck, stage_key = First, win = false }).data;
        Assert.Equal((0, 0, 0, 0),
            (lost.receive_star, lost.receive_coin, lost.receive_exp, lost.receive_reward_list.Count));
        // A stage that was never won has no entry in the list.
        Assert.Empty(Ask(new ReqAdventureGetStageList()).data.stage_list);
    }

    /// <summary>The lobby first reports a battle that was decided, and then requests the stages.</summary>
    [Theory]
    [InlineData("broke off", 60, 100, 100, 0)]
    [InlineData("gave up, and ended the game", 57, 85, 105, 1)]
    [InlineData("won, and broke off", 57, 90, 105, 1)]
    public void A_stage_is_refunded_once_if_the_game_was_closed_and_otherwise_counts_as_played(
        string how, int bananas, int kolva, int hearts, int played)
    {
        long friend = Ask(new ReqCommunityFriendList()).data.friendList[0].friend_account_sid;
        Ask(new ReqAdventureStageStart { stage_key = First, friend_sid = friend });
        Assert.Equal(100, Owned(GOODS_TYPE_HART)); // otherwise they could be spent before the stage is refunded
        // Costs 5 + 10 = 15 kolva. Together with the three bananas, this is what a refund has to
        // return; without one, 57 bananas and 85 kolva remain.
        for (int revivals = 0; revivals < 2; revivals++) Ask(new ReqAdventureStageRevival { stage_key = First });
        PassTime();
        // A request for the stages within the same session means that the player has returned to
        // the lobby. The battle then counts as given up, and the helper's 5 hearts are paid.
        if (how.StartsWith("gave up")) Ask(new ReqAdventureGetStageList());
        // A new login stands for a restart of the game after it was closed.
        Login("id of Mara");
        // The report has to come before the request for the stages, which would otherwise refund a
        // battle that was won. The first clear adds 5 kolva, hence 90.
        if (how.StartsWith("won")) Ask(WinReport(First));
        var refund = Ask(new ReqAdventureGetStageList()).data.given_back;
        // The hearts are 0 because they had not been paid yet. In the other two cases nothing is
        // given back.
        Assert.Equal(how == "broke off" ? (3, 15, 0) : null,
            refund is null ? null : ((long, long, long)?)(refund.banana, refund.kolva, refund.heart));
        Assert.Null(Ask(new ReqAdventureGetStageList()).data.given_back);
        Assert.Equal((bananas, kolva, hearts),
            (Owned(GOODS_TYPE_BANANA), Owned(GOODS_TYPE_KOLVA), Owned(GOODS_TYPE_HART)));
        Arrange(player =>
        {
            // The count of battles played and the mission for helpers must agree: both stay 0
            // after a refund.
            int helped = player.Read<DayMissions>().Counts.GetValueOrDefault((int)MissionGoal.HelperBattle);
            Assert.Equal((played, played), (player.Read<global::Server.Record>().adventure_play_count, helped));
        });
        // After the win this is a repetition and gets its reply again. In the other cases the
        // battle is closed, so a late report cannot earn a reward on top of the refund.
        Assert.Equal(how.StartsWith("won") ? eResult.Success : eResult.Failed, Result(WinReport(First)));
    }

    [Fact]
    public void Enough_stars_are_rewarded_once_and_battles_raise_the_level()
    {
        int level = 1;
        for (int stage = First; stage < First + 4; stage++)
        {
            // Asked before each of the first four wins, with 0, 3, 6 and 9 stars, which are all
            // too few. After the fifth win there are 15.
            Assert.Equal(eResult.Failed, Send(new ReqAdventureReceiveReward()).data.result);
            level = Clear(stage).character_level;
        }
        Assert.Equal(level, Login("id of Mara").account_level);
        Assert.InRange(level, 2, 5);
        Clear(First + 4);

        // The reward arrives as mail with an awakening fruit, not directly among the items.
        var mail = Ask(new ReqAdventureReceiveReward()).data.mailboxVo;
        Assert.Equal((AccountMailboxVO.MAILBOX_ITEM_TYPE_ITEM, CRorazData.AwakeningFruit),
            (mail.mailbox_item_type, mail.mailbox_item_key));
        Assert.Equal(eResult.AdventureDuplicateStarReward, Send(new ReqAdventureReceiveReward()).data.result);
    }

    [Fact]
    public void A_friend_as_a_helper_earns_more_hearts_than_a_stranger()
    {
        var helpers = Ask(new ReqAdventureGetHelperList()).data;
        var friend = helpers.friendList[0];
        // an outdated sid: the current monster is returned
        var representative = Ask(new ReqCommunityRepresentRorazDetail
        {
            account_sid = friend.friend_account_sid, represent_roraz_sid = friend.roraz_inven_sid + 1,
        });
        Assert.Equal((friend.roraz_inven_sid, friend.roraz_key),
            (representative.data.roraz.sid, representative.data.roraz.roraz_key));
        // Hearts rise from 100 to 105 with a friend, and by 3 more to 108 with a stranger.
        Clear(First, friend: helpers.friendList[0].friend_account_sid);
        Assert.Equal(105, Goods(GOODS_TYPE_HART));
        Clear(Second, friend: helpers.noFriendList[0].friend_account_sid);
        Assert.Equal(108, Goods(GOODS_TYPE_HART));
        long bananas = Goods(GOODS_TYPE_BANANA);
        Assert.Equal(eResult.NotExist,
            Send(new ReqAdventureStageStart { stage_key = First, friend_sid = 999999 }).data.result);
        // The helper is checked before anything is paid for the stage.
        Assert.Equal(bananas, Goods(GOODS_TYPE_BANANA));
    }

    [Theory]
    [InlineData(7, 61)] // the maximum of level 2
    [InlineData(300, 300)] // more than the maximum, from rewards
    public void A_new_level_fills_up_the_bananas_and_never_takes_any_away(int bananas, int after)
    {
        Arrange(player =>
        {
            player.Set(GOODS_TYPE_BANANA, bananas);
            // These 60 points lift a new player from level 1 to level 2, which raises the maximum
            // from 60 to 61.
            player.GainExp(60);
            Assert.Equal(2, player.Level);
        });
        Assert.Equal(after, Owned(GOODS_TYPE_BANANA));
    }

    /// <summary>A banana regenerates in 180 seconds. The stage has cost three.</summary>
    [Theory]
    [InlineData(179, 57, "12:00:00")]
    [InlineData(370, 59, "12:06:00")]
    [InlineData(9999, 60, "14:46:39")]
    public void Bananas_regenerate_until_they_are_full(int seconds, int bananas, string since)
    {
        Ask(new ReqAdventureStageStart { stage_key = First });
        clock.Time = clock.Time.AddSeconds(seconds);
        Login("id of Mara");
        // After 370 seconds, two bananas have come in 360, and the start moves to 12:06:00 so that
        // the other 10 seconds still count. After 9999 seconds the number stops at 60 and the
        // start is the current time.
        Assert.Equal((bananas, $"2026-03-04 {since}"), ((int)Goods(GOODS_TYPE_BANANA), envelope.resBananaStartTime));
    }

    [Theory]
    [InlineData(GOODS_TYPE_ALTAR_TICKET, false, 15 * 60)]
    [InlineData(GOODS_TYPE_ALTAR_TICKET, true, 15 * 30)]
    [InlineData(GOODS_TYPE_ATTACK_STAMINA, false, 10 * 60)]
    [InlineData(GOODS_TYPE_ATTACK_STAMINA, true, 10 * 60)]
    public void Tickets_and_water_regenerate_and_only_tickets_are_boosted(int goods, bool isBoosted, int seconds)
    {
        Arrange(player =>
        {
            // Starting at 0 keeps the maximum out of reach for the three units that are counted
            // below.
            player.Set(goods, 0);
            player.AddItem(AltarBooster, 1);
        });
        if (isBoosted) Ask(new ReqAccountUseBooster { use_item_key = AltarBooster, use_item_count = 1 });
        // For a plain ticket, 2699 seconds give two and the 2700th brings the third. A booster
        // halves this to 1350, but leaves the water at 600 seconds each.
        PassTime(3 * seconds - 1);
        Assert.Equal(2, Owned(goods));
        PassTime(1);
        Assert.Equal(3, Owned(goods));
    }

    /// <summary>
    /// 170 of a banana's 180 seconds have passed when the boost begins, which halves the rest. The start time is
    /// computed back from the moment in which the next banana will be ready.
    /// </summary>
    [Theory]
    [InlineData(4, 0, "12:01:25")]
    [InlineData(5, 1, "12:02:55")]
    [InlineData(3600 + 60, 41, "13:03:00")]
    public void The_progress_of_a_banana_is_kept_when_a_boost_begins_and_ends(int seconds, int bananas, string since)
    {
        // The remaining 10 seconds become 5, so a banana is ready at second 175. After 4 seconds
        // the start is 175 - 90 = 85, or 12:01:25. The boost ends at second 3770, when 40 bananas
        // have come, the last at 3685. The 5 boosted seconds still missing become 10 normal ones,
        // so number 41 comes at 3780, or 13:03:00.
        Arrange(static player =>
        {
            player.Set(GOODS_TYPE_BANANA, 0);
            player.AddItem(BananaBooster, 1);
        });
        clock.Time = clock.Time.AddSeconds(170);
        Ask(new ReqAccountUseBooster { use_item_key = BananaBooster, use_item_count = 1 });
        clock.Time = clock.Time.AddSeconds(seconds);
        // The second login happens at the same moment and must find the same values: bringing the
        // bananas up to date twice may not add any or shift the start.
        for (int login = 0; login < 2; login++)
        {
            Login("id of Mara");
            Assert.Equal((bananas, $"2026-03-04 {since}"),
                ((int)Goods(GOODS_TYPE_BANANA), envelope.resBananaStartTime));
        }
    }
}
