/*
 * Checks how the simulated rivals, the ladder, seasons, mails and friendships behave as the test
 * clock moves. The constructor joins the account Mara; a test then changes server state with
 * Arrange, moves the clock, and logs in or runs the timeline so that the time in between is worked
 * out before replies, mails and goods are compared. Requests go out under the inherited session,
 * while Arrange acts on accountSid, and logging in replaces both. State has to be arranged before
 * the clock crosses the day, week or month end for which it should count.
 */
using System.Globalization;
using Game;
using QZO.TBL;
using Server;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Tests.Server;

/// <summary>Rivals, and offline progress between two requests.</summary>
public sealed class RivalTests : ServerTest
{
    const int DailyRanking = ReqRankingList.RANKING_TYPE_DAILY;

    /// <summary>
    /// The base constructor has already started the server when this runs. xUnit creates a new
    /// instance for each test, so each starts with Mara joined at the clock's first time, 4 March
    /// 2026 at 12:00, a Wednesday.
    /// </summary>
    public RivalTests() => Join("Mara");

    /// <summary>
    /// Moves the clock and logs in with the same id that Join uses, so the existing account is
    /// found again. Negative days set the clock back, and 0 only logs in anew. The session and
    /// accountSid of the previous login are replaced.
    /// </summary>
    void ComeBack(double days, string name = "Mara")
    {
        clock.Time = clock.Time.AddDays(days);
        Login("id of " + name);
    }

    /// <summary>
    /// Read from the server at each use for the account that logged in last, so it follows a change
    /// of account.
    /// </summary>
    long AltarDeck => Deck(AccountDeckVO.DECK_TYPE_ARENA_1).sid;

    /// <summary>
    /// Changes the shared ladder directly, without a challenge or its conditions.
    /// </summary>
    void TakeRank(int rank) => Arrange(player => player.World.Edit<Ladder>(0).MoveUp(player, rank));

    /// <summary>Everything that offline progress can change, as text.</summary>
    string State()
    {
        // The order of the ladder and of the mails is part of the text, as is each mail's whole
        // content, so two equal texts mean the same events with the same dates and amounts.
        var state = "";
        Arrange(player => state = $"{player.AltarPoint} {player.Count(GOODS_TYPE_COIN)} {string.Join(' ', Ladder.Of(player).List)}\n"
            + string.Join('\n', player.Read<Mailbox>().List.Select(Json.Write)));
        return state;
    }

    [Fact]
    public void Every_rival_has_a_unique_name_and_a_team_that_matches_its_power() => Arrange(player =>
    {
        // A second set with another seed and 300 days of play keeps the checks from holding for
        // just one young world.
        foreach (var rivals in new Rivals[]
        {
            player.Rivals, new(new() { Seed = 7, DaysPlayed = 300, FirstDay = player.Today }, player.Now),
        })
        {
            // Empty names are dropped before counting, so 120 different real names must remain.
            Assert.Equal(120, rivals.All.Select(rival => rival.Name).Where(name => name != "").Distinct().Count());
            Assert.All(rivals.All, rival =>
            {
                // The team and the altar points are derived separately from the rival's power, so
                // both may deviate, but only by 25 and 60 points.
                Assert.InRange(Strength.Points(rival.Team().Select(Player.ToRorazData)) - rival.Power, -25, 25);
                Assert.InRange(rival.AltarPoint - rival.Power, -60, 60);
                // A rival's team has to fit the deck cost that the account table allows at the
                // rival's level.
                Assert.True(rival.Team().Sum(monster => Player.ToRorazData(monster).GetDeckCost())
                    <= TableManager.GetAccountLevel(rival.Level)!._deck_cost_max);
            });
        }
    });

