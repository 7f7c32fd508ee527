using System.Numerics;
using Engine;

namespace Game;

/// <summary>The ten stages of a chapter on one road up its hill. The player's party stands on the last stone that was won.</summary>
public sealed class StageRoad : Component
{
    /// <summary>Where the party waits before the first stage, on the way to its stone.</summary>
    const float Start = -0.5f;
    const float WalkSeconds = 1, HopHeight = 26, PrintSize = 30;
    const int Hops = 4, PrintsBetween = 3;
    static readonly Colour paws = new(255, 255, 255, 220);
    static readonly Colour shoes = new(74, 52, 40, 110);

    /// <summary>From the first stage to the last; where they lie and how large they are stands in the template.</summary>
    [Linked] RoadStone[] stones = [];
    /// <summary>Where the road comes into the picture.</summary>
    [Linked] Node beginning = null!;
    [Linked] Node prints = null!, party = null!;
    [Linked] Standee summoner = null!, leader = null!;

    Tween? walk;
    /// <summary>The last stage won, counted from 0, or -1.</summary>
    int here = -1;

    public RoadStone Stone(int index) => stones[index];
    public Standee Summoner => summoner;
    public Standee Leader => leader;
    /// <summary>Who still waits on the road, from the next one on.</summary>
    public List<Standee> Enemies { get; private set; } = [];
    /// <summary>One whom the player meets in this chapter.</summary>
    public string SomebodySmall { get; private set; } = "";

    protected override void OnCreate()
    {
        for (int i = 1; i < stones.Length * (PrintsBetween + 1); i++)
        {
            float at = i / (PrintsBetween + 1f) - 1;
            if (at % 1 == 0) continue; // a stone lies there
            var place = Along(at);
            var way = Along(at + 0.05f) - Along(at - 0.05f);
            var print = new Node("Print", prints)
            {
                LocalPosition = new(place, 0),
                LocalEuler = new(0, 0, MathF.Atan2(-way.X, way.Y) / Turns.ToRadians),
            };
            print.Add<Sprite>().Size = new(PrintSize * ScaleAt(at));
        }
    }

    /// <param name="asleep">Has just been unlocked, and wakes when the party arrives.</param>
    public void Show(List<CStageData> stages, CStageData? chosen, CStageData? asleep, Action<CStageData> tap, Action<CStageData> hold)
    {
        here = stages.FindLastIndex(static stage => stage.IsClear);
        foreach (var (i, stone) in stones.Index())
        {
            stone.Node.SetActive(i < stages.Count);
            if (i < stages.Count)
                stone.Show(stages[i], isChosen: stages[i] == chosen, hasParty: i == here,
                    isAsleep: stages[i] == asleep, tap, hold);
        }
        Enemies = [.. stones.Take(stages.Count).Skip(here + 1).Select(static stone => stone.Enemy)];
        SomebodySmall = stages.FirstOrDefault()?.GetWaveRoraz(0)?[0].m_strModelPath ?? "";
        foreach (var (i, print) in prints.Children.Index())
        {
            bool isBehind = i / PrintsBetween <= here;
            var sprite = print.Get<Sprite>()!;
            sprite.Image = isBehind ? "print-paw" : "print-shoe";
            sprite.Colour = isBehind ? paws : shoes;
        }
        summoner.Show(CommonUtil.GetModel(DataManager.Instance.GetAccount().ePlayerType));
        leader.Show(DataManager.Instance.GetCurrentDeck(ERorazDeckType.Stage)?.Slots[0]?.m_strModelPath ?? "");
        if (asleep is not null) return; // the party is on its way
        walk?.Stop();
        Stand(Home);
    }

    float Home => here < 0 ? Start : here;

    /// <summary>The party hops from the stone before to the one just won, or into a new chapter.</summary>
    public void WalkOn(Action arrived)
    {
        walk?.Stop();
        float from = Math.Max(here - 1, -1);
        walk = Tween.Value(party, from, Home, WalkSeconds, Stand).With(Ease.InOutSine).Then(arrived);
        Stand(from);
    }

    void Stand(float at)
    {
        float hop = MathF.Abs(MathF.Sin((at - MathF.Floor(at)) * Hops * MathF.PI)) * HopHeight;
        party.LocalPosition = new(Along(at) + new Vector2(0, hop), 0);
        party.LocalScale = new(ScaleAt(at));
    }

    // ---- the road

    /// <summary>The point at a stone or between two, smoothly through them all, as the road is painted.</summary>
    public Vector2 Along(float at)
    {
        int last = (int)MathF.Floor(at);
        float t = at - last;
        Vector2 a = Place(last - 1);
        Vector2 b = Place(last);
        Vector2 c = Place(last + 1);
        Vector2 d = Place(last + 2);
        return b + t / 2 * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }

    Vector2 Place(int stone) => stone < -1 ? 2 * Place(-1) - Place(0)
        : stone >= stones.Length ? 2 * Place(stones.Length - 1) - Place(stones.Length - 2)
        : (stone < 0 ? beginning : stones[stone].Node).LocalPosition.AsVector2();

    float ScaleAt(float at)
    {
        int last = (int)MathF.Floor(at);
        return float.Lerp(Of(last), Of(last + 1), at - last);

        float Of(int stone) => stones[Math.Clamp(stone, 0, stones.Length - 1)].Node.LocalScale.X;
    }
}
