using Engine;
using EventSystem;
using static Game.BattleEventKind;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// What is seen while nobody fights: how the teams come and meet, go on after a round, and rejoice at the end. The rules take units off
/// the field and bring them back when the next round stands; until it begins, their pictures are led from here.
/// </summary>
public sealed partial class Curtains : Component, Listener
{
    /// <summary>Seconds after the last blow at which the winners cheer and set off, and between two cheers.</summary>
    const float Breath = 0.35f, SetsOff = 1.2f, CheersApart = 0.12f;
    /// <summary>Seconds in which the team walks in, and how much ground passes meanwhile.</summary>
    const float EntranceTime = 1.9f, EntranceWay = 8;
    /// <summary>Seconds between the arrival of the team and the announcement of the round.</summary>
    const float Arrived = 0.7f;
    /// <summary>The share of the way after which the team walks in order.</summary>
    const float InOrder = 0.3f;
    /// <summary>Units that come or go within so many seconds of each other share one sound.</summary>
    const float TeamMoves = 0.6f;

    /// <summary>Seconds until the next round is announced, as far as one can know, and since it was.</summary>
    float untilRound, sinceRound;
    /// <summary>The same team goes on, in sight, and the rules have yet to let it in.</summary>
    bool goesOn, isHeldBack;
    /// <summary>When somebody last came or went.</summary>
    double moved = double.NegativeInfinity;
    /// <summary>A routine already leads the teams to the next round.</summary>
    bool isLed;
    /// <summary>The leader of the opponents met last: with another one the next opponents are there.</summary>
    Roraz? known;

    static BattleView View => BattleView.Instance;
    static BattleManager Battle => BattleManager.Instance;
    static CameraControl Camera => View.Camera;
    Way Way => Get<Way>()!;
    bool AreFoesNew => !ReferenceEquals(Battle.Opponent.leaderRoraz, known);

    protected override void OnCreate()
    {
        View.Shown += Show;
        View.Begins += Reset;
        BattleEvents.Heard += Hear;
        Handler.RegListner(OnEvent, eType.RoundReady);
    }

    protected override void OnDestroy()
    {
        BattleEvents.Heard -= Hear;
        Handler.RemoveListner(OnEvent);
    }

    void Reset()
    {
        StopAllRoutines();
        Way.Clear();
        known = null;
        isLed = false;
        goesOn = false;
        isHeldBack = false;
        sinceRound = float.NegativeInfinity;
        daring = float.PositiveInfinity;
        Camera.Framing = Framing.Fight;
    }

    /// <summary>A round is announced.</summary>
    public void OnEvent(EventSystem.Msg.Base msg)
    {
        View.FollowBattle();
        untilRound = 0;
        sinceRound = 0;
    }

    /// <summary>Hears what the rules do at once, before the picture shows it.</summary>
    void Hear(BattleEvent e)
    {
        if (e.Kind == RoundBegins) LetFight();
        if (e.Kind == RoundEnds) HoldOn();
        if (e.Kind == Arrives && isHeldBack)
        {
            isHeldBack = false;
            untilRound = BattleRoundEndChecker.Breather;
        }
    }

    /// <summary>Keeps the team in sight, as the rules may take it away before its last blow has been seen.</summary>
    void HoldOn()
    {
        goesOn = isHeldBack = !Battle.battleRoundEndChecker.IsMatch;
        known = Battle.Opponent.leaderRoraz;
        sinceRound = float.NegativeInfinity;
        untilRound = 2 * BattleRoundEndChecker.Parting + UI_StageLoading.Shown * Battle.TimeScaler.DefaultTimeScale
            + BattleRoundEndChecker.Breather;
        foreach (var picture in View.Pictures) if (picture is { IsStanding: true, Unit.IsMyTeam: true }) picture.Seen = true;
    }

    void LetFight()
    {
        StopAllRoutines();
        Way.Rest();
        foreach (var picture in View.Pictures) picture.Release();
        isLed = false;
        daring = 0;
        Camera.Framing = Framing.Fight;
    }