    [Fact]
    public void Offline_progress_does_not_depend_on_how_often_it_runs_and_pauses_after_the_clock_is_set_back()
    {
        var start = clock.Time;
        // Each simulation gets a server with its own folder and the same start time; a shared
        // folder would let the second begin with the results of the first. The field is replaced
        // too, so Arrange and Dispose use the newest server.
        string SimulateTenDays(int hoursBetweenRuns)
        {
            server.Dispose();
            clock.Time = start;
            server = Start(Path.Combine(folder, $"every {hoursBetweenRuns}"));
            Join("Mara");
            TakeRank(40);
            Arrange(player =>
            {
                player.Set(GOODS_TYPE_ALTAR_POINT, 1200);
                player.Add(GOODS_TYPE_DAILY_RANKING_POINT, 170);
            });
            // Both intervals divide 240 hours, so one run of 240 hours and 240 runs of one hour
            // end at exactly the same time. An interval such as 7 would overshoot and compare
            // different periods.
            while (clock.Time < start.AddDays(10))
            {
                clock.Time = clock.Time.AddHours(hoursBetweenRuns);
                Arrange(static player => Timeline.RunEvents(player));
            }
            return State();
        }
        var once = SimulateTenDays(240);
        Assert.Equal(once, SimulateTenDays(1));
        // Two texts would also be equal if nothing had happened, so the ten days must have brought
        // each of these mails.
        foreach (int type in new[]
        {
            MAILBOX_TYPE_NORMAL_REWARD_DAILY_RANK, MAILBOX_TYPE_FRIEND_USED, MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL,
        })
        {
            Assert.Contains($"\"mailbox_type\":{type},", once);
        }

        // These steps lead to day 8, day 9 and day 10 again, all of them already simulated, so
        // nothing may be added at any of them.
        foreach (int days in new[] { -2, 1, 1 })
        {
            clock.Time = clock.Time.AddDays(days);
            Arrange(static player => Timeline.RunEvents(player));
            Assert.Equal(once, State());
        }
    }

    /// <summary>Everything was last done while the clock was 40 days ahead.</summary>
    [Fact]
    public void Everything_continues_after_a_clock_that_was_ahead_is_corrected()
    {
        var tile = AreaTile.Of(27940, 12690);
        TakeRank(1);
        ComeBack(40);
        int[] growing = [GOODS_TYPE_BANANA, GOODS_TYPE_ALTAR_TICKET, GOODS_TYPE_ATTACK_STAMINA];
        Arrange(player =>
        {
            // Emptied while the clock is ahead, so any amount found later must have grown after
            // the correction.
            foreach (int goods in growing) player.Set(goods, 0);
            var (lat, lon) = tile.PointAt(0.5, 0.5);
            // Land held by a guard deck gives the tax that is collected below.
            Land.Visit(player, tile).HandTo(player, GuardDecks.Of(player).List[0].deck_index, lat, lon);
            // The request is still open when the clock is corrected. An account has three friends
            // of its own, so the count of four below shows that this rival accepted.
            RivalFriends.SendRequestToRival(player, player.Rivals.Companion(3));
        });
        // Attendance and mails are claimed at the later date, which must not block the claims
        // after the correction.
        Ask(new ReqAttend());
        Ask(new ReqMailboxAllReceiveMailbox());

        // The first login happens at the corrected time, and the second gives the goods half a day
        // to grow.
        ComeBack(-40);
        ComeBack(0.5);
        Assert.All(growing, goods => Assert.NotEqual(0, Owned(goods)));
        Assert.NotEqual(0, Ask(new ReqKingGetTax { request_flag = 1 }).data.getTaxCoin);
        Assert.NotEqual(0, Ask(new ReqKingTreeAllHarvest()).data.harvestKolvaCount);
        Assert.Equal(4, Ask(new ReqCommunityFriendList()).data.friendList.Count);
        Assert.True(Ask(new ReqAttend()).data.recv_reward);
        // Seven daily steps cross a week's end on whatever weekday they start.
        for (int day = 0; day < 7; day++) ComeBack(1);
        Assert.NotEmpty(Mails(MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK));
        Assert.NotEmpty(Mails(MAILBOX_TYPE_FRIEND_USED));
    }

