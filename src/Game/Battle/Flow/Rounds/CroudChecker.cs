using Engine;

namespace Game;

/// <summary>
/// A run through the Croud Castle: rooms defended by other players' teams, then rooms with bosses, all within one time
/// limit. Reserves replace fallen units, the team recovers a little before each room, and it can be revived once.
/// </summary>
public sealed class CroudChecker : BattleRoundEndChecker
{
    bool bWaitingForRecv;

    public override int nIdxRoundMax => SystemValues.CroudRooms + SystemValues.CroudBossRooms;
    public override bool IsMatch => false;

    public bool IsUsedCroudRevive { get; private set; }
    /// <summary>The table_boss_set key of this room's boss, for its skills and bonuses.</summary>
    public int nBossSetKey => SystemValues.CroudBossSets.ElementAtOrDefault(BossIndex);

    /// <summary>The index of this room's boss; negative in the rooms of players.</summary>
    int BossIndex => battle.nCurrWave - SystemValues.CroudRooms - 1;

    public override void Begin()
    {
        battle.nCurrWave = battle.Setup.CroudPoint + 1;
        if (battle.Setup.Opponent is null && BossIndex >= 0)
            battle.SetOpponent(Team.Of(SystemValues.CroudBosses.ElementAtOrDefault(BossIndex)), bosses: 1);
        else base.Begin();
    }

    public override void SetOpponentDeck(BattleSetup next)
    {
        if (!bWaitingForRecv) return;
        bWaitingForRecv = false;
        battle.Setup = battle.Setup with { Opponent = next.Opponent, CroudPoint = next.CroudPoint };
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
        if (outcome != eWinType.lose || IsSurrenderOrTimeout || IsUsedCroudRevive) return outcome;
        battle.Host.OfferRevival();
        return eWinType.none;
    }

    protected override bool EndsBattle => battle_winType != eWinType.win || battle.nCurrWave >= nIdxRoundMax;

    protected override IEnumerator<Wait> ContinueBattle()
    {
        yield return StartRoutine(LeaveField());
        bWaitingForRecv = true;
        battle.Host.RequestNextOpponent();
        yield return StartRoutine(EnterField());
        if (battle.IsSurrender) InitBattleRound(); // ends the run
        else StartRoutine(NextRound());
    }
}
