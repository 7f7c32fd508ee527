using Engine;

namespace Game;

/// <summary>An adventure stage or a Maha clan: several waves on one clock, with any number of paid revivals.</summary>
public sealed class WaveChecker : BattleRoundEndChecker
{
    public override int nIdxRoundMax => battle.stageData.nLastWaveIndex;
    public override bool IsMatch => false;

    bool IsLastWave => battle.nCurrWave >= nIdxRoundMax;

    public override void Begin()
    {
        var stage = battle.stageData;
        // a stage that names a boss makes bosses of its whole last wave
        int bosses = !IsLastWave ? 0 : stage.IsExistBoss ? int.MaxValue : stage.EndsChapter ? 1 : 0;
        battle.SetOpponent(Team.Of(stage, battle.nCurrWave), bosses);
    }

    public override void OnRevival() => battle.ResetClockAndSP();

    protected override eWinType Judge()
    {
        var outcome = base.Judge();
        if (outcome != eWinType.lose || IsSurrenderOrTimeout) return outcome;
        battle.Host.OfferRevival();
        return eWinType.none;
    }

    protected override bool EndsBattle => battle_winType != eWinType.win || IsLastWave;

    protected override IEnumerator<Wait> ContinueBattle()
    {
        yield return StartRoutine(LeaveField());
        battle.nCurrWave++;
        Begin();
        yield return StartRoutine(EnterField());
        StartRoutine(NextRound());
    }
}
