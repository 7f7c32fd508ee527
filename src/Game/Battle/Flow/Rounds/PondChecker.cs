using Engine;

namespace Game;

/// <summary>The pond of moon: a chain of opponents, each met with a fresh team, until the first round that is lost.</summary>
public sealed class PondChecker : BattleRoundEndChecker
{
    const float BannerTime = 1.91f;
    const string Attack = "roraz_atk_r";

    bool bWaitingForRecv, IsPondOfMoonDamageUp;

    public override int nIdxRoundMax => int.MaxValue;
    public override bool RenewsPassives => true;

    /// <summary>The chain has been saved since its last round, and need not be saved again before the next.</summary>
    public bool IsDisplaySavePoint { get; set; }

    /// <summary>Whether the chain is to be saved before it goes on.</summary>
    public bool CalcDisplaySavePoint() =>
        !IsDisplaySavePoint
            && battle.nCurrWave > 0
            && SystemValues.PondSaveInterval.Value is not 0 and var every
            && battle.nCurrWave % every == 0;

    /// <summary>Goes on after a save point or a win on time, or with the same chain after a defeat that the player has paid for.</summary>
    public void OnChallengeSavePoint()
    {
        if (bWaitingForRecv) battle.Host.AskNextOpponent();
        else if (battle.CurrentStateID == eFSM_Battle_State.BattleEnding)
        {
            battle.PlayMusic();
            StartRoutine(ReloadPondMoonBattle());
        }
    }

    public override void SetOpponentDeck(BattleOrder next)
    {
        if (!bWaitingForRecv) return;
        bWaitingForRecv = IsDisplaySavePoint = false;
        battle.SoftResetBattle(next);
    }

    protected override void Count() => battle.nCurrWave += battle_winType == eWinType.win ? 1 : 0;

    /// <summary>A win on time always leads to a save point.</summary>
    protected override bool EndsBattle => battle_winType != eWinType.win || battle.Clock.bTimeOut;

    protected override IEnumerator<Wait> GoOn() => ReloadPondMoonBattle();

    IEnumerator<Wait> ReloadPondMoonBattle()
    {
        battle.Fsm.ChangeState(eFSM_Battle_State.ReadyToGame);
        battle.ResetIgrases();
        yield return StartRoutine(LeaveField());
        bWaitingForRecv = true;
        battle.Host.AskNextOpponent();
        yield return StartRoutine(EnterField());
        battle.Fsm.ChangeState(eFSM_Battle_State.RoundStarting);
    }

    // ---- the last seconds

    /// <summary>What both sides gain in attack, in 1/10000.</summary>
    public int GetPondBattleDamageUpRate()
    {
        if (SystemValues.PondAttackBonuses.ElementAtOrDefault(battle.Order.PondDeck) is { Key: not 0 } percent) return percent * 100;
        Journal.Error($"the pond has no deck {battle.Order.PondDeck}");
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
        BattleEvents.Tell(new(BattleEventKind.PondBonus, Amount: rate));
        yield return Wait.Seconds(BannerTime);
        if (!battle.IsFighting) yield break;
        battle.Mine.GiveAll(Attack, rate);
        battle.Opponent.GiveAll(Attack, rate);
    }
}
