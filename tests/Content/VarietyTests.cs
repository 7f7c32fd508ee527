using System.Text.RegularExpressions;
using Content;

namespace Tests;

/// <summary>Tests that the tables make use of what the game can do.</summary>
public sealed class VarietyTests
{
    static readonly Design design = RealTables.Design;

    [Theory]
    [InlineData("table_shop", "sell_type", "^1$")]
    [InlineData("table_option_card", "start_type_1", @"^\d\d$")]
    [InlineData("table_option_card", "start_type_2", "^[1-9]")]
    [InlineData("table_setdeck", "deck_cd", @"^\d{3}$")]
    [InlineData("table_setdeck", "use_cha", "^1$")]
    [InlineData("table_setdeck", "ex_key", "^[1-9]")]
    [InlineData("table_roraz_skill", "skill_type target", "^skill_melee_normal 2$")]
    [InlineData("table_roraz_skill", "skill_type hc_value_1", "^skill_melee_normal 4$")]
    [InlineData("table_mahatribe", "Ipjang_type_value", "^..1$")]
    [InlineData("table_mahatribe", "Ipjang_type_value", "^..2$")]
    public void A_row_uses_the_rule(string table, string fields, string pattern) =>
        Assert.Contains(design[table].Rows, row =>
            Regex.IsMatch(string.Join(' ', fields.Split(' ').Select(field => row[field])), pattern));

    [Fact]
    public void Dungeons_give_eggs_cards_and_rare_materials()
    {
        var prizes = design["table_mahatribe"].Rows.SelectMany(dungeon =>
            Loot.Of(design["table_reward"].Find(dungeon.Int("clear_reward_key_1"))!));
        var icons = prizes.SelectMany(prize => Loot.Items(design, prize)).Select(item => item["icon"]).ToList();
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
            Assert.Equal(kind.DistinctBy(row => row["set_key"]).Count(),
                kind.DistinctBy(row => (row["base_hp"], row["base_atk"], row["base_def"])).Count());
            // damage grows with the square of the attack
            var strength = kind
                .Select(row => row.Float("base_hp") * row.Float("base_def") * MathF.Pow(row.Float("base_atk"), 2))
                .ToList();
            Assert.InRange(strength.Max() / strength.Min(), 1, 1.05f);
        });
    }
}
