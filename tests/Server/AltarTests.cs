/*
 * Plays altar battles, challenges in the absolute ranking and friendly battles as the player Mara,
 * and compares the answers with her goods. The constructor joins Mara and keeps the sid of one
 * deck, which battle reports carry. Altar tests search for an opponent or get one through Revenge,
 * start the battle and report its result; that order matters, because a report is refused if it
 * names another opponent or claims a win too early. Arrange sets the player's state directly where
 * a test needs a certain amount. The theories on altar points call the formula itself, without
 * requests.
 */
using Game;
using Server;
using static Game.AccountGoodsVO;

namespace Tests.Server;

/// <summary>The altar, the absolute ranking and battles among friends.</summary>
public sealed class AltarTests : ServerTest
{
    readonly long deck;

    public AltarTests()
    {
        Join("Mara");
        deck = Deck(AccountDeckVO.DECK_TYPE_ARENA_1).sid;
    }

    /// <summary>
    /// The test picks the outcome through win. The opponent has to be the one of the battle in
    /// progress: a report for one that a later search has replaced gives Failed.
    /// </summary>
    ReqAltarBattleFinish FinishRequest(long opponent, bool win) =>
        new() { deck_sid = deck, target_account_sid = opponent, win = win };

    [Fact]
    public void The_found_opponent_is_kept_and_a_win_is_rewarded_once()
    {
        Assert.Equal(eResult.Failed, Ask(new ReqAltarGetInfo()).data.opponent.result);
        Assert.Equal(eResult.AltarNoneOpponent, Result(new ReqAltarBattleStart()));
        long first = Ask(new ReqAltarFindOpponent()).data.sid;
        // The first search is free and leaves the 200 mana. The second takes 10, which gives 190,
        // and raises the search count to 2.
        Assert.Equal(200, Goods(GOODS_TYPE_MANABIT));
        var found = Ask(new ReqAltarFindOpponent()).data;
        Assert.Equal((190, 2), (Goods(GOODS_TYPE_MANABIT), Goods(GOODS_TYPE_ALTAR_FIND_COUNT)));
        Assert.Equal([ERorazClass.Attacker, ERorazClass.LongRange, ERorazClass.Defender, ERorazClass.Supporter],
            found.roraz.OrderBy(monster => monster.skill_order)
                .Select(monster => Player.ToRorazData(monster).m_eClass));
        var info = Ask(new ReqAltarGetInfo()).data;
        Assert.Equal((true, eResult.Success, found.sid),
            (info.is_exist_opponent, info.opponent.result, info.opponent.sid));

        // The start takes one of ten tickets and sets the search count back to 0. The first report
        // fails because no time has passed, the next because it names the opponent that the second
        // search replaced.
        Ask(new ReqAltarBattleStart());
        Assert.Equal((9, 0), (Goods(GOODS_TYPE_ALTAR_TICKET), Goods(GOODS_TYPE_ALTAR_FIND_COUNT)));
        Assert.Equal(eResult.Failed, Result(FinishRequest(found.sid, true)));
        PassTime();
        Assert.Equal(eResult.Failed, Result(FinishRequest(first, true)));
        // The same win is reported twice. The second answer has to equal the first, with mana
        // still at 190 plus one reward and the win count still at 1, so repeating a report pays
        // nothing more.
        for (int sent = 0; sent < 2; sent++)
        {
            var won = Ask(FinishRequest(found.sid, true)).data;
            Assert.Equal((found.mana_bit, found.coin, false),
                (won.receive_mana, won.receive_coin, won.resAltarInfo.is_exist_opponent));
            Assert.Equal((190 + found.mana_bit, 1),
                (Goods(GOODS_TYPE_MANABIT), Goods(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT)));
            Assert.InRange(won.receive_coin, 400, 800);
            Assert.InRange(won.resAltarInfo.alter_point, 1001, 1040);
        }
        Assert.Equal(eResult.AltarNoneOpponent, Result(new ReqAltarBattleRestart { target_sid = found.sid }));
    }

