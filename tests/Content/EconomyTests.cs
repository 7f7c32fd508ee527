using Content;

namespace Tests;

public sealed class EconomyTests : TempFolder
{
    [Fact]
    public void Levels_grow_evenly_between_the_written_ones()
    {
        Write("design/levels.csv", "key,next_exp,banana_max,friend_max,deck_cost_max,skill_point_max\n1,100,60,20,26,1\n4,400,66,20,26,4\n");
        var design = new Design(folder);
        new LevelRule().Apply(design);
        Assert.Equal(["1: 100 60", "2: 200 62", "3: 300 64", "4: 400 66"],
            design["table_account_level"].Rows.Select(level => $"{level["key"]}: {level["next_exp"]} {level["banana_max"]}"));
    }

    [Theory]
    [InlineData("heart 20", 4, 0, 20, 10000)]
    [InlineData("water 3 50%", 11, 5100001, 3, 5000)]
    [InlineData("1150001 1 7", 11, 1150001, 1, 7)]
    [InlineData("roraz:special:dark 2 30", 20, 25, 2, 30)]
    public void Prizes_are_written_in_words(string text, int type, int key, int amount, int chance)
    {
        var row = Reward(text);
        Assert.Equal([type, key, amount, chance], new[] { "type", "key", "value", "probable" }.Select(field => row.Int($"item_{field}_1")));
    }

    [Theory]
    [InlineData("water", "'water' should read like")]
    [InlineData("watre 3", "there is no 'watre' in items.csv")]
    [InlineData("roraz:red:any 1", "'red' should be one of")]
    public void A_mistyped_prize_is_named(string text, string message) =>
        Assert.Contains($"rewards.csv:2: {message}", Assert.Throws<ContentException>(() => Reward(text)).Message);

    [Fact]
    public void The_first_lessons_can_be_followed_by_a_new_account()
    {
        var design = RealTables.Design;
        var start = Enumerable.Range(1, 3).SelectMany(key => Prizes(design["table_reward"].Find(key)!)).ToDictionary();

        var team = design["table_system_value"].Find(7)!;
        var cost = Enumerable.Range(1, 4).Sum(i => design["table_roraz"].Find(team.Int($"value_{i}"))!.Int("deck_cost"));
        Assert.InRange(cost, 1, design["table_account_level"].Find(1)!.Int("deck_cost_max"));

        var blanket = design["table_recipe"].Find(7400001)!;
        Assert.True(start[blanket.Int("material_key_1")] >= blanket.Int("material_value_1"));
        Assert.All([1150001, 6100002, 7600001], item => Assert.Contains(item, start));
    }

    static IEnumerable<(int, int)> Prizes(Row reward) =>
        from place in Enumerable.Range(1, 10)
        where reward.Int($"item_type_{place}") == 11
        select (reward.Int($"item_key_{place}"), reward.Int($"item_value_{place}"));

    Row Reward(string prize)
    {
        Write("design/items.csv", "key,id\n5100001,water\n");
        Write("design/rewards.csv", $"key,pick,prizes\n9,all,{prize}\n");
        var design = new Design(folder);
        new RewardRule().Apply(design);
        return design["table_reward"].Find(9)!;
    }
}