    [Fact]
    public void Days_that_were_skipped_by_a_wrong_clock_pay_their_prizes_when_they_come()
    {
        clock.Time = new(2026, 3, 8, 12, 0, 0); // a Sunday
        ComeBack(0);
        // Records the wins under the player's current day, so the same call counts for another
        // week once the clock has moved.
        void WinAtPond(int chain) =>
            Arrange(player => player.Edit<Pond>().UpdateRecords(player, new() { Day = player.Today, Wins = chain }));
        WinAtPond(12);
        // One point makes her take part on the 8th, and the jump then passes the end of that day.
        // The 5000 points added after the correction must still count for it.
        Arrange(static player => player.Add(GOODS_TYPE_DAILY_RANKING_POINT, 1));
        // Leads to Monday 23 March, where the 50 wins are recorded in a week that has not really
        // come yet.
        ComeBack(15);
        WinAtPond(50);
        Ask(new ReqCrowdGetInfo());

        ComeBack(-15);
        Arrange(static player =>
        {
            player.Edit<Holdings>().Earned.AddCoins(900_000, player.Today);
            player.Add(GOODS_TYPE_DAILY_RANKING_POINT, 5000);
            Castle.Of(player).BestRooms = Castle.AllRooms;
        });
        // Monday 9 March: the day and the week of the 8th are over, although the clock had passed
        // their end before. Assert.Single also fails if a prize is paid twice.
        ComeBack(1);
        Assert.Equal(30000, Assert.Single(Mails(MAILBOX_TYPE_KING_REWARD_KING_DAILY_COIN)).mailbox_item_value);
        Assert.NotEmpty(Mails(MAILBOX_TYPE_KING_REWARD_KING_ACC_COIN));
        Assert.Equal(1, Ask(new ReqRankingList { ranking_type = DailyRanking, list_count = 100 }).data.ranking);
        Assert.Equal("Mara", Ask(new ReqCrowdGetInfo()).data.rankList[^1].account_name);
        long BestAtPond() => Ask(new ReqMoonPondGetInfo()).data.mbackday_maxChainCount;
        // The 12 wins of the 8th count here, not the 50 that were recorded for a later date.
        Assert.Equal(12, BestAtPond());
        // On 24 March neither the 12 nor the 50 may show up.
        ComeBack(15);
        Assert.InRange(BestAtPond(), 1, 10);
    }

    [Fact]
    public void Neither_travel_nor_daylight_saving_time_changes_the_servers_clock()
    {
        // clock.Time is the UTC time. The restarted server finds its folder from the UTC run but a
        // zone nine hours behind; if it followed that zone, its reply would say 03:00 instead of
        // 12:00.
        clock.Zone = TimeZoneInfo.CreateCustomTimeZone("west", TimeSpan.FromHours(-9), "west", "west");
        server.Dispose();
        server = Start(folder);
        Login("id of Mara");
        Assert.Equal(Player.FormatTime(clock.Time), envelope.resCurrentTime);
    }

    [Fact]
    public void Rivals_leave_a_player_alone_who_has_been_away_for_three_days()
    {
        TakeRank(40);
        Arrange(player => player.Set(GOODS_TYPE_ALTAR_POINT, 1200));
        // Taken before the clock moves, so it lies three days after her last visit. The mails'
        // dates are compared with it as text, in the same format.
        var lastAttack = Player.FormatTime(clock.Time.AddDays(3));
        ComeBack(20);
        // about attacks, and hearts for a borrowed monster
        var mails = Ask(new ReqMailboxGetMailboxList()).data.mailboxList.FindAll(mail => mail.mailbox_type > MAILBOX_TYPE_FRIEND_REQUEST);
        Assert.NotEmpty(mails);
        Assert.All(mails, mail => Assert.True(string.CompareOrdinal(mail.reg_date, lastAttack) < 0));
        // The ladder must still list 100 different accounts after the long absence.
        Assert.Equal(100, Ask(new ReqAbsRankList()).data.rank_list.DistinctBy(row => row.account_sid).Count());
    }

