/*
 * Checks what the effects given by DeBuff.Give do to a unit and what is left when they end. A
 * typical test notes the stats in a StatSnapshot, gives an effect, lets time pass or deals hits,
 * ends the effect with OnExit or by clearing the buffs, and compares again. Two tests loop over
 * the names from Skills.Names, so an effect listed there is covered without a row of its own. The
 * expected numbers rest on defaults of 100 attack, 100 defence and 1000 health.
 */
using Game;
using SkillRow = QZO.TBL.table_roraz_skill.Data.Values;

namespace Tests.Battle;

/// <summary>Modifiers, heals, immunities and bonuses.</summary>
public class EffectTests : BattlefieldTest
{
    /// <summary>
    /// An infinite time never runs out, so such an effect has to end by other means, such as OnExit
    /// or a replacement.
    /// </summary>
    const float Permanent = float.PositiveInfinity;
    const int SkillCost = 5;

    /// <param name="value">In 1/10000 for most effects.</param>
    /// <param name="time">In 1/100 s.</param>
    static DeBuff Give(string effect, Roraz unit, float value, float time = Permanent) =>
        DeBuff.Give(effect, unit, unit, value, time)!;

    /// <summary>Creates a unit whose skill has a cooldown of 20 s and costs 5 SP.</summary>
    Roraz CreateCaster()
    {
        SkillRow skill = new() { _skill_type = nameof(skill_melee_normal) };
        // The callback ignores the unit's row and fills in the captured skill row instead.
        return AddAlly(skill: skill, setRow: _ =>
        {
            skill._cooltime = 2000;
            skill._cost = SkillCost;
        });
    }

    /// <summary>
    /// Most values are in 1/10000, so 1000 adds 0.1, but the range is in 1/100, and the knockback
    /// immunity and the poison bonus are stored as given. Health scales its base: a tenth of 1000
    /// adds 100. An immunity sets its slot to 1 even for a value of 0.
    /// </summary>
    [Theory]
    [InlineData("roraz_atk_r", 1000, "fAddedDamageRate 0.1")]
    [InlineData("roraz_def_r", -500, "fAddedBaseDefenseRate -0.05")]
    [InlineData("roraz_add_def_r", 500, "fAddedDefenseRate 0.05")]
    [InlineData("roraz_da_r", 500, "fAddedReduceDamage 0.05")]
    [InlineData("roraz_mspd_r", 1500, "fAddedMoveSpeed 0.3")]
    [InlineData("roraz_atk_range_r", 150, "fAddedAttackRange 1.5")]
    [InlineData("roraz_atk_def_hp_r", 1000, "fCurrMaxHealth 100, fAddedDamageRate 0.1, fAddedBaseDefenseRate 0.1")]
    [InlineData("roraz_attr_wood_atk_r", 2000, "arrAddedAttrDamageRate[3] 0.2")]
    [InlineData("roraz_class_range_da_r", 2000, "arrClassReduceDamageRate[3] 0.2")]
    [InlineData("roraz_knockback_immune_r", 3000, "fActingControl_ImmuneRate 3000")]
    [InlineData("immune_buff_counterheal", 0, "arrImmune[13] 1")]
    [InlineData("add_dmg_buff_poison", 30, "arrAddDamageBuff[6] 30")]
    public void A_modifier_changes_its_stat_for_longer_than_its_duration(string effect, float value, string change)
    {
        var unit = AddAlly();
        var before = new StatSnapshot(unit);
        // The effect's time is 0.1 s and the wait is 1 s, so the change must outlast it.
        Give(effect, unit, value, time: 10);
        Seconds(1);
        Assert.Equal(change, before.ChangesIn(unit));
    }

