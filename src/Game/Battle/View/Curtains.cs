using Engine;
using EventSystem;
using static Game.BattleEventKind;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// Directs the scenes between fights: teams enter and meet, walk on after a round, and celebrate at the end. The
/// battle logic takes units off the field between rounds; until the next one begins, their views are moved here.
/// </summary>
public sealed partial class Curtains : Component, Listener
{
    /// <summary>Seconds from a round's end to the first cheer and to the departure, and between two cheers.</summary>
    const float FirstCheerDelay = 0.35f, DepartureDelay = 1.2f, CheerInterval = 0.12f;
    /// <summary>Seconds in which the team walks in, and how far the ground scrolls meanwhile.</summary>
    const float EntranceTime = 1.9f, EntranceDistance = 8;
    /// <summary>Seconds between the arrival of the team and the announcement of the round.</summary>
    const float ArrivalLead = 0.7f;
    /// <summary>The fraction of the walk after which the team is in formation.</summary>
    const float FormedAt = 0.3f;
    /// <summary>Units that appear or disappear within this many seconds of each other share one sound.</summary>
    const float TeamSoundInterval = 0.6f;

    /// <summary>
    /// Estimated seconds until the next round is announced, and seconds since its announcement (negative before).
    /// </summary>
    float untilRound, sinceRound;
    /// <summary>Whether the same team fights the next round, and whether the logic has yet to bring it back.</summary>
    bool isTeamStaying, isTeamAway;
    /// <summary>The real time at which a unit last appeared or disappeared.</summary>
    double lastMoveTime = double.NegativeInfinity;
    /// <summary>True if a routine is already leading the teams to the next round.</summary>
    bool isDirecting;
    /// <summary>The leader of the latest opponents. Once there is another, the next opponents have arrived.</summary>
    Roraz? lastOpponentLeader;

    static BattleView View => BattleView.Instance;
    static BattleManager Battle => BattleManager.Instance;
    static CameraControl Camera => View.Camera;
    Way Way => Get<Way>()!;
    bool HaveNewOpponents => !ReferenceEquals(Battle.Opponent.leaderRoraz, lastOpponentLeader);

    protected override void OnCreate()
    {
        View.Shown += OnShown;
        View.Begins += Reset;
        BattleEvents.Raised += OnBattleEvent;
        Handler.RegListner(OnEvent, eType.RoundReady);
    }

    protected override void OnDestroy()
    {
        BattleEvents.Raised -= OnBattleEvent;
        Handler.RemoveListner(OnEvent);
    }

    void Reset()
    {
        StopAllRoutines();
        Way.Clear();
        lastOpponentLeader = null;
        isDirecting = false;
        isTeamStaying = false;
        isTeamAway = false;
        sinceRound = float.NegativeInfinity;
        hoppingTime = float.PositiveInfinity;
        Camera.Framing = Framing.Fight;
    }

    /// <summary>Called when a round is announced.</summary>
    public void OnEvent(EventSystem.Msg.Base msg)
    {
        View.FollowBattle();
        untilRound = 0;
        sinceRound = 0;
    }

    /// <summary>Handles events of the battle logic immediately, before the view shows them.</summary>
    void OnBattleEvent(BattleEvent e)
    {
        if (e.Kind == RoundBegins) BeginFight();
        if (e.Kind == RoundEnds) KeepTeamVisible();
        if (e.Kind == Arrives && isTeamAway)
        {
            isTeamAway = false;
            untilRound = BattleRoundEndChecker.RoundPause;
        }
    }

    /// <summary>Keeps the team visible, as the battle logic may remove it before its last hit is shown.</summary>
    void KeepTeamVisible()
    {
        isTeamStaying = isTeamAway = !Battle.battleRoundEndChecker.IsMatch;
        lastOpponentLeader = Battle.Opponent.leaderRoraz;
        sinceRound = float.NegativeInfinity;
        untilRound = 2 * BattleRoundEndChecker.DepartureTime
            + UI_StageLoading.Duration * Battle.TimeScaler.DefaultTimeScale
            + BattleRoundEndChecker.RoundPause;
        foreach (var unitView in View.UnitViews)
            if (unitView is { IsStanding: true, Unit.IsMyTeam: true }) unitView.VisibleOverride = true;
    }

    void BeginFight()
    {
        StopAllRoutines();
        Way.End();
        foreach (var unitView in View.UnitViews) unitView.Release();
        isDirecting = false;
        hoppingTime = 0;
        Camera.Framing = Framing.Fight;
    }

