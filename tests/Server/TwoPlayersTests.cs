/*
 * Plays scenarios in which players take turns on one server while the tests move the clock by
 * hand. Login decides whose requests Ask sends next and which player Arrange hands to its
 * callback, so the order of logins is part of what is tested. Many scenarios set figures for Mara
 * or Lora, move the clock past the end of a day, week or month, let somebody else come first, and
 * then read rankings and mails. xUnit creates the class anew for each test case, so both players
 * join afresh in the constructor.
 */
using Engine;
using Game;
using Server;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Tests.Server;

/// <summary>What two players on one server do to each other while one of them is away.</summary>
public sealed class TwoPlayersTests : ServerTest
{
    readonly long mara, lora;

    /// <summary>
    /// Lora joins last and is therefore the player in session when a test begins. The test about
    /// the lost rank relies on this and starts without a login.
    /// </summary>
    public TwoPlayersTests()
    {
        mara = Join("Mara").sid;
        lora = Join("Lora").sid;
    }

    /// <summary>
    /// With 1 Lora is one room behind, with 0 she ties with Mara, who is expected to win either
    /// way.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void The_castle_has_one_owner_each_week_whoever_logs_in_first(int roomsBehind)
    {
        foreach (var (name, rooms) in new[] { ("Mara", Castle.AllRooms), ("Lora", Castle.AllRooms - roomsBehind) })
        {
            Login("id of " + name);
            Arrange(player => Castle.Of(player).BestRooms = rooms);
        }
        clock.Time = new(2026, 3, 9, 0, 30, 0); // a Monday, but the new week begins at 01:01
        Login("id of Lora");
        long rank = Ask(new ReqCrowdGetInfo()).data.crowd_ranking;
        // 00:30 plus 32 minutes is 01:02, just past the change of week. Nora is then the first to
        // arrive, so the winner must be known before Mara or Lora returns.
        clock.Time = clock.Time.AddMinutes(32);
        Join("Nora");
        Assert.Equal("Mara", Ask(new ReqCrowdGetInfo()).data.rankList[^1].account_name);
        foreach (var (name, expectedRank) in new[] { ("Mara", 1L), ("Lora", rank) })
        {
            Login("id of " + name);
            var castle = Ask(new ReqCrowdGetInfo()).data;
            // In spite of its name, backWeek_maxCount is compared with a rank: for Lora the one
            // she had before the week ended. The 0 shows that points start afresh, and the owner
            // stands in the last row of rankList.
            Assert.Equal((expectedRank, 0, "Mara"),
                (castle.backWeek_maxCount, castle.crowd_maxPoint, castle.rankList[^1].account_name));
        }
    }

    /// <summary>
    /// The first of June is a Monday, so the day, the week and the month end together. 31 days later June is over too,
    /// in which Nora has had no part either.
    /// </summary>
    [Theory]
    [InlineData("Mara", "Lora", 1)]
    [InlineData("Lora", "Mara", 1)]
    [InlineData("Lora", "Mara", 31)]
    public void Prizes_depend_on_the_figures_at_the_end_of_the_season(string first, string second, int daysAway)
    {
        // Coins are added to what was earned today, whereas altar points are replaced, so a second
        // call can lower the points: Mara falls from 900,000 to 1.
        void Reach(string name, int figure)
        {
            Login("id of " + name);
            Arrange(player =>
            {
                player.Edit<Holdings>().Earned.AddCoins(figure, player.Today);
                player.Set(GOODS_TYPE_ALTAR_POINT, figure);
                player.Edit<Duels>().HasFought = true;
            });
        }
        clock.Time = new(2026, 5, 31, 12, 0, 0);
        Reach("Mara", 900_000);
        Reach("Lora", 800_000);
        clock.Time = clock.Time.AddDays(daysAway);
        Join("Nora");
        Reach("Nora", 1_000_000);
        // Altar points now put Mara with 1 far below Lora, or today's coins put Lora's 500,000
        // above Mara's none, so prizes taken from current figures would come out in the wrong
        // order.
        Reach(first, first == "Mara" ? 1 : 500_000);
        Login("id of " + second);
        int[] mailTypes = [MAILBOX_TYPE_KING_REWARD_KING_DAILY_COIN, MAILBOX_TYPE_KING_REWARD_KING_ACC_COIN,
            MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK];
        // Gives the largest value for each mail type, in the order of mailTypes. Max throws on an
        // empty sequence, so a player who lacks one of the three mails fails the test.
        long[] Prizes(string name)
        {
            Login("id of " + name);
            return Array.ConvertAll(mailTypes, type => Mails(type).Max(static mail => mail.mailbox_item_value));
        }
        var best = TableManager.GetReward(TableManager.GetAltarGrade(1)!._raward_key)!.Entries();
        Assert.Equal(best.Max(static prize => prize.Amount), Prizes("Mara")[^1]);
        Assert.All(Prizes("Mara").Zip(Prizes("Lora")),
            static prizes => Assert.True(prizes.First > prizes.Second, $"{prizes}"));
    }

