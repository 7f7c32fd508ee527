/*
 * Checks how a monster is built from its table row and the server's data: stats, scores, levels,
 * skill prices and the texts of its skills. The constructor fills small tables with round numbers,
 * from which the expected values can be worked out by hand; tests add the rows they need before
 * they ask for the monster. Most go through CommonUtil.GetRorazInfo, which returns a finished
 * monster, and then read its fields. The last test does the same with the real tables for every
 * monster.
 */
using Game;
using QZO.TBL;

namespace Tests;

public sealed class MonsterTests : StoreTest
{
    const int Key = 30203;

    /// <summary>
    /// The table keeps this very object, so a test can change a field after the row has been added.
    /// xUnit creates the class anew for each case, so the change does not reach other tests.
    /// </summary>
    readonly table_roraz.Data.Values row = new()
    {
        _key = Key, _roraz_class = 1, _grade = 3, _exp_group_key = 2, _random_count = 10, _skill_key = 7, _leader_buff_key = 8,
        _base_hp = 1000, _base_atk = 250, _base_def = 100, _n_atk_spd = 100, _up_random_hp = 2.5f,
        _up_random_atk = 0.5f, _up_random_def = 0.3f,
        _skill_upgrade_group = 4, _leader_upgrade_group = 14,
    };

    readonly AccountInventoryRorazVO serverData = new()
    {
        sid = 6, roraz_key = Key, awakening = 2, exp = 12, skill_level = 3, leader_skill_level = 2, lock_flag = 1,
        awakening_point_att_1 = 5, awakening_point_def_1 = 5, awakening_point_hp_1 = 5,
        awakening_point_att_2 = 10, awakening_point_def_2 = 10, awakening_point_hp_2 = 10,
        awakening_point_att_3 = 9, // rolled before the awakening was taken back
    };

    public MonsterTests()
    {
        AddRows(row);
        // The key is the group times ten plus the next awakening: group 2 with no awakening reads
        // row 21, and with two awakenings row 23.
        AddRows<table_roraz_exp.Data.Values>(new() { _key = 21, _next_exp = 300 }, new() { _key = 23, _next_exp = 700 },
            new() { _key = 24, _next_exp = 900 });
        AddRows<table_roraz_upgrade.Data.Values>(new() { _key = 1, _upgrade_group = 4, _upgrade_level = 9 },
            new() { _key = 2, _upgrade_group = 4, _upgrade_level = 10 });
        AddRows<table_system_value.Data.Values>(
            new() { _key = 10000, _value_1 = 100, _value_2 = 20, _value_3 = 10 }, // power by grade and awakening
            new() { _key = 102, _value_1 = 11, _value_2 = 12, _value_3 = 13, _value_4 = 14 }, // helper skills by class
            new() { _key = 131, _value_1 = 50, _value_3 = 100, _value_5 = 200 }, // for helpers of the first class
            new() { _key = 132, _value_5 = 200 });
    }

    [Fact]
    public void A_new_monster_has_the_values_of_its_table()
    {
        var roraz = new CRorazData(Key, 6);
        Assert.Equal((6, 203, 100, 1, 1, -1, 0),
            (roraz.m_nSID, roraz.m_nUpgradeKey, roraz.m_nAwakeningScore, roraz.m_nSkillLevel,
                roraz.m_nLeaderSkillLevel, roraz.m_nBrakkaDeckIndex, roraz.m_nNextExp));
        // The highest level in the upgrade group is the maximum. Group 14 has no rows here, which
        // leaves the leader skill at 1.
        Assert.Equal((10, 1), (roraz.m_nMaxSkillLevel, roraz.m_nMaxLeaderBuffLevel));
        Assert.Equal(300, new CBaseRoraz(Key).m_nNextExp);
        // An unknown key leaves the monster empty: even the id 6 that was passed in is not kept.
        Assert.Equal((0, 0), (new CRorazData(9, 6).m_nKey, new CRorazData(9, 6).m_nSID));
    }

