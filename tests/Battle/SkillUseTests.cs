/*
 * Covers the ways in which a skill starts: the player's two taps with the timing circle between
 * them, auto battle with the skill order of the deck, and a helper. Most tests call
 * BeginQuietRound, which removes whatever could start a skill unasked, then act through Controls.
 * They move the simulated time by Seconds or by running until a condition holds. The results are
 * read from the recorded events and from the current Battle, which is shared by all helpers here.
 * Later tests compare skill values, descriptions and cards with the design, and check the speed of
 * the clock.
 */
using Content;
using Engine;
using Game;
using QZO.TBL;
using static Game.BattleEventKind;

namespace Tests.Battle;

/// <summary>How skills are started: by taps, automatically, and for a helper.</summary>
public sealed class SkillUseTests : BattleTest
{
    /// <summary>Cards of the highest grade.</summary>
    const int Might = 1160001, Vigour = 1160012;

    /// <summary>
    /// This and the next two are looked up at each use, so they follow the battle that was begun
    /// last, even in tests that begin several.
    /// </summary>
    static BattleControls Controls => Battle.Controls;
    static TimingCircle Circle => Battle.SkillUse.Circle;
    static Roraz First => Battle.Mine.Lineup[0];

    /// <summary>Starts a round without attacks and automatic skills, in which the player's skills are ready.</summary>
    static BattleSimulation BeginQuietRound(Team? mine = null, BattleSetup? setup = null)
    {
        // A given setup takes precedence, and the team is then ignored.
        var simulation = Begin(setup ?? BattleSetup.Versus(mine ?? Durable(), Durable()));
        Battle.ResetIgrases();
        Battle.Mine.AutoSkill.IsAutoBattle = Battle.Opponent.AutoSkill.IsAutoBattle = false;
        foreach (var unit in Battle.Mine.Igrases)
        {
            // Ready at once and for 1 SP, so a tap is refused only for a reason that the test
            // itself creates.
            unit.activeSkill!.fCurrCoolTime = 0;
            unit.activeSkill.fMaxCoolTime = 1;
            unit.activeSkill.fCostSP = 1;
        }
        Frames();
        return simulation;
    }

    /// <summary>
    /// Checks that nothing is left over from a skill: normal speed, no close-up, no skill in
    /// progress, and opponents that move again.
    /// </summary>
    static void AssertBattleContinues()
    {
        Assert.Equal((1f, true, false), (Clock.Scale, Battle.CloseUpUnit == null, Battle.SkillUse.IsRunning));
        Assert.All(Battle.Opponent.Igrases, static unit => Assert.True(unit.Animator!.IsPlayAnimation2()));
    }

    [Theory]
    [InlineData(1.2f, eSpiritGrade.good)]
    [InlineData(1.25f, eSpiritGrade.perfect)]
    [InlineData(1.35f, eSpiritGrade.good)]
    [InlineData(3.1f, eSpiritGrade.none)]
    public void The_timing_of_the_second_tap_grades_the_skill_at_any_speed_while_clock_and_SP_are_stopped(
        float tapTime, eSpiritGrade grade)
    {
        var simulation = BeginQuietRound();
        // The circle must run at its own pace despite the triple speed, or the tap times in the
        // cases would get other grades.
        Controls.SetGameSpeed(3);
        var time = Battle.Clock.RemainedTime;
        var sp = Battle.Mine.SP.Value;
        Assert.True(Controls.ClickActiveSkill(First));
        // While the circle is open, all other controls must refuse. The first one to accept would
        // make the whole expression true.
        Assert.False(Controls.ClickActiveSkill(Battle.Mine.Lineup[1])
            || Controls.Autobattle() || Controls.OnClickSpeedBtn()
            || Controls.SetGameSpeed(1) || Controls.MayOpenMenu);
        Seconds(tapTime);
        Controls.OnClickSpirit();
        simulation.Run(static () => !Battle.SkillUse.IsAimed);

        Assert.Equal(grade, Circle.Grade);
        // The accuracy is the part of the ring's 3 s that had passed at the tap, for example 1.25
        // / 3 = 0.417. A tap after the ring has closed gives 0.
        Assert.Equal(grade == eSpiritGrade.none ? 0 : tapTime / TimingCircle.fDuration, First.fSpiritAccuracy, 0.01f);
        Assert.Equal(First, Assert.Single(EventsOf(SkillBegins)).Unit);
        // The clock has not moved during the skill, the SP have dropped by just the cost of 1, and
        // the chosen speed is back.
        Assert.Equal((time, sp - 1, 3), (Battle.Clock.RemainedTime, Battle.Mine.SP.Value, Clock.Scale));
    }

