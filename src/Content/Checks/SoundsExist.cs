/*
 * Gathers the sound names that the game needs from two sources, the enums in the code and the
 * sound columns of four tables, and reports those without a recipe in the sounds folder. The enum
 * members themselves are the names of the recipes, so renaming one requires renaming its recipe.
 */
using Game;

namespace Content;

/// <summary>Checks that every sound named in the code or in a table has a recipe.</summary>
sealed class SoundsExist : ICheck
{
    static readonly (string Table, string[] Columns)[] named =
    [
        ("table_roraz", ["roraz_sound", "die_sound", "skill_sound", "hit_sound", "gps_sound"]),
        ("table_roraz_skill", ["skill_sound", "hit_sound"]),
        ("table_world", ["bgm_sound"]),
        ("table_mahatribe", ["bgm_sound"]),
    ];

    /// <summary>Sounds that are never played. They keep the numbers of the others unchanged.</summary>
    static readonly GameSoundManager.GameSound[] unused =
    [
        GameSoundManager.GameSound.battle_common_4,
        GameSoundManager.GameSound.battle_shoot_6, GameSoundManager.GameSound.battle_shoot_7,
        GameSoundManager.GameSound.ef_item_bless, GameSoundManager.GameSound.ef_item_eye,
        GameSoundManager.GameSound.ef_notice, GameSoundManager.GameSound.ef_roulette,
        GameSoundManager.GameSound.ef_trapbox, GameSoundManager.GameSound.snd_ui_battle,
    ];

    public IEnumerable<string> Run(Design design)
    {
        var recipes = Sounds.SoundFiles.Names(Path.Combine(design.Folder, "sounds"));
        // Members listed in unused need no recipe. Enum.GetNames sorts by value, so Skip(1) leaves
        // out the first member of GameMusic by value, not by place in the source.
        var code = Enum.GetValues<GameSoundManager.GameSound>()
            .Except(unused)
            .Select(static sound => $"{sound}")
            .Concat(Enum.GetNames<GameSoundManager.GameMusic>().Skip(1));
        foreach (var name in code.Where(name => !recipes.Contains(name)))
            yield return $"content/sounds: the game needs a sound {name}";

        // Both an empty cell and "0" mean that the row plays no sound. A row can yield one problem
        // for each column.
        foreach (var (table, columns) in named)
            foreach (var row in design[table].Rows)
                foreach (var column in columns)
                    if (row[column] is var name and not ("" or "0") && !recipes.Contains(name))
                        yield return row.Problem($"plays {name}, which has no recipe");
    }
}
