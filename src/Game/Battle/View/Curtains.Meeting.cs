using Engine;

namespace Game;

// How two teams meet before the first hit.
public sealed partial class Curtains
{
    /// <summary>
    /// Seconds before the announcement of a round at which the opponents start to leap in, and seconds before the end
    /// of its banner at which the player's team answers their taunts.
    /// </summary>
    const float OpponentsLeapTime = 1, AnswerTime = 1.2f;
    const float LeapInterval = 0.24f, LeapTime = 0.42f, LeapHeight = 2.6f, BossLeapHeight = 4.2f;
    const float TauntInterval = 0.3f, AnswerInterval = 0.2f;
    const float TauntStep = 0.9f, TauntHeight = 1.1f, TauntTime = 0.36f, StartledHeight = 0.45f;
    /// <summary>
    /// For the hops of all units from the start of a round to its first attack: seconds between two units, duration
    /// and height of a hop, and the maximum time in total.
    /// </summary>
    const float HopInterval = 0.17f, HopTime = 0.3f, HopHeight = 0.5f, MaxHoppingTime = 4;

    /// <summary>The x of the clearing's edge. In a wide window, the opponents leap out of the bushes there.</summary>
    const float ClearingEdge = 12.4f;
    static readonly Dictionary<string, string> leapEffects = new()
    {
        ["Fieldmap_Tree"] = "Way#leaves", ["Fieldmap_Moon"] = "Marks#splash",
    };

    float hoppingTime = float.PositiveInfinity;

    static List<UnitView> FindOpponents() =>
        [.. Battle.Opponent.Lineup.Where(static unit => unit.Hp > 0).Select(View.Of)];

    IEnumerator<Wait> Meet()
    {
        lastOpponentLeader = Battle.Opponent.leaderRoraz;
        Camera.Framing = Framing.Meeting;
        var opponents = FindOpponents();
        foreach (var opponent in opponents)
        {
            StartRoutine(LeapIn(opponent));
            yield return Wait.Seconds(LeapInterval);
        }
        yield return Wait.Seconds(LeapTime);
        float banner = Battle.IsShowRound
            ? BattleState_RoundStarting.RoundBanner
            : BattleState_RoundStarting.FightBanner;
        for (int turn = 0; sinceRound < banner - AnswerTime; turn++)
        {
            if (opponents.Count > 0) Taunt(opponents[turn % opponents.Count]);
            if (Way.Team.Count > 0) Hop(Way.Team[turn % Way.Team.Count].UnitView, StartledHeight);
            yield return Wait.Seconds(TauntInterval);
        }
        Camera.Framing = Framing.Taunt;
        for (int turn = 0; Way.Team.Count > 0; turn++) // until the round begins
        {
            Taunt(Way.Team[turn % Way.Team.Count].UnitView);
            yield return Wait.Seconds(AnswerInterval);
        }
    }

    IEnumerator<Wait> LeapIn(UnitView opponent)
    {
        float height = opponent.Unit.IsBoss ? BossLeapHeight : LeapHeight;
        opponent.VisibleOverride = true;
        opponent.PlayOwnClip(RorazAnimationType.idle, seconds: float.PositiveInfinity);
        float from = Math.Min(Camera.Edge + opponent.Radius, ClearingEdge);
        if (from == ClearingEdge)
            View.Effects.Play(leapEffects.GetValueOrDefault(View.Ground.Map, "ef_battle_dust"),
                new(ClearingEdge, 0, opponent.NextPosition.Z), opponent.EffectScale);
        yield return this.Animate(LeapTime, progress =>
        {
            var position = opponent.NextPosition;
            opponent.PositionOverride = Gesture.Arc(position with { X = from }, position, height, progress);
        });
        View.Effects.Play("ef_battle_dust", opponent.Feet, opponent.EffectScale);
        Camera.Nudge(1, opponent.Unit.IsBoss ? 0.03f : 0.008f);
        opponent.Squash(0.7f);
        BattleSounds.Play(opponent.Unit.TableInfo._roraz_sound);
    }

    /// <summary>Makes a unit hop toward the other team and back.</summary>
    void Taunt(UnitView unitView)
    {
        if (!Hop(unitView, TauntHeight)) return;
        unitView.PlayOwnClip(RorazAnimationType.find);
        unitView.Push(new(unitView.Facing * TauntStep, 0, 0));
    }

    /// <returns>False if the unit is still in the air: a hop can only start on the ground.</returns>
    bool Hop(UnitView unitView, float height)
    {
        bool isOnGround = unitView.Offset.Y == 0;
        if (isOnGround) Way.Hop(unitView, height, TauntTime);
        return isOnGround;
    }

    /// <summary>Makes all units hop in turn until the first attack. Only their views move.</summary>
    void HopInTurn(float seconds)
    {
        if (hoppingTime > MaxHoppingTime) return;
        hoppingTime += seconds;
        float cycleTime = HopInterval * View.UnitViews.Count + HopTime;
        for (int i = 0, turn = 0; i < View.UnitViews.Count; i++)
        {
            if (View.UnitViews[i] is not { IsStanding: true } unitView) continue;
            float time = hoppingTime % cycleTime - HopInterval * turn++;
            unitView.Offset.Y = time is > 0 and < HopTime ? HopHeight * Gesture.Hop(time / HopTime) : 0;
        }
        if (hoppingTime > MaxHoppingTime) StopHopping();
    }

    void StopHopping()
    {
        if (float.IsPositiveInfinity(hoppingTime)) return;
        hoppingTime = float.PositiveInfinity;
        foreach (var unitView in View.UnitViews) unitView.Land();
    }
}