    /// <summary>
    /// Builds a grudge by hand: the defeat arrives as mail from the last of the player's rivals,
    /// and grudge carries the sid of that mail out of the callback. The answer describes an
    /// opponent as a search does, so the usual start and report can follow.
    /// </summary>
    ResAltarFindOpponent Revenge()
    {
        long grudge = 0;
        Arrange(player =>
        {
            // the defeat has cost 500 coins and 70 mana
            var mail = player.SendMail(AccountMailboxVO.MAILBOX_TYPE_BATTLE_DEFENSE_FAIL, 500, 70);
            mail.From(player.Rivals.All[^1]);
            grudge = mail.sid;
        });
        return Ask(new ReqMailboxRevenge { mailbox_key = grudge }).data;
    }

    [Fact]
    public void A_revenge_that_replaces_a_paid_rematch_refunds_it_once()
    {
        // A rematch costs 5 kolva, so 100 become 95. The first revenge replaces the rematch before
        // it is fought and brings the 5 back; the second finds nothing paid to replace and leaves
        // 100.
        long victor = Ask(new ReqAltarFindOpponent()).data.sid;
        Ask(new ReqAltarBattleStart());
        Ask(FinishRequest(victor, false));
        Ask(new ReqAltarBattleRestart { target_sid = victor });
        Assert.Equal(95, Owned(GOODS_TYPE_KOLVA));
        Revenge();
        Assert.Equal(100, Goods(GOODS_TYPE_KOLVA));
        long paid = Revenge().sid;
        Assert.Equal(100, Owned(GOODS_TYPE_KOLVA));
        Ask(new ReqAltarBattleStart());
        Ask(FinishRequest(paid, false));
        Ask(new ReqAltarBattleRestart { target_sid = paid });
        Ask(new ReqAltarBattleStart());
        Ask(FinishRequest(paid, false));
        Revenge();
        Assert.Equal(95, Owned(GOODS_TYPE_KOLVA)); // no refund, because that rematch was fought
    }

    [Fact]
    public void A_defeat_costs_half_of_the_reward_at_most_what_the_player_has_and_allows_a_rematch()
    {
        // Half of the usual coin reward is far more than 30, so these 30 coins are the limit and
        // the balance ends at 0. The mana is not limited this way: its loss is half of the reward,
        // rounded down.
        Arrange(player => player.Set(GOODS_TYPE_COIN, 30));
        var found = Ask(new ReqAltarFindOpponent()).data;
        Ask(new ReqAltarBattleStart());
        var lost = Ask(FinishRequest(found.sid, false)).data;
        Assert.Equal((found.mana_bit / 2, 30, 0, 0),
            (lost.lost_mana, lost.lost_coin, lost.receive_coin, Goods(GOODS_TYPE_COIN)));
        Assert.InRange(lost.resAltarInfo.alter_point, 960, 999);

        // Tuple elements are evaluated from left to right, so the rematch is paid for before the
        // kolva are counted.
        Assert.Equal((found.sid, 95),
            (Ask(new ReqAltarBattleRestart { target_sid = found.sid }).data.sid, Goods(GOODS_TYPE_KOLVA)));
        // A start without a ticket is refused but leaves the paid opponent in place, still marked
        // as paid for. Only the new search replaces it with an unpaid one.
        Arrange(player => player.Set(GOODS_TYPE_ALTAR_TICKET, 0));
        Assert.Equal(eResult.NotExistTicket, Result(new ReqAltarBattleStart()));
        Assert.True(Ask(new ReqAltarGetInfo()).data.opponent.is_paid_for);
        Assert.False(Ask(new ReqAltarFindOpponent()).data.is_paid_for);
    }

