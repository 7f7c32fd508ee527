/*
 * Checks the rules that turn written levels and rewards into tables, and the promises that the
 * real tables make to a player. Tests of rules write small CSV files into a temporary folder and
 * apply one rule or check to them. Tests of promises only read RealTables.Design and follow keys
 * from table to table, so they fail when an edit breaks such a chain.
 */
using Content;
using Game;

namespace Tests;

public sealed class EconomyTests : TempFolder
{
    [Fact]
    public void The_values_between_two_written_levels_are_interpolated()
    {
        // Levels 2 and 3 are missing. From 1 to 4 there are three steps, so next_exp grows by (400
        // - 100) / 3 = 100 and banana_max by (66 - 60) / 3 = 2.
        Write("design/levels.csv",
            "key,next_exp,banana_max,friend_max,deck_cost_max,skill_point_max\n1,100,60,20,26,1\n4,400,66,20,26,4\n");
        var design = new Design(folder);
        new LevelRule().Apply(design);
        Assert.Equal(["1: 100 60", "2: 200 62", "3: 300 64", "4: 400 66"],
            design["table_account_level"].Rows
                .Select(level => $"{level["key"]}: {level["next_exp"]} {level["banana_max"]}"));
    }

    /// <summary>
    /// A chance counts in ten-thousandths: none written means 10000, 50% means 5000, and a plain
    /// number such as 7 is taken as it is. A numeric key needs no entry in items.csv, while a name
    /// such as water is looked up there.
    /// </summary>
    [Theory]
    [InlineData("heart 20", 4, 0, 20, 10000)]
    [InlineData("water 3 50%", 11, 5100001, 3, 5000)]
    [InlineData("1150001 1 7", 11, 1150001, 1, 7)]
    [InlineData("roraz:special:dark 2 30", 20, 25, 2, 30)]
    public void A_reward_is_read_from_words(string text, int type, int key, int amount, int chance)
    {
        var row = ReadReward(text);
        Assert.Equal([type, key, amount, chance],
            new[] { "type", "key", "value", "probable" }.Select(field => row.Int($"item_{field}_1")));
    }

    [Theory]
    [InlineData("water", "'water' must look like")]
    [InlineData("watre 3", "there is no 'watre' in items.csv")]
    [InlineData("roraz:red:any 1", "'red' must be one of")]
    public void A_mistake_in_a_reward_is_reported(string text, string message) =>
        Assert.Contains($"rewards.csv:2: {message}", Assert.Throws<ContentException>(() => ReadReward(text)).Message);

    [Fact]
    public void A_new_account_has_what_the_first_lessons_need()
    {
        var design = RealTables.Design;
        var start = Enumerable.Range(1, 3) // the rewards with the items of new accounts
            .SelectMany(key => FindItems(design["table_reward"].Find(key)!))
            .ToDictionary();

        // The four values of this row are the keys of the team, whose summed cost must fit the
        // limit of level 1.
        var team = design["table_system_value"].Find(7)!;
        var cost = Enumerable.Range(1, 4)
            .Sum(i => design["table_roraz"].Find(team.Int($"value_{i}"))!.Int("deck_cost"));
        Assert.InRange(cost, 1, design["table_account_level"].Find(1)!.Int("deck_cost_max"));

        var blanket = design["table_recipe"].Find(7400001)!;
        Assert.True(start[blanket.Int("material_key_1")] >= blanket.Int("material_value_1"));
        int[] cardBoosterAndStarfruit = [1150001, 6100002, 7600001];
        Assert.All(cardBoosterAndStarfruit, item => Assert.Contains(item, start));
    }

    [Fact]
    public void A_material_drops_in_the_stage_that_its_description_names()
    {
        var design = RealTables.Design;
        string Text(Row row, string field) => design["table_string"].Find(row.Int(field))!["en_US"];
        string StageName(Row stage)
        {
            // The name of a world has the key 7000 + type_1, and is added in brackets because it
            // is part of what item descriptions quote.
            var world = design["table_string"].Find(7000 + stage.Int("type_1"))!["en_US"];
            return $"{string.Format(Text(stage, "name_key"), stage["type_2"], stage["type_3"])} ({world})";
        }
        var stages = design["table_world"].Rows
            .Where(static stage => stage.Int("type_1") <= 3)
            .ToDictionary(StageName);
        int namedStages = 0;
        // Each item of type 22 needs "From: " in its description. Only the first source is
        // followed, and only if it ends with a bracket as stage names do; it must then be a stage
        // of the first three worlds.
        foreach (var item in design["table_item"].Rows.Where(static item => item.Int("item_type") == 22))
            if (Text(item, "desc_key").Split("From: ")[1].Split(", ")[0] is var source && source.EndsWith(')'))
            {
                namedStages++;
                var reward = design["table_reward"].Find(stages[source].Int("clear_reward_key"))!;
                Assert.Contains(item.Int("key"), FindItems(reward).Select(static entry => entry.Key));
            }
        // If the wording changed, the filter above could skip all items and the test would prove
        // nothing.
        Assert.True(namedStages > 60);
    }

