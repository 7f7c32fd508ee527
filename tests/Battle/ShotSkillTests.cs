/*
 * Checks skills that shoot: how many shots fly, whom they hit, how they destroy each other and how
 * drains heal. Skill builds a table row for the type under test, and Use starts the skill and
 * waits until its shots have landed. Units start with 1000 health, and a plain hit takes 100. The
 * expected healths follow from these numbers and the values in the row.
 */
using Game;
using SkillRow = QZO.TBL.table_roraz_skill.Data.Values;

namespace Tests.Battle;

public class ShotSkillTests : BattlefieldTest
{
    /// <summary>
    /// The default value of 20000 means 200%, thus 200 damage a shot. The meaning of hcValue1
    /// depends on the type: the number of shots, the extra percentage of an attribute shot or the
    /// healed share of a drain in ten-thousandths. For drains, hcValue2 selects the receivers.
    /// </summary>
    static SkillRow Skill(string type, int hcValue1 = 0, int hcValue2 = 0, int value = 20000) =>
        new() { _skill_type = type, _hc_value_1 = hcValue1, _hc_value_2 = hcValue2, _skill_value = value };

    static void Use(Roraz unit)
    {
        unit.activeSkill!.OnEnter();
        Seconds(4);
    }

    [Theory]
    [InlineData("skill_object_normal", 3, 400, 1000)]
    [InlineData("skill_object_normal", 0, 800, 1000)]
    [InlineData("skill_object_piercing", 2, 600, 600)]
    [InlineData("skill_object_enemyobject_erasure", 2, 600, 1000)]
    [InlineData("skill_object_add_attribute_dmg", 3, 800, 1000)] // always a single shot
    public void Each_shot_hits_the_first_enemy_or_if_it_pierces_all(string type, int shots, int first, int second)
    {
        Roraz unit = AddAlly(skill: Skill(type, shots)), ally = AddAlly(0), near = AddEnemy(2), far = AddEnemy(5);
        Use(unit);
        // Three shots of 200 leave the near enemy 400, and a count of 0 still gives one shot. Two
        // piercing shots leave both enemies 600.
        Assert.Equal((1000, first, second, true), (ally.Hp, near.Hp, far.Hp, unit.HasBody));
    }

    [Fact]
    public void A_shot_gives_the_skills_buff_and_a_series_ends_early_off_the_field()
    {
        var row = Skill("skill_object_normal", hcValue1: 3);
        row._buff_type_1 = "buff_silence";
        row._buff_value_1 = 1000;
        Roraz unit = AddAlly(-8.5f, skill: row), enemy = AddEnemy();
        Use(unit);
        // Of three shots one has hit, since the unit started outside the field and the series
        // stopped when it moved to -8. The buff value of 1000 is in 1/100 s, and fDurationTime is
        // still the full 10 s after 4 s have passed.
        Assert.Equal((-8, 800, 10), (unit.Position.X, enemy.Hp, enemy.debuffList.Single().fDurationTime));
        Assert.Single(EventsOf(BattleEventKind.SkillEnds));
    }

    [Fact]
    public void An_erasing_shot_destroys_an_enemys_shot_and_continues()
    {
        Roraz unit = AddAlly(-4, skill: Skill("skill_object_enemyobject_erasure"));
        Roraz enemy = AddEnemy(4, skill: Skill("skill_object_normal"));
        // Started without letting time pass, so that both shots are in the air together and meet.
        enemy.activeSkill!.OnEnter();
        Use(unit);
        Assert.Equal((1000, 800), (unit.Hp, enemy.Hp));
    }

    [Fact]
    public void Erasing_shots_of_the_same_unit_do_not_destroy_each_other()
    {
        Roraz unit = AddAlly(-4, skill: Skill("skill_object_enemyobject_erasure", hcValue1: 2)), enemy = AddEnemy(4);
        Battle.FocusOnSkillTarget(unit); // the first one waits for the end of the close-up
        unit.activeSkill!.OnEnter();
        Seconds(0.7f);
        Battle.FocusOnSkillTarget(null);
        Seconds(4);
        // Both shots of 200 have arrived, although the delay of the first brought them close
        // together.
        Assert.Equal(600, enemy.Hp);
    }

