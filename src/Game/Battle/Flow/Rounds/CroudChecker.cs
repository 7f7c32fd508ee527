using Engine;

namespace Game;

/// <summary>
/// A run through the croud castle: rooms of other players, then rooms of bosses, on one clock.
/// Reserves replace the fallen, the team recovers a little before each room, and it may be revived once.
/// </summary>
public sealed class CroudChecker : BattleRoundEndChecker
{
    bool bWaitingForRecv;

    public override int nIdxRoundMax => SystemValues.CroudRooms + SystemValues.CroudBossRooms;
    public override bool IsMatch => false;

    public bool IsUsedCroudRevive { get; private set; }
    /// <summary>The skills and bonuses of this room's boss.</summary>
    public int nBossSetKey => SystemValues.CroudBossSets.ElementAtOrDefault(BossNumber);

    /// <summary>Below 0 in the rooms of players.</summary>
    int BossNumber => battle.nCurrWave - SystemValues.CroudRooms - 1;

    public override void Begin()
    {
        battle.nCurrWave = battle.Order.CroudPoint + 1;
        if (battle.Order.Opponent is null && BossNumber >= 0)
            battle.SetOpponent(Team.Of(SystemValues.CroudBosses.ElementAtOrDefault(BossNumber)), bosses: 1);
        else base.Begin();
    }

    public override void SetOpponentDeck(BattleOrder next)
    {
        if (!bWaitingForRecv) return;
        bWaitingForRecv = false;
        battle.Order = battle.Order with { Opponent = next.Opponent, CroudPoint = next.CroudPoint };
        Begin();
    }

    public override void OnRoundStarting()
    {
        battle.Mine.Heal(SystemValues.CroudHealing * 0.0001f);
        battle.Mine.SP.Add(SystemValues.CroudSPRecovery * 0.0001f * battle.Mine.SP.Max);
    }

    public override void OnUnitDown(Roraz unit)
    {
        if (unit.IsMyTeam && !battle.IsSurrender) battle.Mine.Replace(unit);
    }

    public override void OnRevival()
    {
        IsUsedCroudRevive = true;
        battle.Mine.Regroup();
    }

    protected override eWinType Judge()
    {
        var outcome = base.Judge();
        if (outcome != eWinType.lose || IsGivenUp || IsUsedCroudRevive) return outcome;
        battle.Host.OfferRevival();
        return eWinType.none;
    }

    protected override bool EndsBattle => battle_winType != eWinType.win || battle.nCurrWave >= nIdxRoundMax;

    protected override IEnumerator<Wait> GoOn()
    {
        yield return StartRoutine(LeaveField());
        bWaitingForRecv = true;
        battle.Host.AskNextOpponent();
        yield return StartRoutine(EnterField());
        if (battle.IsSurrender) InitBattleRound(); // which ends the run
        else StartRoutine(NextRound());
    }
}
