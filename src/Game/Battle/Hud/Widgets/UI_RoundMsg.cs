using Engine;

namespace Game;

/// <summary>The banner that slides in before a round of the ranking or pond, with a comment on the score.</summary>
public sealed class UI_RoundMsg : Banner
{
    const int PondTextCount = 8;
    [Text] const int Round = 108026, Streak = 440, FirstRound = 9130, Ahead = 9131, Behind = 9132, LastRound = 9133;
    [Text(Count = PondTextCount)] const int FirstPondText = 9120;

    /// <summary>Real time: the same at any speed, and it disappears even while a dialog pauses the battle.</summary>
    protected override float Delta => Clock.RealDelta;

    /// <param name="round">The number of the round, from 1.</param>
    public void SetRoundText(BattleManager battle, int round)
    {
        if (battle.BattleType == EBattleType.RankBattle)
            Show(CommonUtil.Format(Round, round),
                TableManager.GetString(round switch
                {
                    1 => FirstRound,
                    2 => battle.nMyWinCount > 0 ? Ahead : Behind,
                    _ => LastRound,
                }));
        else if (battle.BattleType == EBattleType.PondMoon)
            Show(battle.nCurrWave > 0 ? CommonUtil.Format(Streak, battle.nCurrWave) : "",
                TableManager.GetString(FirstPondText + Dice.Roll(0, PondTextCount)));
    }
}
