/*
 * Plays whole battles in simulation and checks what carries over between waves, revivals and the
 * end of a battle. A test builds a BattleSetup and either lets BattleSimulation.Fight play it
 * through, or calls Begin and advances it with Seconds, Run and UntilFighting while it interferes
 * through Defeat, Die or direct writes to units. Results are read from the shared Battle state and
 * from the recorded Events. Both outlive a single step, so a test that compares two phases has to
 * take its values, or clear the events, in between.
 */
using Engine;
using Game;
using static Game.BattleEventKind;

namespace Tests.Battle;

/// <summary>Adventure stages and Maha clans.</summary>
public sealed class WaveTests : BattleTest
{
    [Fact]
    public void The_starting_team_clears_the_first_stage_with_its_skills()
    {
        var simulation = BattleSimulation.Fight(BattleSetup.Adventure(FirstStage, Team.Of(Starters)));
        Assert.Equal((true, "win win"), (simulation.Won, Rounds));
        Assert.Equal(3, EventsOf(Fall).Count(static e => !e.Unit!.IsMyTeam));
        Assert.Contains(EventsOf(SkillBegins), static e => e.Unit!.IsMyTeam);
        Assert.Contains(EventsOf(Damage), static e => e.Unit!.IsMyTeam);
        // Shots still in flight when the last opponent falls must be gone as well.
        Assert.Empty(Battle.ProjectileManager.Projectiles);
        Assert.DoesNotContain(Logged, static line => line.StartsWith("error"));
    }

    [Fact]
    public void The_same_setup_gives_the_same_battle_and_another_seed_a_different_one()
    {
        List<string> FightAndListEvents(int seed)
        {
            // Events and dice are shared by both fights of a comparison. Without the reset the
            // second list would also hold the first battle, and the dice would go on from where
            // the first battle left them.
            Events.Clear();
            Dice.Source = new();
            BattleSimulation.Fight(BattleSetup.Adventure(ThreeWaves, Team.Of(Starters)) with { Seed = seed });
            // ConvertAll builds a new list, so clearing Events for the next fight leaves this
            // result intact.
            return Events.ConvertAll(static e => e.ToString());
        }
        Assert.Equal(FightAndListEvents(7), FightAndListEvents(7));
        Assert.NotEqual(FightAndListEvents(7), FightAndListEvents(8));
    }

    [Theory]
    [InlineData(10010104, true, 0)]
    [InlineData(10010110, true, 3)] // the whole last wave, if the stage names a boss
    [InlineData(10010110, false, 1)] // the last stage of a chapter has one even if it names none
    public void Bosses_appear_only_in_the_last_wave_and_only_among_the_opponents(int stage, bool named, int bosses)
    {
        var setup = BattleSetup.Adventure(stage, Strong());
        // The &= can only switch the flag off. With true the stage keeps what its table says,
        // which is why the first case still expects no boss.
        setup.Stage.IsExistBoss &= named;
        // One boss plus two weak units makes the 3 of the second case, where the whole wave counts
        // as bosses. In the third case the two added units stay ordinary, which leaves 1.
        setup.Stage.LastWave.AddRange(Weak(2).Slots!); // otherwise a boss is alone in its wave
        BattleSimulation.Fight(setup);
        Assert.Equal(bosses, EventsOf(Fall).Count(static e => e.Unit!.IsBoss));
        Assert.Equal(bosses, Battle.Opponent.Igrases.Count(static unit => unit.IsBoss));
        // Sign turns 0, 1 and 3 bosses into 0, 1 and 1, because the arrival is announced once for
        // the wave and not once for each boss.
        Assert.Equal(Math.Sign(bosses), EventsOf(BossComes).Count());
        Assert.DoesNotContain(Battle.Mine.Igrases, static unit => unit.IsBoss);
    }