    [Fact]
    public void An_altar_battle_changes_exactly_what_was_announced_also_in_a_streak_and_a_revenge()
    {
        long points = Strength.StartPoints;
        // Three defeats in a row, the last against a rival from Revenge. Each answer must match
        // what was announced with the opponent, and points carries the total into the next round,
        // so the effect of the streak is compared as well.
        for (int battle = 1; battle <= 3; battle++)
        {
            var found = battle < 3 ? Ask(new ReqAltarFindOpponent()).data : Revenge();
            Ask(new ReqAltarBattleStart());
            var lost = Ask(FinishRequest(found.sid, false)).data;
            Assert.Equal((found.lost_mana, found.lost_coin, found.lost_point),
                (lost.lost_mana, lost.lost_coin, points - lost.resAltarInfo.alter_point));
            points = lost.resAltarInfo.alter_point;
        }
        var beaten = Ask(new ReqAltarFindOpponent()).data;
        Ask(new ReqAltarBattleStart());
        // A win is accepted only some time after the start, while the defeats above could be
        // reported at once.
        PassTime(10);
        Assert.Equal(points + beaten.won_point, Ask(FinishRequest(beaten.sid, true)).data.resAltarInfo.alter_point);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_abandoned_altar_battle_is_lost_once_unless_its_result_is_reported_first(bool isReported)
    {
        var found = Ask(new ReqAltarFindOpponent()).data;
        Ask(new ReqAltarBattleStart());
        PassTime(10);
        // Logging in again does not settle the battle yet. A win reported now still counts and
        // lifts the points above 1000; otherwise the first info request turns the battle into a
        // defeat. The second one must show the same points and no new forfeit.
        Login("id of Mara");
        if (isReported) Assert.Equal(eResult.Success, Result(FinishRequest(found.sid, true)));
        var opened = Ask(new ReqAltarGetInfo()).data;
        Assert.Equal((!isReported, isReported), (opened.has_forfeited, opened.alter_point > 1000));
        var again = Ask(new ReqAltarGetInfo()).data;
        Assert.Equal((false, opened.alter_point), (again.has_forfeited, again.alter_point));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_altar_battle_is_lost_if_the_player_starts_another_or_searches_again(bool searches)
    {
        var found = Ask(new ReqAltarFindOpponent()).data;
        Ask(new ReqAltarBattleStart());
        if (searches) Ask(new ReqAltarFindOpponent());
        else Ask(new ReqCommunityFriendBattle());
        var altar = Ask(new ReqAltarGetInfo()).data;
        Assert.Equal((true, found.lost_mana, found.lost_coin, Strength.StartPoints - found.lost_point),
            (altar.has_forfeited, altar.lost_mana, altar.lost_coin, altar.alter_point));
    }

    /// <summary>
    /// A positive streak counts wins, a negative one defeats. Between equals the first win gives 20
    /// points, the third defeat in a row takes 40 and the twentieth win gives 100. With 1000
    /// against 1400 a win gives 31 and a defeat takes only 9. At 5 points a loss of 20 would lead
    /// to -15, so the floor of 1 applies.
    /// </summary>
    [Theory]
    [InlineData(1000, 1000, 1, 1020)]
    [InlineData(1000, 1000, -3, 960)]
    [InlineData(1000, 1000, 20, 1100)]
    [InlineData(1000, 1400, 1, 1031)]
    [InlineData(1000, 1400, -1, 991)]
    [InlineData(3000, 100, 1, 3001)] // at least by one
    [InlineData(5, 5, -1, 1)] // never below one
    public void Altar_points_change_more_after_a_surprise_and_in_a_streak(
        int own, int theirs, int streak, int after) =>
        Assert.Equal(after, Altar.PointsAfter(own, theirs, streak));

    /// <summary>
    /// Weighs the totals after a win and after a defeat by their chances; the average has to stay
    /// at 1000, give or take one point for rounding. The opponents are clearly weaker or stronger,
    /// because between equals any formula with the same gain and loss would pass.
    /// </summary>
    [Theory]
    [InlineData(700)]
    [InlineData(1500)]
    public void A_player_who_wins_as_often_as_the_odds_say_keeps_their_altar_points(int theirs)
    {
        const int own = 1000;
        double chance = Strength.Chance(own, theirs);
        Assert.Equal(own, tolerance: 1, actual: chance * Altar.PointsAfter(own, theirs, streak: 1)
            + (1 - chance) * Altar.PointsAfter(own, theirs, streak: -1));
    }

    /// <summary>
    /// The strength of a team may be negative. The gap to the player's points widens from 220 at
    /// 1000 points to 595 at 500 and 971 at 1, and even with the tolerance of 150 the three ranges
    /// do not overlap.
    /// </summary>
    [Theory]
    [InlineData(1000, 780)]
    [InlineData(500, -95)]
    [InlineData(1, -970)]
    public void The_fewer_altar_points_a_player_has_left_the_weaker_are_the_opponents_teams(int points, int strength)
    {
        Arrange(player => player.Set(GOODS_TYPE_ALTAR_POINT, points));
        var team = Ask(new ReqAltarFindOpponent()).data.roraz;
        Assert.Equal(strength, tolerance: 150, actual: Strength.Points(team.Select(Player.ToRorazData)));
    }

    [Fact]
    public void A_won_challenge_takes_the_losers_rank_and_ranks_out_of_reach_cannot_be_challenged()
    {
        // Asks for the list anew at each call, so Challenge finds its target by the current rank.
        // ChallengeReport takes its sids from before, the order from before the player entered the
        // ranking.
        List<long> RankedSids() => [.. Ask(new ReqAbsRankList()).data.rank_list.Select(row => row.account_sid)];
        var before = RankedSids();
        eResult Challenge(int rank) =>
            Result(new ReqAbsRankBattleStart { target_account_sid = RankedSids()[rank - 1] });
        ReqAbsRankBattleFinish ChallengeReport(int rank, bool win) =>
            new() { target_account_sid = before[rank - 1], deck_sid = deck, win = win };

        Assert.Equal(eResult.Failed, Challenge(100));
        Arrange(player => player.Set(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, SystemValues.WinsForRankingBattles));
        var deckRequest = new ReqRankingDeck
        {
            ranking_type = ReqRankingList.RANKING_TYPE_ALTAR, target_account_sid = before[95],
        };
        Assert.NotEqual(0, Ask(deckRequest).data.deck_vo!.voRoraz4.roraz_key);
        // Without a rank the player can reach place 96 but not 95. The tuple tries 95 first, so
        // the battle against 96 is the open one that the next line loses, and the rank stays 0.
        Assert.Equal((eResult.AltarAbsRankOutOfReach, eResult.Success), (Challenge(95), Challenge(96)));
        Assert.Equal(0, Ask(ChallengeReport(96, false)).data.my_ranking);

        Challenge(96);
        PassTime(3); // two rounds take at least four seconds at the highest speed
        Assert.Equal(eResult.Failed, Result(ChallengeReport(96, true)));
        PassTime(1);
        Assert.Equal(eResult.Failed, Result(ChallengeReport(1, true)));
        Assert.Equal(96, Ask(ChallengeReport(96, true)).data.my_ranking);
        // The winner takes place 96, the loser and those below move down by one, and the former
        // last one drops out, which keeps the list at 100.
        Assert.Equal([.. before[..95], accountSid, .. before[95..99]], RankedSids());
        // From place 96 the reach is five places up: 91 is accepted, 90 is too far, and 97 lies
        // below the player.
        Assert.Equal((eResult.AltarAbsRankOutOfReach, eResult.AltarAbsRankOutOfReach, eResult.Success),
            (Challenge(97), Challenge(90), Challenge(91)));
    }

    [Fact]
    public void A_friendly_battle_costs_a_ticket_and_a_player_without_a_deck_still_has_a_team()
    {
        Ask(new ReqCommunityFriendBattle());
        Assert.Equal(9, Goods(GOODS_TYPE_ALTAR_TICKET));
        Ask(new ReqInvenResetAllDeck());
        Assert.Equal(eResult.Failed, Result(new ReqCommunityFriendBattle()));
        // Joining Lora changes the player who sends the requests, so Mara's sid has to be saved
        // first.
        long mara = accountSid;
        Join("Lora");
        Assert.Equal(SystemValues.LessonCreature + 1,
            Ask(new ReqRankingDeck { target_account_sid = mara }).data.deck_vo!.voRoraz1.roraz_key);
    }
}
