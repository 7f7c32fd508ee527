/*
 * Checks when items that act by themselves in battle are used, on whom, and what a use costs.
 * CreateItem writes the table rows that ActiveSkillItem.Create reads, and the tests then set the
 * health of units and let time pass. Nothing calls the item directly: it reacts to the battle as
 * frames go by.
 */
using Game;
using QZO.TBL;

namespace Tests.Battle;

public class ItemTests : BattlefieldTest
{
    /// <summary>
    /// One key serves the item, its type and its skill, which links the rows to each other.
    /// </summary>
    const int Key = 66;

    /// <summary>
    /// Creates an item for up to three targets, with a cooldown of 2 s. Its buff has the value 300 and lasts 3 s.
    /// </summary>
    static ActiveSkillItem CreateItem(char type, string buff, eSkillTarget target, eSearchAnchor anchor, int count)
    {
        AddRows(new table_item.Data.Values { _key = Key, _type_key = Key, _item_type = (byte)type });
        // Both rows have to exist before Create is called, which returns null without them. The
        // cooldown is in hundredths of a second: 200 is 2 s.
        AddRows(new table_roraz_skill.Data.Values
        {
            _key = Key, _cooltime = 200, _target = (byte)target, _target_count = 3, _hc_value_1 = (int)anchor,
            _hc_value_2 = 1, _buff_type_1 = buff, _buff_value_1 = 300,
        });
        return ActiveSkillItem.Create(new("item"), Key, count)!;
    }

    [Fact]
    public void A_potion_heals_units_below_the_chosen_health_weakest_first_until_it_is_used_up()
    {
        Roraz[] team = [AddAlly(), AddAlly(), AddAlly()];
        var potion = CreateItem('P', "roraz_hp", eSkillTarget.myteam, eSearchAnchor.none, count: 3);
        // Half of the 1000 health is not yet below the limit, so the potion stays unused. At 499
        // it is used in the next frame: 499 + 300 = 799.
        team[0].CurrHealth = 500;
        Seconds(1);
        Assert.Equal((3, 0), (potion.ItemCnt, potion.Fill));

        team[0].CurrHealth = 499;
        Frames();
        Assert.Equal((799, 2), (team[0].Hp, potion.ItemCnt));

        team[0].CurrHealth = 30;
        team[1].CurrHealth = 10;
        team[2].CurrHealth = 20;
        Seconds(1);
        // One of the two seconds of cooldown has passed, so half of the fill is left and nobody
        // was healed yet.
        Assert.Equal((2, 0.5f), (potion.ItemCnt, potion.Fill));
        Seconds(5);
        // The two uses left go to the weakest, 10 and then 20. Nothing remains for the unit with
        // 30, and the fill stays at 1 for an item that is used up.
        Assert.Equal([30, 310, 320], team.Select(unit => unit.Hp));
        Assert.Equal((0, 1), (potion.ItemCnt, potion.Fill));

        potion.ItemCnt = 5; // an item that was used up stays so
        Seconds(5);
        Assert.Equal(30, team[0].Hp);
    }

    [Fact]
    public void A_scroll_loses_one_use_for_all_its_targets()
    {
        // The arguments are distances. Of four enemies the scroll takes the three nearest, so the
        // first one, at 4, stays free.
        Roraz[] enemies = [AddEnemy(4), AddEnemy(1), AddEnemy(2), AddEnemy(3)];
        var scroll = CreateItem('Q', "buff_freeze", eSkillTarget.enemy, eSearchAnchor.distance, count: 2);
        Frames(2);
        Assert.Equal([false, true, true, true], enemies.Select(enemy => enemy.State == eFSM_Roraz_State.Freeze));
        Assert.Equal(1, scroll.ItemCnt);
    }

    [Fact]
    public void A_healing_scroll_heals_only_units_below_the_chosen_health()
    {
        Roraz[] team = [AddAlly(), AddAlly(), AddAlly()];
        var scroll = CreateItem('Q', "roraz_hp", eSkillTarget.myteam, eSearchAnchor.hp, count: 2);
        team[0].CurrHealth = 600;
        Seconds(1);
        Assert.Equal((2, 600), (scroll.ItemCnt, team[0].Hp));
        team[1].CurrHealth = 400;
        Frames(2);
        // Only the unit with 400 gets the 300, although the scroll could reach three targets. One
        // use is gone.
        Assert.Equal((1, 600, 700, 1000), (scroll.ItemCnt, team[0].Hp, team[1].Hp, team[2].Hp));
    }

    [Theory]
    [InlineData('P'), InlineData('Q')] // a potion and a scroll
    public void Healing_items_are_used_even_on_a_unit_that_healing_damages(char type)
    {
        Roraz unit = AddAlly(), enemy = AddEnemy();
        // Turns healing into damage: 400 - 300 = 100. The item must neither foresee this nor wait,
        // and it loses one use.
        DeBuff.Give("buff_counterheal", unit, enemy, 0, time: 1000);
        unit.CurrHealth = 400;
        var item = CreateItem(type, "roraz_hp", eSkillTarget.myteam, eSearchAnchor.hp, count: 5);
        Seconds(1);
        Assert.Equal((100, 4), (unit.Hp, item.ItemCnt));
    }

    /// <summary>
    /// Relies on there being no rows under this key, so it must not add any itself.
    /// </summary>
    [Fact]
    public void An_item_without_table_rows_is_not_created() =>
        Assert.Null(ActiveSkillItem.Create(new("item"), Key, 1));
}
