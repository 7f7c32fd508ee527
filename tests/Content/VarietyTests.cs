/*
 * Checks the contents of the tables that RealTables provides: that features are used by some row,
 * that dungeons lead to certain rewards, and that bodies of one kind are balanced. The tests share
 * one static Design and only read from it. A failure can therefore come from an edit of a table as
 * well as from a change in the code.
 */
using System.Text.RegularExpressions;
using Content;

namespace Tests;

/// <summary>Tests that the tables make use of what the game can do.</summary>
public sealed class VarietyTests
{
    static readonly Design design = RealTables.Design;

    /// <summary>
    /// The anchors matter: ^1$ does not accept 10, and ^[1-9] accepts neither an empty field nor
    /// one that starts with 0.
    /// </summary>
    [Theory]
    [InlineData("package", "table_shop", "sell_type", "^1$")]
    [InlineData("card for a moment of battle", "table_option_card", "start_type_1", @"^\d\d$")]
    [InlineData("card with a second effect", "table_option_card", "start_type_2", "^[1-9]")]
    [InlineData("set of a single line", "table_setdeck", "deck_cd", @"^\d{3}$")]
    [InlineData("set that strengthens only the leader", "table_setdeck", "use_cha", "^1$")]
    [InlineData("set without effect in one mode", "table_setdeck", "ex_key", "^[1-9]")]
    [InlineData("skill that only helps others", "table_roraz_skill", "skill_type target", "^skill_melee_normal 2$")]
    [InlineData("skill against the nimblest", "table_roraz_skill", "skill_type hc_value_1", "^skill_melee_normal 4$")]
    [InlineData("dungeon for a single grade", "table_mahatribe", "Ipjang_type_value", "^..1$")]
    [InlineData("dungeon that excludes a grade", "table_mahatribe", "Ipjang_type_value", "^..2$")]
    public void Some_row_uses_each_feature(string feature, string table, string fields, string pattern)
    {
        // The fields are joined by spaces, so that one pattern can ask for several values in the
        // same row: skill_type and target give skill_melee_normal 2. One matching row is enough.
        bool isUsed = design[table].Rows.Any(row =>
            Regex.IsMatch(string.Join(' ', fields.Split(' ').Select(field => row[field])), pattern));
        Assert.True(isUsed, $"{table} has no {feature}");
    }

    [Fact]
    public void Dungeons_give_eggs_cards_and_rare_materials()
    {
        // Follows the first clear reward of each dungeon to its row in table_reward and on to the
        // items of its entries.
        var entries = design["table_mahatribe"].Rows.SelectMany(dungeon =>
            RewardTable.EntriesOf(design["table_reward"].Find(dungeon.Int("clear_reward_key_1"))!));
        var icons = entries
            .SelectMany(entry => RewardTable.ItemsOf(design, entry))
            .Select(item => item["icon"])
            .ToList();
        // Each icon has to turn up in some dungeon's reward, not in that of every dungeon.
        Assert.All(["Egg_01", "box_card", "book_skill"], icon => Assert.Contains(icon, icons));
    }

    [Fact]
    public void Bodies_differ_in_their_values_but_are_equally_strong()
    {
        var kinds = design["table_roraz"].Rows
            .Where(row => row.Int("grade") == 3)
            .GroupBy(row => (row["roraz_class"], row["roraz_rarity"]));
        Assert.All(kinds, kind =>
        {
            // There must be as many different triples of health, attack and defence as sets: four
            // sets need four triples.
            Assert.Equal(kind.DistinctBy(row => row["set_key"]).Count(),
                kind.DistinctBy(row => (row["base_hp"], row["base_atk"], row["base_def"])).Count());
            // damage grows with the square of the attack
            var strength = kind
                .Select(row => row.Float("base_hp") * row.Float("base_def") * MathF.Pow(row.Float("base_atk"), 2))
                .ToList();
            // The strongest may exceed the weakest by 5%. A body with 10% more attack counts 1.21
            // times as much, so its health times defence must be about 0.83 of the other's.
            Assert.InRange(strength.Max() / strength.Min(), 1, 1.05f);
        });
    }
}
