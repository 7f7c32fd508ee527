using Engine;

namespace Game;

/// <summary>The absolute ranking: best of three against one opponent. Each round restores teams and clock.</summary>
public sealed class RankChecker : BattleRoundEndChecker
{
    public override int nIdxRoundMax => 2;
    public override bool RenewsPassives => true;

    protected override float PauseAfterRound => battle.TimeScaler.DefaultTimeScale > 1 ? 9 : 4.5f;

    /// <summary>Running out of time loses the round, whoever is ahead. Only the third compares the teams.</summary>
    protected override eWinType Judge() =>
        battle.Clock.bTimeOut && battle.nCurrWave < nIdxRoundMax && !AreOpponentsDefeated
            ? eWinType.lose
            : base.Judge();

    /// <summary>If the last units of both sides fall together, both have won the round.</summary>
    protected override void UpdateScore()
    {
        if (battle_winType == eWinType.win) battle.nMyWinCount++;
        if (battle_winType == eWinType.lose || IsMyTeamDefeated) battle.nOpponentWinCount++;
    }

    /// <summary>
    /// True after a surrender, or if the winner of this round has two wins. The opponent also wins by timeout.
    /// </summary>
    protected override bool EndsBattle =>
        battle.IsSurrender
        || (battle_winType == eWinType.win ? battle.nMyWinCount : battle.nOpponentWinCount) >= nIdxRoundMax;

    protected override IEnumerator<Wait> ContinueBattle()
    {
        double nextRoundTime = Clock.Time + PauseAfterRound;
        battle.ResetIgrases();
        yield return StartRoutine(LeaveField());
        battle.nCurrWave++;
        battle.ResetClockAndSP();
        battle.Mine.RestartBattle_MyRoraz();
        Begin();
        battle.SetBattleDeckEffect();
        yield return StartRoutine(EnterField());
        StartRoutine(NextRound((float)(nextRoundTime - Clock.Time)));
    }
}
