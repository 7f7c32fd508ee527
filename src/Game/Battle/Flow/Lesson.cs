namespace Game;

/// <summary>
/// Helps the player to win a lesson quickly: the first skills of some of their units are ready earlier, that of an
/// opponent later. In the field, those of all the player's units are ready earlier, and their attack is stronger.
/// </summary>
static class Lesson
{
    public static void Strengthen(Roraz unit, EBattleType type)
    {
        if (type == EBattleType.BrakkaGo)
        {
            if (!unit.IsMyTeam) return;
            unit.SetOptionCardSkillForTutorial(enemy: false);
            unit.SetOptionCardAttackForTutorial();
        }
        else
        {
            int key = unit.RorazData.m_nKey;
            bool isChosen = unit.IsMyTeam
                ? key == SystemValues.LessonTeam[0] || key == SystemValues.LessonTeam[3]
                : key == SystemValues.LessonOpponents[2];
            if (isChosen) unit.SetOptionCardSkillForTutorial(enemy: !unit.IsMyTeam);
        }
    }
}
