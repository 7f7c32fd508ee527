using Engine;

namespace Game;

/// <summary>The absolute ranking: best of three against one opponent, each round with fresh teams and a fresh clock.</summary>
public sealed class RankChecker : BattleRoundEndChecker
{
    public override int nIdxRoundMax => 2;
    public override bool RenewsPassives => true;

    protected override float Interval => battle.TimeScaler.DefaultTimeScale > 1 ? 9 : 4.5f;

    /// <summary>
    /// A round that runs out of time is lost, also for who is ahead. Only in the last one does it count how both sides
    /// stand.
    /// </summary>
    protected override eWinType Judge() =>
        battle.Clock.bTimeOut && battle.nCurrWave < nIdxRoundMax && !AreTheirsOut ? eWinType.lose : base.Judge();

    /// <summary>When the last of both sides fall together, both have won the round.</summary>
    protected override void Count()
    {
        if (battle_winType == eWinType.win) battle.nMyWinCount++;
        if (battle_winType == eWinType.lose || AreMineOut) battle.nOpponentWinCount++;
    }

    /// <summary>Two lost rounds lose the match, also when the second has run out of time.</summary>
    protected override bool EndsBattle =>
        battle.IsSurrender
        || (battle_winType == eWinType.win ? battle.nMyWinCount : battle.nOpponentWinCount) >= nIdxRoundMax;

    protected override IEnumerator<Wait> GoOn()
    {
        double next = Clock.Time + Interval;
        battle.ResetIgrases();
        yield return StartRoutine(LeaveField());
        battle.nCurrWave++;
        battle.ResetClockAndSP();
        battle.Mine.RestartBattle_MyRoraz();
        Begin();
        battle.SetBattleDeckEffect();
        yield return StartRoutine(EnterField());
        StartRoutine(NextRound((float)(next - Clock.Time)));
    }
}
