using Game;
using SkillRow = QZO.TBL.table_roraz_skill.Data.Values;

namespace Tests.Battle;

public class ShotSkillTests : BattlefieldTest
{
    static SkillRow Skill(string type, int a = 0, int b = 0, int value = 20000) =>
        new() { _skill_type = type, _hc_value_1 = a, _hc_value_2 = b, _skill_value = value };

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
    [InlineData("skill_object_add_attribute_dmg", 3, 800, 1000)]
    public void So_many_shots_hit_the_first_in_their_way_or_all(string type, int shots, int first, int second)
    {
        Roraz unit = Mine(skill: Skill(type, shots)), ally = Mine(0), near = Theirs(2), far = Theirs(5);
        Use(unit);
        Assert.Equal((1000, first, second, true), (ally.Hp, near.Hp, far.Hp, unit.HasBody));
    }

    [Fact]
    public void A_shot_carries_the_skills_buff_and_off_the_field_the_series_is_cut_short()
    {
        var row = Skill("skill_object_normal", a: 3);
        row._buff_type_1 = "buff_silence";
        row._buff_value_1 = 1000;
        Roraz unit = Mine(-8.5f, skill: row), enemy = Theirs();
        Use(unit);
        Assert.Equal((-8, 800, 10), (unit.Position.X, enemy.Hp, enemy.debuffList.Single().fDurationTime));
        Assert.Single(Told(BattleEventKind.SkillEnds));
    }

    [Fact]
    public void An_erasing_shot_takes_the_enemys_out_of_the_air_and_flies_on()
    {
        Roraz unit = Mine(-4, skill: Skill("skill_object_enemyobject_erasure"));
        Roraz enemy = Theirs(4, skill: Skill("skill_object_normal"));
        enemy.activeSkill!.OnEnter();
        Use(unit);
        Assert.Equal((1000, 800), (unit.Hp, enemy.Hp));
    }

    [Fact]
    public void Erasing_shots_of_one_thrower_fly_side_by_side()
    {
        Roraz unit = Mine(-4, skill: Skill("skill_object_enemyobject_erasure", a: 2)), enemy = Theirs(4);
        Battle.FocusOnSkillTarget(unit); // the first one waits for the end of the close-up
        unit.activeSkill!.OnEnter();
        Seconds(0.7f);
        Battle.FocusOnSkillTarget(null);
        Seconds(4);
        Assert.Equal(600, enemy.Hp);
    }

    [Fact]
    public void Two_erasing_shots_that_meet_are_both_gone()
    {
        var unit = Mine(-4, skill: Skill("skill_object_enemyobject_erasure"));
        var enemy = Theirs(4, skill: Skill("skill_object_enemyobject_erasure"));
        enemy.activeSkill!.OnEnter();
        Use(unit);
        Assert.Equal((1000, 1000), (unit.Hp, enemy.Hp));
    }

    [Theory]
    [InlineData(EAttribute.Wood, 240)]
    [InlineData(EAttribute.Water, 200)]
    public void An_attribute_shot_is_stronger_against_what_its_unit_beats(EAttribute attribute, int damage)
    {
        var enemy = Theirs(shape: row => row._attribute = (byte)attribute);
        Use(Mine(shape: row => row._attribute = (byte)EAttribute.Fire, skill: Skill("skill_object_add_attribute_dmg", a: 20)));
        Assert.Equal(1000 - damage, enemy.Hp);
    }

    [Theory]
    [InlineData(0, new[] { 200, 300, 200, 400 })]
    [InlineData(1, new[] { 100, 300, 300, 400 })]
    [InlineData(2, new[] { 100, 400, 300, 400 })]
    [InlineData(3, new[] { 100, 400, 300, 500 })]
    [InlineData(4, new[] { 200, 400, 300, 500 })]
    [InlineData(5, new[] { 200, 300, 300, 400 })]
    [InlineData(6, new[] { 200, 400, 300, 400 })]
    [InlineData(9, new[] { 100, 300, 200, 400 })]
    public void A_drain_gives_its_share_to_those_whom_its_row_names(int receivers, int[] health)
    {
        Roraz[] team = [Mine(skill: Skill("skill_object_gethp", 5000, receivers)), Mine(-2), Mine(-3), Mine(-4)];
        team[0].CurrHealth = 100;
        team[1].CurrHealth = 300;
        team[2].CurrHealth = 200;
        team[3].CurrHealth = 400;
        Theirs();
        Use(team[0]);
        Assert.Equal(health, team.Select(unit => unit.Hp));
    }

    [Fact]
    public void Who_has_a_draining_skill_drains_with_normal_shots_too()
    {
        var unit = Mine(skill: Skill("skill_object_gethp", 5000));
        unit.CurrHealth = 100;
        Theirs();
        Battle.ProjectileManager.ThrowProjectile(unit, new(""));
        Seconds(1);
        Assert.Equal(150, unit.Hp);
        Assert.Empty(Told(BattleEventKind.SkillHits));
    }

    [Theory]
    [InlineData(1000, 80)]
    [InlineData(5300, 424)]
    public void A_proportional_drain_takes_a_share_of_what_is_left_and_gives_nothing_after_a_dodge_or_to_the_fallen(
        int share, int taken)
    {
        Roraz unit = Mine(skill: Skill("skill_object_proportionaldmg_gethp", 5000, 4, value: share));
        Roraz fallen = Mine(-3);
        Roraz enemy = Theirs();
        unit.CurrHealth = 100;
        enemy.CurrHealth = 800;
        fallen.Die();
        Use(unit);
        Assert.Equal((100 + taken / 2, 0, 800 - taken), (unit.Hp, fallen.Hp, enemy.Hp));
        Rolls(0);
        Use(unit);
        Assert.Equal((100 + taken / 2, 800 - taken), (unit.Hp, enemy.Hp));
    }
}