    [Fact]
    public void The_advice_after_a_defeat_explains_skills_to_a_player_who_has_used_none()
    {
        string advice = TableManager.GetString(7059);
        var simulation = Begin(BattleSetup.Versus(Durable(), Durable())).Run(() => EventsOf(SkillCalled).Any());
        // By now a skill has been called without a tap of the player, and the advice still stands.
        Assert.Equal(advice, Advice.For(Battle));
        // The condition itself does the tapping: it is tried again until the tap is accepted.
        simulation.Run(static () => Controls.ClickActiveSkill(First));
        Assert.NotEqual(advice, Advice.For(Battle));
    }

    [Fact]
    public void A_combo_of_perfect_taps_counts_to_five_and_any_other_tap_ends_it()
    {
        var circle = new TimingCircle();
        // Plays one ring up to the given part of its duration, taps, and returns the combo bonus
        // in percent.
        int Tap(float progress)
        {
            circle.Open();
            circle.Step(progress * TimingCircle.fDuration);
            circle.OnClickSpirit();
            return (int)MathF.Round(circle.ComboBonus * 100);
        }
        // Each perfect tap adds 5 up to 25, and the sixth starts again at 5. The tap at 0.5 is
        // outside the band and the one at 1.1 comes after the ring has closed, so both give 0.
        Assert.Equal([5, 10, 15, 20, 25, 5, 0, 5, 0],
            ((float[])[0.41f, 0.44f, 0.42f, 0.42f, 0.42f, 0.42f, 0.5f, 0.42f, 1.1f]).Select(Tap));
    }

    [Theory]
    [InlineData("cooling")]
    [InlineData("no SP")]
    [InlineData("silenced")]
    [InlineData("fallen")]
    [InlineData("no enemy")]
    [InlineData("ranking")]
    public void A_refused_tap_costs_nothing(string reason)
    {
        BeginQuietRound(
            setup: reason == "ranking" ? BattleSetup.Versus(Durable(), Durable(), EBattleType.RankBattle) : null);
        // The ranking battle needs no step here, since its setup alone makes it refuse the tap.
        switch (reason)
        {
            case "cooling": First.activeSkill!.StartCooldown(); break;
            case "no SP": Battle.Mine.SP.Value = 0.5f; break;
            case "silenced": First.activeSkill!.bInterrupt = true; break;
            case "fallen": First.Die(); break;
            case "no enemy": Defeat(Battle.Opponent); break;
        }
        // Read after the preparation, because one of the cases changes the SP.
        float sp = Battle.Mine.SP.Value;
        // The parts of a tuple are evaluated from left to right, so the tap comes before the
        // circle and the SP are read.
        Assert.Equal((false, false, sp), (Controls.ClickActiveSkill(First), Circle.IsOpen, Battle.Mine.SP.Value));
    }

    [Theory]
    // without a tap, the ring closes after 3 s, and the skill starts
    [InlineData(true, 0.5f, 0)]
    [InlineData(true, 3.2f, 1)]
    [InlineData(true, 3.6f, 1)]
    [InlineData(false, 0.5f, 0)]
    [InlineData(false, 3.2f, 1)]
    public void The_battle_continues_if_the_caster_falls_or_the_round_ends_during_a_skill(
        bool casterFalls, float interruptionTime, int startedSkills)
    {
        // A stage with several waves, so that the battle goes on after the first opponents are
        // defeated.
        var simulation = BeginQuietRound(setup: BattleSetup.Adventure(ThreeWaves, Durable()));
        var caster = First;
        Controls.ClickActiveSkill(caster);
        Seconds(interruptionTime);
        if (casterFalls) caster.Die(); else Defeat(Battle.Opponent);
        Seconds(1.2f);

        AssertBattleContinues();
        // An interruption after 0.5 s comes before the ring has closed, so no skill has begun.
        // When the round has ended, the fight is not on again yet.
        Assert.Equal((startedSkills, false, casterFalls),
            (EventsOf(SkillBegins).Count(), Circle.IsOpen, Battle.IsFighting));
        // After a fall, another unit can use its skill at once; after a won round, the next wave
        // begins, which has the number 1.
        if (casterFalls) Assert.True(caster.IsDying && Controls.ClickActiveSkill(Battle.Mine.Lineup[1]));
        else Assert.Equal(1, UntilFighting(simulation).Battle.nCurrWave);
    }

