namespace Game;

/// <summary>Lets the player win a lesson soon: their skills come early, those of the opponents late.</summary>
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
