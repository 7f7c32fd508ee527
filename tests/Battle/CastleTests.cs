/*
 * Plays castle runs with the game's real tables, as a chain of rounds in which reserves step in
 * for fallen units. CastleRun makes the setup and Begin runs it to the first fight. A test then
 * interferes through the shared Battle, by felling units or lowering health, lets time pass with
 * Seconds or simulation.Run, and checks events, line-up and items.
 */
using Game;
using static Game.BattleEventKind;

namespace Tests.Battle;

public sealed class CastleTests : BattleTest
{
    static BattleSetup CastleRun(Team mine, Team? first) => BattleSetup.Versus(mine, first, EBattleType.CroudCastle);
    /// <summary>The slots in the deck of all units that have a portrait.</summary>
    static string LineupSlots =>
        string.Join(' ', Battle.Mine.Lineup.Select(static unit => Battle.Mine.AllUnits.ToList().IndexOf(unit)));

    [Fact]
    public void A_resumed_run_keeps_its_used_time_and_its_leaders_bonus_and_continues_to_the_last_boss()
    {
        // Seven rooms are done, so the run goes on with wave 8, and 600 used seconds show as
        // 10:00.
        var simulation = Begin(
            CastleRun(Strong(), Weak()) with { CroudPoint = 7, CroudLostSeconds = 600, Auto = true });
        Assert.Equal((8, "10:00"), (Battle.nCurrWave, Battle.Clock.strRemainedTime));
        Seconds(0.3f);
        Assert.Contains(Battle.Mine.leaderRoraz!.ActiveBuffs, static buff => buff.IsPermanent);

        Assert.True(simulation.Run().Won);
        // The second argument is a count: nine rounds, waves 8 to 16.
        Assert.Equal(Enumerable.Range(8, 9), EventsOf(RoundBegins).Select(static e => e.Amount));
        Assert.Equal(SystemValues.CroudBosses.Select(static cell => cell.Value),
            EventsOf(BossComes).Select(static e => e.Unit!.RorazData.m_nKey));
    }

    [Fact]
    public void Reserves_replace_fallen_units_and_the_team_is_revived_only_once()
    {
        var simulation = Begin(CastleRun(Durable(6), Durable()));
        simulation.Revivals = 2;
        Battle.Mine.Lineup[1].Die();
        Seconds(1.6f);
        Assert.Equal(("0 2 3 4", 1), (LineupSlots, Battle.Mine.Reserves.Count));
        Events.Clear();
        Seconds(25);
        Assert.Contains(EventsOf(Strikes), static e => e.Unit == Battle.Mine.GetRoraz(4));

        WipeOut();
        UntilFighting(simulation);
        // The revival brings back the first four at full health, each adding 1 to the sum, and no
        // round counts as ended.
        Assert.Equal(("0 1 2 3", 4f, ""), (LineupSlots, Battle.Mine.HealthSum(), Rounds));
        Defeat(Battle.Mine);
        Seconds(1.6f);
        Assert.Equal(("2 3 4 5", 2), (LineupSlots, Battle.Mine.CountAlive()));
        WipeOut();
        // One of the 2 revivals is left over, as the second defeat ends the run.
        Assert.Equal((false, 1), (simulation.Run().Won, simulation.Revivals));

        // Felling the team once is not enough, because reserves follow. This repeats it until the
        // fight is over.
        void WipeOut() => simulation.Run(static () =>
        {
            if (Battle.IsFighting) Defeat(Battle.Mine);
            return !Battle.IsFighting;
        });
    }

    [Fact]
    public void A_card_that_shortens_the_first_cooldown_also_works_for_a_reserve()
    {
        const int EarlyRising = 1160020;
        var team = Durable(6);
        team.Slots[4]!.SetOptionCard([0, 0, EarlyRising, 0]);
        Begin(CastleRun(team, Durable()));
        // Both reserves enter together, so unit 5, without the card, serves as the measure for
        // unit 4, which has it.
        Defeat(Battle.Mine);
        Seconds(2);
        Assert.Equal(0.3f, CooldownProgress(4) - CooldownProgress(5), 0.01f);

        // The part of the cooldown that has passed: with 7 of 10 seconds left it is 0.3. A unit
        // without an active skill gives 0.
        static float CooldownProgress(int slot) =>
            Battle.Mine.GetRoraz(slot)!.activeSkill is { } skill ? 1 - skill.fCurrCoolTime / skill.fMaxCoolTime : 0;
    }

