using System.Numerics;
using Engine;

namespace Game;

/// <summary>Dims the screen except for one spot, and shows a hand that points at it.</summary>
public class Spotlight : Component
{
    const float ShadeSize = 16000; // covers even the widest window, from edge to edge
    const float HandWidth = 130, MinHandY = -600;
    /// <summary>The size of the round frame's image, relative to the ring in it.</summary>
    const float RingImageScale = 1.3f;
    /// <summary>How much larger than the target the soft-edged hole and the frame are.</summary>
    static readonly Vector2 holeMargin = new(150), frameMargin = new(44);

    [Linked] Widget shade = null!;
    [Linked] Sprite hole = null!, frame = null!;
    /// <summary>The dimmed areas above, below, left and right of the hole.</summary>
    [Linked] Widget[] sides = [];
    [Linked] Button touch = null!;
    [Linked] Node hand = null!;

    Widget? target;

    internal void Show(Spot? spot, float dim, bool showsHand, bool takesTap)
    {
        shade.Alpha += Math.Clamp(dim - shade.Alpha, -1.5f * Clock.RealDelta, 4 * Clock.RealDelta);
        target = spot?.TapTarget;
        hole.Node.SetActive(spot is not null);
        frame.Node.SetActive(spot is not null);
        bool isRound = spot is { IsRound: true };
        hole.Image = isRound ? "hole-round" : "hole";
        frame.Image = isRound ? "glow-ring" : "glow-frame";
        hand.SetActive(spot is not null && showsHand);
        touch.Node.SetActive(spot is not null && takesTap);

        // rounded to whole pixels of the smallest window, otherwise there would be visible seams
        var middle = Vector2.Round((spot?.Middle ?? default) / 2) * 2;
        var size = spot is { } lit ? Vector2.Round((lit.Size + holeMargin) / 4) * 4 : default;
        SetArea(hole, middle, size);
        SetArea(sides[0], middle + new Vector2(0, (size.Y + ShadeSize) / 2), new(ShadeSize));
        SetArea(sides[1], middle - new Vector2(0, (size.Y + ShadeSize) / 2), new(ShadeSize));
        SetArea(sides[2], middle - new Vector2((size.X + ShadeSize) / 2, 0), new(ShadeSize, size.Y));
        SetArea(sides[3], middle + new Vector2((size.X + ShadeSize) / 2, 0), new(ShadeSize, size.Y));
        if (spot is null) return;
        SetArea(frame, middle, (size - holeMargin + frameMargin) * (spot.Value.IsRound ? RingImageScale : 1));
        SetArea(touch, middle, size - holeMargin + frameMargin);

        // the hand comes from a side that has room for it; near the bottom of the screen, it must not cover the text
        // below a picture
        var handOffset = Vector2.Min(spot.Value.Size * 0.32f, new(150, 60));
        var direction = new Vector2(middle.X + handOffset.X + HandWidth > Camera.ScreenWidth / 2 ? -1 : 1,
            middle.Y < MinHandY ? 1 : -1);
        hand.LocalPosition = new(middle + handOffset * direction, 0);
        hand.LocalEuler = new(0, 0,
            direction switch { { X: > 0, Y: < 0 } => 0, { X: > 0 } => 110, { Y: < 0 } => -60, _ => 190 });
    }

    static void SetArea(Widget widget, Vector2 middle, Vector2 size)
    {
        widget.Node.LocalPosition = new(middle, 0);
        widget.Size = size;
    }

    public void OnClickLight() => Node.GetInParents<UILobbyTutorial>()!.OnClickButton();

    internal void PressTarget() { if (target != null) Pointer.Tap(target); }

    /// <summary>Draws attention to the hand after a tap outside the spot.</summary>
    internal void PulseHand() => Tween.Scale(hand, Vector3.One, 0.4f).From(new(1.6f)).With(Ease.OutBack).InRealTime();
}
