using System.Numerics;
using Engine;

namespace Game;

/// <summary>The ten stages of a chapter along a road. The player's party stands on the last one won.</summary>
public sealed class StageRoad : Component
{
    /// <summary>The position of the party before the first stage is won: halfway to its stone.</summary>
    const float StartPosition = -0.5f;
    const float WalkSeconds = 1, HopHeight = 26, FootprintSize = 30;
    const int HopsPerWalk = 4, PrintsBetweenStones = 3;
    static readonly Colour pawColour = new(255, 255, 255, 220);
    static readonly Colour shoeColour = new(74, 52, 40, 110);

    /// <summary>The stones from the first stage to the last. The template sets their positions and sizes.</summary>
    [Linked] RoadStone[] stones = [];
    /// <summary>The point where the road enters the picture.</summary>
    [Linked] Node beginning = null!;
    [Linked] Node prints = null!, party = null!;
    [Linked] Standee summoner = null!, leader = null!;

    Tween? walk;
    /// <summary>The index of the last stage won; -1 if there is none.</summary>
    int lastWon = -1;

    public RoadStone GetStone(int index) => stones[index];
    public Standee Summoner => summoner;
    public Standee Leader => leader;
    /// <summary>The enemies that are not beaten yet, starting with the next one.</summary>
    public List<Standee> Enemies { get; private set; } = [];
    /// <summary>The model of a monster from the first wave of the chapter.</summary>
    public string SmallMonster { get; private set; } = "";

    protected override void OnCreate()
    {
        for (int i = 1; i < stones.Length * (PrintsBetweenStones + 1); i++)
        {
            float position = i / (PrintsBetweenStones + 1f) - 1;
            if (position % 1 == 0) continue; // there is a stone
            var point = PointAt(position);
            var direction = PointAt(position + 0.05f) - PointAt(position - 0.05f);
            var print = new Node("Print", prints)
            {
                LocalPosition = new(point, 0),
                LocalEuler = new(0, 0, MathF.Atan2(-direction.X, direction.Y) / Rotations.ToRadians),
            };
            print.Add<Sprite>().Size = new(FootprintSize * ScaleAt(position));
        }
    }

    /// <param name="unlocking">The stage that has just been unlocked. It looks locked until the party arrives.</param>
    public void Show(List<CStageData> stages, CStageData? chosen, CStageData? unlocking,
        Action<CStageData> onTap, Action<CStageData> onHold)
    {
        lastWon = stages.FindLastIndex(static stage => stage.IsClear);
        foreach (var (i, stone) in stones.Index())
        {
            stone.Node.SetActive(i < stages.Count);
            if (i < stages.Count)
                stone.Show(stages[i], isChosen: stages[i] == chosen, hasParty: i == lastWon,
                    isUnlocking: stages[i] == unlocking, onTap, onHold);
        }
        Enemies = [.. stones.Take(stages.Count).Skip(lastWon + 1).Select(static stone => stone.Enemy)];
        SmallMonster = stages.FirstOrDefault()?.GetWaveRoraz(0)?[0].m_strModelPath ?? "";
        foreach (var (i, print) in prints.Children.Index())
        {
            // the party leaves paw prints behind it; ahead of it are the prints of shoes
            bool isBehind = i / PrintsBetweenStones <= lastWon;
            var sprite = print.Get<Sprite>()!;
            sprite.Image = isBehind ? "print-paw" : "print-shoe";
            sprite.Colour = isBehind ? pawColour : shoeColour;
        }
        summoner.Show(CommonUtil.GetModel(DataManager.Instance.GetAccount().ePlayerType));
        leader.Show(DataManager.Instance.GetCurrentDeck(ERorazDeckType.Stage)?.Slots[0]?.m_strModelPath ?? "");
        if (unlocking is not null) return; // the party is still walking
        walk?.Stop();
        PlaceParty(PartyPosition);
    }

    float PartyPosition => lastWon < 0 ? StartPosition : lastWon;

    /// <summary>Lets the party hop from the previous stone to the one just won, or into a new chapter.</summary>
    public void WalkForward(Action onArrival)
    {
        walk?.Stop();
        float from = Math.Max(lastWon - 1, -1);
        walk = Tween.Value(party, from, PartyPosition, WalkSeconds, PlaceParty).With(Ease.InOutSine).Then(onArrival);
        PlaceParty(from);
    }

    void PlaceParty(float position)
    {
        float hop = MathF.Abs(MathF.Sin((position - MathF.Floor(position)) * HopsPerWalk * MathF.PI)) * HopHeight;
        party.LocalPosition = new(PointAt(position) + new Vector2(0, hop), 0);
        party.LocalScale = new(ScaleAt(position));
    }

    // ---- the road

    /// <summary>Returns the point at a stone, or between two: a Catmull-Rom spline along the painted road.</summary>
    public Vector2 PointAt(float position)
    {
        int index = (int)MathF.Floor(position);
        float t = position - index;
        Vector2 a = StonePoint(index - 1);
        Vector2 b = StonePoint(index);
        Vector2 c = StonePoint(index + 1);
        Vector2 d = StonePoint(index + 2);
        return b + t / 2 * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }

    Vector2 StonePoint(int index) => index < -1 ? 2 * StonePoint(-1) - StonePoint(0)
        : index >= stones.Length ? 2 * StonePoint(stones.Length - 1) - StonePoint(stones.Length - 2)
        : (index < 0 ? beginning : stones[index].Node).LocalPosition.AsVector2();

    float ScaleAt(float position)
    {
        int index = (int)MathF.Floor(position);
        return float.Lerp(Of(index), Of(index + 1), position - index);

        float Of(int stone) => stones[Math.Clamp(stone, 0, stones.Length - 1)].Node.LocalScale.X;
    }
}
