using Engine;

namespace Game;

/// <summary>The absolute ranking: best of three against one opponent, each round with fresh teams and a fresh clock.</summary>
public sealed class RankChecker : BattleRoundEndChecker
{
    public override int nIdxRoundMax => 2;
    public override bool RenewsPassives => true;

    float Interval => battle.TimeScaler.DefaultTimeScale > 1 ? 9 : 4.5f;

    protected override eWinType Judge()
    {
        var outcome = base.Judge();
        if (outcome == eWinType.win) battle.nMyWinCount++;
        if (outcome == eWinType.lose || AreMineOut) battle.nOpponentWinCount++;
        return outcome;
    }

    protected override IEnumerator<Wait> CloseRound()
    {
        int wins = battle_winType == eWinType.win ? battle.nMyWinCount : battle.nOpponentWinCount;
        return wins >= nIdxRoundMax || battle.IsSurrender ? EndBattle(Interval) : ReloadRankBattle();
    }

    IEnumerator<Wait> ReloadRankBattle()
    {
        double next = Clock.Time + Interval;
        battle.ResetIgrases();
        yield return StartRoutine(LeaveField());
        battle.nCurrWave++;
        battle.ResetClockAndSP();
        battle.Mine.Restart();
        Begin();
        battle.SetBattleDeckEffect();
        yield return StartRoutine(EnterField());
        StartRoutine(NextRound((float)(next - Clock.Time)));
    }
}