    [Fact]
    public void A_stun_while_the_timing_circle_is_open_does_not_cancel_the_skill()
    {
        var simulation = BeginQuietRound();
        Controls.ClickActiveSkill(First);
        DeBuff.Give("buff_stun", First, Battle.Opponent.Igrases[0], 0, 1000);
        Seconds(1);
        Controls.OnClickSpirit();
        simulation.Run(static () => !Battle.SkillUse.IsRunning);

        AssertBattleContinues();
        Assert.Equal(First, Assert.Single(EventsOf(SkillBegins)).Unit);
        // The stun of 10 s is still active, so the skill started in spite of it and not after it.
        Assert.True(First.IsInCrowdControl() && First.activeSkill!.bInterrupt);
    }

    [Fact]
    public void A_dialog_pauses_the_timing_circle()
    {
        BeginQuietRound();
        Controls.ClickActiveSkill(First);
        Seconds(1.25f);
        Battle.TimeScaler.IsPaused = true;
        // Longer than the ring needs to close. The tap is still perfect, because the circle stands
        // at 1.25 s as before the pause.
        Seconds(5);
        Battle.TimeScaler.IsPaused = false;
        Controls.OnClickSpirit();
        Assert.Equal(eSpiritGrade.perfect, Circle.Grade);
    }

    [Theory]
    [InlineData(new[] { 2, 0, 3, 1 }, true, -1, "3 0 2 3 0 2")]
    [InlineData(new[] { 2, 0, 3, 1 }, true, 0, "3 2 3 2 3 2")]
    [InlineData(new[] { 0, 0, 2, 1 }, false, -1, "3 2 2 2 2 2")] // then the front unit in the order
    [InlineData(new int[0], false, -1, "0 0 0 0 0 0")]
    public void Auto_battle_follows_the_decks_skill_order(int[] order, bool repeats, int fallen, string used)
    {
        var team = Durable();
        // The order holds a rank for each slot, with 0 for none: 2, 0, 3, 1 means unit 3, then 0,
        // then 2. The empty slot in front, with its own 0, checks that ranks go by slot while the
        // results count places in the lineup.
        var simulation = BeginQuietRound(
            team with { Slots = [null, .. team.Slots], SkillOrder = [0, .. order], RepeatsOrder = repeats });
        // With the same skill for all, the choice depends on the order and not on the kind of
        // skill.
        foreach (var unit in Battle.Mine.Igrases) unit.SetActiveSkill(First.TableInfo._skill_key);
        foreach (var unit in Battle.Mine.Igrases)
        {
            // Set again after the change of skill, now with a cost of 0, so that SP cannot decide
            // who is next.
            unit.activeSkill!.fCurrCoolTime = 0;
            unit.activeSkill.fMaxCoolTime = 1;
            unit.activeSkill.fCostSP = 0;
        }
        // A fallen unit is passed over, so 3 0 2 becomes 3 2.
        if (fallen >= 0) Battle.Mine.Lineup[fallen].Die();
        Controls.Autobattle();
        simulation.Run(() => EventsOf(SkillCalled).Count() == 6);
        Assert.Equal(used,
            string.Join(' ', EventsOf(SkillCalled).Select(static e => Battle.Mine.Lineup.IndexOf(e.Unit!))));
    }

