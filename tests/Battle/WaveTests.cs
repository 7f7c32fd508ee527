using Engine;
using Game;
using static Game.BattleEventKind;

namespace Tests.Battle;

/// <summary>Adventure stages and maha clans.</summary>
public sealed class WaveTests : BattleTest
{
    [Fact]
    public void The_starting_team_clears_the_first_stage_with_its_skills()
    {
        var simulation = BattleSimulation.Fight(BattleSetup.Adventure(FirstStage, Team.Of(Starters)));
        Assert.Equal((true, "win win"), (simulation.Won, Rounds));
        Assert.Equal(3, Told(Fall).Count(static e => !e.Unit!.IsMyTeam));
        Assert.Contains(Told(SkillBegins), static e => e.Unit!.IsMyTeam);
        Assert.Contains(Told(Damage), static e => e.Unit!.IsMyTeam);
        Assert.Empty(Battle.ProjectileManager.Projectiles);
        Assert.DoesNotContain(Logged, static line => line.StartsWith("error"));
    }

    [Fact]
    public void The_same_order_gives_the_same_battle_and_another_seed_another()
    {
        List<string> Fought(int seed)
        {
            Events.Clear();
            Dice.Source = new();
            BattleSimulation.Fight(BattleSetup.Adventure(ThreeWaves, Team.Of(Starters)) with { Seed = seed });
            return Events.ConvertAll(static e => e.ToString());
        }
        Assert.Equal(Fought(7), Fought(7));
        Assert.NotEqual(Fought(7), Fought(8));
    }

    [Theory]
    [InlineData(10010104, true, 0)]
    [InlineData(10010110, true, 3)] // all of the last wave, where the stage names a boss
    [InlineData(10010110, false, 1)] // a chapter ends with one even where it names none
    public void Bosses_come_in_the_last_wave_and_only_on_the_other_side(int stage, bool named, int bosses)
    {
        var setup = BattleSetup.Adventure(stage, Strong());
        setup.Stage.IsExistBoss &= named;
        if (bosses > 1) bosses = setup.Stage.GetWaveRoraz(setup.Stage.nLastWaveIndex)!.Count;
        BattleSimulation.Fight(setup);
        Assert.Equal(bosses, Told(Fall).Count(static e => e.Unit!.IsBoss));
        Assert.Equal(bosses, Battle.Opponent.Igrases.Count(static unit => unit.IsBoss));
        Assert.Equal(Math.Sign(bosses), Told(BossComes).Count());
        Assert.DoesNotContain(Battle.Mine.Igrases, static unit => unit.IsBoss);
    }

    [Fact]
    public void The_fallen_stay_away_and_the_clock_runs_only_while_a_wave_is_fought()
    {
        var simulation = Begin(BattleSetup.Adventure(ThreeWaves, Lasting()));
        Assert.Equal("02:25", Battle.Clock.strRemainedTime);
        Seconds(2);
        Battle.Mine.GetRoraz(1)!.Die(force: true);
        Fell(Battle.Opponent);
        Seconds(0.2f);
        float left = Battle.Clock.RemainedTime;
        Fighting(simulation);
        Assert.Equal((1, 3, left), (Battle.nCurrWave, Battle.Mine.CountOnField(), Battle.Clock.RemainedTime));
        Assert.InRange(left, 142.8f, 143);
        Assert.All(Battle.Mine.Igrases.Where(static unit => unit.IsAlive), static unit => Assert.InRange(unit.Position.X, -5.5f, -2.5f));
    }

    [Fact]
    public void Who_has_won_a_wave_is_rid_of_the_enemys_poison_and_keeps_what_a_friend_has_given()
    {
        Begin(BattleSetup.Adventure(ThreeWaves, Lasting()));
        var winner = Battle.Mine.Lineup[0];
        DeBuff.Give(nameof(Roraz.eDebuff.buff_poison), winner, Battle.Opponent.Lineup[0], 0, 900);
        DeBuff.Give(nameof(roraz_skill_def_r), winner, Battle.Mine.Lineup[1], 1000, 900);
        Fell(Battle.Opponent);
        Seconds(0.2f);
        Assert.Equal(nameof(roraz_skill_def_r), winner.ActiveBuffs.Single(static buff => !buff.IsPermanent).ClassName);
    }

    [Fact]
    public void Nobody_throws_once_a_wave_is_won()
    {
        // its skill throws several times
        var simulation = Begin(BattleSetup.Adventure(ThreeWaves, Workbench.Films.Cast(2, "podshot")));
        var thrower = Battle.Mine.Lineup[0];
        thrower.activeSkill!.fCurrCoolTime = 0;
        simulation.Run(() => Battle.SkillUse.ProcessAutoSkill_AI(thrower));
        simulation.Run(static () => Battle.ProjectileManager.Projectiles.Any(static shot => shot.Shot.IsSkillShot));
        Fell(Battle.Opponent);
        simulation.Run(static () => !Battle.IsFighting);
        simulation.Run(static () =>
        {
            Assert.Empty(Battle.ProjectileManager.Projectiles);
            return Battle.nCurrWave == 1;
        });
    }

    [Fact]
    public void Who_walks_on_goes_where_they_will_stand()
    {
        var setup = BattleSetup.Adventure(ThreeWaves, Lasting()) with { Helper = new(Starters[0], 0) };
        Begin(setup);
        var team = Battle.Mine.Lineup.Where(static unit => !unit.IsFriend);
        Assert.All(team, static unit => Assert.Equal(Battle.Terrain.GetRorazTerrainPos(unit), Terrain.NextPosition(unit)));
    }

