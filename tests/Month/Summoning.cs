using Engine;
using Game;
using Tests.Journeys;

namespace Tests.Month;

// The player summons the first card that the camera finds, and plays a round.
public partial class MonthOfPlay
{
    void Summoning()
    {
        if (profile.SummonInterval == 0 || log.Today % profile.SummonInterval != 1) return;
        Player.EnterCards();
        Press("Start!");
        var battle = Stage.Find<PlayActiveSkill>()!;
        Await(() => battle.m_isBattleStart, Frame, timeout: 30);
        Await(() =>
        {
            SummonJourney.SteerAtEnemy();
            return !battle.m_isBattleStart;
        }, Frame, BattleTimeout);
        SummonJourney.Steer(default);
        Press("OK");
        Synchronise();
    }
}
