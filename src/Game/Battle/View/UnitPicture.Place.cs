using System.Numerics;
using Engine;

namespace Game;

// The rules have everybody on one line. The picture steps into a lane, goes for whom it strikes, and catches up after a hold.
public sealed partial class UnitPicture
{
    const float Gliding = 7, CatchingUp = 16, LongestStep = 1, Leap = 0.4f, HopTime = 0.1f;
    /// <summary>Degrees from facing the enemy toward facing the player.</summary>
    const float Standing = 48, Striking = 16, Cheering = 75;

    /// <summary>Two for those in front and two for those behind; more is farther away.</summary>
    static readonly float[] lanes = [2.3f, -2.3f, 6.2f, -6.4f];

    /// <summary>Where it would stand now, by how much it lags behind that, and how far it has stepped out.</summary>
    Vector3 place, lag, aside;
    float yaw, whirl, scale = 1, hopLeft;

    public float Lane { get; private set; }
    /// <summary>Where it stands when it is not stepping out.</summary>
    public Vector3 Home => place + lag;

    /// <summary>Throws it off its place, to which it comes back.</summary>
    public void Push(Vector3 way) => aside += way;

    /// <summary>Ends a leap wherever that has come to: it sinks to its place from there.</summary>
    public void Land()
    {
        Push(Offset);
        Offset = default;
    }

    /// <summary>Gives way to a blow, unless it is of stone or ice.</summary>
    public void HopAside()
    {
        if (!IsSolid) hopLeft = HopTime;
    }

    /// <summary>
    /// Where the rules have its unit, but moved back by its size, or those who fight would stand inside each other.
    /// </summary>
    public Vector3 RulesPlace => StandAt(Unit.Position.X, Unit.Root_dummy.LocalPosition.Y * 0.6f);
    /// <summary>Where it will stand when its side has lined up anew.</summary>
    public Vector3 NextPlace
    {
        get
        {
            if (!IsSeen) Lane = FindLane();
            return StandAt(Terrain.NextPlace(Unit).X);
        }
    }

    Vector3 StandAt(float x, float y = 0) => new(x - Facing * Math.Max(0.6f, nose - 0.4f), y, Lane);

    /// <summary>Stays in place until a blow reaches it. A skill's user goes on, even if it is its own target.</summary>
    bool Waits => KeepsBack && view.Cast?.Caster != this;

    void TakePlace()
    {
        Lane = FindLane();
        place = Spot ?? RulesPlace;
        lag = default;
        aside = default;
        yaw = 90 + Standing;
        Node.LocalPosition = place;
    }

    /// <summary>Of two neighbours in the formation the taller one stands behind. A reserve takes what is free.</summary>
    float FindLane()
    {
        int rank = Unit.orderByClass;
        var neighbour = view.Find(Unit.Allies.Find(ally => ally.IsFighting && ally.orderByClass == (rank ^ 1)));
        if (neighbour is null && rank == 0 && Unit.Side.CountAlive() == 1) return 0;
        int first = neighbour is null ? rank : (rank & ~1) + (neighbour.Height > Height ? 1 : 0);
        for (int i = 0; i < lanes.Length; i++)
            if (lanes[(first ^ i) % lanes.Length] is var lane && !IsTaken(lane)) return lane;
        return lanes[first % lanes.Length];
    }

    bool IsTaken(float lane)
    {
        for (int i = 0; i < view.Pictures.Count; i++)
            if (view.Pictures[i] is { IsStanding: true } other
                && other.Unit != null
                && other.Facing == Facing
                && other.Lane == lane)
            {
                return true;
            }
        return false;
    }

    void Move(float seconds)
    {
        bool stays = holdLeft > 0 || Waits;
        var next = Spot ?? (IsOnField && !HasFallen ? RulesPlace : place with { Y = 0 });
        if (Spot is null && (stays || Vector3.Distance(next, place) > LongestStep)) lag += place - next;
        place = next;
        if (!stays)
        {
            lag *= MathF.Exp(-CatchingUp * seconds);
            float glide = 1 - MathF.Exp(-Gliding * seconds);
            var victim = Victim();
            aside = Vector3.Lerp(aside, victim is null ? MakeWay() : Lunge(victim), victim is null ? glide : 1 - (1 - glide) * (1 - glide));
            yaw = float.Lerp(yaw, WantedYaw(victim), glide);
            scale = float.Lerp(scale, Scale, glide);
            whirl = IsOnField ? Unit.Root_dummy.LocalEuler.Y : 0;
        }
        else if (Waits) Sink(seconds);
        float hop = Math.Min(seconds, hopLeft);
        hopLeft -= hop;
        aside += new Vector3(-Facing * 1.3f, 0.7f, 0) * (hop / HopTime);
        Node.LocalPosition = Home + aside + Offset;
    }

    /// <summary>Nobody hangs in the air until the blow comes, but whom that throws must not rise before it.</summary>
    void Sink(float seconds)
    {
        float left = MathF.Exp(-Gliding * seconds);
        aside.Y *= left;
        if (lag.Y > 0) lag.Y *= left;
    }

    /// <summary>Whom it is about to hit at close range.</summary>
    UnitPicture? Victim()
    {
        if (Unit.IsRanged || !IsStriking) return null;
        foreach (var enemy in Unit.TargetRoraz) if (view.Find(enemy) is { IsStanding: true } victim) return victim;
        return null;
    }

    Vector3 Lunge(UnitPicture victim)
    {
        // a clip carries it the rest of the way, and those who strike together come from different sides
        float apart = nose + victim.nose + Leap * (enlarged + (victim.Victim() is null ? 0 : victim.enlarged));
        float x = victim.Home.X - Facing * apart;
        float z = victim.Feet.Z + (Lane - victim.Lane) * 0.4f;
        return new(Math.Clamp(x - Home.X, -0.8f, 1.5f), 0, z - Home.Z);
    }

    /// <summary>Those who would hide the star of a close-up step out of the picture.</summary>
    Vector3 MakeWay()
    {
        if (view.CloseUp is not { } star || star == this || view.Camera.Closeness == 0 || Home.Z > star.Home.Z + 1) return default;
        float apart = Home.X - star.Home.X;
        float missing = Radius + star.Radius + 0.4f - Math.Abs(apart);
        return missing <= 0 ? default : new(missing * (Math.Abs(apart) > 0.7f ? Math.Sign(apart) : -Facing), 0, 0);
    }

    float WantedYaw(UnitPicture? victim)
    {
        if (shown == RorazAnimationType.win) return 90 + Cheering;
        if (victim is null) return 90 + (shown == RorazAnimationType.atk || shown == RorazAnimationType.move ? 2 * Striking : Standing);
        var way = victim.Feet - Feet;
        return Striking + Math.Clamp(MathF.Atan2(way.X * Facing, way.Z) * Turns.ToDegrees, 60, 140);
    }
}
