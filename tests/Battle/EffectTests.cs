using Game;
using SkillRow = QZO.TBL.table_roraz_skill.Data.Values;

namespace Tests.Battle;

/// <summary>Modifiers, heals, immunities and bonuses.</summary>
public class EffectTests : BattlefieldTest
{
    const float Always = float.PositiveInfinity;

    static DeBuff Give(string effect, Roraz unit, float value, float time = Always) => DeBuff.Give(effect, unit, unit, value, time)!;

    /// <summary>Its skill cools down in 20 s and costs 5.</summary>
    Roraz Caster()
    {
        SkillRow skill = new() { _skill_type = nameof(skill_melee_normal) };
        return Mine(skill: skill, shape: _ =>
        {
            skill._cooltime = 2000;
            skill._cost = 5;
        });
    }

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
    public void A_modifier_holds_its_change_beyond_its_time(string effect, float value, string change)
    {
        var unit = Mine();
        var before = new Numbers(unit);
        Give(effect, unit, value, time: 10);
        Seconds(1);
        Assert.Equal(change, before.ChangesIn(unit));
    }

    [Fact]
    public void Every_effect_leaves_its_unit_as_it_found_it_and_no_two_lines_are_the_same()
    {
        Dictionary<string, string> changes = [];
        foreach (string effect in Skills.Names<DeBuff>())
        {
            var unit = Caster();
            var before = new Numbers(unit);
            var buff = Give(effect, unit, 1000, 300);
            if (before.ChangesIn(unit) is not "" and var change) changes[effect] = change;
            Seconds(0.1f);
            buff.OnExit();
            Assert.Equal((effect, "", 5, false), (effect, before.ChangesIn(unit), unit.activeSkill!.fCostSP, unit.activeSkill.bInterrupt));
        }
        var same = changes.Keys
            .GroupBy(effect => changes[effect])
            .Where(group => group.Count() > 1)
            .Select(group => string.Join(' ', group.Order()));
        // these are meant to act alike; add yours if it is meant to
        Assert.Equal(
        [
            "roraz_add_atk_r roraz_atk_r roraz_card_atk_r roraz_single_atk_r roraz_single_skill_r",
            "roraz_add_def_r roraz_card_def_r roraz_skill_def_r",
            "roraz_cri_r roraz_skill_cri_r",
        ], same.Order());
    }

    /// <summary>Whichever is stronger, whoever gave it, whichever lasts.</summary>
    [Fact]
    public void Of_two_bonuses_of_a_class_only_the_newer_holds_and_none_comes_back()
    {
        foreach (string effect in Skills.Names<DeBuff>().Where(static effect => !Enum.TryParse<Roraz.eDebuff>(effect, out _)))
            foreach (var (first, second) in new[] { (1000, 3000), (3000, 1000) })
                foreach (float time in new[] { Always, 1000 })
                {
                    var unit = Caster();
                    string none = State(unit);
                    var newer = DeBuff.Give(effect, unit, unit, second, time)!;
                    if (!newer.IsApplied) continue; // it acts once and is over
                    string alone = State(unit);
                    newer.OnExit();
                    var older = Give(effect, unit, first);
                    newer = DeBuff.Give(effect, unit, Mine(), second, time)!;
                    Assert.Equal((effect, alone, false), (effect, State(unit), older.IsApplied));
                    newer.OnExit();
                    Assert.Equal((effect, none), (effect, State(unit)));
                }

        static string State(Roraz unit) => FormattableString.Invariant(
            $"{new Numbers(unit)} health {unit.Hp} skill {unit.activeSkill!.fMaxCoolTime:0.##} {unit.activeSkill.fCostSP:0.##}");
    }

    [Fact]
    public void Each_new_bonus_of_health_adds_to_what_is_left()
    {
        var unit = Mine();
        Give("roraz_max_hp_r", unit, 1000);
        unit.fCurrHealth = 500;
        var newer = Give("roraz_max_hp_r", unit, 3000);
        Assert.Equal((800, 1300), (unit.Hp, (int)unit.fCurrMaxHealth));
        newer.OnExit();
        Assert.Equal((800, 1000), (unit.Hp, (int)unit.fCurrMaxHealth));
    }

