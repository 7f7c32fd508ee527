using System.Numerics;
using Engine;

namespace Game;

// Positions a unit. In the battle logic all units are on one line; here each has its lane, lunges at its target and
// catches up after a freeze.
public sealed partial class UnitView
{
    const float GlideRate = 7, CatchUpRate = 16, MaxStep = 1, LungeReach = 0.4f, DodgeTime = 0.1f;
    /// <summary>Angles in degrees, from facing the enemy (0) to facing the player (90).</summary>
    const float IdleYaw = 48, MoveYaw = 32, AttackYaw = 16, CheerYaw = 75;

    /// <summary>The z of the lanes, two for the front ranks and two for the rear; higher is farther away.</summary>
    static readonly float[] lanes = [2.3f, -2.3f, 6.2f, -6.4f];

    /// <summary>The position it should have, its lag behind that, and its sidestep or lunge.</summary>
    Vector3 targetPosition, lag, displacement;
    float yaw, logicYaw, scale = 1, dodgeTimeLeft;

    public float Lane { get; private set; }
    /// <summary>Its position without sidesteps, lunges and leaps.</summary>
    public Vector3 Home => targetPosition + lag;

    /// <summary>Displaces it; it moves back smoothly.</summary>
    public void Push(Vector3 offset) => displacement += offset;

    /// <summary>Ends a leap in mid-air: it moves down to its position smoothly.</summary>
    public void Land()
    {
        Push(Offset);
        Offset = default;
    }

    /// <summary>Dodges a hit with a hop, unless it is frozen or petrified.</summary>
    public void HopAside()
    {
        if (!IsFrozenOrPetrified) dodgeTimeLeft = DodgeTime;
    }

    /// <summary>Its position in the battle logic, moved back by its size so that fighters do not overlap.</summary>
    public Vector3 LogicPosition => StandAt(Unit.Position.X, Unit.Root_dummy.LocalPosition.Y * 0.6f);
    /// <summary>Its position once its side has lined up for the next round.</summary>
    public Vector3 NextPosition =>
        StandAt(Terrain.NextPosition(Unit).X) with { Z = IsVisible ? Lane : FindLane() };

    Vector3 StandAt(float x, float y = 0) => new(x - Facing * Math.Max(0.6f, frontLength - 0.4f), y, Lane);

    /// <summary>True if it must stay until a hit arrives. The caster of the latest skill may always move.</summary>
    bool IsWaitingForHit => IsDelayingEvents && view.Cast?.Caster != this;

    void ResetPosition()
    {
        Lane = FindLane();
        targetPosition = PositionOverride ?? LogicPosition;
        lag = default;
        displacement = default;
        yaw = 90 + IdleYaw;
        Node.LocalPosition = targetPosition;
    }

    /// <summary>Finds a free lane. Of two neighbours in the formation, the taller one is farther away.</summary>
    float FindLane()
    {
        // ranks 0 and 1 are neighbours, and so are 2 and 3
        int rank = Unit.orderByClass;
        var neighbour = view.Find(Unit.Allies.Find(ally => ally.IsFighting && ally.orderByClass == (rank ^ 1)));
        if (neighbour is null && rank == 0 && Unit.Side.CountAlive() == 1) return 0;
        int first = neighbour is null ? rank : (rank & ~1) + (neighbour.Height > Height ? 1 : 0);
        // try this lane, then the one beside it, then the other pair
        for (int i = 0; i < lanes.Length; i++)
            if (lanes[(first ^ i) % lanes.Length] is var lane && !IsTaken(lane)) return lane;
        return lanes[first % lanes.Length];
    }

    bool IsTaken(float lane)
    {
        for (int i = 0; i < view.UnitViews.Count; i++)
            if (view.UnitViews[i] is { IsStanding: true } other
                && other.Unit != null
                && other.Facing == Facing
                && other.Lane == lane)
            {
                return true;
            }
        return false;
    }

    void UpdatePosition(float seconds)
    {
        bool isFrozen = freezeTimeLeft > 0 || IsWaitingForHit;
        var next = PositionOverride ?? (IsOnField && !HasFallen ? LogicPosition : targetPosition with { Y = 0 });
        if (PositionOverride is null && (isFrozen || Vector3.Distance(next, targetPosition) > MaxStep))
            lag += targetPosition - next;
        targetPosition = next;
        if (!isFrozen)
        {
            lag *= MathF.Exp(-CatchUpRate * seconds);
            float glide = 1 - MathF.Exp(-GlideRate * seconds);
            var victim = FindVictim();
            displacement = victim is null
                ? Vector3.Lerp(displacement, SidestepOffset(), glide)
                : Vector3.Lerp(displacement, LungeOffset(victim), 1 - (1 - glide) * (1 - glide));
            yaw = float.Lerp(yaw, TargetYaw(victim), glide);
            scale = float.Lerp(scale, Scale, glide);
            logicYaw = IsOnField ? Unit.Root_dummy.LocalEuler.Y : 0;
        }
        else if (IsWaitingForHit) Sink(seconds);
        float hop = Math.Min(seconds, dodgeTimeLeft);
        dodgeTimeLeft -= hop;
        displacement += new Vector3(-Facing * 1.3f, 0.7f, 0) * (hop / DodgeTime);
        Node.LocalPosition = Home + displacement + Offset;
    }

    /// <summary>Lowers a unit that waits for a hit in mid-air. One that the hit will lift must not rise yet.</summary>
    void Sink(float seconds)
    {
        float decay = MathF.Exp(-GlideRate * seconds);
        displacement.Y *= decay;
        if (lag.Y > 0) lag.Y *= decay;
    }

    /// <summary>The enemy that it is about to hit at close range, or null.</summary>
    UnitView? FindVictim()
    {
        if (Unit.IsRanged || !IsStriking) return null;
        foreach (var enemy in Unit.TargetRoraz) if (view.Find(enemy) is { IsStanding: true } victim) return victim;
        return null;
    }

    Vector3 LungeOffset(UnitView victim)
    {
        // the attack clip covers the remaining distance; attackers from different lanes come from different sides
        float victimReach = victim.FindVictim() is null ? 0 : victim.modelScale;
        float distance = frontLength + victim.frontLength + LungeReach * (modelScale + victimReach);
        float x = victim.Home.X - Facing * distance;
        float z = victim.Feet.Z + (Lane - victim.Lane) * 0.4f;
        return new(Math.Clamp(x - Home.X, -0.8f, 1.5f), 0, z - Home.Z);
    }

    /// <summary>The sidestep of a unit that would hide the one in the close-up; zero for all others.</summary>
    Vector3 SidestepOffset()
    {
        if (view.CloseUp is not { } closeUp || closeUp == this || view.Camera.Closeness == 0) return default;
        if (Home.Z > closeUp.Home.Z + 1) return default;
        float offset = Home.X - closeUp.Home.X;
        float missing = Radius + closeUp.Radius + 0.4f - Math.Abs(offset);
        return missing <= 0 ? default : new(missing * (Math.Abs(offset) > 0.7f ? Math.Sign(offset) : -Facing), 0, 0);
    }

    float TargetYaw(UnitView? victim)
    {
        if (shownClip == RorazAnimationType.win) return 90 + CheerYaw;
        if (victim is null)
            return 90 + (shownClip is RorazAnimationType.atk or RorazAnimationType.move ? MoveYaw : IdleYaw);
        var offset = victim.Feet - Feet;
        return AttackYaw + Math.Clamp(MathF.Atan2(offset.X * Facing, offset.Z) * Rotations.ToDegrees, 60, 140);
    }
}
