using Engine;

namespace Game;

// How two teams face each other before the first blow.
public sealed partial class Curtains
{
    /// <summary>
    /// The opponents begin to leap in so many seconds before the round is announced, and ours answer their taunts so
    /// many before it begins.
    /// </summary>
    const float FoesLeap = 1, Answer = 1.2f;
    const float LeapsApart = 0.24f, LeapTime = 0.42f, LeapHeight = 2.6f, BossLeap = 4.2f;
    const float TauntsApart = 0.3f, AnswersApart = 0.2f;
    const float TauntStep = 0.9f, TauntHeight = 1.1f, TauntTime = 0.36f, StartledHeight = 0.45f;
    /// <summary>Both sides hop at each other in turn, until somebody strikes or the longest time is over.</summary>
    const float DaresApart = 0.17f, DareTime = 0.3f, DareHeight = 0.5f, LongestDare = 4;

    /// <summary>
    /// The x at which the clearing ends. Where a wide window shows more, the opponents leap out of the bushes there.
    /// </summary>
    const float Rim = 12.4f;
    static readonly Dictionary<string, string> rustle = new() { ["Fieldmap_Tree"] = "Way#leaves", ["Fieldmap_Moon"] = "Marks#splash" };

    float daring = float.PositiveInfinity;

    static List<UnitPicture> FindFoes() => [.. Battle.Opponent.Lineup.Where(static unit => unit.Hp > 0).Select(View.Of)];

    IEnumerator<Wait> Meet()
    {
        known = Battle.Opponent.leaderRoraz;
        Camera.Framing = Framing.Meeting;
        var foes = FindFoes();
        foreach (var foe in foes)
        {
            StartRoutine(LeapIn(foe));
            yield return Wait.Seconds(LeapsApart);
        }
        yield return Wait.Seconds(LeapTime);
        float banner = Battle.IsShowRound ? BattleState_RoundStarting.RoundBanner : BattleState_RoundStarting.FightBanner;
        for (int turn = 0; sinceRound < banner - Answer; turn++)
        {
            if (foes.Count > 0) Taunt(foes[turn % foes.Count]);
            if (Way.Team.Count > 0) Hop(Way.Team[turn % Way.Team.Count].Picture, StartledHeight);
            yield return Wait.Seconds(TauntsApart);
        }
        Camera.Framing = Framing.Dare;
        for (int turn = 0; Way.Team.Count > 0; turn++)
        {
            Taunt(Way.Team[turn % Way.Team.Count].Picture);
            yield return Wait.Seconds(AnswersApart);
        }
    }

    IEnumerator<Wait> LeapIn(UnitPicture foe)
    {
        float height = foe.Unit.IsBoss ? BossLeap : LeapHeight;
        foe.Seen = true;
        foe.Act(RorazAnimationType.idle, seconds: float.PositiveInfinity);
        float from = Math.Min(Camera.Edge + foe.Radius, Rim);
        if (from == Rim)
            View.Effects.Play(rustle.GetValueOrDefault(View.Ground.Map, "ef_battle_dust"),
                new(Rim, 0, foe.NextPlace.Z), foe.Fit);
        yield return this.Over(LeapTime, share =>
        {
            var place = foe.NextPlace;
            foe.Spot = Gesture.Arc(place with { X = from }, place, height, share);
        });
        View.Effects.Play("ef_battle_dust", foe.Feet, foe.Fit);
        Camera.Nudge(1, foe.Unit.IsBoss ? 0.03f : 0.008f);
        foe.Squash(0.7f);
        BattleSounds.Play(foe.Unit.TableInfo._roraz_sound);
    }

    /// <summary>Hops toward the others, and back.</summary>
    void Taunt(UnitPicture one)
    {
        if (!Hop(one, TauntHeight)) return;
        one.Act(RorazAnimationType.find);
        one.Push(new(one.Facing * TauntStep, 0, 0));
    }

    /// <returns>False for whoever is still in the air: it lands first, as a new hop begins on the ground.</returns>
    bool Hop(UnitPicture one, float height)
    {
        bool stands = one.Offset.Y == 0;
        if (stands) Way.Hop(one, height, TauntTime);
        return stands;
    }

    /// <summary>Lets all hop in turn until the first blow. Only pictures move, as the fight already runs.</summary>
    void Dare(float seconds)
    {
        if (daring > LongestDare) return;
        daring += seconds;
        float round = DaresApart * View.Pictures.Count + DareTime;
        for (int i = 0, turn = 0; i < View.Pictures.Count; i++)
        {
            if (View.Pictures[i] is not { IsStanding: true } picture) continue;
            float time = daring % round - DaresApart * turn++;
            picture.Offset.Y = time is > 0 and < DareTime ? DareHeight * Gesture.Hop(time / DareTime) : 0;
        }
        if (daring > LongestDare) StopDaring();
    }

    void StopDaring()
    {
        if (float.IsPositiveInfinity(daring)) return;
        daring = float.PositiveInfinity;
        foreach (var picture in View.Pictures) picture.Land();
    }
}
