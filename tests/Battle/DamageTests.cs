using Game;
using QZO.TBL;

namespace Tests.Battle;

public class DamageTests : OnField
{
    [Theory]
    [InlineData(100, 0, 0, 1, false, 100)]
    [InlineData(50, 0, 0, 1, false, 200)]
    [InlineData(-5, 0, 0, 1, false, 10000)] // no defence divides by 1
    [InlineData(100, 0.9f, 0, 10, false, 400)] // at most 60 % are taken off
    [InlineData(100, -0.5f, 0, 1, false, 100)]
    [InlineData(100, 0, 0.5f, 1, true, 225)] // the critical share comes before the bonus
    [InlineData(100, 0, 0, 2.5f, false, 250)]
    [InlineData(100, 0, -3, 1, false, 1)]
    public void Damage_is_attack_squared_over_defence(float defence, float reduction, float bonus, float rate, bool critical, int damage)
    {
        Roraz a = Mine(), d = Theirs();
        (d.fBaseDefense, d.fAddedReduceDamage, a.fAddedDamageRate, a.fBaseCriticalDamageRate) = (defence, reduction, bonus, 0.5f);
        Assert.Equal(damage, d.CalcDamage(a, rate, critical));
    }

    [Theory]
    [InlineData(EAttribute.Fire, EAttribute.Wood, 125)]
    [InlineData(EAttribute.Wood, EAttribute.Fire, 100)]
    [InlineData(EAttribute.Dark, EAttribute.Light, 125)]
    [InlineData(EAttribute.Combine, EAttribute.Combine, 100)]
    public void The_stronger_attribute_hits_harder(EAttribute attacker, EAttribute defender, int damage)
    {
        Rows(new table_system_value.Data.Values { _key = 10, _value_4 = 25 });
        var d = Theirs(shape: row => row._attribute = (byte)defender);
        d.SetDamage(Mine(shape: row => row._attribute = (byte)attacker));
        Assert.Equal((damage, 1000 - damage), (Told(BattleEventKind.Blow).Single().Amount, d.Hp));
    }

    [Theory]
    [InlineData(0, false, 0, true)]
    [InlineData(0, false, 1, false)]
    [InlineData(0.5f, false, 50, true)]
    [InlineData(0.5f, true, 25, true)]
    [InlineData(0.5f, true, 26, false)]
    public void Skills_are_half_as_easy_to_dodge(float rate, bool skill, int roll, bool dodged)
    {
        Roraz a = Mine(), d = Theirs();
        d.fAddedDodgeRate = rate;
        Rolls(roll);
        if (skill) d.SetDamage(a, 1); else d.SetDamage(a);
        Assert.Equal(dodged ? (1000, BattleEventKind.Dodge) : (900, BattleEventKind.Blow), (d.Hp, Events.Single().Kind));
    }

    [Fact]
    public void Two_units_walk_up_and_fight_until_one_falls_the_same_way_for_the_same_seed()
    {
        List<string> Fight(int seed)
        {
            global::Engine.Stage.Reset();
            Events.Clear();
            Luck.Seed(seed);
            Roraz a = Mine(-4, row => row._base_eva_r = 3000), b = Theirs(4, row => row._base_cri_r = 3000);
            StartAttacking();
            Seconds(90);
            Assert.Single([a, b], unit => unit.Node.Active);
            return [.. Events.Select(e => e.ToString())];
        }
        var first = Fight(7);
        Assert.Equal(first, Fight(7));
        Assert.NotEqual(first, Fight(8));
    }
}