    [Theory]
    [InlineData(true, true), InlineData(true, false), InlineData(false, true), InlineData(false, false)]
    public void Auto_battle_uses_healing_skills_even_if_healing_causes_damage(bool isMine, bool isOrdered)
    {
        var team = Durable() with { SkillOrder = isOrdered ? [1, 2, 0, 0] : [], RepeatsOrder = isOrdered };
        var simulation = BeginQuietRound(setup: isMine
            ? BattleSetup.Versus(team, Durable())
            : BattleSetup.Versus(Durable(), team));
        var side = isMine ? Battle.Mine : Battle.Opponent;
        var (healer, other) = (side.Lineup[0], side.Lineup[1]);
        // Takes the first skill in the table whose first buff is healing by a rate.
        var healing = QZO.TBL.table_roraz_skill.Data._list.Find(static row => row._buff_type_1 == "roraz_hp_r")!;
        healer.SetActiveSkill(healing._key);
        foreach (var unit in side.Lineup)
        {
            // Lasts 10000 s, so healing causes damage for the whole test, and at half health each
            // unit would have a reason to be healed.
            DeBuff.Give("buff_counterheal", unit, null, 0, time: 1e6f);
            unit.CurrHealth *= 0.5f;
            var skill = unit.activeSkill!;
            skill.fMaxCoolTime = 1;
            skill.fCurrCoolTime = 0;
            // Nobody but the healer and the second unit can pay, which leaves two candidates.
            skill.fCostSP = unit == healer || unit == other ? 0 : 99;
        }
        side.AutoSkill.IsAutoBattle = true;
        simulation.Run(() => EventsOf(SkillCalled).Count() == 3);
        // With an order the two take turns; without one the healer is chosen each time, as it
        // stands in front.
        Roraz[] turns = isOrdered ? [healer, other, healer] : [healer, healer, healer];
        Assert.Equal(turns, EventsOf(SkillCalled).Select(static called => called.Unit));
    }

    [Fact]
    public void Auto_battle_uses_an_affordable_skill_if_that_of_the_front_unit_is_too_expensive()
    {
        var simulation = BeginQuietRound();
        // The first three cannot pay 99 SP, so the choice has to go on to the fourth instead of
        // waiting for the front unit.
        foreach (var unit in Battle.Mine.Lineup[..3]) unit.activeSkill!.fCostSP = 99;
        Controls.Autobattle();
        simulation.Run(() => EventsOf(SkillCalled).Any());
        Assert.Equal(Battle.Mine.Lineup[3], Battle.SkillUse.Caster);
    }

    [Theory]
    [InlineData(EBattleType.Altar, false)]
    [InlineData(EBattleType.PondMoon, false)]
    [InlineData(EBattleType.CroudCastle, true)]
    [InlineData(EBattleType.BrakkaGo, true)]
    public void Only_opponents_in_a_match_need_SP(EBattleType type, bool usesSkill)
    {
        Begin(BattleSetup.Versus(Durable(1), Durable(1), type));
        var skill = Battle.Opponent.Igrases[0].activeSkill!;
        skill.fCurrCoolTime = 0;
        // More SP than the opponent has within the first second, so its skill is called only in a
        // battle type where it needs none.
        skill.fCostSP = 9;
        Seconds(1);
        Assert.Equal(usesSkill, EventsOf(SkillCalled).Any());
    }

    [Fact]
    public void SP_start_at_half_and_regenerate_up_to_the_decks_maximum()
    {
        var team = Durable(5);
        team.Slots[4]!.m_nAddMP = 3;
        team.Slots[0]!.m_nRecoveryMP = -5000; // half a second less for each SP
        Begin(BattleSetup.Versus(team, Durable()));
        // Half of 13 is 6.5, which is shown without the fraction.
        Assert.Equal("6/13", Battle.Mine.SP.Text);
        // Otherwise the opponent could spend SP and spoil the comparison.
        Battle.Opponent.AutoSkill.IsAutoBattle = false;
        Seconds(3.1f);
        // Two SP have been added to 6.5 in 3.1 s. The opponent, without the faster recovery, has
        // 6.
        Assert.Equal((8.5f, 6), (Battle.Mine.SP.Value, Battle.Opponent.SP.Value));
        // Enough time for more than the missing 4.5 SP, so the value must stop at the maximum.
        Seconds(9);
        Assert.Equal("13/13", Battle.Mine.SP.Text);
    }

    [Fact]
    public void A_helper_uses_its_skill_once_and_without_the_timing_circle()
    {
        var helper = new CRorazData(Starters[1], 0);
        helper.CheckHelperSkill();
        BeginQuietRound(setup: BattleSetup.Adventure(FirstStage, Durable()) with { Helper = helper });
        var friend = Battle.Mine.friendRoraz!;
        Assert.True(Controls.ClickActiveSkill(friend));
        Seconds(2.4f);
        // The tap is accepted, but after 2.4 s the skill has not begun yet; the whole field is
        // shown instead of the circle.
        Assert.Equal((false, true, 0), (Circle.IsOpen, Battle.ShowsWholeField, EventsOf(SkillBegins).Count()));
        Seconds(10);
        // The skill has begun exactly once, and a second tap is refused.
        Assert.Equal((friend, false), (Assert.Single(EventsOf(SkillBegins)).Unit, Controls.ClickActiveSkill(friend)));
    }