    [Fact]
    public void Two_erasing_shots_destroy_each_other()
    {
        var unit = AddAlly(-4, skill: Skill("skill_object_enemyobject_erasure"));
        var enemy = AddEnemy(4, skill: Skill("skill_object_enemyobject_erasure"));
        enemy.activeSkill!.OnEnter();
        Use(unit);
        Assert.Equal((1000, 1000), (unit.Hp, enemy.Hp));
    }

    [Theory]
    [InlineData(EAttribute.Wood, 240)]
    [InlineData(EAttribute.Water, 200)]
    public void An_attribute_shot_deals_more_damage_to_the_attribute_that_its_unit_beats(
        EAttribute attribute, int damage)
    {
        var enemy = AddEnemy(setRow: row => row._attribute = (byte)attribute);
        Use(AddAlly(setRow: row => row._attribute = (byte)EAttribute.Fire,
            skill: Skill("skill_object_add_attribute_dmg", hcValue1: 20)));
        // Fire beats Wood, so the 20% from the row raises 200 to 240. Against Water it stays at
        // 200.
        Assert.Equal(1000 - damage, enemy.Hp);
    }

    [Theory]
    [InlineData(0, new[] { 200, 300, 200, 400 })] // the caster
    [InlineData(1, new[] { 100, 300, 300, 400 })] // the weakest of the others
    [InlineData(2, new[] { 100, 400, 300, 400 })] // the two weakest of the others
    [InlineData(3, new[] { 100, 400, 300, 500 })] // all others
    [InlineData(4, new[] { 200, 400, 300, 500 })] // the whole team
    [InlineData(5, new[] { 200, 300, 300, 400 })] // the two weakest
    [InlineData(6, new[] { 200, 400, 300, 400 })] // the three weakest
    [InlineData(9, new[] { 100, 300, 200, 400 })] // unknown, so none
    public void A_drain_heals_the_units_that_its_row_selects(int receivers, int[] health)
    {
        // A hit of 200 with a share of 5000, or half, heals each receiver by 100. With 1 as the
        // second value, the weakest of the others is the third unit, which rises from 200 to 300.
        Roraz caster = AddAlly(skill: Skill("skill_object_gethp", 5000, receivers));
        Roraz[] team = [caster, AddAlly(-2), AddAlly(-3), AddAlly(-4)];
        team[0].CurrHealth = 100;
        team[1].CurrHealth = 300;
        team[2].CurrHealth = 200;
        team[3].CurrHealth = 400;
        AddEnemy();
        Use(team[0]);
        Assert.Equal(health, team.Select(unit => unit.Hp));
    }

    [Fact]
    public void A_unit_with_a_draining_skill_also_drains_with_normal_shots()
    {
        var unit = AddAlly(skill: Skill("skill_object_gethp", 5000));
        unit.CurrHealth = 100;
        AddEnemy();
        // Thrown without starting the skill, so it deals the plain 100, half of which heals the
        // caster, and no skill hit is reported.
        Battle.ProjectileManager.ThrowProjectile(unit, new(""));
        Seconds(1);
        Assert.Equal(150, unit.Hp);
        Assert.Empty(EventsOf(BattleEventKind.SkillHits));
    }

    [Theory]
    [InlineData(1000, 80)]
    [InlineData(5300, 424)]
    public void A_proportional_drain_takes_a_fraction_of_current_health_and_heals_no_fallen_units(
        int rate, int damage)
    {
        Roraz unit = AddAlly(skill: Skill("skill_object_proportionaldmg_gethp", 5000, 4, value: rate));
        Roraz fallen = AddAlly(-3);
        Roraz enemy = AddEnemy();
        unit.CurrHealth = 100;
        // Below the maximum of 1000, to tell current from maximum health: a rate of 1000 takes 10%
        // of 800, which is 80, and 5300 takes 424.
        enemy.CurrHealth = 800;
        fallen.Die();
        Use(unit);
        // Half of the damage goes to each living member of the team, as the receivers are set to
        // 4, while the fallen unit stays at 0.
        Assert.Equal((100 + damage / 2, 0, 800 - damage), (unit.Hp, fallen.Hp, enemy.Hp));
        SetRolls(0); // the enemy dodges
        Use(unit);
        // A dodged shot neither hurts nor heals, so the numbers are the same as before it.
        Assert.Equal((100 + damage / 2, 800 - damage), (unit.Hp, enemy.Hp));
    }
}
