using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>A card on the screen, in interface units.</summary>
/// <param name="Turn">Degrees, against the clock.</param>
public readonly record struct CardPose(Vector2 Middle, float Width, float Turn)
{
    const float Proportion = 63 / 88f;

    public static CardPose Of(Vector2 upperLeft, Vector2 upperRight, Vector2 lowerRight, Vector2 lowerLeft)
    {
        Vector2 across = (upperRight - upperLeft + lowerRight - lowerLeft) / 2;
        Vector2 up = (upperLeft - lowerLeft + upperRight - lowerRight) / 2;
        // a tilt shortens one side, and the other tells the size
        return new((upperLeft + upperRight + lowerRight + lowerLeft) / 4, Math.Max(across.Length(), up.Length() * Proportion),
            MathF.Atan2(-up.X, up.Y) * Turns.ToDegrees);
    }
}

/// <summary>
/// Moves the camera on its node so that the middle of the world lies on the card, with the card's size and turn.
/// It looks from the same height however the card is tilted: held up straight, a card would show only the top of its creature's head.
/// </summary>
public sealed class CardView : Component
{
    const float Pitch = 28;
    const float BattlePitch = 40;
    const float Distance = 60;
    const float HalfScreen = Camera.ScreenHeight / 2;
    /// <summary>
    /// The world's units across a card; and the interface units that one of them may take, or a battle would leave the
    /// screen.
    /// </summary>
    const float Span = 5, BattleUnit = 58;
    /// <summary>Where a creature's head would go behind the bars, and how tall it may be below them.</summary>
    const float Bars = 540, Tallest = 1000;
    /// <summary>Seconds by which it trails a card that trembles, and one that has moved by a tenth of its width or more.</summary>
    const float CalmLag = 0.3f, QuickLag = 0.03f;
    const float ScreenEdge = 0.88f;

    CardPose card = new(default, 400, 0);
    Vector3 place = new(0, 0, 400), speed;
    float turn, turnSpeed, wide, wideSpeed;

    /// <summary>Who stands on the card.</summary>
    public Figure? Creature;

    /// <summary>Steps back for a battle.</summary>
    public bool ShowsArena;

    /// <summary>Nobody is walked or pushed off the screen.</summary>
    public static void Move(Node who, Vector3 step)
    {
        var next = who.Position + step;
        if (Aside(next) <= Math.Max(ScreenEdge, Aside(who.Position))) who.Position = next;
    }

    /// <summary>0 in the middle of the screen, 1 at its edge.</summary>
    static float Aside(Vector3 place)
    {
        var seen = Vector2.Abs(Camera.Main!.WorldToViewport(place).AsVector2() * 2 - Vector2.One);
        return Math.Max(seen.X, seen.Y);
    }

    /// <param name="atOnce">It is another card.</param>
    public void Follow(CardPose seen, bool atOnce = false)
    {
        card = seen;
        if (atOnce)
        {
            place = new(seen.Middle, seen.Width);
            speed = default;
            turn = seen.Turn;
            turnSpeed = 0;
        }
    }

    protected override void OnLateUpdate()
    {
        var goal = new Vector3(card.Middle, card.Width);
        float lag = float.Lerp(CalmLag, QuickLag, Math.Min(1, Vector3.Distance(place, goal) * 10 / card.Width));
        place = Smooth.Follow(place, goal, ref speed, lag, Clock.Delta);
        turn = Smooth.Follow(turn, turn + MathF.IEEERemainder(card.Turn - turn, 360), ref turnSpeed, CalmLag / 2, Clock.Delta);
        wide = Smooth.Follow(wide, ShowsArena ? 1 : 0, ref wideSpeed, 0.5f, Clock.Delta);

        float pitch = float.Lerp(Pitch, BattlePitch, wide);
        float tall = (Creature == null ? 0 : Creature.Top) * MathF.Cos(pitch * Turns.ToRadians);
        float near = Math.Min(place.Z / Span, Tallest / Math.Max(1, tall));
        float unit = float.Lerp(near, Math.Min(near, BattleUnit), wide);
        Get<Camera>()!.Size = HalfScreen / unit;
        Node.Euler = new(pitch, turn, 0);
        Node.Position = -(Node.Right * place.X + Node.Up * Math.Min(place.Y, Bars - tall * unit)) / unit - Node.Forward * Distance;
    }
}