    void OnShown(BattleEvent e, UnitView? unit)
    {
        switch (e.Kind)
        {
            case Arrives:
                View.Effects.Play("ef_teleport_in_001", unit!.Feet, 1.9f);
                PlayTeamSound(GameSound.ef_teleport_2);
                break;
            case Leaves:
                View.Effects.Play("ef_teleport_out_001", unit!.Feet, 1.9f);
                PlayTeamSound(GameSound.ef_teleport_1);
                break;
            case RoundBegins: BattleSounds.PlayRoundStart(); break;
            case Strikes or SkillBegins: StopHopping(); break;
            case RoundEnds:
                if (Battle.battleRoundEndChecker.IsDecided) BattleSounds.PlayLastHit();
                else BattleSounds.PlayRoundEnd(won: e.Name == nameof(eWinType.win));
                isDirecting = true;
                StartRoutine(EndRound(hasPlayerWon: e.Name == nameof(eWinType.win)));
                break;
        }
    }

    /// <summary>Plays a sound once for a whole team that appears or disappears.</summary>
    void PlayTeamSound(GameSound sound)
    {
        if (Clock.RealTime - lastMoveTime > TeamSoundInterval) BattleSounds.Play(sound);
        lastMoveTime = Clock.RealTime;
    }

    protected override void OnUpdate()
    {
        Camera.FitGround(Way.RemainingDistance);
        if (BattleManager.Existing is null) return;
        float seconds = View.Delta;
        untilRound = Math.Max(untilRound - seconds, isTeamAway ? BattleRoundEndChecker.RoundPause : 0);
        sinceRound += seconds;
        if (isTeamStaying) Way.SecondsLeft = Math.Max(0, untilRound - ArrivalLead);
        if (!isDirecting && !View.IsRoundRunning && HaveNewOpponents) StartRoutine(Enter());
        HopInTurn(seconds);
    }

    /// <summary>Lets the team walk in. The opponents leap in once it has arrived or the round is announced.</summary>
    IEnumerator<Wait> Enter()
    {
        isDirecting = true;
        float distance = View.Ground.IsContinuous ? EntranceDistance : 0;
        View.Ground.Scroll(-distance);
        Way.SetOff(distance, EntranceTime, formedAt: 1);
        Camera.Framing = Framing.Walk;
        yield return Wait.Until(() => sinceRound >= 0 || Way.SecondsLeft <= 0);
        yield return StartRoutine(Meet());
    }

    IEnumerator<Wait> EndRound(bool hasPlayerWon)
    {
        yield return Wait.Seconds(FirstCheerDelay);
        bool isOver = Battle.battleRoundEndChecker.IsDecided;
        var winners = View.UnitViews.Where(unitView => unitView.IsStanding && unitView.Unit.IsMyTeam == hasPlayerWon)
            .ToList();
        foreach (var winner in winners)
        {
            winner.PlayOwnClip(RorazAnimationType.win, seconds: isOver && hasPlayerWon ? CheerTime : null);
            if (hasPlayerWon) View.Effects.Play("ef_battle_cheer", winner);
            if (isOver || winner == winners[0]) BattleSounds.PlayCheer(winner);
            yield return Wait.Seconds(CheerInterval);
        }
        yield return Wait.Seconds(DepartureDelay - FirstCheerDelay - winners.Count * CheerInterval);
        if (!isOver) yield return StartRoutine(isTeamStaying ? WalkOn() : LeaveField());
        else
        {
            if (hasPlayerWon && Battle.Clock.bTimeOut) yield return StartRoutine(LeaveField(opponentsOnly: true));
            if (hasPlayerWon) yield return StartRoutine(Celebrate(winners));
            else Camera.Framing = Framing.Victory;
            // at the pond, the chain of battles may continue
            yield return Wait.Until(static () =>
                BattleManager.Existing is { CurrentStateID: eFSM_Battle_State.ReadyToGame });
            yield return Wait.Seconds(PondDelay);
            yield return StartRoutine(LeaveField());
        }
        isDirecting = false;
    }

    /// <summary>Leads the team from one clearing to the next, with a small scene on the way.</summary>
    IEnumerator<Wait> WalkOn()
    {
        Way.SetOff(View.Ground.ClearingDistance, untilRound - ArrivalLead, FormedAt);
        Camera.Framing = Framing.Walk;
        yield return Wait.Until(() => Way.Progress > 0 && HaveNewOpponents);
        Way.Opponents = FindOpponents();
        // the last hit may have felled the whole team
        if (Way.Team.Count > 0 && Way.Opponents.Count > 0) Way.StartRoutine(Wayside.Next(Way));
        yield return Wait.Until(() => untilRound <= OpponentsLeapTime);
        yield return StartRoutine(Meet());
    }
}
