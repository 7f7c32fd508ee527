/*
 * Checks the rules that decide rounds and whole matches: timeouts, best of three, runs at the
 * pond, and bonuses that must survive the change of rounds. The tests work on the simulation
 * without a screen and force results by defeating a side, stepping the clock or surrendering. Play
 * turns a string of letters into such a series of rounds and returns the simulation, which the
 * caller may still have to run to its end. Battle refers to the battle that was created last, so
 * each test creates its simulation before using it.
 */
using Game;
using QZO.TBL;
using static Game.BattleEventKind;

namespace Tests.Battle;

/// <summary>Battles at the altar, in the ranking, in the field and at the pond.</summary>
public sealed class MatchTests : BattleTest
{
    /// <summary>
    /// Far more than the 175 s of a round, so a single step ends it whatever time is left.
    /// </summary>
    static void RunOutOfTime() => Battle.Clock.Step(9999);

    /// <summary>
    /// Plays a round for each letter: won (w), lost (l), timeout (t), timeout while ahead (T), both sides fallen (b)
    /// or surrendered (s).
    /// </summary>
    static BattleSimulation Play(BattleSimulation simulation, string rounds)
    {
        foreach (char round in rounds)
        {
            // The previous letter only ended its round, so this first passes through the opening
            // of the next one.
            UntilFighting(simulation);
            // each round starts with full health and time
            Assert.Equal((false, Battle.Mine.Lineup.Count, 175),
                (simulation.IsOver, Battle.Mine.HealthSum(), Battle.Clock.RemainedTime));
            if (round is 'l' or 'b') Defeat(Battle.Mine);
            // Completes the fall of the player's units before the opponent is defeated, so that
            // both sides are down when the round is judged.
            if (round == 'b') Battle.Mine.Igrases.ForEach(static unit => unit.CompleteDown());
            if (round is 'w' or 'b') Defeat(Battle.Opponent);
            // One opponent fewer puts the player ahead by the first rule for timeouts.
            if (round == 'T') Battle.Opponent.Lineup[0].Die(force: true);
            if (round is 't' or 'T') RunOutOfTime();
            if (round == 's') Battle.SurrenderBattle();
            // Without waiting here, the next letter would still find this round being fought and
            // would act on it again.
            simulation.Run(static () => !Battle.IsFighting);
        }
        return simulation;
    }

    [Theory]
    [InlineData("they lack one", true)]
    [InlineData("I lack one", false)]
    [InlineData("their leader has more stars", true)]
    [InlineData("my leader has more stars", false)]
    [InlineData("they are hurt", true)]
    [InlineData("all is even", false)]
    public void A_timeout_is_decided_by_living_units_then_by_fewer_stars_of_the_leader_then_by_health(
        string situation, bool won)
    {
        var mine = Durable();
        var theirs = Durable();
        // a later rule would decide the opposite
        if (situation is "their leader has more stars" or "I lack one") theirs.Slots[0]!.m_nGrade++;
        if (situation is "my leader has more stars" or "they lack one") mine.Slots[0]!.m_nGrade++;
        var simulation = Begin(BattleSetup.Versus(mine, theirs));
        // Takes the second unit, since the death of the leader would disturb the comparison of
        // leaders.
        if (situation.EndsWith("lack one")) (won ? Battle.Opponent : Battle.Mine).Lineup[1].Die();
        // In the case of stars, the opponent's low health would favour the player, which shows
        // that health is asked last. If all is even, the player loses.
        if (situation is "they are hurt" or "my leader has more stars") Battle.Opponent.Lineup[2].CurrHealth = 5;
        RunOutOfTime();
        Assert.Equal(won, simulation.Run().Won);
    }

