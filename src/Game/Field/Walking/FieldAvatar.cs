using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>The player's summoner in the field, with their deck's leader and a ring that shows their reach.</summary>
public sealed class FieldAvatar : Component, ITappable
{
    /// <summary>The longest walk for one tap, in metres.</summary>
    const float MaxWalkDistance = 150;
    /// <summary>The hop across a zone's border, in metres.</summary>
    const float HopLength = 2;
    /// <summary>The shortest move to a new GPS position, in metres.</summary>
    const float MinGpsStep = 0.05f;
    const float GlideSeconds = 1;

    [Linked] Node mAvatarBox = null!, leadBox = null!, mDirectRangeEff = null!, goalMark = null!;
    [Linked] Afloat boat = null!, leaf = null!;

    /// <summary>True if the player steers it with stick and keys; otherwise it only goes where it is sent.</summary>
    public bool IsSteered = true;
    /// <summary>Called when the player taps the avatar or its companion.</summary>
    public Action? Touched;

    SummonerAnimator? summoner;
    RorazAnimator? leadAnimator;
    SummonerAnimationType animation;
    bool isMoving, isSteppingBack;
    Vector3? target;
    Action? onArrival;
    Vector3 heading = -Vector3.UnitZ, leadOffset, leadVelocity, hopVelocity;
    float speed;
    int leadKey;

    public Node? Lead { get; private set; }
    public bool IsUnderWay => target is not null;
    public bool IsOnFoot => isMoving && !boat.IsOnWater;
    /// <summary>Velocity in metres per second.</summary>
    public Vector3 Velocity => isMoving ? heading * speed : default;
    /// <summary>The node of the visible summoner, which follows smoothly after a hop.</summary>
    public Node Body => mAvatarBox;
    public Node LeadBody => leadBox;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;

    protected override void OnCreate() => Field.transformAvatar = Node;

    public void Tapped() => Touched?.Invoke();

    public void ShowSummoner(EPlayerType type)
    {
        int key = (int)(type == EPlayerType.MAX ? EPlayerType.Ziro : type);
        if (summoner != null) summoner.Node.Destroy();
        if (ResourceManager.LoadSummoner(key, mAvatarBox, shadow: true) is not { } model) return;
        model.Add<SummonerWeapon>().Init(UIModelCreator.GetWeaponName(key), "");
        (summoner = model.Add<SummonerAnimator>()).PlayAnimation(animation);
        ScaleDirectRangeEff();
    }

    /// <param name="key">Key of the monster; 0 for none.</param>
    public void ShowLead(int key)
    {
        if (key == leadKey) return;
        if (Lead != null) Lead.Destroy();
        leadKey = key;
        Lead = key == 0 ? null : ResourceManager.LoadRoraz(key, leadBox, shadow: true);
        Lead?.Get<Figure>()!.FitInto(1.6f, 1.6f, onTheRight: false);
        leadAnimator = Lead?.Add<RorazAnimator>();
        leadBox.SetActive(Lead is not null);
    }

    /// <summary>Fits the ring to the player's reach. Its template is 10 m across.</summary>
    public void ScaleDirectRangeEff() => Tween.Scale(mDirectRangeEff, new(2 * Field.TOUCH_IN_METER / 10f), 0.4f);

    public void WalkTo(Vector3 point)
    {
        var offset = point - Node.Position;
        SetTarget(Node.Position + offset * Math.Min(1, MaxWalkDistance / offset.Length()));
        goalMark.SetActive(true);
    }

    /// <summary>Steps back to this distance from a point and looks at it, even while the field ignores taps.</summary>
    public void StepBackFrom(Vector3 point, float distance)
    {
        var offset = point - Node.Position;
        if (offset.Length() < 1) offset = Vector3.UnitZ;
        SetTarget(offset.Length() < distance ? point - Vector3.Normalize(offset) * distance : Node.Position);
        isSteppingBack = true;
        onArrival = () => heading = Vector3.Normalize(offset);
    }

    void SetTarget(Vector3 end)
    {
        target = end;
        speed = SystemValues.WalkingSpeed;
        isSteppingBack = false;
        onArrival = null;
    }

    /// <summary>Moves to a point within a second, however far it is.</summary>
    public void GlideTo(Vector3 point)
    {
        if (Vector3.Distance(point, Node.Position) is >= MinGpsStep and var distance)
        {
            target = point;
            speed = distance / GlideSeconds;
        }
    }