    [Fact]
    public void Each_season_pays_once_and_only_those_who_took_part()
    {
        TakeRank(1);
        Arrange(player =>
        {
            player.Add(GOODS_TYPE_DAILY_RANKING_POINT, 5000);
            Castle.Of(player).BestRooms = Castle.AllRooms;
        });
        long opponent = Ask(new ReqAltarFindOpponent()).data.sid;
        Ask(new ReqAltarBattleStart());
        // The battle is lost, since win is not set, but it still counts as taking part in the
        // altar season.
        Ask(new ReqAltarBattleFinish { deck_sid = AltarDeck, target_account_sid = opponent });
        ComeBack(1);
        var past = Ask(new ReqRankingList { ranking_type = DailyRanking, list_count = 100 }).data;
        Assert.Equal((1, 5010), (past.ranking, past.point)); // the battle has earned the last ten points
        // The new day has no points of hers yet, which gives rank 0 rather than a last place.
        Assert.Equal(0, Ask(new ReqRankingList { ranking_type = DailyRanking, is_today = true }).data.ranking);
        Assert.Empty(Mails(MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK)); // the month is not over

        // Leads to 10 March, the week after the one in which she took part, so the finished week
        // lists her while the new one starts at 0.
        ComeBack(5);
        var castle = Ask(new ReqCrowdGetInfo()).data;
        Assert.Equal((accountSid, 1, 0),
            (castle.rankList[^1].account_sid, castle.backWeek_maxCount, castle.crowd_maxPoint));
        // Back to 8 March, before a week's end that has already been paid, and then to 2 April.
        // That week must not pay again, and March pays now.
        foreach (int days in new[] { -2, 25 }) ComeBack(days); // the clock is set back, and then the month ends
        // Some prizes come with a separate mail for mana, which is left out. Exactly one mail must
        // remain, so each call also checks that the prize was paid once.
        long Paid(int type) =>
            Assert.Single(Mails(type), mail => mail.mailbox_item_type != MAILBOX_ITEM_TYPE_MANA).mailbox_item_value;
        Assert.Equal((50, 300),
            (Paid(MAILBOX_TYPE_NORMAL_REWARD_DAILY_RANK), Paid(MAILBOX_TYPE_NORMAL_REWARD_CROWD_RANK)));
        Assert.Equal(30000, Paid(MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK));
        // mana and Kolva for each of the two weeks in which the player was there
        Assert.Equal(4, Mails(MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK).Count);
        // The next 40 days pass the end of April, in which she fought no altar battle, so the
        // count must stay the same.
        int paid = Mails(MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK).Count;
        ComeBack(40);
        Assert.Equal(paid, Mails(MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK).Count);
    }

    [Fact]
    public void A_battle_during_which_the_month_ends_counts_for_the_new_month()
    {
        clock.Time = new(2026, 4, 1, 1, 0, 50); // ten seconds before the first day of April begins
        ComeBack(0);
        var found = Ask(new ReqAltarFindOpponent()).data;
        Ask(new ReqAltarBattleStart());
        // The 30 seconds lead from 01:00:50 to 01:01:20, past the start of the new month at 01:01.
        PassTime();
        Assert.Equal(found.coin,
            Ask(new ReqAltarBattleFinish
            {
                deck_sid = AltarDeck, target_account_sid = found.sid, win = true,
            }).data.receive_coin);
        // March had no finished battle, so it pays nothing. The 30 days below lead to 1 May at
        // 01:01:20, just after April has ended, and bring the single prize.
        Assert.Empty(Mails(MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK));
        ComeBack(30);
        Assert.Single(Mails(MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK));
    }

