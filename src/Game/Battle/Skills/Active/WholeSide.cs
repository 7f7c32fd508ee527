/*
 * Applies the whole effect within Begin, then a routine ends the use one frame later, so the unit
 * stays active and bodiless until then.
 */
using Engine;

namespace Game;

/// <summary>Gives its buff to all allies except the unit itself, or to all enemies, which also take damage.</summary>
public sealed class skill_atk_to_allybuff_notme : ActiveSkill
{
    protected override void Begin()
    {
        bActivate = true;
        owner.HasBody = false;
        var targetSide = (eSkillTarget)skillTableInfo._target;
        if (targetSide is <= eSkillTarget.none or > eSkillTarget.myteam)
            Logger.WarnOnce($"{ClassName} activeskill target is none ~ ");
        else
            foreach (var unit in (targetSide == eSkillTarget.enemy ? owner.Enemies : owner.Allies).Snapshot())
            {
                // Leaves out the unit itself even if the row targets its whole team.
                if (unit == owner || !unit.IsFighting) continue;
                RaiseHit(unit);
                AddDebuffToObject(unit);
                if (targetSide == eSkillTarget.enemy) unit.SetDamage(owner, fAttackDamage);
            }
        // If a hit has already ended the use, a routine started now would still move the unit a
        // frame later.
        if (IsRunning) StartRoutine(StopRunning());
    }

    IEnumerator<Wait> StopRunning()
    {
        yield return Wait.Frame;
        // Keeps only the progress along X; height and depth return to 0.
        owner.Position = new(owner.Position.X, 0, 0);
        OnExit();
    }
}
