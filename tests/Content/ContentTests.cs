using Content;

namespace Tests;

public sealed class ContentTests
{
    static readonly Design _design = Design.Load(Path.Combine(Build.Root, "content"));

    [Fact]
    public void Authored_content_keeps_every_rule() => Assert.Empty(CheckStep.Messages(_design));

    [Fact]
    public void New_players_win_the_first_chapter_with_time_to_spare()
    {
        var fight = new Fight(_design);
        var starters = BalanceStep.Starters(_design);
        Assert.Equal(4, starters.Count);
        foreach (var stage in _design["table_world"].Rows.Take(10))
        {
            var (seconds, health) = fight.Run(starters, 1, stage.Int("key"));
            Assert.True(health > 0.5f && seconds < stage.Int("game_time") / 100f / 2, $"{stage["key"]}: {health:0%} left after {seconds:0} s");
        }
    }

    // One broken row a rule: each must be found, and named with its place.
    [Theory]
    [InlineData("table_roraz", "skill_key", 5, "table_roraz_skill 5")]
    [InlineData("table_deploy", "monster_key1_1", 5, "monster 5, which does not exist")]
    [InlineData("table_world", "deploy_key", 5, "no enemies for the second time")]
    [InlineData("table_roraz_skill", "skill_up_dam", 0, "growing numbers")]
    [InlineData("table_setdeck", "use_key_1", 5, "unknown effect '5'")]
    [InlineData("table_deploy_info", "deploy_key", 5, "no monster for 5")]
    public void Broken_rows_are_found(string table, string field, int value, string message)
    {
        var design = Design.Load(Path.Combine(Build.Root, "content"));
        var row = design[table].Rows[0].Set(field, value);
        Assert.Contains(CheckStep.Messages(design), found => found.StartsWith(row.Source) && found.Contains(message));
    }
}