    [Fact]
    public void One_side_wins_as_many_altar_points_as_the_other_would_lose()
    {
        // Points only change hands, so the sum stays the same: 1000 and 700 must still make 1700.
        // An uneven gap such as that to 1111 shows whether both sides round alike.
        foreach (int theirs in new[] { 700, 1000, 1111, 1500 })
            Assert.Equal(1000 + theirs, Altar.PointsAfter(1000, theirs, 1) + Altar.PointsAfter(theirs, 1000, -1));
    }

    [Fact]
    public void Altar_points_help_a_team_to_defend_but_do_not_replace_it() => Arrange(player =>
    {
        int rating = player.Power;
        int PowerWith(int points)
        {
            player.Set(GOODS_TYPE_ALTAR_POINT, points);
            return player.Power;
        }
        // Points below the team's rating do not lower its power, and 200 above it count in full.
        // Far above, at 4000, the gain is limited to between 500 and 1000.
        Assert.Equal((rating, rating + 200), (PowerWith(rating - 200), PowerWith(rating + 200)));
        Assert.InRange(PowerWith(4000), rating + 500, rating + 1000);
    });

    [Fact]
    public void The_mails_about_defences_match_the_coins_and_a_revenge_wins_back_the_loss_once()
    {
        Arrange(player => player.Set(GOODS_TYPE_ALTAR_POINT, player.Power));
        // Daily visits keep the attacks coming, since rivals stop after an absence of three days.
        for (int day = 0; day < 14; day++) ComeBack(1);
        var held = Mails(MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS);
        var lost = Mails(MAILBOX_TYPE_BATTLE_DEFENSE_FAIL);
        long coins = 10000 - lost.Sum(mail => mail.mailbox_item_type); // these mails have the lost coins there
        // Lost coins are gone at once, whereas the coins of successful defences wait in their
        // mails and are only added at the end.
        Assert.Equal(coins, Owned(GOODS_TYPE_COIN));
        // A defence that was won leaves nothing to avenge.
        Assert.Equal(eResult.NotExist, Result(new ReqMailboxRevenge { mailbox_key = held[0].sid }));

        // a revenge pays the 400 coins and 12 mana of a win, and the 200 and 6 that were lost
        var revenge = Ask(new ReqMailboxRevenge { mailbox_key = lost[0].sid }).data;
        Assert.Equal((lost[0].account_name, 600, 18, 4),
            (revenge.account_name, revenge.coin, revenge.mana_bit, revenge.roraz.Count));
        Ask(new ReqAltarBattleStart());
        var defeat = new ReqAltarBattleFinish { deck_sid = AltarDeck, target_account_sid = revenge.sid };
        // A lost revenge costs coins but does not use up the mail, so the replay below still
        // offers the full 600 and 18.
        coins -= Ask(defeat).data.lost_coin;
        Arrange(player => player.Set(GOODS_TYPE_KOLVA, SystemValues.AltarReplayPrice));
        var again = Ask(new ReqAltarBattleRestart { target_sid = revenge.sid }).data;
        Assert.Equal((600, 18), (again.coin, again.mana_bit));
        Ask(new ReqAltarBattleStart());
        PassTime();
        Ask(new ReqAltarBattleFinish { deck_sid = AltarDeck, target_account_sid = revenge.sid, win = true });
        Assert.Equal(eResult.NotExist, Result(new ReqMailboxRevenge { mailbox_key = lost[0].sid }));
        Ask(new ReqMailboxAllReceiveMailbox { mailbox_group = ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_DEFENSE });
        // The 600 are the won revenge, and each successful defence adds 400 from its mail.
        Assert.Equal(coins + 600 + 400 * held.Count, Owned(GOODS_TYPE_COIN));
    }

