namespace Content;

/// <summary>Level-up rows share a table with grade-up rows, which are found by four digits of a monster's key.</summary>
sealed class LevelStepsKeepOffGradeSteps : ICheck
{
    public IEnumerable<string> Run(Design design) =>
        from row in design["table_roraz_upgrade"].Rows
        where row.Int("upgrade_group") != 0 && row.Int("key") < 10000
        select row.Problem("is a level step: its key must have at least five digits");
}
