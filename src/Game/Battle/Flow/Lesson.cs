namespace Game;

/// <summary>Makes battles in lessons quick to win, through cooldowns and, in the field, stronger attacks.</summary>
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
        else
        {
            bool isChosen = unit.IsMyTeam
                ? key == SystemValues.LessonTeam[0] || key == SystemValues.LessonTeam[3]
                : key == SystemValues.LessonOpponents[2];
            if (isChosen) unit.SetOptionCardSkillForTutorial(enemy: !unit.IsMyTeam);
        }
    }
}
