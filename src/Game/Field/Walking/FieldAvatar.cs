using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>The player's summoner in the field, with the leader of their deck at heel and the ring of what they can reach.</summary>
public sealed class FieldAvatar : Component, ITappable
{
    /// <summary>In metres: the longest way that a tap asks for, the hop over a border, and the least that is worth a step.</summary>
    const float LongestWay = 150, HopLength = 2, Step = 0.05f;
    const float GlideSeconds = 1;

    [Linked] Node mAvatarBox = null!, leadBox = null!, mDirectRangeEff = null!, goalMark = null!;
    [Linked] Afloat boat = null!, leaf = null!;

    /// <summary>Follows the stick and the keys; otherwise it goes only where it is sent.</summary>
    public bool IsSteered = true;
    public Action? Touched;

    SummonerAnimator? summoner;
    RorazAnimator? leadAnimator;
    SummonerAnimationType gait;
    bool isMoving, isLed;
    Vector3? goal;
    Action? arrived;
    Vector3 heading = -Vector3.UnitZ, leadPlace, leadSpeed, hopSpeed;
    float pace;
    int leadKey;

    public Node? Lead { get; private set; }
    public bool IsUnderWay => goal is not null;
    public bool IsOnFoot => isMoving && !boat.IsOnWater;
    /// <summary>In metres a second.</summary>
    public Vector3 Speed => isMoving ? heading * pace : default;
    /// <summary>The summoner's own node, which eases over a hop.</summary>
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
        (summoner = model.Add<SummonerAnimator>()).PlayAnimation(gait);
        ScaleDirectRangeEff();
    }

    /// <param name="key">0 for none.</param>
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

    public void ScaleDirectRangeEff() => Tween.Scale(mDirectRangeEff, new(2 * Field.TOUCH_IN_METER / 10f), 0.4f);

    public void WalkTo(Vector3 point)
    {
        var way = point - Node.Position;
        Go(Node.Position + way * Math.Min(1, LongestWay / way.Length()));
        goalMark.SetActive(true);
    }

    /// <summary>Steps back from what is about to happen, also while the field takes no taps, and looks at it.</summary>
    public void MakeRoomFor(Vector3 point, float distance)
    {
        var way = point - Node.Position;
        if (way.Length() < 1) way = Vector3.UnitZ;
        Go(way.Length() < distance ? point - Vector3.Normalize(way) * distance : Node.Position);
        isLed = true;
        arrived = () => heading = Vector3.Normalize(way);
    }

    void Go(Vector3 end)
    {
        goal = end;
        pace = SystemValues.WalkingSpeed;
        isLed = false;
        arrived = null;
    }

    /// <summary>Gets there in a second, however far it is.</summary>
    public void GlideTo(Vector3 point)
    {
        if (Vector3.Distance(point, Node.Position) is >= Step and var distance)
        {
            goal = point;
            pace = distance / GlideSeconds;
        }
    }

    public void Stop()
    {
        goal = null;
        isLed = false;
        arrived = null;
        goalMark.SetActive(false);
    }

    /// <summary>Moves to a place at once, without walking there.</summary>
    public void Jump(Vector3 point)
    {
        Node.Position = point;
        Stop();
    }

    /// <summary>Moves a little ahead at once; the figures that are seen glide after.</summary>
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
        if (stick != default || IsSteered && !isFree && !isLed) Stop();

        var way = goal is { } end ? end - Node.Position : default;
        if (stick != default && Camera.Main is { } eye)
        {
            way = AsSeen(stick, eye) * LongestWay;
            pace = SystemValues.WalkingSpeed;
        }
        float length = way.Length();
        float stride = Math.Min(length, pace * Clock.Delta);
        if (length > 0) heading = way / length;
        if (!Move(heading * stride)) Stop();
        else if (stride >= length) Arrive();
        isMoving = length > 0;
        Show(!isMoving || boat.IsOnWater ? SummonerAnimationType.idle : pace > 1 ? SummonerAnimationType.Move : SummonerAnimationType.walk);
        BringLead();
    }

    void Arrive()
    {
        var then = arrived;
        Stop();
        then?.Invoke();
    }

    /// <summary>Up on the stick is away from the viewer.</summary>
    static Vector3 AsSeen(Vector2 stick, Camera eye) => eye.Node.Right * stick.X + Vector3.Cross(eye.Node.Right, Vector3.UnitY) * stick.Y;

    /// <summary>False at the end of the map, which it only walks along.</summary>
    bool Move(Vector3 step)
    {
        bool isOnMap = Math.Abs(Coordinates.FromWorld(Node.Position + step).latitude) <= Coordinates.MostLatitude;
        Node.Position += isOnMap ? step : step with { Z = 0 };
        return isOnMap;
    }

    void Show(SummonerAnimationType now)
    {
        if (now != gait && summoner != null) summoner.PlayAnimation(now);
        gait = now;
        mAvatarBox.TurnTowards(heading);
        mAvatarBox.LocalPosition = Smooth.Follow(mAvatarBox.LocalPosition, default, ref hopSpeed, 0.25f, Clock.Delta);
        if (goal is { } end) goalMark.Position = end;
    }

    /// <summary>It keeps to the right of the summoner as the viewer sees them, so that neither hides the other.</summary>
    void BringLead()
    {
        if (leadAnimator == null || Camera.Main is not { } eye) return;
        // a summoner who looks that way holds the weapon out there
        var place = Vector3.Dot(heading, eye.Node.Right) > 0.3f ? new Vector2(5.5f, 1.6f) : new(4.2f, 0.8f);
        leadPlace = Smooth.Follow(leadPlace, AsSeen(place, eye), ref leadSpeed, 0.2f, Clock.Delta);
        leadBox.LocalPosition = mAvatarBox.LocalPosition + leadPlace;
        bool catchesUp = !isMoving && leadSpeed.Length() > 0.6f;
        leadAnimator.KeepPlaying((catchesUp || isMoving) && !leaf.IsOnWater ? RorazAnimationType.move : RorazAnimationType.idle);
        leadBox.TurnTowards(catchesUp ? leadSpeed : heading);
    }
}

static class Turning
{
    /// <summary>A frame's share of a quick turn on the spot.</summary>
    public static void TurnTowards(this Node node, Vector3 way)
    {
        if (way.X != 0 || way.Z != 0)
            node.Rotation = Quaternion.Normalize(Quaternion.Slerp(node.Rotation, Turns.Look(way with { Y = 0 }),
                1 - MathF.Exp(-14 * Clock.Delta)));
    }
}
