namespace Content;

/// <summary>Checks that skill levels have longer keys than grade upgrades, which share their table.</summary>
sealed class SkillLevelKeysDoNotCollide : ICheck
{
    public IEnumerable<string> Run(Design design) =>
        from row in design["table_roraz_upgrade"].Rows
        where row.Int("upgrade_group") != 0 && row.Int("key") < 10000
        select row.Problem("is a level step: its key must have at least five digits");
}
