using Engine;
using Game;
using Tests.Journeys;

namespace Tests.Month;

// A round with the first card that the camera finds.
public partial class MonthOfPlay
{
    void Summoning()
    {
        if (temper.SummonEvery == 0 || diary.Today % temper.SummonEvery != 1) return;
        Player.EnterCards();
        Press("Start!");
        var battle = Stage.Find<PlayActiveSkill>()!;
        Await(() => battle.m_isBattleStart, Frame, patience: 30);
        Await(() =>
        {
            SummonJourney.SteerAtEnemy();
            return !battle.m_isBattleStart;
        }, Frame, LongestBattle);
        SummonJourney.Steer(default);
        Press("OK");
        Look();
    }
}
