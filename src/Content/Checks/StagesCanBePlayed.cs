/*
 * Runs independent checks over the stage and wave tables: waves for replays, the order of the
 * adventure stages, waves before a boss, the number of boss rooms, and a row for the croud castle.
 */
using Game;

namespace Content;

/// <summary>Checks that every stage has waves, that stages are in order, and that the castle exists.</summary>
sealed class StagesCanBePlayed : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        var stages = design["table_world"].Rows;
        var replays = design["table_deploy_r"].Rows.Select(row => row.Int("group_key")).ToHashSet();
        // A deploy_key of 0 is passed over. Any other must occur as a group_key in table_deploy_r.
        foreach (var stage in stages)
            if (stage.Int("deploy_key") is not 0 and var waves && !replays.Contains(waves))
                yield return stage.Problem($"has no waves once it is cleared: table_deploy_r needs a row of group {waves}");

        // The game takes the next row as the next stage, and the highest key as the furthest stage.
        var adventure = stages.Where(stage => stage.Int("type_1") <= (int)EWorldType.Maniac).ToList();
        // Zip pairs each stage with its successor and stops before the last. Equal keys are
        // reported too: with 101, 103, 103 the third stage is at fault.
        foreach (var (stage, next) in adventure.Zip(adventure.Skip(1)))
            if (next.Int("key") <= stage.Int("key"))
                yield return next.Problem("is played after a stage with a higher key");

        foreach (var waves in design["table_deploy"].Rows.Concat(design["table_deploy_r"].Rows))
        {
            // Reads twelve slots, monster_key1_1 to monster_key3_4. One filled slot in any wave is
            // enough.
            var monsters =
                from wave in Enumerable.Range(1, 3)
                from slot in Enumerable.Range(1, 4)
                select waves.Int($"monster_key{wave}_{slot}");
            if (waves.Int("boss_key") != 0 && monsters.All(monster => monster == 0))
                yield return waves.Problem("has a boss but no wave before it");
        }

        // The number of rooms comes from a table but the bosses from an array in the code, so the
        // two must be changed together.
        var bossRooms = SystemValues.CroudBossRooms;
        if (design["table_system_value"].Find(bossRooms.Key) is { } rooms
            && rooms.Int($"value_{bossRooms.Column}") > SystemValues.CroudBosses.Length)
        {
            yield return rooms.Problem("has more boss rooms than there are bosses");
        }
        if (!stages.Any(stage => stage.Int("type_1") == (int)EWorldType.Croud))
            yield return $"table_world: the croud castle needs a row of type_1 {(int)EWorldType.Croud}";
    }
}
