namespace Game;

/// <summary>Lessons are won, and soon: the pupil's skills come early, the teacher's late.</summary>
static class Lesson
{
    public static void Strengthen(Roraz unit, EBattleType type)
    {
        int key = unit.RorazData.m_nKey;
        if (type == EBattleType.BrakkaGo)
        {
            if (!unit.IsMyTeam) return;
            unit.SetOptionCardSkillForTutorial(enemy: false);
            unit.SetOptionCardAttackForTutorial();
        }
        else if (unit.IsMyTeam
            ? key == SystemValues.LessonTeam[0] || key == SystemValues.LessonTeam[3]
            : key == SystemValues.LessonOpponents[2])
            unit.SetOptionCardSkillForTutorial(enemy: !unit.IsMyTeam);
    }
}
