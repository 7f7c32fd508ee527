/*
 * Tests each row of table_roraz on its own numbers, then collects the table and key pairs that its
 * values call for and looks them all up in one loop. A row can yield several problems.
 */
using Game;

namespace Content;

/// <summary>Checks the numbers of monsters, and that their rows in other tables exist.</summary>
sealed class MonstersAreComplete : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        foreach (var monster in design["table_roraz"].Rows)
        {
            var grade = monster.Int("grade");
            if (grade is < 1 or > 6 || monster.Int("max_grade") is < 1 or > 6)
                yield return monster.Problem("has a grade or max_grade outside 1 to 6");
            if (monster.Int("attribute") is < 1 or > 5 || monster.Int("roraz_class") is < 1 or > 4)
                yield return monster.Problem("has no attribute or no class, so no tile can show it");
            if (monster.Int("random_count") == 0 || monster.Int("n_atk_spd") == 0)
                yield return monster.Problem("has random_count or n_atk_spd 0, which the game divides by");
            if (monster.Int("skill_key") < 100000)
                yield return monster.Problem("has a skill_key of fewer than six digits");

            var needed = new List<(string Table, int Key)>
            {
                ("table_item", Monster.BlockKeyOf(monster.Int("base_roraz"))),
            };
            // A monster that already has its max_grade cannot rise further, so it needs no upgrade
            // row.
            if (grade < monster.Int("max_grade"))
                needed.Add(("table_roraz_upgrade", GrowthRule.GradeKey(monster.Int("key"))));
            // One row is needed for each awakening from 0 to grade - 1. With exp_group_key 12 and
            // grade 3, these are the keys 121, 122 and 123.
            for (var awakening = 0; awakening < grade; awakening++)
                needed.Add(("table_roraz_exp", monster.Int("exp_group_key") * 10 + awakening + 1));
            if ((ERorazClass)monster.Int("roraz_class") is ERorazClass.LongRange or ERorazClass.Supporter)
                needed.Add(("table_roraz_skill_action", monster.Int("skill_key") + 1)); // the shot of a normal attack
            // Find returns null for a key without a row, and each such key gives its own problem.
            foreach (var (table, key) in needed)
                if (design[table].Find(key) == null)
                    yield return monster.Problem($"needs a row {key} in {table}");
        }
    }
}