    [Fact]
    public void All_values_are_computed_from_the_servers_data()
    {
        var roraz = CommonUtil.GetRorazInfo(serverData)!;
        // Each awakening scores its points against the 10 that _random_count allows: 5 of 10 makes
        // 50, 10 of 10 makes 100, and their average is 75. The third roll does not count yet, as
        // only two awakenings are done.
        Assert.Equal((75, 688, 12, 700),
            (roraz.m_nAwakeningScore, roraz.m_nCombatPoint, roraz.m_nCurExp, roraz.m_nNextExp));
        // All 15 points are multiplied by the growth per point and the sum is cut off: 1000 + 15 *
        // 2.5 = 1037.5 gives 1037, and 100 + 15 * 0.3 = 104.5 gives 104.
        Assert.Equal((1037, 257, 104), (roraz.m_cStat.nHP, roraz.m_cStat.nAtk, roraz.m_cStat.nDef));
        Assert.Equal((3, 2, true), (roraz.m_nSkillLevel, roraz.m_nLeaderSkillLevel, roraz.m_bLocked));
        // Awakenings are counted from 1, and 0 gives no stats. The second one adds 10 * 0.5
        // attack, 10 * 0.3 defence and 10 * 2.5 HP.
        Assert.Equal((100, new CRorazAwakening(5, 3, 25)), (roraz.GetAwakeningScore(2), roraz.GetAwakeningStat(2)));
        Assert.Equal((0, null), (roraz.GetAwakeningScore(0), roraz.GetAwakeningStat(0)));

        serverData.awakening = 3;
        serverData.lock_flag = 0;
        roraz.Update(serverData);
        // Now the third roll counts with 9 of 30 points: (50 + 100 + 30) / 3 = 60. The awakenings
        // have reached the grade, so there is no next level, although row 24 exists.
        Assert.Equal((60, 3, 0, false),
            (roraz.m_nAwakeningScore, roraz.m_nAwakeningCount, roraz.m_nNextExp, roraz.m_bLocked));
        serverData.awakening = 0;
        roraz.Update(serverData);
        // The rolls are still in the data but none counts any more, so attack is back at its base.
        // An update has to compute from the base, not add to the old values.
        Assert.Equal((100, 600, 250), (roraz.m_nAwakeningScore, roraz.m_nCombatPoint, roraz.m_cStat.nAtk));
    }

    [Fact]
    public void The_next_level_of_a_skill_has_the_price_of_that_level()
    {
        // the active skill is at level 3, the leader skill at level 2
        foreach (int group in (int[])[4, 14])
            for (byte level = 2; level <= 5; level++)
            {
                AddRows<table_roraz_upgrade.Data.Values>([new()
                {
                    _key = group * 100 + level, _upgrade_group = group, _upgrade_level = level, _cost_value = group * 1000 + level,
                }]);
            }
        var roraz = CommonUtil.GetRorazInfo(serverData)!;
        int? Fee(ESkillKind kind) => GrowthCost.OfSkill(roraz, kind)?.nFee;
        // The price is in the row of the level to be reached: active 3 to 4 costs 4 * 1000 + 4,
        // leader 2 to 3 costs 14 * 1000 + 3.
        Assert.Equal((4004, 14003), (Fee(ESkillKind.Active), Fee(ESkillKind.Leader)));
        // Neither group has a row for the next level, 11 and 6, so there is nothing to buy.
        roraz.SetSkillLevel(10, 5);
        Assert.Equal((null, null), (Fee(ESkillKind.Active), Fee(ESkillKind.Leader)));
    }

    [Theory]
    [InlineData(1, 11, 310.775f)] // ((1037 + half) / 10 + 257 + 104 + all of it + 1) / 2
    [InlineData(2, 12, 931.4f)]
    [InlineData(3, 0, 0f)] // no weights
    [InlineData(0, 0, 0f)]
    public void The_skill_of_a_helper_depends_on_its_class(byte rorazClass, int skill, float value)
    {
        row._roraz_class = rorazClass;
        var roraz = CommonUtil.GetRorazInfo(serverData)!;
        // The value in _value_5 divides for the first class but multiplies for the second: (103.7
        // + 257 + 104 + 1) * 2 = 931.4. Class 3 has skill 13 in row 102 but no row 133, and then
        // gets no skill at all.
        Assert.Equal(skill, roraz.m_nHelperSkillKey);
        Assert.Equal(value, roraz.m_fHelperSkillValue, 0.001f);
    }

