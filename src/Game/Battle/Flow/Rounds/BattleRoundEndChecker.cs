using Engine;
using EventSystem;

namespace Game;

public enum eWinType { none, win, lose, keepgoing }

/// <summary>
/// Decides when a round is over and who has won it, then starts the next round or ends the battle. The subclasses
/// contain the rules for each type of battle.
/// </summary>
public abstract class BattleRoundEndChecker : Component
{
    const float PollInterval = 0.1f;
    /// <summary>Seconds from the end of a round until the team leaves, and again until it has left.</summary>
    public const float DepartureTime = 1;
    /// <summary>Seconds until the next round or the result.</summary>
    public const float RoundPause = 3.5f;

    protected BattleManager battle = null!;

    /// <summary>
    /// The result of the round: <c>none</c> while it is fought, <c>keepgoing</c> before the next one. The last result
    /// decides the battle.
    /// </summary>
    public eWinType battle_winType { get; protected set; }
    /// <summary>True once the last round is over.</summary>
    public bool IsDecided { get; private set; }
    /// <summary>The index of the last wave, round or room; in the ranking also the number of wins needed.</summary>
    public virtual int nIdxRoundMax => 0;
    /// <summary>True if a timeout is decided by comparing the teams, and the result is a win, not a "clear".</summary>
    public virtual bool IsMatch => true;
    /// <summary>True if the player's leader and cards give their permanent bonuses again in every round.</summary>
    public virtual bool RenewsPassives => false;

    public static BattleRoundEndChecker For(EBattleType type) => type switch
    {
        EBattleType.Adventure or EBattleType.MahaClan => new WaveChecker(),
        EBattleType.CroudCastle => new CroudChecker(),
        EBattleType.RankBattle => new RankChecker(),
        EBattleType.PondMoon => new PondChecker(),
        _ => new DuelChecker(),
    };

    protected override void OnCreate() => battle = Get<BattleManager>()!;

    /// <summary>Puts the opponents of the current round on the field.</summary>
    public virtual void Begin() => battle.SetOpponent(battle.Setup.Opponent);

    /// <summary>
    /// Receives the answer to <see cref="IBattleHost.RequestNextOpponent"/>. A second answer is ignored.
    /// </summary>
    public virtual void SetOpponentDeck(BattleSetup next) { }

    /// <summary>Called after the banner of a round, shortly before the fight.</summary>
    public virtual void OnRoundStarting() { }
    /// <summary>Called in every frame in which the clock runs.</summary>
    public virtual void OnClock() { }
    public virtual void OnUnitDown(Roraz unit) { }
    /// <summary>Called before the fallen team is revived.</summary>
    public virtual void OnRevival() { }
    protected virtual void UpdateScore() { }
    /// <summary>True if the round that has just been decided was the last.</summary>
    protected virtual bool EndsBattle => true;

    // ---- judging

    /// <summary>Starts checking the round that is about to begin.</summary>
    public void InitBattleRound()
    {
        battle_winType = eWinType.none;
        IsDecided = false;
        StartRoutine(ChkBattleState());
    }

    IEnumerator<Wait> ChkBattleState()
    {
        while (battle_winType == eWinType.none)
        {
            yield return Wait.Seconds(PollInterval);
            if (!battle.IsWaitingForRevive) battle_winType = Judge();
        }
        BattleEvents.Raise(new(BattleEventKind.RoundEnds, Amount: battle.nCurrWave, Name: battle_winType.ToString()));
        battle.ProjectileManager.DespawnEffectAll();
        if (battle_winType == eWinType.win) battle.Mine.EndEnemyEffects();
        UpdateScore();
        IsDecided = EndsBattle;
        battle.Host.OnRoundDecided();
        StartRoutine(IsDecided ? EndBattle() : ContinueBattle());
    }

    /// <summary>
    /// The player's units count until they have left the field, the opponents only until they fall. So if the last
    /// units of both sides fall together, the player wins.
    /// </summary>
    protected bool IsMyTeamDefeated => battle.IsRoundStarted && battle.Mine.CountOnField() == 0;
    protected bool AreOpponentsDefeated => battle.IsRoundStarted && battle.Opponent.CountAlive() == 0;
    protected bool IsSurrenderOrTimeout => battle.IsSurrender || battle.Clock.bTimeOut;

    protected virtual eWinType Judge() =>
        AreOpponentsDefeated ? eWinType.win
        : IsMatch && battle.Clock.bTimeOut && !battle.IsSurrender ? ChkDrawResult()
        : IsMyTeamDefeated || IsSurrenderOrTimeout ? eWinType.lose : eWinType.none;

    /// <summary>
    /// Decides a match that ran out of time: more living units win, then the leader with fewer stars, then more
    /// health. The player loses if all are equal.
    /// </summary>
    eWinType ChkDrawResult()
    {
        var mine = (battle.Mine.CountAlive(), -battle.Mine.LeaderGrade, battle.Mine.HealthSum());
        var theirs = (battle.Opponent.CountAlive(), -battle.Opponent.LeaderGrade, battle.Opponent.HealthSum());
        return mine.CompareTo(theirs) > 0 ? eWinType.win : eWinType.lose;
    }

    // ---- after a round

    /// <summary>Leads to the next round.</summary>
    protected virtual IEnumerator<Wait> ContinueBattle() => NextRound();

    protected virtual float PauseAfterRound => RoundPause;

    IEnumerator<Wait> EndBattle()
    {
        battle.ResetIgrases();
        battle.SetSkillCooltimer(false);
        yield return Wait.Seconds(PauseAfterRound);
        Handler.Broadcast(new EventSystem.Msg.RoundEnded());
    }

    protected IEnumerator<Wait> LeaveField()
    {
        yield return Wait.Seconds(DepartureTime);
        battle.Mine.LeaveField();
        yield return Wait.Seconds(DepartureTime);
        battle.SetSkillCooltimer(false);
        battle.ProjectileManager.DespawnEffectAll();
        battle.IsCompleteLoadRoraz = false;
    }

    /// <summary>Brings the player's team back once the next opponents have been created.</summary>
    protected IEnumerator<Wait> EnterField()
    {
        while (!battle.IsCompleteLoadRoraz) yield return Wait.Frame;
        yield return battle.Host.WaitBeforeRound();
        battle.Mine.TakePositions(keepDirection: true);
        battle.ResetCameraControl();
    }

    protected IEnumerator<Wait> NextRound(float seconds = RoundPause)
    {
        battle_winType = eWinType.keepgoing;
        yield return Wait.Seconds(seconds);
        Handler.Broadcast(new EventSystem.Msg.RoundEnded());
    }
}