    [Fact]
    public void No_reserve_enters_after_a_surrender()
    {
        var simulation = Begin(CastleRun(Durable(6), Durable()));
        Battle.SurrenderBattle();
        Assert.Equal((false, 0), (simulation.Run().Won, Battle.Mine.CountOnField()));
    }

    [Fact]
    public void Before_each_room_the_team_recovers_a_little_and_the_next_opponent_brings_its_own_skill_order()
    {
        // A skill order gives each slot its turn, and 0 means none: [0, 2, 1] lets slot 2 go first
        // and then slot 1.
        var simulation = Begin(CastleRun(Durable(), Durable() with { SkillOrder = [1] }),
            Durable() with { SkillOrder = [0, 2, 1] });
        var leader = Battle.Mine.leaderRoraz!;
        Defeat(Battle.Opponent);
        // Health and SP are lowered between the rounds, before the recovery that is due by the
        // next fight.
        simulation.Run(static () => Battle.CurrentStateID == eFSM_Battle_State.RoundStarting);
        leader.CurrHealth = 1;
        Battle.Mine.SP.Value = 1;
        Events.Clear();
        UntilFighting(simulation);
        Assert.Same(leader, Assert.Single(EventsOf(BattleEventKind.Heal)).Unit);
        Assert.Equal((1 + 0.3f * leader.fMaxHealth, 3), (MathF.Round(leader.CurrHealth), Battle.Mine.SP.Value));
        Assert.Equal([Battle.Opponent.Lineup[2], Battle.Opponent.Lineup[1]], Battle.Opponent.AutoSkill.skillList);
    }

    [Fact]
    public void Potions_are_used_below_the_chosen_health_and_reported_once()
    {
        var setup = CastleRun(Durable(1), Durable(1));
        Begin(setup with { Items = [(BattleSetupBuilder.Potion, 3)], PotionHPRate = 0.3f });
        var unit = Battle.Mine.Lineup[0];
        unit.CurrHealth = unit.fCurrMaxHealth * 0.4f;
        Seconds(0.5f);
        Assert.Equal(0, Assert.Single(Battle.Items.Report()).count);
        unit.CurrHealth = unit.fCurrMaxHealth * 0.2f;
        Seconds(0.5f);
        // The first call reports the used potion and clears the count, so the second one gives 0.
        Assert.Equal((1, 0), (Battle.Items.Report()[0].count, Battle.Items.Report()[0].count));
        Assert.True(unit.HealthRatio > 0.2f);
    }

    [Fact]
    public void The_merchant_refills_all_items_except_those_that_are_used_up()
    {
        int powerScroll = BattleSetupBuilder.Scrolls[3];
        Begin(CastleRun(Durable(6), Durable(1)) with { Items = [(BattleSetupBuilder.Potion, 1), (powerScroll, 2)] });
        var unit = Battle.Mine.Lineup[0];
        unit.CurrHealth = unit.fCurrMaxHealth * 0.2f;
        Seconds(0.5f);
        Assert.True(unit.HealthRatio > 0.2f);
        // The used-up potion stays at 0 with Fill 1, while the scroll ends at the 4 that the
        // callback returns.
        Battle.Items.RecoverItems(static _ => 4);
        Assert.Equal([(BattleSetupBuilder.Potion, 0, 1), (powerScroll, 4, 0)],
            Battle.Items.spellSkillList.Select(static item => (item.ItemTypeKey, item.ItemCnt, (int)item.Fill)));
        // the scroll works for the units on the field
        Assert.All(Battle.Mine.Igrases, static one => Assert.NotEmpty(one.oneTimePassiveSkillList));
        // Assert.All passes on an empty list, so the team needs its six units for this check to
        // mean anything.
        Assert.All(Battle.Mine.Reserves, static one => Assert.Empty(one.oneTimePassiveSkillList));
    }

    /// <summary>
    /// With chance 0 the merchant is forced to come at the third room. With chance 100 he would
    /// come each time, but has to skip the room after a visit.
    /// </summary>
    [Theory]
    [InlineData(0, "..S..S..S")]
    [InlineData(100, "S.S.S.S.S")]
    public void The_merchant_comes_after_a_few_rooms_at_the_latest_and_never_twice_in_a_row(int chance, string visits)
    {
        Set(SystemValues.CroudShopChance, chance);
        var offer = new CroudShopOffer();
        Assert.Equal(visits, string.Concat(visits.Select(_ => offer.CalcDisplayShop() ? 'S' : '.')));
    }
}