    [Fact]
    public void Every_effect_reverts_its_changes_and_only_the_listed_ones_do_the_same()
    {
        Dictionary<string, string> changes = [];
        foreach (string effect in Skills.Names<DeBuff>())
        {
            // A fresh unit for each effect keeps the leftovers of one from causing or hiding a
            // difference in the next.
            var unit = CreateCaster();
            var before = new StatSnapshot(unit);
            var buff = Give(effect, unit, 1000, 300);
            // Effects that change no stat at once get no entry, so they are not compared with each
            // other below.
            if (before.ChangesIn(unit) is not "" and var change) changes[effect] = change;
            Seconds(0.1f);
            buff.OnExit();
            // The name is in both tuples so that a failure tells which effect it was.
            Assert.Equal((effect, "", SkillCost, false),
                (effect, before.ChangesIn(unit), unit.activeSkill!.fCostSP, unit.activeSkill.bInterrupt));
        }
        // Effects with the same text of changes form a group. Sorting the names and the groups
        // makes the result independent of the order in which effects are listed.
        var same = changes.Keys
            .GroupBy(effect => changes[effect])
            .Where(group => group.Count() > 1)
            .Select(group => string.Join(' ', group.Order()));
        // these do the same on purpose; add yours if it does too
        Assert.Equal(
        [
            "roraz_add_atk_r roraz_atk_r roraz_card_atk_r roraz_single_atk_r roraz_single_skill_r",
            "roraz_add_def_r roraz_card_def_r roraz_skill_def_r",
            "roraz_cri_r roraz_skill_cri_r",
        ], same.Order());
    }

    /// <summary>This holds for any strength, sender and duration.</summary>
    [Fact]
    public void A_new_bonus_ends_the_older_one_of_its_class_which_does_not_return_later()
    {
        // Effects whose names are also in eDebuff are left out, so the rule is checked for the
        // others only.
        foreach (string effect in Skills.Names<DeBuff>()
            .Where(static effect => !Enum.TryParse<Roraz.eDebuff>(effect, out _)))
            foreach (var (first, second) in new[] { (1000, 3000), (3000, 1000) })
                foreach (float time in new[] { Permanent, 1000 })
                {
                    var unit = CreateCaster();
                    string withoutBonus = State(unit);
                    // The newer bonus is first measured alone and taken back, which gives the
                    // state that must appear again once it has replaced an older one.
                    var newer = DeBuff.Give(effect, unit, unit, second, time)!;
                    if (!newer.IsApplied) continue; // it acts only once
                    string withNewerOnly = State(unit);
                    newer.OnExit();
                    var older = Give(effect, unit, first);
                    // Another unit sends this one, and in half of the runs it is the weaker, as
                    // with 1000 after 3000. It must still replace the older one, neither adding to
                    // it nor losing to it.
                    newer = DeBuff.Give(effect, unit, AddAlly(), second, time)!;
                    Assert.Equal((effect, withNewerOnly, false), (effect, State(unit), older.IsApplied));
                    newer.OnExit();
                    // This would differ if the older bonus came back or were reverted a second
                    // time.
                    Assert.Equal((effect, withoutBonus), (effect, State(unit)));
                }

        static string State(Roraz unit)
        {
            var skill = unit.activeSkill!;
            // Health, cooldown and cost join the stats so that effects on them are compared too.
            // The invariant format keeps the machine's culture out of the text.
            return FormattableString.Invariant(
                $"{new StatSnapshot(unit)} health {unit.Hp} skill {skill.fMaxCoolTime:0.##} {skill.fCostSP:0.##}");
        }
    }

    [Fact]
    public void Each_new_health_bonus_also_raises_the_current_health()
    {
        var unit = AddAlly();
        Give("roraz_max_hp_r", unit, 1000);
        unit.fCurrHealth = 500;
        // The older bonus takes no current health with it when it ends, and the newer one adds its
        // full 300: 500 + 300 = 800. Its own end lowers only the maximum, as 800 still fits into
        // 1000.
        var newer = Give("roraz_max_hp_r", unit, 3000);
        Assert.Equal((800, 1300), (unit.Hp, (int)unit.fCurrMaxHealth));
        newer.OnExit();
        Assert.Equal((800, 1000), (unit.Hp, (int)unit.fCurrMaxHealth));
    }