    [Fact]
    public void A_challenge_depends_on_the_list_that_was_sent_and_a_lost_rank_can_be_regained_once_a_day()
    {
        // Challenges are open only to players with enough altar wins.
        Arrange(player => player.Set(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, SystemValues.WinsForRankingBattles));
        long rival = Ask(new ReqAbsRankList()).data.rank_list[95].account_sid;
        // The list showed this rival at rank 96, index 95. Moved to rank 10 after it was sent, the
        // rival can still be challenged, and the win gives the rank held now.
        Arrange(player => player.World.Edit<Ladder>(0).MoveUp(player.FindRequired(rival), 10));
        Ask(new ReqAbsRankBattleStart { target_account_sid = rival });
        PassTime();
        Assert.Equal(10,
            Ask(new ReqAbsRankBattleFinish
            {
                target_account_sid = rival, deck_sid = AltarDeck, win = true,
            }).data.my_ranking);
        Assert.Equal(eResult.AltarAbsRankReturnNoneRecode, Result(new ReqAbsRankReturn()));

        // Stops at the first day on which a rival has taken her rank. If that never happens within
        // 20 days, the range check below fails.
        for (int day = 0; day < 20 && Mails(MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL).Count == 0; day++) ComeBack(1);
        var fallen = Ask(new ReqAbsRankList()).data;
        // The lost rank is better than the present one, but no better than the 10 she had reached.
        Assert.InRange(fallen.lost_ranking, 10, fallen.my_ranking - 1);
        Assert.Equal(fallen.lost_ranking, Ask(new ReqAbsRankReturn()).data.my_ranking);
        Assert.Equal(0, Ask(new ReqAbsRankList()).data.lost_ranking);
        Assert.Equal(eResult.AltarAbsRankReturnAlreadyReceive, Result(new ReqAbsRankReturn()));
        Arrange(static player =>
        {
            player.Edit<Climber>().ReturnDay = default; // another day, and a rival has passed her
            var ladder = player.World.Edit<Ladder>(0);
            // The last of the ladder goes to the top, which pushes her down without beating her.
            // Such a drop is no loss that can be regained.
            ladder.MoveUp(player.FindRequired(ladder.List[^1]), 1);
        });
        Assert.Equal(eResult.AltarAbsRankReturnNoneRecode, Result(new ReqAbsRankReturn()));
    }

    [Fact]
    public void Rivals_take_a_players_rank_at_most_once_a_day()
    {
        for (int day = 0; day < 60; day++)
        {
            // Taken anew each day, so that there is a rank to lose on each of the 60 days.
            TakeRank(40);
            ComeBack(1);
        }
        Arrange(static player =>
        {
            var losses = player.Read<Mailbox>().List.FindAll(static mail => mail.mailbox_type == MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL);
            Assert.NotEmpty(losses);
            // A server day begins at 01:01, not at midnight, so the dates are converted with DayOf
            // before they are compared.
            Assert.Distinct(losses.Select(static mail => Player.DayOf(DateTime.Parse(mail.reg_date, CultureInfo.InvariantCulture))));
        });
    }

    [Theory]
    [InlineData(1, 1000, 300)]
    [InlineData(3, 700, 150)]
    [InlineData(30, 300, 40)]
    [InlineData(100, 100, 10)]
    public void Each_absolute_rank_has_its_prize_at_the_end_of_the_week(int rank, int mana, int kolva)
    {
        clock.Time = new(2026, 3, 9, 1, 0, 50); // a Monday, whose day begins in ten seconds
        ComeBack(0);
        TakeRank(rank);
        PassTime();
        Arrange(Ladder.RunChallenges); // the next request comes from another player
        // The week has ended by now, so this better rank must not change its prize.
        TakeRank(1);
        ComeBack(0);
        // Compares the whole list, so a missing, additional or reordered mail fails too.
        Assert.Equal([(MAILBOX_ITEM_TYPE_MANA, mana), (MAILBOX_ITEM_TYPE_KOLVA, kolva)],
            Mails(MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK).Select(static mail => (mail.mailbox_item_type, (int)mail.mailbox_item_value)));
    }