    /// <summary>Null means that the result is no longer stored: then the current figure counts.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(global::Server.Result.MaxPerBoard, null)]
    public void Only_a_player_who_joined_later_has_a_result_of_0(int laterResults, int? figure)
    {
        // The stored results begin one week after this season, so none belongs to it. A single one
        // leaves room in the list, so the missing result means 0. With MaxPerBoard the list is
        // full and the season's result may have been dropped, hence null.
        var season = new DateTime(2026, 3, 8);
        var later = Enumerable.Range(1, laterResults)
            .Select(week => new global::Server.Result(Board.Lands, season.AddDays(7 * week), 5));
        Assert.Equal(figure, new Figures { Results = [.. later] }.ResultOf(Board.Lands, season));
    }

    [Fact]
    public void Land_that_changes_hands_after_the_week_does_not_change_its_prizes()
    {
        List<AreaTile> lands = [];
        // Hands an area to the player in session. The list is read when this is called, so it must
        // be filled first.
        void Take(int land) => Arrange(player =>
        {
            GuardDecks.Of(player);
            var (lat, lon) = lands[land].PointAt(0.2, 0.2);
            new Land(player, lands[land]).HandTo(player, 1, lat, lon);
        });
        clock.Time = new(2026, 3, 8, 12, 0, 0); // a Sunday
        Login("id of Mara");
        // Searches 200 areas in a row for those that are not public and hold no things. At least
        // two are needed, because Take is called with 0 and 1.
        Arrange(player => lands = [.. Enumerable.Range(0, 200).Select(static x => new AreaTile(27938 + x, 12693))
            .Where(tile => new Land(player, tile) is { IsPublic: false, Things.Count: 0 })]);
        Take(0);
        clock.Time = clock.Time.AddDays(1);
        Login("id of Lora");
        Take(0);
        Assert.Empty(Mails(MAILBOX_TYPE_KING_REWARD_KING));
        Join("Nora");
        Take(1);

        Login("id of Mara");
        Assert.NotEmpty(Mails(MAILBOX_TYPE_KING_REWARD_KING));
        // The ranking for the day before still names Mara alone, although Lora holds the area by
        // now. The zone count of 0 below shows that Mara has really lost it.
        Arrange(static player => Assert.Equal(["Mara"],
            LandRanking.Of(player, ELandRanking.BrakkaKing, player.Today.AddDays(-1)).Top.Select(static row => row.Person.Name)));
        Assert.Equal(0, Ask(new ReqKingMainSumInfo()).data.kingSumInfoVo.zone_count);
    }

    [Fact]
    public void Land_that_is_lost_after_weeks_away_counts_for_each_of_them()
    {
        clock.Time = new(2026, 3, 8, 12, 0, 0); // a Sunday
        Login("id of Mara");
        Arrange(static player => player.Edit<Holdings>().Held.Add(new(27938, 12693)));
        clock.Time = clock.Time.AddDays(14);
        Login("id of Lora");
        Arrange(player => LandRanking.RecordEndedWeeks(player.Other(mara)));
        Login("id of Mara");
        // Today is 22 March, so 7 and 14 days back are 15 and 8 March, the Sundays on which the
        // two weeks to be recorded ended.
        Arrange(static player => Assert.All([7, 14], days =>
        {
            var ranking = LandRanking.Of(player, ELandRanking.BrakkaKing, player.Today.AddDays(-days));
            Assert.Equal(["Mara"], ranking.Top.Select(static row => row.Person.Name));
        }));
    }