    /// <summary>
    /// The change of the maximum is also added to the current health: 750 + 100 = 850. With -5000,
    /// 100 - 500 would be negative and stops at 1, while a health of 0 stays 0. The end only cuts
    /// what exceeds the old maximum, as from 1100 to 1000.
    /// </summary>
    [Theory]
    [InlineData(750, 1000, 1100, 850, 850)]
    [InlineData(1000, 1000, 1100, 1100, 1000)]
    [InlineData(100, -5000, 500, 1, 1)]
    [InlineData(0, 1000, 1100, 0, 0)]
    public void A_health_bonus_changes_the_current_health_but_neither_revives_nor_defeats_a_unit(
        float health, float value, float maxHealth, int during, int after)
    {
        var unit = AddAlly();
        unit.fCurrHealth = health;
        var buff = Give("roraz_max_hp_r", unit, value);
        Assert.Equal((maxHealth, during), (MathF.Round(unit.fCurrMaxHealth), (int)MathF.Round(unit.fCurrHealth)));
        buff.OnExit();
        Assert.Equal(after, MathF.Round(unit.fCurrHealth));
    }

    [Fact]
    public void Damage_reduction_cannot_drop_below_0_but_is_restored_by_the_full_value()
    {
        var unit = AddAlly();
        unit.fAddedReduceDamage = 0.1f;
        // 0.1 - 0.2 is held at 0, but the exit adds the whole 0.2, so the unit ends with 0.2, not
        // with the 0.1 it had.
        var buff = Give("roraz_da_r", unit, -2000);
        Assert.Equal(0, unit.fAddedReduceDamage);
        buff.OnExit();
        Assert.Equal(0.2f, unit.fAddedReduceDamage, 0.0001f);
    }

    [Fact]
    public void Immunity_keeps_friendly_buffs_which_can_still_be_replaced_and_end_with_the_round()
    {
        var unit = AddAlly();
        for (int i = 0; i < 3; i++)
        {
            Give("roraz_add_def_r", unit, 1500, 200);
            Give("buff_immune", unit, 0, 300);
        }
        // 0.15 rules out both a sum of 0.45 from three rounds and a loss through the immunity.
        Assert.Equal(0.15f, unit.fAddedDefenseRate, 0.0001f);
        unit.ClearRorazDebuff();
        Assert.Empty(unit.ActiveBuffs);
    }

    /// <summary>
    /// After RepositionRoraz, a permanent 3000 replaces the earlier 1000 and gives 0.3, whereas one
    /// of 2 s is added to it: 0.1 + 0.3 = 0.4.
    /// </summary>
    [Theory]
    [InlineData(Permanent, 0.3f)]
    [InlineData(200, 0.4f)]
    public void After_an_entrance_a_permanent_bonus_is_replaced_only_by_another_permanent_one(
        float time, float rate)
    {
        var unit = AddAlly();
        Give("roraz_atk_r", unit, 1000);
        unit.RepositionRoraz(keepDirection: true);
        Give("roraz_atk_r", unit, 3000, time);
        Assert.Equal(rate, unit.fAddedDamageRate, 0.0001f);
    }

    [Fact]
    public void Buffs_that_wait_for_a_hit_still_react_to_it_in_the_next_wave()
    {
        Roraz unit = AddAlly(), enemy = AddEnemy();
        Give("roraz_dmg_ratio_hp_r", unit, 5000);
        Give("roraz_single_atk_r", unit, 10000);
        Give("roraz_single_skill_r", unit, 10000);
        unit.RepositionRoraz(keepDirection: true);
        unit.fCurrHealth = 500;
        enemy.SetDamage(unit);
        enemy.SetDamage(unit, 1f);
        enemy.SetDamage(unit);
        // The normal attack gets both bonuses, 100 * (1 + 1 + 1), and uses up the one for normal
        // attacks. The skill hit then has only its own, and the last hit has none. Half of the
        // first 300 is healed, once: 500 + 150 = 650.
        Assert.Equal([300, 200, 100], EventsOf(BattleEventKind.Damage).Select(static hit => hit.Amount));
        Assert.Equal(650, unit.Hp);
    }

