/*
 * Fills table_account_level with a row for every level from the first step of the sheet to the
 * last. Steps must be in ascending order, and at least one must exist.
 */
namespace Content;

/// <summary>Account levels. The numbers between two levels of the sheet are interpolated.</summary>
sealed class LevelRule : IRule
{
    static readonly string[] fields = ["next_exp", "banana_max", "friend_max", "deck_cost_max", "skill_point_max"];

    public int Order => 0;

    public void Apply(Design design)
    {
        var steps = design.Sheet("levels").Rows;
        // The upper step is left to the next pair, so no level is added twice; the last has no
        // pair and follows separately.
        foreach (var (from, to) in steps.Zip(steps.Skip(1)))
            for (var level = from.Int("key"); level < to.Int("key"); level++)
                Add(design, from, to, level);
        Add(design, steps[^1], steps[^1], steps[^1].Int("key"));
    }

    static void Add(Design design, Row from, Row to, int level)
    {
        var first = from.Int("key");
        // At least 1, because the last step is paired with itself.
        var length = Math.Max(1, to.Int("key") - from.Int("key"));
        var row = design["table_account_level"].Add(level, from.Source);
        // Multiplies before the integer division, which cuts off fractions: from 50 to 55 over ten
        // levels, the fourth gets 50 + 5 * 3 / 10 = 51.
        foreach (var field in fields)
            row.Set(field, from.Int(field) + (to.Int(field) - from.Int(field)) * (level - first) / length);
    }
}