    [Fact]
    public void Areas_that_are_lost_one_by_one_after_months_away_all_count_for_the_first_week()
    {
        clock.Time = new(2026, 3, 8, 12, 0, 0); // a Sunday
        Login("id of Mara");
        var lands = Enumerable.Range(27938, 3).Select(static x => new AreaTile(x, 12693)).ToList();
        Arrange(player => player.Edit<Holdings>().Held.AddRange(lands));
        clock.Time = clock.Time.AddDays(70);
        Login("id of Lora");
        foreach (var land in lands)
            Arrange(player =>
            {
                // Recording comes before the removal, so that the area still counts. The three
                // calls find 3, 2 and 1 areas, and the later ones must not replace the 3 that was
                // recorded first.
                LandRanking.RecordEndedWeeks(player.Other(mara));
                player.Other(mara).Edit<Holdings>().Held.Remove(land);
            });
        Arrange(static player => Assert.Equal([("Mara", 3)],
            LandRanking.Of(player, ELandRanking.BrakkaKing, new(2026, 3, 8)).Top.Select(static row => (row.Person.Name, row.Figure))));
        Login("id of Mara");
        Assert.NotEmpty(Mails(MAILBOX_TYPE_KING_REWARD_KING)); // for the only week in which she has played
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public void Last_weeks_rankings_stay_the_same_while_others_play_on(int daysBetweenVisits)
    {
        clock.Time = new(2026, 3, 16, 1, 0, 0); // the last minute of a week
        var lastDay = new DateTime(2026, 3, 15);
        List<(long, int)> results = [];
        List<(long, int)> Results(Player player) =>
        [
            .. LandRanking.Of(player, ELandRanking.TotalCoin, lastDay).Top
                .Concat(Castle.Ranking(player, Castle.SeasonOf(lastDay)).Top)
                .Select(static row => (row.Person.Sid, row.Figure)),
        ];
        Login("id of Lora");
        Arrange(player =>
        {
            player.Edit<Holdings>().Home = new(27938, 12693);
            // ElementAt counts from 0, so this is the tenth row. Lora is given the same number of
            // coins on the last day of the week, and the results are taken afterwards, so her own
            // place must stay unchanged too.
            var tenth = LandRanking.Of(player, ELandRanking.TotalCoin, lastDay).Top.ElementAt(9);
            player.Edit<Holdings>().Earned.AddCoins(tenth.Figure, lastDay);
            results = Results(player);
        });
        for (int day = 0; day < 5; day += daysBetweenVisits)
        {
            clock.Time = clock.Time.AddDays(daysBetweenVisits);
            Login("id of Mara");
        }
        Login("id of Lora");
        Assert.Equal(15_000, Assert.Single(Mails(MAILBOX_TYPE_KING_REWARD_KING_ACC_COIN)).mailbox_item_value);
        Arrange(player => Assert.Equal(results, Results(player)));
    }

    /// <summary>Attacks another player at the altar, as if the search had found them.</summary>
    void Attack(long other, bool win = true)
    {
        Arrange(player =>
        {
            var duels = player.Edit<Duels>();
            // ReqAltarBattleStart names no opponent, so one must be stored beforehand, together
            // with the points that player has now.
            duels.Opponent = other;
            duels.Points = player.FindRequired(other).AltarPoint;
            duels.Grudge = null;
        });
        Battle(other, win);
    }

    void Battle(long other, bool win)
    {
        Ask(new ReqAltarBattleStart());
        PassTime();
        Ask(new ReqAltarBattleFinish { deck_sid = Deck(AccountDeckVO.DECK_TYPE_ARENA_1).sid, target_account_sid = other, win = win });
    }

    (long Points, long Coins) PointsAndCoins() => (Owned(GOODS_TYPE_ALTAR_POINT), Owned(GOODS_TYPE_COIN));

    [Fact]
    public void A_player_who_is_attacked_at_the_altar_gets_a_mail_and_loses_once_a_day()
    {
        Login("id of Mara");
        Arrange(static player => player.Set(GOODS_TYPE_ALTAR_POINT, 1200));
        var before = PointsAndCoins();
        var marasSession = session;
        Login("id of Lora");
        // The skill orders that are left out remain 0, so Mara sees this deck as 0, 2, 1, 0 when
        // she takes revenge.
        Ask(new ReqInvenUpdateDeckSkillOrder
        {
            deck_sid = Deck(AccountDeckVO.DECK_TYPE_ARENA_1).sid, skill_order2 = 2, skill_order3 = 1, repeat = true,
        });
        Attack(mara);

        // Goes back to Mara's earlier session without a login, so the loss has to reach a client
        // that is already running. Both fields must change together.
        session = marasSession;
        accountSid = mara;
        Ask(new ReqMissionList());
        var after = PointsAndCoins();
        Assert.Equal(after.Coins, Goods(GOODS_TYPE_COIN)); // her client is told with the next reply
        var lost = Assert.Single(Mails(MAILBOX_TYPE_BATTLE_DEFENSE_FAIL));
        // In this mail mailbox_item_type holds the number of coins lost, not a type.
        Assert.Equal(("Lora", before.Coins - after.Coins), (lost.account_name, lost.mailbox_item_type));
        Assert.True(after.Points < before.Points && after.Coins < before.Coins);

        Login("id of Lora");
        // A second win and a defeat on the same day must cost Mara nothing more, so the mails
        // about them carry 0.
        Attack(mara);
        Attack(mara, win: false);
        Login("id of Mara");
        Assert.Equal(after, PointsAndCoins());
        Assert.Equal([0, lost.mailbox_item_type],
            Mails(MAILBOX_TYPE_BATTLE_DEFENSE_FAIL).Select(static mail => mail.mailbox_item_type).Order());
        Assert.Equal(0, Assert.Single(Mails(MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS)).mailbox_item_type);

        var defence = Ask(new ReqMailboxRevenge { mailbox_key = lost.sid }).data.roraz;
        Assert.Equal([0, 2, 1, 0], defence.Select(static monster => monster.skill_order));
        Assert.True(defence[0].repeat);
        Battle(lora, win: true);
        Login("id of Lora");
        var revenge = Assert.Single(Mails(MAILBOX_TYPE_BATTLE_DEFENSE_REVENGE));
        Assert.Equal("Mara", revenge.account_name);
        Assert.Equal(eResult.NotExist, Result(new ReqMailboxRevenge { mailbox_key = revenge.sid }));
    }

    [Fact]
    public void An_attack_costs_an_absent_player_nothing_and_only_sends_a_mail()
    {
        Login("id of Mara");
        // These are the same points as in the test where she is present and loses coins, so only
        // her absence makes the difference.
        Arrange(static player => player.Set(GOODS_TYPE_ALTAR_POINT, 1200));
        clock.Time = clock.Time.AddDays(4); // a player is absent after three
        Login("id of Lora");
        Attack(mara);
        Login("id of Mara");
        Assert.Contains(Mails(MAILBOX_TYPE_BATTLE_DEFENSE_FAIL),
            static mail => mail is { account_name: "Lora", mailbox_item_type: 0 });
    }

    [Fact]
    public void A_rank_that_was_lost_to_a_player_can_be_regained()
    {
        Arrange(player =>
        {
            player.Set(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, SystemValues.WinsForRankingBattles);
            player.World.Edit<Ladder>(0).MoveUp(player, 12);
            player.World.Edit<Ladder>(0).MoveUp(player.FindRequired(mara), 11);
        });
        Ask(new ReqAbsRankList());
        // Lora at 12 attacks Mara at 11, losing twice and winning twice, yet Mara must find just
        // one mail of each type.
        foreach (bool win in new[] { false, true, true, false })
        {
            Ask(new ReqAbsRankBattleStart { target_account_sid = mara });
            PassTime();
            Ask(new ReqAbsRankBattleFinish { target_account_sid = mara, deck_sid = Deck(AccountDeckVO.DECK_TYPE_ARENA_1).sid, win = win });
        }
        Login("id of Mara");
        foreach (int type in new[] { MAILBOX_TYPE_BATTLE_RANK_DEFENSE_SUCCESS, MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL })
            Assert.Equal("Lora", Assert.Single(Mails(type)).account_name);
        Assert.Equal(11, Ask(new ReqAbsRankList()).data.lost_ranking);
        Assert.Equal(11, Ask(new ReqAbsRankReturn()).data.my_ranking);
    }

    [Theory]
    [InlineData(12, true)]
    [InlineData(5, false)]
    public void The_best_at_the_pond_is_shown_the_next_day_even_if_it_was_a_player(int chain, bool isBest)
    {
        // Moves on by a day with each call: the first shows the day of Mara's chain, the second
        // the day after it, when a rival must be the best again.
        ResMoonPondGetInfo Info()
        {
            clock.Time = clock.Time.AddDays(1);
            Login("id of Lora");
            return Ask(new ReqMoonPondGetInfo()).data;
        }
        Login("id of Mara");
        Arrange(player => player.Edit<Pond>().UpdateRecords(player, new() { Day = player.Today, Wins = chain }));
        var best = Info();
        Assert.Equal(isBest, (best.mbackday_account_name, best.mbackday_maxChainCount) == ("Mara", chain));
        Assert.True(Info() is { mbackday_account_sid: > Rival.FirstSid, mbackday_maxChainCount: > 5 });
    }

    [Fact]
    public void Names_of_rivals_are_taken_in_both_languages_and_a_player_who_has_one_is_found()
    {
        string[] names = [.. Enum.GetValues<Language>()
            .Select(static language => TableManager.GetString(Rival.FirstName, language))];
        foreach (string reader in new[] { "ko", "en" })
        {
            language = reader;
            Assert.All(names, name => Assert.Equal(eResult.NicknameDuplication, Result(new ReqAccountCheckNickName { nick_name = name })));
        }
        Login("id of Mara");
        // The name is given directly on the server, because the check above refuses it. The search
        // must then find Mara and not the rival of that name.
        Arrange(player => NewAccount.GiveName(player, names[1], summoner: 1));
        Login("id of Lora");
        Assert.Equal(mara,
            Ask(new ReqCommunityFindFriend { account_name = names[1] }).data.find_vo.friend_account_sid);
    }
}