    [Theory]
    [InlineData(750, 1000, 1100, 850, 850)]
    [InlineData(1000, 1000, 1100, 1100, 1000)]
    [InlineData(100, -5000, 500, 1, 1)]
    [InlineData(0, 1000, 1100, 0, 0)]
    public void More_health_adds_to_what_is_left_but_neither_wakes_nor_fells(float health, float value, float most, int during, int after)
    {
        var unit = Mine();
        unit.fCurrHealth = health;
        var buff = Give("roraz_max_hp_r", unit, value);
        Assert.Equal((most, during), (MathF.Round(unit.fCurrMaxHealth), (int)MathF.Round(unit.fCurrHealth)));
        buff.OnExit();
        Assert.Equal(after, MathF.Round(unit.fCurrHealth));
    }

    [Fact]
    public void A_lowered_reduction_stops_at_nothing_and_is_given_back_in_full()
    {
        var unit = Mine();
        unit.fAddedReduceDamage = 0.1f;
        var buff = Give("roraz_da_r", unit, -2000);
        Assert.Equal(0, unit.fAddedReduceDamage);
        buff.OnExit();
        Assert.Equal(0.2f, unit.fAddedReduceDamage, 0.0001f);
    }

    [Fact]
    public void What_an_immunity_spares_still_gives_way_and_ends_with_the_round()
    {
        var unit = Mine();
        for (int i = 0; i < 3; i++)
        {
            Give("roraz_add_def_r", unit, 1500, 200);
            Give("buff_immune", unit, 0, 300);
        }
        Assert.Equal(0.15f, unit.fAddedDefenseRate, 0.0001f);
        unit.ClearRorazDebuff();
        Assert.Empty(unit.ActiveBuffs);
    }

    [Theory]
    [InlineData(Always, 0.3f)]
    [InlineData(200, 0.4f)]
    public void A_bonus_from_before_an_entrance_gives_way_to_another_that_lasts_but_not_to_a_passing_one(
        float time, float rate)
    {
        var unit = Mine();
        Give("roraz_atk_r", unit, 1000);
        unit.RepositionRoraz(rounding: true);
        Give("roraz_atk_r", unit, 3000, time);
        Assert.Equal(rate, unit.fAddedDamageRate, 0.0001f);
    }

    [Fact]
    public void What_waits_for_a_hit_still_hears_of_it_in_the_next_wave()
    {
        Roraz unit = Mine(), enemy = Theirs();
        Give("roraz_dmg_ratio_hp_r", unit, 5000);
        Give("roraz_single_atk_r", unit, 10000);
        Give("roraz_single_skill_r", unit, 10000);
        unit.RepositionRoraz(rounding: true);
        unit.fCurrHealth = 500;
        enemy.SetDamage(unit);
        enemy.SetDamage(unit, 1f);
        enemy.SetDamage(unit);
        Assert.Equal([300, 200, 100], Told(BattleEventKind.Damage).Select(static blow => blow.Amount));
        Assert.Equal(650, unit.Hp);
    }

    [Fact]
    public void A_bonus_for_one_attack_also_raises_the_skills_before_it()
    {
        Roraz a = Mine(), d = Theirs();
        Give("roraz_single_atk_r", a, 10000);
        d.SetDamage(a, 1f);
        d.SetDamage(a);
        d.SetDamage(a);
        Assert.Equal([200, 200, 100], Told(BattleEventKind.Damage).Select(blow => blow.Amount));
    }

    [Fact]
    public void Bonuses_against_status_effects_add_up()
    {
        Roraz a = Mine(), d = Theirs();
        Give("add_dmg_buff_stun", a, 20);
        Give("add_dmg_buff_poison", a, 10);
        Give("add_dmg_buff_charmed", a, 40);
        Give("add_dmg_buff_slow", a, 80);
        Assert.Equal(100, d.CalcDamage(a, 1, false));
        Give("buff_stun", d, 0, 300);
        Give("buff_poison", d, 0, 300);
        Assert.Equal(130, d.CalcDamage(a, 1, false));
        Give("buff_charmed", d, 0, 300);
        Give("buff_slow", d, 0, 300);
        Assert.Equal(250, d.CalcDamage(a, 1, false));
    }

