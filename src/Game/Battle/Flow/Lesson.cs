namespace Game;

/// <summary>Lessons are won, and soon: the pupil's skills come early, the teacher's late.</summary>
static class Lesson
{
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
}
