using System.Numerics;
using Engine;

namespace Game;

/// <summary>Dims the screen but for one spot, and puts a finger on it.</summary>
public class Spotlight : Component
{
    const float Far = 16000; // also from the edge of the widest window
    const float HandWidth = 130, FromAbove = -600;
    /// <summary>How much larger the picture of the round frame is than its ring.</summary>
    const float RingInItsGlow = 1.3f;
    /// <summary>The soft rim of the light, around its spot.</summary>
    static readonly Vector2 rim = new(150), frameRim = new(44);

    [Linked] Widget shade = null!;
    [Linked] Sprite hole = null!, frame = null!;
    /// <summary>Above, below, left and right of the hole.</summary>
    [Linked] Widget[] sides = [];
    [Linked] Button touch = null!;
    [Linked] Node hand = null!;

    Widget? target;

    internal void Show(Spot? spot, float dim, bool finger, bool takesTap)
    {
        shade.Alpha += Math.Clamp(dim - shade.Alpha, -1.5f * Clock.RealDelta, 4 * Clock.RealDelta);
        target = spot?.Touched;
        hole.Node.SetActive(spot is not null);
        frame.Node.SetActive(spot is not null);
        (hole.Image, frame.Image) = spot is { IsRound: true } ? ("hole-round", "glow-ring") : ("hole", "glow-frame");
        hand.SetActive(spot is not null && finger);
        touch.Node.SetActive(spot is not null && takesTap);

        // on whole pixels of the smallest window, or seams would show
        var middle = Vector2.Round((spot?.Middle ?? default) / 2) * 2;
        var size = spot is { } lit ? Vector2.Round((lit.Size + rim) / 4) * 4 : default;
        Put(hole, middle, size);
        Put(sides[0], middle + new Vector2(0, (size.Y + Far) / 2), new(Far));
        Put(sides[1], middle - new Vector2(0, (size.Y + Far) / 2), new(Far));
        Put(sides[2], middle - new Vector2((size.X + Far) / 2, 0), new(Far, size.Y));
        Put(sides[3], middle + new Vector2((size.X + Far) / 2, 0), new(Far, size.Y));
        if (spot is null) return;
        Put(frame, middle, (size - rim + frameRim) * (spot.Value.IsRound ? RingInItsGlow : 1));
        Put(touch, middle, size - rim + frameRim);

        // the hand comes from where there is room for it, and at the foot of the screen not over the words below a picture
        var aside = Vector2.Min(spot.Value.Size * 0.32f, new(150, 60));
        var way = new Vector2(middle.X + aside.X + HandWidth > Camera.ScreenWidth / 2 ? -1 : 1, middle.Y < FromAbove ? -1 : 1);
        hand.LocalPosition = new(middle + aside * way * new Vector2(1, -1), 0);
        hand.LocalEuler = new(0, 0, way switch { { X: > 0, Y: > 0 } => 0, { X: > 0 } => 110, { Y: > 0 } => -60, _ => 190 });
    }

    static void Put(Widget widget, Vector2 middle, Vector2 size)
    {
        widget.Node.LocalPosition = new(middle, 0);
        widget.Size = size;
    }

    public void OnClickLight() => Node.GetInParents<UILobbyTutorial>()!.OnClickButton();

    internal void PressTarget() { if (target != null) Pointer.Tap(target); }

    /// <summary>Answers a tap beside the light.</summary>
    internal void Beckon() => Tween.Scale(hand, Vector3.One, 0.4f).From(new(1.6f)).With(Ease.OutBack).InRealTime();
}