    [Fact]
    public void A_much_stronger_player_climbs_the_absolute_ranking_fast()
    {
        Arrange(static player =>
        {
            player.Set(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, SystemValues.WinsForRankingBattles);
            foreach (var kind in table_roraz.Data._list.OrderByDescending(static row => row._base_atk).Take(4))
                player.AddMonster(kind._key);
        });
        List<int> ranks = [];
        // Each round challenges the rival one place above her latest rank. The iterator runs after
        // the body, so ranks collects the next targets: a win that leads to rank 60 adds 59.
        for (int rank = 96; ranks.Count < 4; ranks.Add(rank))
        {
            long rival = Ask(new ReqAbsRankList()).data.rank_list[rank - 1].account_sid;
            Ask(new ReqAbsRankBattleStart { target_account_sid = rival });
            PassTime();
            var won = Ask(new ReqAbsRankBattleFinish { target_account_sid = rival, deck_sid = AltarDeck, win = true });
            // At least 2, so that the next target is never above rank 1.
            rank = (int)Math.Max(2, won.data.my_ranking) - 1;
        }
        // Taking only the beaten rival's place would give 95 here, so a strong team must climb
        // further than that with one win.
        Assert.InRange(ranks[0], 40, 80);
        Assert.True(ranks[3] < 50, string.Join(' ', ranks));
    }

    [Fact]
    public void Rivals_accept_and_send_friend_requests_and_players_become_friends_by_mail()
    {
        List<string> Friends() =>
            Ask(new ReqCommunityFriendList()).data.friendList.ConvertAll(friend => friend.account_name);
        ResCommunityFindFriend Find(string name) => Ask(new ReqCommunityFindFriend { account_name = name }).data;
        // An unknown name and the player's own both find nobody, which the reply shows as sid 0.
        Assert.Equal((0, 0), (Find("nobody").find_vo.friend_account_sid, Find("Mara").find_vo.friend_account_sid));

        var stranger = Ask(new ReqAdventureGetHelperList()).data.noFriendList[0];
        Ask(new ReqCommunityRequestFriend { friend_account_sid = stranger.friend_account_sid });
        // The search ignores case, and the open request shows as a mail before it becomes a
        // friendship.
        Assert.True(Find(stranger.account_name.ToUpperInvariant()) is { mailbox: true, friend: false });
        PassTime(20 * 60);
        Assert.Contains(stranger.account_name, Friends());
        Ask(new ReqCommunityDeleteFriend { friend_account_sid = stranger.friend_account_sid });
        Assert.Equal(3, Friends().Count);

        ComeBack(1);
        language = "ko"; // the player may change the language after a mail has arrived
        var request = Assert.Single(Mails(MAILBOX_TYPE_FRIEND_REQUEST));
        Assert.Equal(request.account_name,
            Ask(new ReqMailboxFriendAgree { mailbox_key = request.sid }).data.friend.account_name);

        // Joining Lora overwrites accountSid, so Mara's is kept for the requests to her.
        long mara = accountSid;
        Join("Lora");
        // The second request must not add another mail, which Assert.Single checks below.
        for (int asked = 0; asked < 2; asked++) Ask(new ReqCommunityRequestFriend { friend_account_sid = mara });
        ComeBack(0);
        Ask(new ReqMailboxFriendAgree { mailbox_key = Assert.Single(Mails(MAILBOX_TYPE_FRIEND_REQUEST)).sid });
        string marasSession = session;
        long changes = envelope.refresh_friend;
        ComeBack(0, "Lora");
        Assert.Contains("Mara", Friends());
        Ask(new ReqCommunityDeleteFriend { friend_account_sid = mara });
        Assert.DoesNotContain("Mara", Friends());
        // Returns to Mara without a login. accountSid is still Lora's, so Arrange would act on
        // Lora from here on.
        session = marasSession;
        Assert.DoesNotContain("Lora", Friends());
        Assert.NotEqual(changes, envelope.refresh_friend); // her client is told that the list has changed
    }