    [Fact]
    public void A_bonus_for_the_next_normal_attack_also_applies_to_skills_used_before_it()
    {
        Roraz attacker = AddAlly(), defender = AddEnemy();
        Give("roraz_single_atk_r", attacker, 10000);
        // A skill hit benefits from the bonus without using it up; the first normal attack does
        // that, so the third hit is back at 100.
        defender.SetDamage(attacker, 1f);
        defender.SetDamage(attacker);
        defender.SetDamage(attacker);
        Assert.Equal([200, 200, 100], EventsOf(BattleEventKind.Damage).Select(hit => hit.Amount));
    }

    [Fact]
    public void Bonuses_against_status_effects_add_up()
    {
        Roraz attacker = AddAlly(), defender = AddEnemy();
        Give("add_dmg_buff_stun", attacker, 20);
        Give("add_dmg_buff_poison", attacker, 10);
        Give("add_dmg_buff_charmed", attacker, 40);
        Give("add_dmg_buff_slow", attacker, 80);
        Assert.Equal(100, defender.CalcDamage(attacker, 1, false));
        Give("buff_stun", defender, 0, 300);
        Give("buff_poison", defender, 0, 300);
        // The percents are summed, 100 + 20 + 10; multiplying them would give 132. Bonuses for
        // effects the defender does not have are left out.
        Assert.Equal(130, defender.CalcDamage(attacker, 1, false));
        Give("buff_charmed", defender, 0, 300);
        Give("buff_slow", defender, 0, 300);
        Assert.Equal(250, defender.CalcDamage(attacker, 1, false));
    }

    /// <summary>
    /// Rates use the sender's attack with its bonus, 0.3 * 100 * 1.5 = 45, or its full health, 0.25
    /// * 2000 = 500; a tiny result is raised to 1. Four heals in 10 s but three in 9 s mean that
    /// the first comes at once, then one every 3 s, and none at the very end.
    /// </summary>
    [Theory]
    [InlineData("roraz_hp", 70, 0, 1, 70)]
    [InlineData("roraz_hp_r", 0.3f, 0, 1, 45)]
    [InlineData("roraz_hp_r", 0.001f, 0, 1, 1)]
    [InlineData("roraz_maxhp_r", 2000, 0, 1, 400)]
    [InlineData("roraz_maxhp_r", 0.25f, 0, 1, 500)]
    [InlineData("roraz_hp_1second", 10, 1000, 10, 10)]
    [InlineData("roraz_hp_3second", 10, 1000, 4, 10)]
    [InlineData("roraz_hp_3second_r", 1, 900, 3, 150)]
    public void A_healing_buff_restores_points_or_a_multiple_of_its_senders_attack_or_health(
        string effect, float value, float time, int heals, int amount)
    {
        Roraz unit = AddAlly();
        Roraz healer = AddAlly(setRow: row => row._base_hp = 2000);
        unit.fCurrHealth = 1;
        healer.fAddedDamageRate = 0.5f;
        DeBuff.Give(effect, unit, healer, value, time);
        // This outlasts the longest time of 10 s, so the buff must be gone as well.
        Seconds(16);
        Assert.Equal(heals, EventsOf(BattleEventKind.Heal).Count());
        Assert.Equal(1 + heals * amount, unit.fCurrHealth, 0.01f);
        Assert.Empty(unit.ActiveBuffs);
    }

