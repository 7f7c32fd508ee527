using Engine;

namespace Game;

/// <summary>A run at the Moon Pond. The player faces each opponent with a fresh team, until a round is lost.</summary>
public sealed class PondChecker : BattleRoundEndChecker
{
    const float BannerTime = 1.91f;
    const string AttackBonus = "roraz_atk_r";

    bool bWaitingForRecv, IsPondOfMoonDamageUp;

    public override int nIdxRoundMax => int.MaxValue;
    public override bool RenewsPassives => true;

    /// <summary>True if the run has been saved since its last round, and needs no saving before the next.</summary>
    public bool IsDisplaySavePoint { get; set; }

    /// <summary>True if the run must be saved before it continues.</summary>
    public bool CalcDisplaySavePoint() =>
        !IsDisplaySavePoint
            && battle.nCurrWave > 0
            && SystemValues.PondSaveInterval.Value is not 0 and var interval
            && battle.nCurrWave % interval == 0;

    /// <summary>Continues from a resting place or a win by timeout, or repeats a lost round after payment.</summary>
    public void OnChallengeSavePoint()
    {
        if (bWaitingForRecv) battle.Host.RequestNextOpponent();
        else if (battle.CurrentStateID == eFSM_Battle_State.BattleEnding)
        {
            battle.PlayMusic();
            StartRoutine(ReloadPondMoonBattle());
        }
    }

    public override void SetOpponentDeck(BattleSetup next)
    {
        if (!bWaitingForRecv) return;
        bWaitingForRecv = IsDisplaySavePoint = false;
        battle.SoftResetBattle(next);
    }

    protected override void UpdateScore() => battle.nCurrWave += battle_winType == eWinType.win ? 1 : 0;

    /// <summary>A win by timeout ends the battle too: it always leads to a resting place.</summary>
    protected override bool EndsBattle => battle_winType != eWinType.win || battle.Clock.bTimeOut;

    protected override IEnumerator<Wait> ContinueBattle() => ReloadPondMoonBattle();

    IEnumerator<Wait> ReloadPondMoonBattle()
    {
        battle.Fsm.ChangeState(eFSM_Battle_State.ReadyToGame);
        battle.ResetIgrases();
        yield return StartRoutine(LeaveField());
        bWaitingForRecv = true;
        battle.Host.RequestNextOpponent();
        yield return StartRoutine(EnterField());
        battle.Fsm.ChangeState(eFSM_Battle_State.RoundStarting);
    }

    // ---- the attack bonus in the last seconds

    /// <summary>The attack bonus of both sides, in 1/10000.</summary>
    public int GetPondBattleDamageUpRate()
    {
        int deck = battle.Setup.PondDeck;
        if (SystemValues.PondAttackBonuses.ElementAtOrDefault(deck) is { Key: not 0 } percent) return percent * 100;
        Logger.Error($"no attack bonus for deck {deck} at the pond");
        return 1000000;
    }

    public override void OnClock()
    {
        if (IsPondOfMoonDamageUp || battle.Clock.RemainedTime >= SystemValues.PondBonusSeconds) return;
        IsPondOfMoonDamageUp = true;
        StartRoutine(SetPondOfMoonBattleBuff());
    }

    IEnumerator<Wait> SetPondOfMoonBattleBuff()
    {
        int rate = GetPondBattleDamageUpRate();
        BattleEvents.Raise(new(BattleEventKind.PondBonus, Amount: rate));
        yield return Wait.Seconds(BannerTime);
        if (!battle.IsFighting) yield break;
        battle.Mine.GiveAll(AttackBonus, rate);
        battle.Opponent.GiveAll(AttackBonus, rate);
    }
}