    /// <summary>
    /// A timeout in the second round is lost even while ahead, but in the third round the lead
    /// counts: wTT goes 1:0, 1:1, 2:1. A round in which both sides fall goes to the opponent, as in
    /// bw. Surrendering loses the match without adding a win, so ws stays at 1:1.
    /// </summary>
    [Theory]
    [InlineData("ww", true, 2, 0)]
    [InlineData("ll", false, 0, 2)]
    [InlineData("lww", true, 2, 1)]
    [InlineData("wtl", false, 1, 2)]
    [InlineData("bw", true, 2, 1)]
    [InlineData("ws", false, 1, 1)]
    [InlineData("lt", false, 0, 2)]
    [InlineData("lT", false, 0, 2)]
    [InlineData("wTT", true, 2, 1)]
    public void A_ranking_match_is_best_of_three_with_restored_teams(
        string rounds, bool won, int myWins, int theirWins)
    {
        var simulation = Play(new(BattleSetup.Versus(Durable(), Durable(), EBattleType.RankBattle)), rounds).Run();
        // The number of rounds that began must equal the number of letters: a match stops as soon
        // as it is decided.
        Assert.Equal((won, myWins, theirWins, rounds.Length),
            (simulation.Won, Battle.nMyWinCount, Battle.nOpponentWinCount, EventsOf(RoundBegins).Count()));
    }

    [Fact]
    public void Bonuses_of_sets_and_leaders_are_the_same_in_every_round_of_a_ranking_match()
    {
        // Takes the first set that has a first bonus, so the test does not depend on a certain
        // row.
        var set = table_setdeck.Data._list.First(static row => row._use_key_1 != "0");
        var team = Durable() with { SetEffects = [new(set._key, [0, 1, 2, 3])] };
        var simulation = new BattleSimulation(BattleSetup.Versus(team, team, EBattleType.RankBattle));
        // Puts the values and sorted buff names of all units into one string, then ends the round.
        // A bonus that is lost or given twice in a later round changes the string.
        string ListBuffsAndEndRound()
        {
            UntilFighting(simulation);
            Seconds(0.3f);
            string buffs = string.Join('|', Battle.Mine.Lineup.Concat(Battle.Opponent.Lineup).Select(static unit =>
                $"{unit.fCurrMaxHealth} {unit.Defense} {unit.fAddedDamageRate} {unit.passiveSkillList.Count} " +
                string.Join(' ', unit.ActiveBuffs.Select(static buff => buff.ClassName).Order())));
            // Losing the first round and winning the next two makes the match last all three
            // rounds.
            Defeat(Battle.nCurrWave == 0 ? Battle.Mine : Battle.Opponent);
            simulation.Run(static () => !Battle.IsFighting);
            return buffs;
        }
        string first = ListBuffsAndEndRound();
        Assert.Contains(set._use_key_1, first);
        Assert.Equal([first, first], [ListBuffsAndEndRound(), ListBuffsAndEndRound()]);
    }

    [Fact]
    public void A_set_bonus_goes_to_its_slot_despite_gaps_in_the_deck_and_territory_bonuses_go_to_all()
    {
        var set = table_setdeck.Data._list.First(static row => row._use_key_1 != "0");
        var slots = Durable(3).Slots;
        // The set bonus is meant for slot 2 of the deck. As slot 1 is empty, that monster is
        // second in the lineup, hence false, true, false below.
        var team = new Team([slots[0], null, slots[1], slots[2]])
        {
            SetEffects = [new(set._key, [2])], DecoBonuses = [new("roraz_mspd_r", 5000), new("0", 1)],
        };
        // Creating the simulation is enough: Battle and Seconds then work on it.
        new BattleSimulation(BattleSetup.Versus(team, Durable(), EBattleType.BrakkaGo));
        Seconds(0.5f);
        foreach (string bonus in new[] { set._use_key_1, set._use_key_2 })
            Assert.Equal([false, true, false],
                Battle.Mine.Lineup.Select(unit => unit.ActiveBuffs.Any(buff => buff.ClassName == bonus)));
        Assert.All(Battle.Mine.Lineup, static unit => Assert.True(unit.fAddedMoveSpeed > 0));
        Assert.All(Battle.Opponent.Lineup, static unit => Assert.Empty(unit.ActiveBuffs));
    }