    [Fact]
    public void Fallen_units_do_not_return_and_the_clock_runs_only_while_a_wave_is_fought()
    {
        var simulation = Begin(BattleSetup.Adventure(ThreeWaves, Durable()));
        Assert.Equal("02:25", Battle.Clock.strRemainedTime);
        Seconds(2);
        Battle.Mine.GetRoraz(1)!.Die(force: true);
        Defeat(Battle.Opponent);
        Seconds(0.2f);
        // Taken after the win and before the next wave, so that the comparison below shows that
        // the pause costs no time at all.
        float remainingTime = Battle.Clock.RemainedTime;
        UntilFighting(simulation);
        // Waves count from 0, so 1 is the second one. Three of the four units are left, because
        // the one killed above stays dead.
        Assert.Equal((1, 3, remainingTime), (Battle.nCurrWave, Battle.Mine.CountOnField(), Battle.Clock.RemainedTime));
        // 02:25 is 145 seconds, and 2 seconds of fighting leave 143. The lower limit allows for
        // the 0.2 seconds that pass after the win.
        Assert.InRange(remainingTime, 142.8f, 143);
        Assert.All(Battle.Mine.Igrases.Where(static unit => unit.IsAlive), static unit =>
            Assert.InRange(unit.Position.X, -5.5f, -2.5f));
    }

    [Fact]
    public void Winning_a_wave_ends_the_enemys_poison_but_not_the_buffs_of_allies()
    {
        Begin(BattleSetup.Adventure(ThreeWaves, Durable()));
        var winner = Battle.Mine.Lineup[0];
        DeBuff.Give(nameof(Roraz.eDebuff.buff_poison), winner, Battle.Opponent.Lineup[0], 0, 900);
        DeBuff.Give(nameof(roraz_skill_def_r), winner, Battle.Mine.Lineup[1], 1000, 900);
        Defeat(Battle.Opponent);
        Seconds(0.2f);
        // Single fails both if the poison is still there and if the ally's buff is gone. Permanent
        // buffs are left out because they do not depend on the wave.
        Assert.Equal(nameof(roraz_skill_def_r), winner.ActiveBuffs.Single(static buff => !buff.IsPermanent).ClassName);
    }

    [Fact]
    public void No_shot_is_thrown_once_a_wave_is_won()
    {
        // its skill throws several shots
        var simulation = Begin(BattleSetup.Adventure(ThreeWaves, Workbench.Films.CreateTeam(2, "podshot")));
        var thrower = Battle.Mine.Lineup[0];
        // Makes the skill ready at once, so that the next step need not wait for the cooldown.
        thrower.activeSkill!.fCurrCoolTime = 0;
        // Run repeats its condition until it holds, so here it keeps trying the skill until the
        // call reports true.
        simulation.Run(() => Battle.SkillUse.ProcessAutoSkill_AI(thrower));
        simulation.Run(static () => Battle.ProjectileManager.Projectiles.Any(static shot => shot.Shot.IsSkillShot));
        Defeat(Battle.Opponent);
        simulation.Run(static () => !Battle.IsFighting);
        // The condition also serves as a check: the assertion runs each time it is evaluated, so a
        // late shot from the same skill fails the test at any moment before the second wave.
        simulation.Run(static () =>
        {
            Assert.Empty(Battle.ProjectileManager.Projectiles);
            return Battle.nCurrWave == 1;
        });
    }

    [Fact]
    public void The_next_position_of_a_unit_is_its_position_in_the_formation()
    {
        var setup = BattleSetup.Adventure(ThreeWaves, Durable()) with { Helper = new(Starters[0], 0) };
        Begin(setup);
        // The helper has no place in the formation and is left out.
        var team = Battle.Mine.Lineup.Where(static unit => !unit.IsFriend);
        Assert.All(team, static unit =>
            Assert.Equal(Battle.Terrain.GetRorazTerrainPos(unit), Terrain.NextPosition(unit)));
    }