    [Fact]
    public void A_new_account_has_the_team_of_the_lessons_and_the_first_stages_drop_its_materials()
    {
        var design = RealTables.Design;
        var starters = design["table_ai_set"].Rows
            .Where(row => row.Int("contens_type") == 0)
            .Select(row => row.Int("roraz_key"))
            .ToList();
        var team = design["table_system_value"].Find(7)!;
        // the first lesson raises the leader by a grade
        Assert.Equal([team.Int("value_1") - 1, team.Int("value_2"), team.Int("value_3"), team.Int("value_4")],
            starters);

        var drops = design["table_world"].Rows.Take(4)
            .SelectMany(stage => FindItems(design["table_reward"].Find(stage.Int("clear_reward_key"))!))
            .Select(entry => entry.Key)
            .ToList();
        Assert.All(starters, key =>
        {
            // Both kinds of material must drop in the first four rows of the world table: the
            // unit's own block, and what its upgrade needs. The upgrade row is found by the last
            // four digits of the unit's key.
            Assert.Contains(design["table_roraz"].Find(key)!.Int("base_roraz") + CRorazData.FirstBlock, drops);
            Assert.Contains(design["table_roraz_upgrade"].Find(key % 10000)!.Int("material_key_1"), drops);
        });
    }

    [Fact]
    public void Items_that_cannot_be_earned_again_and_again_are_reported()
    {
        // 1 is sold. The box 2 is crafted from it and contains the mask 3, which opens the dungeon with 4. 5 and 6 are
        // crafted from each other. 7 is given only once, and opens the dungeon with 8.
        Write("tables/table_item.csv", "key,item_type,type_key\n1\n2,101,3\n3\n4\n5\n6\n7\n8\n");
        Write("tables/table_shop.csv", "key,item_type,type_key\n1,11,1\n");
        // Item 5 needs 6 as well as 1, so a recipe counts only if all its materials can be earned;
        // that 1 is sold does not help. The empty second material of the other rows asks for
        // nothing.
        Write("tables/table_recipe.csv", "key,make_item,material_key_1,material_key_2\n2,2,1\n5,5,1,6\n6,6,5\n");
        Write("tables/table_reward.csv",
            "key,item_type_1,item_key_1,item_probable_1\n3,11,3,1\n4,11,4,1\n7,11,7,1\n8,11,8,1\n");
        Write("tables/table_mahatribe.csv", "key,Ipjang_key_1,clear_reward_key_1\n1,3,4\n2,7,8\n");
        // A repeat_type of 0 makes the gift of 7 a single one, which leaves 8 without a lasting
        // source too.
        Write("tables/table_attend.csv", "key,repeat_type,day_scope,day_reward_1\n1,0,1,7\n");
        var messages = new EverythingHasASource().Run(new Design(folder));
        // The third word of a message is the item. The list must match exactly, so reporting one
        // of 1 to 4 would also fail.
        Assert.Equal(["5", "6", "7", "8"], messages.Select(message => message.Split(' ')[2]));
    }

    /// <summary>
    /// The chance is ignored, so a rare drop counts as much as a certain one.
    /// </summary>
    static IEnumerable<(int Key, int Amount)> FindItems(Row reward) =>
        RewardTable.EntriesOf(reward)
            .Where(entry => entry.Type == Goods.ItemReward)
            .Select(entry => (entry.Key, entry.Amount));

    Row ReadReward(string text)
    {
        Write("design/items.csv", "key,id\n5100001,water\n");
        Write("design/rewards.csv", $"key,pick,prizes\n9,all,{text}\n");
        var design = new Design(folder);
        new RewardRule().Apply(design);
        return design["table_reward"].Find(9)!;
    }
}