    [Fact]
    public void A_full_friend_list_accepts_nobody_and_keeps_the_request()
    {
        ComeBack(1);
        Arrange(player =>
        {
            // Sent while there is still room; the answer only comes after the list has been
            // filled.
            RivalFriends.SendRequestToRival(player, player.Rivals.All[^1]);
            // TakeWhile asks for room again before each rival, so the loop ends as soon as the
            // list is full.
            foreach (var rival in player.Rivals.All.TakeWhile(_ => player.HasRoomForFriend)) player.Befriend(rival);
        });
        Assert.True(Ask(new ReqMailboxFriendAgree { mailbox_key = Mails(MAILBOX_TYPE_FRIEND_REQUEST)[0].sid }).data.response_max_over);
        Assert.Single(Mails(MAILBOX_TYPE_FRIEND_REQUEST));
        // Her own full list refuses her request with one result, and Lora's request to her below
        // gets another.
        Assert.Equal(eResult.CommunityFriendMaxOverRequest,
            Result(new ReqCommunityRequestFriend { friend_account_sid = Rival.FirstSid + 50 }));
        PassTime(20 * 60);
        // a rival who finds the list full sends a request instead
        Assert.Equal(2, Mails(MAILBOX_TYPE_FRIEND_REQUEST).Count);
        long mara = accountSid;
        Join("Lora");
        Assert.Equal(eResult.CommunityFriendMaxOverResponse,
            Result(new ReqCommunityRequestFriend { friend_account_sid = mara }));
    }

    [Fact]
    public void Helpers_are_sorted_by_strength_and_friends_by_their_last_visit()
    {
        Arrange(player => { foreach (var rival in player.Rivals.All.TakeWhile(_ => player.HasRoomForFriend)) player.Befriend(rival); });
        ComeBack(1);
        var helpers = Ask(new ReqAdventureGetHelperList()).data;
        // Sorting would prove nothing if all helpers had the same grade.
        Assert.NotEqual(helpers.friendList[0].grade, helpers.friendList[^1].grade);
        foreach (var list in (List<AccountFriendVO>[])[helpers.friendList, helpers.noFriendList])
        {
            // Tuples compare the grade first and the awakening only between equal grades.
            var strengths = list.ConvertAll(static helper => (helper.grade, helper.awakening));
            Assert.Equal(strengths.OrderDescending(), strengths);
        }
        var lastLogins = Ask(new ReqCommunityFriendList()).data.friendList
            .ConvertAll(static friend => friend.account_last_login_date);
        Assert.NotEqual(lastLogins[0], lastLogins[^1]);
        Assert.Equal(lastLogins.OrderDescending(), lastLogins);
    }

    [Fact]
    public void The_territory_rankings_include_nearby_rivals_and_pay_for_the_daily_tax()
    {
        Arrange(player =>
        {
            Land.Visit(player, AreaTile.Of(27940, 12690));
            player.Edit<Holdings>().Earned.AddCoins(900_000, player.Today);
        });
        var lands = Ask(new ReqKingMyRanking()).data;
        Assert.Equal(0, lands.kingMyRanking.ranking);
        Assert.InRange(lands.kingMyRankingList.Sum(row => row.game_point), 250, 450);
        Assert.Equal(accountSid, Ask(new ReqKingMyRanking { rankingFlag = 1 }).data.kingMyRankingList[0].account_sid);
        Assert.Equal(eResult.NotExist, Result(new ReqKingMyRanking { rankingFlag = 4 }));
        // Twenty days pass, but coins were earned on one of them only, so a single daily prize is
        // due.
        ComeBack(20);
        Assert.Equal(30000, Assert.Single(Mails(MAILBOX_TYPE_KING_REWARD_KING_DAILY_COIN)).mailbox_item_value);
        Assert.Single(Mails(MAILBOX_TYPE_KING_REWARD_KING_ACC_COIN));
    }
}