    void Show(BattleEvent e, UnitPicture? unit)
    {
        switch (e.Kind)
        {
            case Arrives:
                View.Effects.Play("ef_teleport_in_001", unit!.Feet, 1.9f);
                SoundOnce(GameSound.ef_teleport_2);
                break;
            case Leaves:
                View.Effects.Play("ef_teleport_out_001", unit!.Feet, 1.9f);
                SoundOnce(GameSound.ef_teleport_1);
                break;
            case RoundBegins: BattleSounds.RoundBegins(); break;
            case Strikes or SkillBegins: StopDaring(); break;
            case RoundEnds:
                if (Battle.battleRoundEndChecker.IsDecided) BattleSounds.Decided();
                else BattleSounds.RoundEnds(won: e.Name == nameof(eWinType.win));
                isLed = true;
                StartRoutine(EndRound(isMine: e.Name == nameof(eWinType.win)));
                break;
        }
    }

    /// <summary>A whole team comes or goes with one sound.</summary>
    void SoundOnce(GameSound sound)
    {
        if (Clock.RealTime - moved > TeamMoves) BattleSounds.Play(sound);
        moved = Clock.RealTime;
    }

    protected override void OnUpdate()
    {
        Camera.FitGround(Way.Ahead);
        if (BattleManager.Existing is null) return;
        float seconds = View.Delta;
        untilRound = Math.Max(untilRound - seconds, isHeldBack ? BattleRoundEndChecker.Breather : 0);
        sinceRound += seconds;
        if (goesOn) Way.Left = Math.Max(0, untilRound - Arrived);
        if (!isLed && !View.IsOpen && AreFoesNew) StartRoutine(Enter());
        Dare(seconds);
    }

    /// <summary>The team comes walking, and the opponents leap in when it is there or the round is announced.</summary>
    IEnumerator<Wait> Enter()
    {
        isLed = true;
        float way = View.Ground.GoesOn ? EntranceWay : 0;
        View.Ground.Pass(-way);
        Way.SetOff(way, EntranceTime, inOrder: 1);
        Camera.Framing = Framing.Way;
        yield return Wait.Until(() => sinceRound >= 0 || Way.Left <= 0);
        yield return StartRoutine(Meet());
    }

    IEnumerator<Wait> EndRound(bool isMine)
    {
        yield return Wait.Seconds(Breath);
        bool isOver = Battle.battleRoundEndChecker.IsDecided;
        var winners = View.Pictures.Where(picture => picture.IsStanding && picture.Unit.IsMyTeam == isMine).ToList();
        foreach (var winner in winners)
        {
            winner.Act(RorazAnimationType.win, seconds: isOver && isMine ? UntilResult : null);
            if (isMine) View.Effects.Play("ef_battle_cheer", winner);
            if (isOver || winner == winners[0]) BattleSounds.Cheer(winner);
            yield return Wait.Seconds(CheersApart);
        }
        yield return Wait.Seconds(SetsOff - Breath - winners.Count * CheersApart);
        if (!isOver) yield return StartRoutine(goesOn ? GoOn() : Part());
        else
        {
            if (isMine && Battle.Clock.bTimeOut) yield return StartRoutine(Part(foesOnly: true));
            if (isMine) yield return StartRoutine(Rejoice(winners));
            else Camera.Framing = Framing.Victory;
            // the pond's chain may yet go on
            yield return Wait.Until(static () => BattleManager.Existing is { CurrentStateID: eFSM_Battle_State.ReadyToGame });
            yield return Wait.Seconds(Lingering);
            yield return StartRoutine(Part());
        }
        isLed = false;
    }

    /// <summary>Leads the team from one clearing to the next, with a small scene on the way.</summary>
    IEnumerator<Wait> GoOn()
    {
        Way.SetOff(View.Ground.Width, untilRound - Arrived, InOrder);
        Camera.Framing = Framing.Way;
        yield return Wait.Until(() => Way.Share > 0 && AreFoesNew);
        Way.Foes = FindFoes();
        if (Way.Team.Count > 0 && Way.Foes.Count > 0) Way.StartRoutine(Wayside.Next(Way)); // the last blow may have felled everybody
        yield return Wait.Until(() => untilRound <= FoesLeap);
        yield return StartRoutine(Meet());
    }
}
