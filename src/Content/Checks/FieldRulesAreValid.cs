namespace Content;

sealed class FieldRulesAreValid : ICheck
{
    const int MonsterOfGroup = 1, Monster = 2, Attack = 3;

    public IEnumerable<string> Run(Design design)
    {
        var wild = design["table_roraz"].Rows.Where(m => m.Int("gps_deploy_key") > 0).Select(m => m.Int("select_group")).ToHashSet();
        foreach (var rule in design["table_deploy_info"].Rows)
        {
            var type = rule.Int("deploy_type");
            var key = rule.Int("deploy_key");
            if (type is < 1 or > 6)
                yield return rule.Problem($"has the unknown deploy_type {type}");
            if (rule.Int("deploy_count_max") <= rule.Int("deploy_count_min"))
                yield return rule.Problem("places no markers: their number is deploy_count_max - deploy_count_min");
            if (type == MonsterOfGroup && !wild.Contains(key))
                yield return rule.Problem($"uses group {key}, but no monster has it as its gps_deploy_key");
            if (type is Monster or Attack && design["table_roraz"].Find(key) == null)
                yield return rule.Problem($"places monster {key}, which is missing in table_roraz");
        }
    }
}