    [Theory]
    [InlineData("roraz_hp", 70, 0, 1, 70)]
    [InlineData("roraz_hp_r", 0.3f, 0, 1, 45)]
    [InlineData("roraz_hp_r", 0.001f, 0, 1, 1)]
    [InlineData("roraz_maxhp_r", 2000, 0, 1, 400)]
    [InlineData("roraz_maxhp_r", 0.25f, 0, 1, 500)]
    [InlineData("roraz_hp_1second", 10, 1000, 10, 10)]
    [InlineData("roraz_hp_3second", 10, 1000, 4, 10)]
    [InlineData("roraz_hp_3second_r", 1, 900, 3, 150)]
    public void Heals_count_points_or_their_givers_attack_or_health(string effect, float value, float time, int heals, int amount)
    {
        Roraz unit = Mine();
        Roraz healer = Mine(shape: row => row._base_hp = 2000);
        unit.fCurrHealth = 1;
        healer.fAddedDamageRate = 0.5f;
        DeBuff.Give(effect, unit, healer, value, time);
        Seconds(16);
        Assert.Equal(heals, Told(BattleEventKind.Heal).Count());
        Assert.Equal(1 + heals * amount, unit.fCurrHealth, 0.01f);
        Assert.Empty(unit.ActiveBuffs);
    }

    [Fact]
    public void A_share_of_one_hit_comes_back()
    {
        Roraz a = Mine(), d = Theirs();
        a.fCurrHealth = 500;
        Give("roraz_dmg_ratio_hp_r", a, 2500);
        d.SetDamage(a, 1f, dot: true);
        d.SetDamage(a, 2f);
        d.SetDamage(a);
        Assert.Equal(550, a.fCurrHealth, 0.01f);
    }

    [Theory]
    [InlineData("roraz_start_cooldown_r", -5000, 20, "20 10 5", "20 10 5")]
    [InlineData("roraz_start_cooldown_r", -9500, 20, "20 2 5", "20 2 5")]
    [InlineData("roraz_start_cooldown_r", 0, 0, "20 2 5", "20 2 5")]
    [InlineData("roraz_cooldown_r", -2500, 18, "15 15 5", "20 15 5")]
    [InlineData("roraz_mana_cost_r", 4000, 20, "20 20 3", "20 20 5")]
    [InlineData("roraz_mana_cost_r", 10000, 20, "20 20 1", "20 20 6")]
    [InlineData("roraz_mana_cost_r", 4000, 20, "20 20 0.66", "20 20 2.66", 0.66f)] // cards have made it cheaper
    public void The_price_of_a_skill_changes_by_shares_of_its_row(string effect, float value, float left,
        string during, string after, float cost = 5)
    {
        var unit = Caster();
        var skill = unit.activeSkill!;
        skill.fCurrCoolTime = left;
        skill.fCostSP = cost;
        var buff = Give(effect, unit, value);
        Assert.Equal(during, Price());
        buff.OnExit();
        Assert.Equal(after, Price());
        Give(effect, Mine(), value).OnExit(); // without a skill

        string Price() => $"{skill.fMaxCoolTime:0.##} {skill.fCurrCoolTime:0.##} {skill.fCostSP:0.##}";
    }

    [Fact]
    public void Spirit_goes_to_the_units_side()
    {
        var unit = Mine();
        unit.Side.SP.Add(-unit.Side.SP.Value);
        Give("roraz_group_mp", unit, 2);
        Assert.Equal((2, 0), (unit.Side.SP.Value, unit.ActiveBuffs.Count));
    }

    [Fact]
    public void Each_revival_saves_once_and_leaves_no_debt_of_the_modifiers()
    {
        Roraz unit = Mine(), enemy = Theirs();
        var before = new Numbers(unit);
        Give("roraz_atk_def_hp_r", unit, 1000);
        Give("roraz_start_revival_onechance", unit, 0);
        Give("roraz_revival_onechance", unit, 0);
        unit.ClearRorazDebuff(); // a new wave
        for (int falls = 1; falls <= 3; falls++)
        {
            unit.SetDamage(enemy, 5000, IsPureDamage: true);
            Assert.Equal(falls < 3 ? 1000 : 0, unit.Hp);
        }
        unit.ResetSkills();
        Assert.Equal("", before.ChangesIn(unit));
    }
}