    [Fact]
    public void Time_running_out_is_a_defeat_however_the_teams_stand()
    {
        var setup = BattleSetup.Adventure(FirstStage, Lasting());
        setup.Stage.nLimitTime = 800;
        var simulation = new BattleSimulation(setup) { Revivals = 1 }.Run();
        Assert.Equal((false, true, 1, "00:00"),
            (simulation.Won, Battle.Clock.bTimeOut, simulation.Revivals, Battle.Clock.strRemainedTime));
    }

    [Fact]
    public void A_revived_team_goes_on_against_the_same_wave_with_a_new_clock_and_pays_more_next_time()
    {
        var simulation = Begin(BattleSetup.Adventure(ThreeWaves, Lasting()));
        simulation.Revivals = 1;
        Seconds(3);
        var enemy = Battle.Opponent.Igrases[0];
        Fell(Battle.Mine);
        simulation.Run(static () => Battle.IsWaitingForRevive);
        double since = Clock.Time;
        enemy.CurrHealth = 17;
        Battle.Revive_MyTeam(); // the answer comes twice
        Fighting(simulation);

        Assert.Equal(4, Clock.Time - since, 0.05);
        Assert.Equal((4f, 145f, 5f, 10),
            (Battle.Mine.HealthSum(), Battle.Clock.RemainedTime, Battle.Mine.SP.Value, Battle.nAddedReviveCost));
        Assert.Equal((17, ""), (enemy.Hp, Rounds));
        Events.Clear();
        Seconds(5);
        Assert.Equal([false, true], Told(Strikes).Select(static e => e.Unit!.IsMyTeam).Distinct().Order());
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void A_revival_gives_the_bonuses_back_to_nobody_also_in_the_next_wave(bool isPaid)
    {
        var set = QZO.TBL.table_setdeck.Data._list.First(static row => row._use_key_1 != "0");
        var team = Lasting() with
        {
            SetEffects = [new(set._key, [0, 1, 2, 3])],
            DeckBonuses = [new("immune_buff_stun", 0), new("roraz_max_hp_r", 3000), new("roraz_cooldown_r", -2000),
                new("roraz_mana_cost_r", 4000), new("roraz_knockback_immune_r", 3000),
                new("roraz_revival_onechance", 0)],
        };
        var simulation = new BattleSimulation(BattleSetup.Adventure(ThreeWaves, team)) { Revivals = 1 };
        string bare = Bonuses();
        Fighting(simulation);
        Seconds(0.3f);
        Assert.NotEqual(bare, Bonuses());
        if (isPaid) Fell(Battle.Mine);
        else
            foreach (var unit in Battle.Mine.Igrases.ToArray())
            {
                unit.CurrHealth = 0;
                unit.Die();
            }
        simulation.Run(() => Told(Revive).Count() == 4 && Battle.IsFighting);
        Assert.Equal(bare, Bonuses());
        string left = isPaid ? "roraz_knockback_immune_r roraz_revival_onechance" : "roraz_knockback_immune_r";
        Assert.All(Battle.Mine.Lineup, unit =>
            Assert.Equal(left, string.Join(' ', unit.ActiveBuffs.Select(static buff => buff.ClassName))));

        Fell(Battle.Opponent);
        simulation.Run(static () => !Battle.IsFighting);
        Fighting(simulation);
        Seconds(0.3f);
        Assert.Equal(bare, Bonuses());

        static string Bonuses() => string.Join('\n', Battle.Mine.Lineup.Select(static unit =>
        {
            Numbers numbers = new(unit);
            numbers[nameof(Roraz.fActingControl_ImmuneRate)] = 0;
            return $"{numbers} {unit.activeSkill!.fMaxCoolTime} {unit.activeSkill.fCostSP}";
        }));
    }

    [Fact]
    public void The_last_blow_of_both_sides_wins()
    {
        var simulation = Begin(BattleSetup.Versus(Lasting(), Lasting()));
        Fell(Battle.Mine);
        Seconds(1);
        Fell(Battle.Opponent);
        Assert.True(simulation.Run().Won);
    }

    [Fact]
    public void A_helper_alone_does_not_hold_the_field()
    {
        var simulation = Begin(BattleSetup.Adventure(FirstStage, Lasting()) with { Helper = new(Starters[1], 0) });
        Assert.Equal((5, -8), (Battle.Mine.Lineup.Count, Battle.Mine.friendRoraz!.Position.X));
        Fell(Battle.Mine);
        Assert.False(simulation.Run().Won);
    }

    [Fact]
    public void Of_all_leader_skills_only_the_leaders_and_the_helpers_act()
    {
        Begin(BattleSetup.Adventure(FirstStage, Lasting()) with { Helper = new(Starters[1], 0) });
        var leading = Battle.Mine.Lineup.Where(static unit =>
            unit.passiveSkillList.Exists(static passive => passive.skillType == BaseSkill.eSkillType.leader_passive));
        Assert.Equal([Battle.Mine.leaderRoraz, Battle.Mine.friendRoraz], leading);
    }

    public static TheoryData<string, bool> BadOrders => new()
    {
        { "unknown monsters and gaps", true }, { "nobody of mine", false }, { "no stage", true }, { "nobody at all", true },
    };

    [Theory]
    [MemberData(nameof(BadOrders))]
    public void What_is_missing_is_left_out_and_the_battle_ends(string what, bool won)
    {
        var setup = what switch
        {
            "unknown monsters and gaps" => BattleSetup.Adventure(FirstStage, new([null, new(), new() { m_nKey = 77 }, .. Strong(2).Slots])),
            "nobody of mine" => BattleSetup.Adventure(FirstStage, Team.Nobody),
            "no stage" => BattleSetup.Adventure(77, Strong()),
            _ => BattleSetup.Versus(Team.Nobody, null),
        };
        Assert.Equal(won, BattleSimulation.Fight(setup).Won);
    }
}
