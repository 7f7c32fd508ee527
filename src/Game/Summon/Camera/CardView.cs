using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>Position, width and rotation of a card on the screen, in interface units.</summary>
/// <param name="Rotation">Degrees, anticlockwise.</param>
public readonly record struct CardPose(Vector2 Middle, float Width, float Rotation)
{
    /// <summary>Width of a printed card divided by its height.</summary>
    const float AspectRatio = 63 / 88f;

    public static CardPose Of(Vector2 upperLeft, Vector2 upperRight, Vector2 lowerRight, Vector2 lowerLeft)
    {
        Vector2 across = (upperRight - upperLeft + lowerRight - lowerLeft) / 2;
        Vector2 up = (upperLeft - lowerLeft + upperRight - lowerRight) / 2;
        // a tilt shortens one side, so the other one determines the size
        return new((upperLeft + upperRight + lowerRight + lowerLeft) / 4,
            Math.Max(across.Length(), up.Length() * AspectRatio),
            MathF.Atan2(-up.X, up.Y) * Rotations.ToDegrees);
    }
}

/// <summary>
/// Moves the camera so that the centre of the world is on the card, with the card's size and rotation. The camera does
/// not follow the card's tilt, otherwise a card held upright would show only the top of its creature's head.
/// </summary>
public sealed class CardView : Component
{
    /// <summary>Degrees by which the camera looks down, normally and during a battle.</summary>
    const float Pitch = 28, BattlePitch = 40;
    const float Distance = 60;
    const float HalfScreen = Camera.ScreenHeight / 2;
    /// <summary>Width of a card in world units.</summary>
    const float CardWidth = 5;
    /// <summary>Maximum size of a world unit on the screen during a battle, which would not fit otherwise.</summary>
    const float MaxBattleUnit = 58;
    /// <summary>Height on the screen at which the bars begin. Creatures stay below them.</summary>
    const float BarsBottom = 540;
    /// <summary>Maximum height of a creature on the screen.</summary>
    const float MaxCreatureHeight = 1000;
    /// <summary>Seconds of smoothing for a card that only trembles.</summary>
    const float CalmLag = 0.3f;
    /// <summary>Seconds of smoothing for a card that has moved by a tenth of its width or more.</summary>
    const float QuickLag = 0.03f;
    /// <summary>How far creatures can move from the middle of the screen (0) to its edge (1).</summary>
    const float MaxEdgeDistance = 0.88f;

    CardPose card = new(default, 400, 0);
    /// <summary>The smoothed position of the card on the screen, with its width as Z.</summary>
    Vector3 current = new(0, 0, 400);
    Vector3 velocity;
    float rotation, angularVelocity, battleZoom, battleZoomVelocity;

    /// <summary>The creature on the card.</summary>
    public Figure? Creature;

    /// <summary>True if the camera steps back, to show a battle.</summary>
    public bool ShowsArena;

    /// <summary>Moves a creature, but not off the screen.</summary>
    public static void Move(Node creature, Vector3 step)
    {
        var next = creature.Position + step;
        float limit = Math.Max(MaxEdgeDistance, EdgeDistance(creature.Position));
        if (EdgeDistance(next) <= limit) creature.Position = next;
    }

    /// <summary>Returns how far a point is from the middle of the screen: 0 in the middle, 1 at the edge.</summary>
    static float EdgeDistance(Vector3 point)
    {
        var offset = Vector2.Abs(Camera.Main!.WorldToViewport(point).AsVector2() * 2 - Vector2.One);
        return Math.Max(offset.X, offset.Y);
    }

    /// <param name="jump">True for another card: the camera jumps to it.</param>
    public void Follow(CardPose pose, bool jump = false)
    {
        card = pose;
        if (jump)
        {
            current = new(pose.Middle, pose.Width);
            velocity = default;
            rotation = pose.Rotation;
            angularVelocity = 0;
        }
    }

    protected override void OnLateUpdate()
    {
        var target = new Vector3(card.Middle, card.Width);
        float lag = float.Lerp(CalmLag, QuickLag, Math.Min(1, Vector3.Distance(current, target) * 10 / card.Width));
        current = DampedSpring.Follow(current, target, ref velocity, lag, Clock.Delta);
        rotation = DampedSpring.Follow(rotation, rotation + MathF.IEEERemainder(card.Rotation - rotation, 360),
            ref angularVelocity, CalmLag / 2, Clock.Delta);
        battleZoom = DampedSpring.Follow(battleZoom, ShowsArena ? 1 : 0, ref battleZoomVelocity, 0.5f, Clock.Delta);

        float pitch = float.Lerp(Pitch, BattlePitch, battleZoom);
        float height = (Creature == null ? 0 : Creature.Top) * MathF.Cos(pitch * Rotations.ToRadians);
        // the size of a world unit on the screen
        float normalUnit = Math.Min(current.Z / CardWidth, MaxCreatureHeight / Math.Max(1, height));
        float unit = float.Lerp(normalUnit, Math.Min(normalUnit, MaxBattleUnit), battleZoom);
        Get<Camera>()!.Size = HalfScreen / unit;
        Node.Euler = new(pitch, rotation, 0);
        Node.Position = -(Node.Right * current.X + Node.Up * Math.Min(current.Y, BarsBottom - height * unit)) / unit
            - Node.Forward * Distance;
    }
}