    [Theory]
    [InlineData(ERorazClass.Defender)]
    [InlineData(ERorazClass.Attacker)]
    [InlineData(ERorazClass.LongRange)]
    [InlineData(ERorazClass.Supporter)]
    public void A_helpers_skill_has_the_same_description_in_battle_as_on_its_page(ERorazClass kind)
    {
        var helper = table_roraz.Data._list.Where(row => row._roraz_class == (int)kind)
            .Select(static row => new CRorazData(row._key, 0)).First();
        helper.CheckHelperSkill();
        string basicDescription = helper.HelperSkillDesc;
        // The description must contain a number, as otherwise a comparison would say little about
        // the values.
        Assert.Matches(@"\d", basicDescription);
        helper.SetOptionCard([Might, Vigour, 0, 0]);
        // The cards affect the helper's skill, so it has to be worked out again after they are
        // set.
        helper.CheckHelperSkill();
        Assert.NotEqual(basicDescription, helper.HelperSkillDesc);
        BeginQuietRound(setup: BattleSetup.Adventure(FirstStage, Durable()) with { Helper = helper });
        var friend = Battle.Mine.friendRoraz!;
        Controls.ClickActiveSkill(friend);
        // Long enough for the delayed start of a helper's skill, after which its values can be
        // described.
        Seconds(12);
        Assert.Equal(helper.HelperSkillDesc, HudSkills.Describe(friend.activeSkill!));
    }

    [Fact]
    public void Only_those_bonuses_of_a_helper_that_change_the_battle_count_as_useful()
    {
        const int Emberfox = 1011121, Cinderowl = 1071131; // one of the fire attribute, and a ranged one
        foreach (var kind in table_roraz.Data._list.DistinctBy(static row => (row._leader_buff_key, row._roraz_class)))
        {
            if (table_roraz_leader_buff.Data.GetItem(kind._leader_buff_key) is not { } row) continue;
            // A battle with an empty bonus is the standard against which each real one is
            // compared.
            var idle = Changes(default);
            // The bonus is in both tuples so that a failure names it.
            foreach (var bonus in PassiveOption.Of(row).Where(static one => one.StartType > 0))
                Assert.Equal((bonus, bonus.WorksFromHelper), (bonus, Changes(bonus) != idle));

            // Plays a battle whose helper has just this bonus, and sums up in a text what it can
            // influence: the clock, the SP and the buffs.
            string Changes(PassiveOption bonus)
            {
                // The events of the battle before would otherwise count for this one.
                Events.Clear();
                var setup = BattleSetup.Versus(Durable(), Team.Of(Emberfox, Cinderowl, Emberfox, Cinderowl));
                BattleSimulation simulation = new(setup with { Helper = new(kind._key, 0) });
                var friend = Battle.Mine.friendRoraz!;
                // Removes the helper's own passives, so that a difference can come only from the
                // given bonus.
                friend.passiveSkillList.Clear();
                friend.AddPassive(friend.passiveSkillList, bonus, BaseSkill.eSkillType.leader_passive);
                UntilFighting(simulation).Run(() => Controls.ClickActiveSkill(friend));
                // Read as soon as the helper can be used, so a bonus that makes it ready earlier
                // shows up here.
                float remainedTime = Battle.Clock.RemainedTime;
                Seconds(3);
                // Buffs that the helper gives itself are left out, as they do not count as useful.
                // Sorting the names below makes their order irrelevant.
                var buffs = EventsOf(BuffOn).Where(e => e.Source == friend && e.Unit != friend)
                    .Select(static e => e.Name);
                return $"{remainedTime} {Battle.Mine.SP.Value} {string.Join(' ', buffs.Distinct().Order())}";
            }
        }
    }

