using Engine;

namespace Game;

/// <summary>A stage on the road: pale with its stars when it is won, golden when it comes next, else grey and locked.</summary>
public sealed class RoadStone : Component
{
    const float Small = 190, HalfWay = 240, End = 312, Nearer = 40;
    /// <summary>Leaves room for the taps on its neighbours; whoever comes next is touched anywhere.</summary>
    const float Narrow = 132;
    const int LastHalf = 6;
    static readonly Colour shade = new(0xA0, 0xA8, 0xCE);

    [Linked] Sprite stone = null!;
    [Linked] Standee enemy = null!;
    [Linked] Lively breath = null!;
    [Linked] Stars stars = null!;
    [Linked] Label number = null!, plate = null!;
    [Linked] Node light = null!, ring = null!, padlock = null!;
    [Linked] UICustomButton touch = null!;

    CStageData stage = new();
    Action<CStageData> tap = null!, hold = null!;

    public Standee Enemy => enemy;
    /// <summary>For a lesson to point at.</summary>
    public Node Target => touch.Node;

    public void Show(CStageData stage, bool isChosen, bool hasParty, bool isAsleep, Action<CStageData> tap, Action<CStageData> hold)
    {
        this.stage = stage;
        this.tap = tap;
        this.hold = hold;
        bool isNext = stage is { IsEnable: true, IsClear: false } && !isAsleep;
        stone.Image = isNext ? "stone-gold" : stage.IsClear ? "stone-paper" : "stone-grey";
        number.Text = hasParty ? "" : $"{stage.nStage}";
        plate.Text = $"{stage.nStage}";
        number.Node.SetActive(stage.IsClear);
        stars.Node.SetActive(stage.IsClear);
        stars.Show(stage.nStarCount, CStageData.MostStars);
        plate.Node.Parent!.SetActive(!stage.IsClear);
        padlock.SetActive(!stage.IsClear && !isNext);
        light.SetActive(isNext);
        ring.SetActive(isChosen && !isNext);
        float size = (stage.Boss is null ? Small : stage.nStage < LastHalf ? HalfWay : End) + (isNext ? Nearer : 0);
        enemy.Show(stage.IsClear ? "" : (stage.Boss ?? stage.LastWave.LastOrDefault())?.m_strModelPath ?? "", size);
        enemy.Tint = isNext ? Colour.White : shade;
        breath.Enabled = isNext;
        if (!isNext) enemy.Node.LocalScale = System.Numerics.Vector3.One;
        touch.Resize(new(isNext ? size : Narrow, stage.IsClear ? 150 : size + 60));
    }

    void OnClick() => tap(stage);
    void OnHold(int state) { if (state == 1) hold(stage); }
}