    [Fact]
    public void A_run_at_the_pond_ends_with_the_first_defeat_and_a_retry_keeps_its_wins()
    {
        // the number of units tells the opponents apart
        var simulation = Play(new(BattleSetup.Versus(Durable(), Durable(1), EBattleType.PondMoon),
            Durable(2), Durable(3), Durable(4)), "wws").Run();
        Assert.Equal((false, 2, 3), (simulation.Won, Battle.nCurrWave, Battle.Opponent.Lineup.Count));
        Assert.Empty(Battle.Mine.leaderRoraz!.passiveSkillList); // leader skills do not work at the pond

        ((PondChecker)Battle.battleRoundEndChecker).OnChallengeSavePoint();
        Seconds(9);
        Assert.Equal((true, 2, 4, 4),
            (Battle.IsFighting, Battle.nCurrWave, Battle.Mine.CountAlive(), Battle.Opponent.CountAlive()));
    }

    [Fact]
    public void A_run_at_the_pond_cannot_be_given_up_between_two_opponents()
    {
        // The run stops right after the win, before the second opponent's round has begun.
        Play(new(BattleSetup.Versus(Durable(), Durable(1), EBattleType.PondMoon), Durable(2)), "w");
        Assert.False(Battle.IsUnderWay);
    }

    /// <summary>
    /// An interval of 3 saves after wins 3 and 6, -1 after every win, and 0 never. No case saves at
    /// zero wins.
    /// </summary>
    [Theory]
    [InlineData(3, "3 6")]
    [InlineData(-1, "1 2 3 4 5 6")]
    [InlineData(0, "")]
    public void A_run_at_the_pond_is_saved_at_its_interval(int interval, string saved)
    {
        Set(SystemValues.PondSaveInterval, interval);
        var simulation = new BattleSimulation(BattleSetup.Versus(Weak(1), Weak(1), EBattleType.PondMoon));
        var pond = (PondChecker)simulation.Battle.battleRoundEndChecker;
        List<int> savePoints = [];
        for (int wins = 0; wins <= 6; wins++)
        {
            // Sets the number of wins directly, as the decision to save depends on it and no
            // rounds have to be fought.
            Battle.nCurrWave = wins;
            if (pond.CalcDisplaySavePoint()) savePoints.Add(wins);
        }
        Assert.Equal(saved, string.Join(' ', savePoints));
    }

    [Fact]
    public void Once_in_a_run_at_the_pond_both_sides_get_an_attack_bonus_in_the_last_seconds()
    {
        var simulation = Begin(
            BattleSetup.Versus(Durable(1), Durable(1), EBattleType.PondMoon) with { PondDeck = 2 }, Durable(1));
        void AssertBonus(float percent)
        {
            // The event carries hundredths of a percent and the units a fraction: a bonus of 20%
            // would be 2000 in the event and 0.2 on the units. Single also proves that the bonus
            // was announced only once.
            Assert.Equal(SystemValues.PondAttackBonuses[2] * 100, Assert.Single(EventsOf(PondBonus)).Amount);
            Assert.All([Battle.Mine, Battle.Opponent], side =>
                Assert.Equal(percent / 100, side.Lineup[0].fAddedDamageRate, 0.001f));
        }
        // Jumps to the exact moment when the last seconds begin, then lets the given time pass
        // normally.
        void PassLastSeconds(float seconds)
        {
            Battle.Clock.Step(Battle.Clock.RemainedTime - SystemValues.PondBonusSeconds);
            Seconds(seconds);
        }
        // The announcement comes first and the bonus about 2 s later: after 1.8 s the event exists
        // but the rate is still 0, and at 2.3 s it has its value.
        PassLastSeconds(1.8f);
        AssertBonus(0);
        Seconds(0.5f);
        AssertBonus(SystemValues.PondAttackBonuses[2]);

        Defeat(Battle.Opponent);
        simulation.Run(static () => !Battle.IsFighting);
        UntilFighting(simulation);
        // The same span in the second round brings no bonus and no second event, so the run has
        // used up its only one.
        PassLastSeconds(2.3f);
        AssertBonus(0);
    }
}
