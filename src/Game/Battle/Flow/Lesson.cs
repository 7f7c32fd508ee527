using Engine;

namespace Game;

/// <summary>Tells the guide of the first battle when there is something to explain: a skill is ready, the ring is on its mark, it is over.</summary>
public sealed class Lesson : Component
{
    /// <summary>The guide's next step.</summary>
    public Action Step = static () => { };

    /// <summary>Lessons are won, and soon: the pupil's skills come early, the teacher's late.</summary>
    public static void Strengthen(Roraz unit, EBattleType eType)
    {
        int nKey = unit.RorazData.m_nKey;
        if (eType == EBattleType.BrakkaGo)
        {
            if (!unit.IsMyTeam) return;
            unit.SetOptionCardSkillForTutorial(bEnemy: false);
            unit.SetOptionCardAttackForTutorial();
        }
        else if (unit.IsMyTeam ? nKey == SystemValues.LessonTeam[0] || nKey == SystemValues.LessonTeam[3] : nKey == SystemValues.LessonOpponents[2])
            unit.SetOptionCardSkillForTutorial(bEnemy: !unit.IsMyTeam);
    }

    protected override void OnStart() => StartRoutine(Tutorial_Battle(Get<BattleManager>()!));

    IEnumerator<Wait> Tutorial_Battle(BattleManager battle)
    {
        battle.SkillUse.Circle.LessonStep += () => Step();
        foreach (int nSlot in (int[])[0, 3])
        {
            yield return Wait.Until(() => IsOver() || battle.Mine.GetRoraz(nSlot) is { } unit && battle.SkillUse.IsEnforceSkill(unit));
            if (!IsOver()) Step();
        }
        yield return Wait.Until(IsOver);
        Step();

        bool IsOver() => battle.CurrentStateID == eFSM_Battle_State.BattleEnding;
    }
}