    [Fact]
    public void A_fraction_of_one_hits_damage_heals_the_attacker()
    {
        Roraz attacker = AddAlly(), defender = AddEnemy();
        attacker.fCurrHealth = 500;
        Give("roraz_dmg_ratio_hp_r", attacker, 2500);
        // The tick neither heals nor uses up the buff. The next hit of 200 heals a quarter, 50,
        // and the last one heals nothing.
        defender.SetDamage(attacker, 1f, dot: true);
        defender.SetDamage(attacker, 2f);
        defender.SetDamage(attacker);
        Assert.Equal(550, attacker.fCurrHealth, 0.01f);
    }

    /// <summary>
    /// The texts show full cooldown, remaining cooldown and cost. A shorter full cooldown also cuts
    /// the remaining one, 18 to 15, which stays there afterwards. A cost of 5 less 5 stops at 1,
    /// and the end adds the full 5, giving 6. A cost already below 1 is left at 0.66 but still gets
    /// 2 back.
    /// </summary>
    [Theory]
    [InlineData("roraz_start_cooldown_r", -5000, 20, "20 10 5", "20 10 5")]
    [InlineData("roraz_start_cooldown_r", -9500, 20, "20 2 5", "20 2 5")] // at least a tenth remains
    [InlineData("roraz_start_cooldown_r", 0, 0, "20 2 5", "20 2 5")]
    [InlineData("roraz_cooldown_r", -2500, 18, "15 15 5", "20 15 5")]
    [InlineData("roraz_mana_cost_r", 4000, 20, "20 20 3", "20 20 5")]
    [InlineData("roraz_mana_cost_r", 10000, 20, "20 20 1", "20 20 6")]
    [InlineData("roraz_mana_cost_r", 4000, 20, "20 20 0.66", "20 20 2.66", 0.66f)] // cards have made it cheaper
    public void Buffs_change_cost_and_cooldown_by_fractions_of_the_values_in_the_skills_row(
        string effect, float value, float remainingCooldown, string during, string after, float cost = SkillCost)
    {
        var unit = CreateCaster();
        var skill = unit.activeSkill!;
        skill.fCurrCoolTime = remainingCooldown;
        skill.fCostSP = cost;
        var buff = Give(effect, unit, value);
        Assert.Equal(during, CooldownAndCost());
        buff.OnExit();
        Assert.Equal(after, CooldownAndCost());
        Give(effect, AddAlly(), value).OnExit(); // without a skill

        string CooldownAndCost() => $"{skill.fMaxCoolTime:0.##} {skill.fCurrCoolTime:0.##} {skill.fCostSP:0.##}";
    }

    [Fact]
    public void A_buff_that_gives_SP_adds_them_to_the_units_side()
    {
        var unit = AddAlly();
        // Emptying the side's SP first makes the 2 visible. They are whole points, and the buff
        // acts at once without staying on the unit.
        unit.Side.SP.Add(-unit.Side.SP.Value);
        Give("roraz_group_mp", unit, 2);
        Assert.Equal((2, 0), (unit.Side.SP.Value, unit.ActiveBuffs.Count));
    }

    [Fact]
    public void Each_revival_buff_works_once_and_no_modifier_is_reverted_twice()
    {
        Roraz unit = AddAlly(), enemy = AddEnemy();
        var before = new StatSnapshot(unit);
        Give("roraz_atk_def_hp_r", unit, 1000);
        Give("roraz_start_revival_onechance", unit, 0);
        Give("roraz_revival_onechance", unit, 0);
        // This ends the stat bonus, so revivals restore 1000 and not 1100, but it must leave both
        // revival buffs in place.
        unit.ClearRorazDebuff(); // a new wave
        for (int falls = 1; falls <= 3; falls++)
        {
            // 5000 exceeds the health, so each hit is a fall. Two buffs allow two revivals, and
            // the third fall is final.
            unit.SetDamage(enemy, 5000, IsPureDamage: true);
            Assert.Equal(falls < 3 ? 1000 : 0, unit.Hp);
        }
        unit.ResetSkills();
        // The bonus has already been reverted; doing it again here would show up as negative
        // changes.
        Assert.Equal("", before.ChangesIn(unit));
    }
}