    [Fact]
    public void Each_level_adds_the_growth_from_the_skills_design()
    {
        var team = Durable();
        foreach (var one in team.Slots) one!.SetSkillLevel(3, 1);
        BeginQuietRound(team);
        foreach (var unit in Battle.Mine.Lineup)
        {
            // The key in the table is that of the design with one more digit, which the integer
            // division drops.
            var monster = Monster.All(RealTables.Design).Single(monster => monster.Key == unit.TableInfo._key / 10);
            var skill = RealTables.Design.FindRequired("skills", monster.Row["skill"], monster.Row);
            unit.activeSkill!.OnEnter();
            // Level 3 has two steps of growth. The design gives the rate in percent and the time
            // in seconds, while the battle holds a factor and 1/100 s.
            Assert.Equal(skill.Int("rate") + 2 * skill.Int("grow"), unit.activeSkill.fAttackDamage * 100, 0.01f);
            Assert.Equal(skill.Float("time") + 2 * skill.Float("time_grow"), unit.activeSkill.fSkillTime / 100, 0.01f);
        }
    }

    [Fact]
    public void Every_skill_has_the_same_description_in_battle_as_on_its_page()
    {
        var monsters = SkillTest.Monsters;
        // Ensures that no skill of the design is missing from the list of monsters.
        Assert.Equal(RealTables.Design.Sheet("skills").Rows.Count, monsters.Count);
        foreach (var group in monsters.Chunk(4))
        {
            // Above level 1, so that growth has to be right in both descriptions too.
            foreach (var one in group) one.SetSkillLevel(4, 1);
            BeginQuietRound(new(group));
            foreach (var unit in Battle.Mine.Lineup)
            {
                unit.activeSkill!.OnEnter();
                Assert.Equal(unit.RorazData.m_strSkillDesc, HudSkills.Describe(unit.activeSkill));
            }
        }
    }

    [Fact]
    public void A_triggered_card_acts_when_its_event_occurs_and_the_mirror_card_repeats_it()
    {
        const int Rest = 1160025, Early = 1160020, Mirror = 1160031;
        var team = Durable();
        team.Slots[1]!.SetOptionCard([Rest, Might, Early, Mirror]);
        BeginQuietRound(team);
        // Lets the card for the start of the battle act before the skill is used.
        Seconds(0.2f);
        var wearer = Battle.Mine.Lineup[1];
        wearer.CurrHealth *= 0.5f;
        wearer.activeSkill!.OnEnter();
        // the card Might is already included in its attack
        Assert.Equal(["roraz_start_cooldown_r", "roraz_maxhp_r", "roraz_maxhp_r"],
            EventsOf(BuffOn)
                .Where(buff => buff.Unit == wearer && buff.Source == wearer)
                .Select(static buff => buff.Name));
        // The healing card and its repetition by the mirror card restore 6% each, so health rises
        // from 50% to 62%.
        Assert.Equal(0.5f + 2 * 0.06f, wearer.HealthRatio, 0.001f);
    }

    [Fact]
    public void After_slow_motion_and_pauses_the_battle_has_the_speed_that_the_player_has_chosen()
    {
        BeginQuietRound();
        Controls.OnClickSpeedBtn();
        Battle.showTimeEffect();
        Seconds(1);
        Assert.Equal(0.6f, Clock.Scale, 0.001f);
        Battle.TimeScaler.IsPaused = true;
        Seconds(1);
        Battle.TimeScaler.IsPaused = false;
        Seconds(0.45f);
        // Halfway on the return from 0.6 to the chosen 1.5. The second spent in the pause has not
        // moved it on.
        Assert.Equal(1.05f, Clock.Scale, 0.06f);
        Seconds(0.3f);
        Assert.Equal((1.5f, true), (Clock.Scale, Battle.IsFighting));
        Battle.Node.DestroyNow();
        // The clock outlives the battle, so it must go back to normal speed when the battle is
        // removed.
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void In_a_lesson_the_ring_waits_in_the_golden_band_and_the_first_battle_is_won()
    {
        var simulation = new BattleSimulation(BattleSetup.FirstBattle());
        // Waits until the first unit exists and the lesson demands its skill.
        simulation.Run(() => Battle.Mine.GetRoraz(0) is { } unit && Battle.SkillUse.IsEnforceSkill(unit));
        Assert.True(Controls.ClickActiveSkill(First, tutorial: true));
        // Ten times as long as the ring normally needs to close, yet it is still open and in the
        // perfect band.
        Seconds(30);
        Assert.True(Circle.IsOpen);
        Controls.OnClickSpirit();
        Assert.Equal(eSpiritGrade.perfect, Circle.Grade);
        Battle.Mine.AutoSkill.IsAutoBattle = true;
        Assert.True(simulation.Run().Won);
    }
}
