/*
 * Draws one stage of the road and passes taps and holds on to its owner. Show sets the whole look
 * from the stage's state and keeps the stage and both callbacks for OnClick and OnHold, so it has
 * to run before the first touch. It can be called again whenever the state changes.
 */
using Engine;

namespace Game;

/// <summary>A stage on the road: pale with stars if won, golden if next, otherwise grey and locked.</summary>
public sealed class RoadStone : Component
{
    const float NormalSize = 190, MidBossSize = 240, EndBossSize = 312, NextSizeBonus = 40;
    /// <summary>The tappable width, which leaves room for neighbours. The next stage uses its full width.</summary>
    const float TapWidth = 132;
    const int SecondHalfStart = 6;
    static readonly Colour shade = new(0xA0, 0xA8, 0xCE);

    [Linked] Sprite stone = null!;
    [Linked] Standee enemy = null!;
    [Linked] Lively breath = null!;
    [Linked] Stars stars = null!;
    [Linked] Label number = null!, plate = null!;
    [Linked] Node light = null!, ring = null!, padlock = null!;
    [Linked] UICustomButton touch = null!;

    CStageData stage = new();
    Action<CStageData> onTap = null!, onHold = null!;

    public Standee Enemy => enemy;
    /// <summary>The node at which a lesson points.</summary>
    public Node Target => touch.Node;

    public void Show(CStageData stage, bool isChosen, bool hasParty, bool isUnlocking,
        Action<CStageData> onTap, Action<CStageData> onHold)
    {
        this.stage = stage;
        this.onTap = onTap;
        this.onHold = onHold;
        // While isUnlocking is true, a newly enabled stage still looks grey and locked.
        bool isNext = stage is { IsEnable: true, IsClear: false } && !isUnlocking;
        stone.Image = isNext ? "stone-gold" : stage.IsClear ? "stone-paper" : "stone-grey";
        number.Text = hasParty ? "" : $"{stage.nStage}";
        plate.Text = $"{stage.nStage}";
        number.Node.SetActive(stage.IsClear);
        stars.Node.SetActive(stage.IsClear);
        stars.Show(stage.nStarCount, CStageData.MaxStars);
        plate.Node.Parent!.SetActive(!stage.IsClear);
        padlock.SetActive(!stage.IsClear && !isNext);
        light.SetActive(isNext);
        ring.SetActive(isChosen && !isNext);
        // A boss in stage 5 gets 240, one in stage 6 or later 312. As the next stage, the first
        // would grow to 280.
        float size = stage.Boss is null ? NormalSize : stage.nStage < SecondHalfStart ? MidBossSize : EndBossSize;
        if (isNext) size += NextSizeBonus;
        // Without a boss, the last monster of the last wave is shown; a won stage shows none.
        enemy.Show(stage.IsClear ? "" : (stage.Boss ?? stage.LastWave.LastOrDefault())?.m_strModelPath ?? "", size);
        enemy.Tint = isNext ? Colour.White : shade;
        breath.Enabled = isNext;
        // Resets the scale, which could otherwise stay where the breathing stopped.
        if (!isNext) enemy.Node.LocalScale = System.Numerics.Vector3.One;
        // A normal locked stone is 132 wide and 250 high; as the next stage, it is 230 by 290.
        touch.Resize(new(isNext ? size : TapWidth, stage.IsClear ? 150 : size + 60));
    }

    void OnClick() => onTap(stage);
    void OnHold(int state) { if (state == 1) onHold(stage); }
}
