namespace Content;

/// <summary>Whatever the game looks up for a monster is there.</summary>
sealed class MonstersAreComplete : ICheck
{
    // Monsters that the game names by key: tutorials, cards of the summoning, guides of the field.
    static readonly int[] _named =
    [
        1021215, 1021216, 1041232, 1181322, 1161442, 1391512, 1281132, 1061122, 1301241, 1221141, 1331124, 1031535, 1051515, 1061524,
        1231516, 1441116, 1241435, 1421525, 1431126, 8012526, 1011322,
        1021211, 8022312, 1351212, 1391311, 1091111, 1151111, 1051111, 1231212, 1441112, 1381111, 1011122, 1331121, 1251221, 1421521,
        1191221, 1101222, 1111121, 1181121, 1201121, 1141221, 1061121, 1401121, 1431121, 1291121, 1361121, 1321131, 1341231, 1371231,
        1411131, 1031132, 1211131, 1041132, 1241132, 1131232, 1071231, 1121331, 1281131, 1261141, 1271142, 1301142, 1081241, 1171142,
        1161141, 1311241,
    ];

    public IEnumerable<string> Run(Design design) =>
        design["table_roraz"].Rows.SelectMany(monster => Needs(monster)
                .Where(need => design[need.Table].Find(need.Key) == null)
                .Select(need => $"{monster.Source}: monster {monster["key"]} needs {need.Table} {need.Key}"))
            .Concat(_named.Where(key => design["table_roraz"].Find(key) == null)
                .Select(key => $"content/design/monsters.csv:1: monster {key} is missing"));

    static IEnumerable<(string Table, int Key)> Needs(Row monster)
    {
        var skill = monster.Int("skill_key");
        yield return ("table_string", monster.Int("name_key"));
        yield return ("table_string", monster.Int("desc_key"));
        yield return ("table_item", monster.Int("base_roraz") + 2300000);
        yield return ("table_roraz_leader_buff", monster.Int("leader_buff_key"));
        yield return ("table_roraz_skill", skill);
        yield return ("table_roraz_skill_action", skill);
        if (monster.Int("roraz_class") > 2)
            yield return ("table_roraz_skill_action", skill + 1);
        if (monster.Int("grade") < monster.Int("max_grade"))
            yield return ("table_roraz_upgrade", monster.Int("key") % 10000);
        for (var level = 1; level <= monster.Int("grade"); level++)
            yield return ("table_roraz_exp", monster.Int("exp_group_key") * 10 + level);
    }
}
