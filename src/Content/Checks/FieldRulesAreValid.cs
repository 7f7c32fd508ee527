/*
 * Tests each row of table_deploy_info for a known type, a positive number of markers and existing
 * monsters. The tests are independent, so one row can yield several problems.
 */
using Game;

namespace Content;

/// <summary>Checks the rules that place markers on the field.</summary>
sealed class FieldRulesAreValid : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        // Only monsters with a gps_deploy_key above 0 make a group usable, so a group without any
        // is missing from this set.
        var groups = design["table_roraz"].Rows
            .Where(monster => monster.Int("gps_deploy_key") > 0)
            .Select(monster => monster.Int("select_group"))
            .ToHashSet();
        foreach (var rule in design["table_deploy_info"].Rows)
        {
            var type = rule.Int("deploy_type");
            var key = rule.Int("deploy_key");
            // This relies on the two constants being the lowest and highest type. A type added
            // outside them needs a new bound.
            if (type is < DeployInfoVO.DEPLOY_TYPE_RORAZ_GROUP or > DeployInfoVO.DEPLOY_TYPE_ITEM_RECOVERY)
                yield return rule.Problem($"has the unknown deploy_type {type}");
            // The maximum itself is not reached: 2 and 5 place three markers, while 3 and 3 place
            // none.
            if (rule.Int("deploy_count_max") <= rule.Int("deploy_count_min"))
                yield return rule.Problem("places no markers: their number is deploy_count_max - deploy_count_min");
            if (type == DeployInfoVO.DEPLOY_TYPE_RORAZ_GROUP && !groups.Contains(key))
                yield return rule.Problem($"uses group {key}, in which no monster has a gps_deploy_key");
            if (type is DeployInfoVO.DEPLOY_TYPE_RORAZ_KEY or DeployInfoVO.DEPLOY_TYPE_ATTACK
                && design["table_roraz"].Find(key) == null)
                yield return rule.Problem($"places monster {key}, which is missing in table_roraz");
        }
    }
}
