using Game;

namespace Content;

sealed class StagesCanBePlayed : ICheck
{
    const int Maniac = 3, Croud = 14;

    public IEnumerable<string> Run(Design design)
    {
        var stages = design["table_world"].Rows;
        var replays = design["table_deploy_r"].Rows.Select(row => row.Int("group_key")).ToHashSet();
        foreach (var stage in stages)
            if (stage.Int("deploy_key") is not 0 and var waves && !replays.Contains(waves))
                yield return stage.Problem($"has no waves once it is cleared: table_deploy_r needs a row of group {waves}");

        // The game takes the next row as the next stage, and the highest key as the furthest stage.
        var adventure = stages.Where(stage => stage.Int("type_1") <= Maniac).ToList();
        foreach (var (stage, next) in adventure.Zip(adventure.Skip(1)))
            if (next.Int("key") <= stage.Int("key"))
                yield return next.Problem("is played after a stage with a higher key");

        foreach (var waves in design["table_deploy"].Rows.Concat(design["table_deploy_r"].Rows))
            if (waves.Int("boss_key") != 0 && Enumerable.Range(4, 12).All(slot => waves.Int($"monster_key{slot / 4}_{slot % 4 + 1}") == 0))
                yield return waves.Problem("has a boss but no wave before it");

        if (design["table_system_value"].Find(SystemValues.CroudBossRooms.Key) is { } rooms
            && rooms.Int("value_2") > SystemValues.CroudBosses.Length)
        {
            yield return rooms.Problem("has more boss rooms than there are bosses");
        }
        if (!stages.Any(stage => stage.Int("type_1") == Croud))
            yield return $"table_world: the croud castle needs a row of type_1 {Croud}";
    }
}
