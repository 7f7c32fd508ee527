using Game;
using QZO.TBL;

namespace Tests.Battle;

public class ItemTests : BattlefieldTest
{
    const int Key = 66;

    /// <summary>For up to three units, with a cool time of 2 s. Its buff has the value 300 and lasts 3 s.</summary>
    static ActiveSkillItem Item(char type, string buff, eSkillTarget target, eSearchAnchor anchor, int count)
    {
        Rows(new table_item.Data.Values { _key = Key, _type_key = Key, _item_type = (byte)type });
        Rows(new table_roraz_skill.Data.Values
        {
            _key = Key, _cooltime = 200, _target = (byte)target, _target_count = 3, _hc_value_1 = (int)anchor, _hc_value_2 = 1,
            _buff_type_1 = buff, _buff_value_1 = 300,
        });
        return ActiveSkillItem.Create(new("item"), Key, count)!;
    }

    [Fact]
    public void A_potion_waits_for_the_hurt_and_is_drunk_by_the_weakest_as_far_as_it_goes()
    {
        Roraz[] team = [Mine(), Mine(), Mine()];
        var potion = Item('P', "roraz_hp", eSkillTarget.myteam, eSearchAnchor.none, count: 3);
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
        Assert.Equal((2, 0.5f), (potion.ItemCnt, potion.Fill));
        Seconds(5);
        Assert.Equal([30, 310, 320], team.Select(unit => unit.Hp));
        Assert.Equal((0, 1), (potion.ItemCnt, potion.Fill));

        potion.ItemCnt = 5; // once closed it stays so
        Seconds(5);
        Assert.Equal(30, team[0].Hp);
    }

    [Fact]
    public void A_scroll_is_used_once_for_all_that_it_reaches()
    {
        Roraz[] enemies = [Theirs(4), Theirs(1), Theirs(2), Theirs(3)];
        var scroll = Item('Q', "buff_freeze", eSkillTarget.enemy, eSearchAnchor.distance, count: 2);
        Frames(2);
        Assert.Equal([false, true, true, true], enemies.Select(enemy => enemy.State == eFSM_Roraz_State.Freeze));
        Assert.Equal(1, scroll.ItemCnt);
    }

    [Fact]
    public void A_scroll_that_heals_reaches_only_those_below_the_chosen_health()
    {
        Roraz[] team = [Mine(), Mine(), Mine()];
        var scroll = Item('Q', "roraz_hp", eSkillTarget.myteam, eSearchAnchor.hp, count: 2);
        team[0].CurrHealth = 600;
        Seconds(1);
        Assert.Equal((2, 600), (scroll.ItemCnt, team[0].Hp));
        team[1].CurrHealth = 400;
        Frames(2);
        Assert.Equal((1, 600, 700, 1000), (scroll.ItemCnt, team[0].Hp, team[1].Hp, team[2].Hp));
    }

    [Theory]
    [InlineData('P'), InlineData('Q')]
    public void Healing_comes_to_the_hurt_even_where_a_curse_turns_it_round(char type)
    {
        Roraz cursed = Mine(), enemy = Theirs();
        DeBuff.Give("buff_counterheal", cursed, enemy, 0, time: 1000);
        cursed.CurrHealth = 400;
        var item = Item(type, "roraz_hp", eSkillTarget.myteam, eSearchAnchor.hp, count: 5);
        Seconds(1);
        Assert.Equal((100, 4), (cursed.Hp, item.ItemCnt));
    }

    [Fact]
    public void An_item_without_rows_is_left_out() => Assert.Null(ActiveSkillItem.Create(new("item"), Key, 1));
}