    public void Stop()
    {
        target = null;
        isSteppingBack = false;
        onArrival = null;
        goalMark.SetActive(false);
    }

    /// <summary>Moves to a point immediately, without walking.</summary>
    public void Teleport(Vector3 point)
    {
        Node.Position = point;
        Stop();
    }

    /// <summary>Moves a little ahead immediately. The visible figures follow smoothly.</summary>
    public void Hop()
    {
        var from = Node.Position;
        Move(heading * HopLength);
        mAvatarBox.LocalPosition += from - Node.Position;
        leadBox.LocalPosition += from - Node.Position;
    }

    protected override void OnUpdate()
    {
        bool isFree = Field.TakesTaps && !Field.isBuildCamMode;
        var stick = IsSteered && isFree ? UIJoystick.Direction : default;
        if (stick != default || IsSteered && !isFree && !isSteppingBack) Stop();

        var offset = target is { } end ? end - Node.Position : default;
        if (stick != default && Camera.Main is { } camera)
        {
            offset = StickToGround(stick, camera) * MaxWalkDistance;
            speed = SystemValues.WalkingSpeed;
        }
        float length = offset.Length();
        float stride = Math.Min(length, speed * Clock.Delta);
        if (length > 0) heading = offset / length;
        if (!Move(heading * stride)) Stop();
        else if (stride >= length) Arrive();
        isMoving = length > 0;
        UpdateFigure(!isMoving || boat.IsOnWater ? SummonerAnimationType.idle
            : speed > 1 ? SummonerAnimationType.Move
            : SummonerAnimationType.walk);
        MoveLead();
    }

    void Arrive()
    {
        var callback = onArrival; // Stop() clears it
        Stop();
        callback?.Invoke();
    }

    /// <summary>Converts the stick's position to a direction on the ground: up is away from the camera.</summary>
    static Vector3 StickToGround(Vector2 stick, Camera camera) =>
        camera.Node.Right * stick.X + Vector3.Cross(camera.Node.Right, Vector3.UnitY) * stick.Y;

    /// <summary>Moves by an offset, but not beyond the map's northern or southern end: returns false there.</summary>
    bool Move(Vector3 step)
    {
        bool isOnMap = Math.Abs(Coordinates.FromWorld(Node.Position + step).latitude) <= Coordinates.MaxLatitude;
        Node.Position += isOnMap ? step : step with { Z = 0 };
        return isOnMap;
    }

    void UpdateFigure(SummonerAnimationType next)
    {
        if (next != animation && summoner != null) summoner.PlayAnimation(next);
        animation = next;
        mAvatarBox.TurnTowards(heading);
        mAvatarBox.LocalPosition = DampedSpring.Follow(mAvatarBox.LocalPosition, default,
            ref hopVelocity, 0.25f, Clock.Delta);
        if (target is { } end) goalMark.Position = end;
    }

    /// <summary>Keeps the companion right of the summoner on the screen, so that neither hides the other.</summary>
    void MoveLead()
    {
        if (leadAnimator == null || Camera.Main is not { } camera) return;
        // a summoner facing right holds the weapon out on that side
        var offset = Vector3.Dot(heading, camera.Node.Right) > 0.3f ? new Vector2(5.5f, 1.6f) : new(4.2f, 0.8f);
        leadOffset = DampedSpring.Follow(leadOffset, StickToGround(offset, camera), ref leadVelocity, 0.2f,
            Clock.Delta);
        leadBox.LocalPosition = mAvatarBox.LocalPosition + leadOffset;
        bool catchesUp = !isMoving && leadVelocity.Length() > 0.6f;
        leadAnimator.KeepPlaying((catchesUp || isMoving) && !leaf.IsOnWater
            ? RorazAnimationType.move
            : RorazAnimationType.idle);
        leadBox.TurnTowards(catchesUp ? leadVelocity : heading);
    }
}

static class Turning
{
    /// <summary>Turns a node towards a direction, quickly but not immediately. Must be called every frame.</summary>
    public static void TurnTowards(this Node node, Vector3 direction)
    {
        if (direction.X != 0 || direction.Z != 0)
            node.Rotation = Quaternion.Normalize(Quaternion.Slerp(
                node.Rotation, Rotations.Facing(direction with { Y = 0 }), 1 - MathF.Exp(-14 * Clock.Delta)));
    }
}
