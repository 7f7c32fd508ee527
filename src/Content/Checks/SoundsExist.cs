using Game;

namespace Content;

/// <summary>Every sound that the code or a table names has a recipe.</summary>
sealed class SoundsExist : ICheck
{
    static readonly (string Table, string[] Columns)[] named =
    [
        ("table_roraz", ["roraz_sound", "die_sound", "skill_sound", "hit_sound", "gps_sound"]),
        ("table_roraz_skill", ["skill_sound", "hit_sound"]),
        ("table_world", ["bgm_sound"]),
        ("table_mahatribe", ["bgm_sound"]),
    ];

    public IEnumerable<string> Run(Design design)
    {
        var recipes = Sounds.SoundFiles.Names(Path.Combine(design.Folder, "sounds"));
        var code = Enum.GetNames<GameSoundManager.GameSound>().Concat(Enum.GetNames<GameSoundManager.GameMusic>().Skip(1));
        foreach (var name in code.Where(name => !recipes.Contains(name)))
            yield return $"content/sounds: the game needs a sound {name}";

        foreach (var (table, columns) in named)
            foreach (var row in design[table].Rows)
                foreach (var column in columns)
                    if (row[column] is var name and not ("" or "0") && !recipes.Contains(name))
                        yield return row.Problem($"plays {name}, which has no recipe");
    }
}