    [Theory]
    // the text shows only values that grow, the first of them at {0}
    [InlineData(55, 10, "124.55% for 2.7 s")]
    [InlineData(55, 0, "124.55% for 0 s")]
    [InlineData(0, 10, "2.7% for 0 s")]
    [InlineData(0, 0, "0% for 0 s")]
    public void A_skill_is_described_at_its_level(int growth, int timeGrowth, string text)
    {
        // Values are in hundredths, and level 3 adds the growth twice: 123.45 + 2 * 0.55 = 124.55
        // and 2.5 + 2 * 0.1 = 2.7. A placeholder that gets no value shows 0.
        AddRows<table_string.Data.Values>([new() { _key = 1, _en_US = "{0}% for {1} s" }]);
        AddRows<table_roraz_skill.Data.Values>([new()
        {
            _key = 7, _desc_key = 1, _skill_value = 12345, _skill_up_dam = growth, _buff_value_1 = 250,
            _skill_up_time_1 = timeGrowth,
        }]);
        Assert.Equal(text, CommonUtil.GetRorazInfo(serverData)!.m_strSkillDesc);
    }

    [Theory]
    [InlineData(1000, 500, "9.6, 3.3")]
    [InlineData(0, 500, "3.3, 0")]
    public void A_leader_skill_is_described_at_its_level(int growth1, int growth2, string text)
    {
        // Unlike above, growth is a share of the value itself, with 1000 for 10% per level: 8 + 2
        // * 0.8 = 9.6 and 3 + 2 * 0.15 = 3.3. The minus sign is not shown, and a value without
        // growth gives up its place to the next one.
        AddRows<table_string.Data.Values>([new() { _key = 1, _en_US = "{0}, {1}" }]);
        AddRows<table_roraz_leader_buff.Data.Values>([new()
        {
            _key = 8, _desc_key = 1, _option_value_1 = 800, _value_type_1 = 100, _lb_up_dam_1 = growth1,
            _option_value_2 = -300, _value_type_2 = 100, _lb_up_dam_2 = growth2,
        }]);
        serverData.leader_skill_level = 3;
        Assert.Equal(text, CommonUtil.GetRorazInfo(serverData)!.m_strLeaderSkillDesc);
    }

    [Fact]
    public void Every_monster_of_the_game_has_its_texts_and_values()
    {
        RealTables.Load();
        Assert.NotEmpty(table_roraz.Data._list);
        foreach (var kind in table_roraz.Data._list)
        {
            serverData.roraz_key = kind._key;
            // Fully awakened, so that each monster is read at the end of its growth.
            serverData.awakening = kind._grade;
            var roraz = CommonUtil.GetRorazInfo(serverData)!;
            string[] texts =
            [
                roraz.m_strName, roraz.m_strDesc, roraz.m_strSkillName, roraz.m_strSkillDesc,
                roraz.m_strLeaderSkillName, roraz.m_strLeaderSkillDesc, roraz.m_strModelPath, roraz.m_strIconName,
            ];
            // A brace left in a text means that a placeholder was not filled in.
            Assert.DoesNotContain(texts, text => text == "" || text.Contains('{'));
            Assert.All([roraz.m_cStat.nHP, roraz.m_cStat.nAtk, roraz.m_cStat.nDef, roraz.m_nSkillCost,
                roraz.m_nCombatPoint, roraz.GetDeckCost(), roraz.m_nHelperSkillKey],
                number => Assert.True(number > 0));
            Assert.True(roraz.m_nMaxSkillLevel > 1 && float.IsFinite(roraz.m_fHelperSkillValue));
            // each level that can be bought changes the description
            Assert.NotEqual(roraz.m_strSkillDesc,
                CommonUtil.GetRorazSkillDesc(roraz.m_nSkillKey, roraz.m_nSkillLevel + 1));
            // Level 10 stands for any higher level: the text must differ from that at level 2
            // exactly if the leader skill can be upgraded.
            Assert.Equal(roraz.m_nMaxLeaderBuffLevel > 1,
                CommonUtil.GetRorazBuffDesc(roraz.m_nLeaderBuffKey, 10) != roraz.m_strLeaderSkillDesc);
        }
    }
}