    [Fact]
    public void A_timeout_is_a_defeat_even_if_the_team_is_unhurt()
    {
        var setup = BattleSetup.Adventure(FirstStage, Durable());
        setup.Stage.nLimitTime = 800;
        // Revivals is set before Run and must still be 1 afterwards: a timeout ends the battle
        // without offering a revival.
        var simulation = new BattleSimulation(setup) { Revivals = 1 }.Run();
        Assert.Equal((false, true, 1, "00:00"),
            (simulation.Won, Battle.Clock.bTimeOut, simulation.Revivals, Battle.Clock.strRemainedTime));
    }

    [Fact]
    public void A_revived_team_fights_the_same_wave_with_a_reset_clock_and_the_next_revival_costs_more()
    {
        var simulation = Begin(BattleSetup.Adventure(ThreeWaves, Durable()));
        simulation.Revivals = 1;
        Seconds(3);
        var enemy = Battle.Opponent.Igrases[0];
        Defeat(Battle.Mine);
        simulation.Run(static () => Battle.IsWaitingForRevive);
        double revivalTime = Clock.Time;
        // An odd value that marks this enemy. If it still has 17 after the revival, the wave was
        // continued and not set up again.
        enemy.CurrHealth = 17;
        Battle.Revive_MyTeam(); // the reply arrives twice
        UntilFighting(simulation);

        // Clock.Time runs on through the revival, unlike Battle.Clock, which is back at its full
        // 145 seconds below.
        Assert.Equal(4, Clock.Time - revivalTime, 0.05);
        // A HealthSum of 4 for four units means that each is back at full health. The added cost
        // of 10 has to be that of a single revival, although the reply came twice.
        Assert.Equal((4f, 145f, 5f, 10),
            (Battle.Mine.HealthSum(), Battle.Clock.RemainedTime, Battle.Mine.SP.Value, Battle.nAddedReviveCost));
        Assert.Equal((17, ""), (enemy.Hp, Rounds));
        // Forgets the strikes from before the defeat, so that the next check sees only the resumed
        // fight.
        Events.Clear();
        Seconds(5);
        // False sorts before true, so this list means that both sides strike again.
        Assert.Equal([false, true], EventsOf(Strikes).Select(static e => e.Unit!.IsMyTeam).Distinct().Order());
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Bonuses_that_a_revival_ends_do_not_return_in_the_next_wave(bool isPaid)
    {
        var set = QZO.TBL.table_setdeck.Data._list.First(static row => row._use_key_1 != "0");
        var team = Durable() with
        {
            SetEffects = [new(set._key, [0, 1, 2, 3])],
            DeckBonuses = [new("immune_buff_stun", 0), new("roraz_max_hp_r", 3000), new("roraz_cooldown_r", -2000),
                new("roraz_mana_cost_r", 4000), new("roraz_knockback_immune_r", 3000),
                new("roraz_revival_onechance", 0)],
        };
        var simulation = new BattleSimulation(BattleSetup.Adventure(ThreeWaves, team)) { Revivals = 1 };
        // The baseline is read before the first fight starts, when the bonuses are not yet
        // applied. The NotEqual below proves that they do arrive; without it the later comparisons
        // could pass with bonuses that never worked.
        string withoutBonuses = Bonuses();
        UntilFighting(simulation);
        Seconds(0.3f);
        Assert.NotEqual(withoutBonuses, Bonuses());
        // The paid case defeats the team and uses the one revival of the simulation. The other
        // lets each unit die of lost health, so that its own roraz_revival_onechance brings it
        // back. ToArray walks over a copy, so changes to Igrases during Die cannot break the loop.
        if (isPaid) Defeat(Battle.Mine);
        else
            foreach (var unit in Battle.Mine.Igrases.ToArray())
            {
                unit.CurrHealth = 0;
                unit.Die();
            }
        simulation.Run(() => EventsOf(Revive).Count() == 4 && Battle.IsFighting);
        Assert.Equal(withoutBonuses, Bonuses());
        // A paid revival leaves the one-chance buff unspent, while a unit that revived by itself
        // has used it up.
        string remainingBuffs = isPaid
            ? "roraz_knockback_immune_r roraz_revival_onechance"
            : "roraz_knockback_immune_r";
        Assert.All(Battle.Mine.Lineup, unit =>
            Assert.Equal(remainingBuffs, string.Join(' ', unit.ActiveBuffs.Select(static buff => buff.ClassName))));

        Defeat(Battle.Opponent);
        // Waits for the pause first, since UntilFighting might otherwise be satisfied by the wave
        // that was just won.
        simulation.Run(static () => !Battle.IsFighting);
        UntilFighting(simulation);
        Seconds(0.3f);
        Assert.Equal(withoutBonuses, Bonuses());

        static string Bonuses() => string.Join('\n', Battle.Mine.Lineup.Select(static unit =>
        {
            // Cooldown and cost are added by hand because they belong to the skill and not to the
            // unit.
            StatSnapshot numbers = new(unit);
            numbers[nameof(Roraz.fActingControl_ImmuneRate)] = 0; // this bonus outlasts a revival
            return $"{numbers} {unit.activeSkill!.fMaxCoolTime} {unit.activeSkill.fCostSP}";
        }));
    }

    [Fact]
    public void The_player_wins_if_the_last_units_of_both_sides_fall_together()
    {
        var simulation = Begin(BattleSetup.Versus(Durable(), Durable()));
        Defeat(Battle.Mine);
        // The enemies fall a second after the team, so the defeat must not be final by then.
        Seconds(1);
        Defeat(Battle.Opponent);
        Assert.True(simulation.Run().Won);
    }

    [Fact]
    public void A_team_of_which_only_the_helper_is_left_has_lost()
    {
        var simulation = Begin(BattleSetup.Adventure(FirstStage, Durable()) with { Helper = new(Starters[1], 0) });
        // The helper is in the lineup, hence 4 + 1 units, but stands at -8, outside the -5.5 to
        // -2.5 where the team lines up.
        Assert.Equal((5, -8), (Battle.Mine.Lineup.Count, Battle.Mine.friendRoraz!.Position.X));
        Defeat(Battle.Mine);
        Assert.False(simulation.Run().Won);
    }

    [Fact]
    public void Only_the_leader_skills_of_the_leader_and_the_helper_are_active()
    {
        Begin(BattleSetup.Adventure(FirstStage, Durable()) with { Helper = new(Starters[1], 0) });
        var leading = Battle.Mine.Lineup.Where(static unit =>
            unit.passiveSkillList.Exists(static passive => passive.skillType == BaseSkill.eSkillType.leader_passive));
        Assert.Equal([Battle.Mine.leaderRoraz, Battle.Mine.friendRoraz], leading);
    }

    /// <summary>
    /// The text chooses the setup in the switch below, where "no units at all" is the default
    /// branch. A new text without a branch of its own would silently test that one. An empty
    /// opposing side is a win, even for an empty team.
    /// </summary>
    public static TheoryData<string, bool> IncompleteSetups => new()
    {
        { "unknown monsters and gaps", true }, { "no units of the player", false },
        { "no stage", true }, { "no units at all", true },
    };

    [Theory]
    [MemberData(nameof(IncompleteSetups))]
    public void Missing_monsters_and_stages_are_left_out_and_the_battle_still_ends(string missing, bool won)
    {
        var setup = missing switch
        {
            "unknown monsters and gaps" =>
                BattleSetup.Adventure(FirstStage, new([null, new(), new() { m_nKey = 77 }, .. Strong(2).Slots])),
            "no units of the player" => BattleSetup.Adventure(FirstStage, Team.Empty),
            "no stage" => BattleSetup.Adventure(77, Strong()),
            _ => BattleSetup.Versus(Team.Empty, null),
        };
        Assert.Equal(won, BattleSimulation.Fight(setup).Won);
    }
}
