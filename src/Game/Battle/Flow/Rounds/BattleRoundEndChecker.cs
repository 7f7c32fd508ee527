using Engine;
using EventSystem;

namespace Game;

public enum eWinType { none, win, lose, keepgoing }

/// <summary>
/// Decides when a round is over and who has won it, and leads on to the next round or to the end.
/// Each kind of battle has a checker of its own; here is what they share.
/// </summary>
public abstract class BattleRoundEndChecker : Component
{
    const float Poll = 0.1f;
    /// <summary>
    /// Seconds that a team stays on the field after a round, and then out of sight; and the pause before the next
    /// round or the result.
    /// </summary>
    public const float Parting = 1, Breather = 3.5f;

    protected BattleManager battle = null!;

    /// <summary>Of the round; <c>none</c> while it is fought, and of the whole battle once that has ended.</summary>
    public eWinType battle_winType { get; protected set; }
    /// <summary>The last round is over, and only the result is still to be seen.</summary>
    public bool IsDecided { get; private set; }
    /// <summary>The last wave or room, or the wins that it takes.</summary>
    public virtual int nIdxRoundMax => 0;
    /// <summary>Against other players time is no defeat, and the result is called a win rather than a clear.</summary>
    public virtual bool IsMatch => true;
    /// <summary>The own leader and cards give their lasting bonuses again in every round, not only in the first.</summary>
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

    /// <summary>Puts the opponents of the first round on the field.</summary>
    public virtual void Begin() => battle.SetOpponent(battle.Order.Opponent);

    /// <summary>The host's answer to <see cref="IBattleHost.AskNextOpponent"/>. A second answer changes nothing.</summary>
    public virtual void SetOpponentDeck(BattleOrder next) { }

    public virtual void OnRoundStarting() { }
    /// <summary>Called in every frame in which the clock runs.</summary>
    public virtual void OnClock() { }
    public virtual void OnUnitDown(Roraz unit) { }
    /// <summary>Called before the fallen team gets up.</summary>
    public virtual void OnRevival() { }
    /// <summary>Called when a round is decided, to keep the score.</summary>
    protected virtual void Count() { }
    /// <summary>Whether the round that has just been decided was the last.</summary>
    protected virtual bool EndsBattle => true;

    // ---- judging

    /// <summary>Watches the round that is about to begin.</summary>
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
            yield return Wait.Seconds(Poll);
            if (!battle.IsWaitingForRevive) battle_winType = Judge();
        }
        BattleEvents.Tell(new(BattleEventKind.RoundEnds, Amount: battle.nCurrWave, Name: battle_winType.ToString()));
        battle.ProjectileManager.DespawnEffectAll();
        if (battle_winType == eWinType.win) battle.Mine.Rest();
        Count();
        IsDecided = EndsBattle;
        battle.Host.Decided();
        StartRoutine(IsDecided ? EndBattle() : GoOn());
    }

    /// <summary>Own units count until they have left the field, the opponents only until they fall: the last blow of both wins.</summary>
    protected bool AreMineOut => battle.IsRoundStarted && battle.Mine.CountOnField() == 0;
    protected bool AreTheirsOut => battle.IsRoundStarted && battle.Opponent.CountAlive() == 0;
    protected bool IsGivenUp => battle.IsSurrender || battle.Clock.bTimeOut;

    protected virtual eWinType Judge() =>
        AreTheirsOut ? eWinType.win
        : IsMatch && battle.Clock.bTimeOut && !battle.IsSurrender ? ChkDrawResult()
        : AreMineOut || IsGivenUp ? eWinType.lose : eWinType.none;

    /// <summary>
    /// A match that ran out of time goes to more units, then to the leader with fewer stars, then to more health.
    /// </summary>
    eWinType ChkDrawResult()
    {
        var mine = (battle.Mine.CountAlive(), -battle.Mine.LeaderGrade, battle.Mine.HealthSum());
        var theirs = (battle.Opponent.CountAlive(), -battle.Opponent.LeaderGrade, battle.Opponent.HealthSum());
        return mine.CompareTo(theirs) > 0 ? eWinType.win : eWinType.lose;
    }

    // ---- after a round

    /// <summary>Leads to the next round.</summary>
    protected virtual IEnumerator<Wait> GoOn() => NextRound();

    protected virtual float Interval => Breather;

    IEnumerator<Wait> EndBattle()
    {
        battle.ResetIgrases();
        battle.SetSkillCooltimer(false);
        yield return Wait.Seconds(Interval);
        Handler.Broadcast(new EventSystem.Msg.RoundEnded());
    }

    protected IEnumerator<Wait> LeaveField()
    {
        yield return Wait.Seconds(Parting);
        battle.Mine.Leave();
        yield return Wait.Seconds(Parting);
        battle.SetSkillCooltimer(false);
        battle.ProjectileManager.DespawnEffectAll();
        battle.IsCompleteLoadRoraz = false;
    }

    /// <summary>Brings the own team back once the next opponents are there.</summary>
    protected IEnumerator<Wait> EnterField()
    {
        while (!battle.IsCompleteLoadRoraz) yield return Wait.Frame;
        yield return battle.Host.Cover();
        battle.Mine.TakePlaces(rounding: true);
        battle.ResetCameraControl();
    }

    protected IEnumerator<Wait> NextRound(float seconds = Breather)
    {
        battle_winType = eWinType.keepgoing;
        yield return Wait.Seconds(seconds);
        Handler.Broadcast(new EventSystem.Msg.RoundEnded());
    }
}
