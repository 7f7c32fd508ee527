using Game;
using static Game.PassiveSkill;

namespace Content;

/// <summary>
/// Each tick of damage over time counts as a hit. A passive that responds to hits with more of it would trigger itself
/// endlessly.
/// </summary>
sealed class DamageOverTimeDoesNotTriggerItself : ICheck
{
    public static bool TriggersItself(int trigger, int target, string effect) =>
        Skills.Is<DamageOverTime>(effect) && (eStartTypeName)trigger switch
        {
            eStartTypeName.be_attacked_psv or eStartTypeName.be_attacked_chance_psv
                or eStartTypeName.health_half_psv => true,
            // a critical tick counts as a skill's hit, for which the target "enemy" is nobody
            eStartTypeName.critical_succeed_psv => target != (int)BaseSkill.eRestricted_target.enemy,
            _ => false,
        };

    public IEnumerable<string> Run(Design design) =>
        from row in design["table_roraz_leader_buff"].Rows.Concat(design["table_option_card"].Rows)
        from i in Enumerable.Range(1, 2)
        where TriggersItself(row.Int($"start_type_{i}"), row.Int($"target_{i}"), row[$"option_type_{i}"])
        select row.Problem($"would trigger itself endlessly: each tick of {row[$"option_type_{i}"]} counts as a hit");
}
