using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The field's camera. It circles the avatar as the pointer drags or flings it, and comes nearer with the wheel.
/// While something is being built it looks down on the site instead, and the stick moves it over the zone.
/// </summary>
public sealed class GyroCamCtrl : Component
{
    /// <summary>In metres: it is as high as it is far, and looks at a point above the avatar's head.</summary>
    const float Nearest = 15, Farthest = 50, BuildDistance = 35, lookat = 8, PanSpeed = 40;
    /// <summary>In degrees: for a unit of the interface that is dragged, and in a second.</summary>
    const float DragTurn = 0.2f, SpinSpeed = 180, TurnSpeed = 240;
    const float NarrowView = 48;
    const float minSwipeDist = 100, maxSwipeTime = 0.3f, SpinSeconds = 1.5f;

    FieldAvatar avatar = null!;
    LocationManager mLocationMgr = null!;
    Node? m_srtCompassNiddle;
    Vector3 site, pan, offSpeed;
    /// <summary>From the avatar to what is looked at, and from how far; both ease towards their goals.</summary>
    Vector3 off;
    float shownDistance = Nearest, distanceSpeed, walkingDistance = Nearest;
    Vector2? fingerStartPos;
    Vector2 prePosTouch;
    double fingerStartTime;
    float dragged, spin;
    float? goal;
    bool isDragging;
    float uprightView;

    /// <summary>How far the camera has gone round, anticlockwise from above; at 0 it looks north.</summary>
    public float degree { get; set => field = (value % 360 + 360) % 360; }
    public float distance { get; private set; } = Nearest;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;

    protected override void OnStart()
    {
        avatar = Stage.Find<FieldAvatar>()!;
        mLocationMgr = Stage.Find<LocationManager>()!;
        uprightView = Get<Camera>()!.FieldOfView;
    }

    /// <summary>The needle points north from now on.</summary>
    public void SetCompass(Node compass) => m_srtCompassNiddle = compass;

    /// <summary>Turns back to look north.</summary>
    public void InitializeCompass() => TurnTo(0);

    public void TurnTo(float wanted)
    {
        goal = wanted;
        spin = 0;
    }

    public void LookAlong(Vector3 way) => TurnTo(way.Length() < 1 ? 0 : MathF.Atan2(-way.X, way.Z) * Turns.ToDegrees);

    public void SetBuildCameraMode(bool isBuildMode)
    {
        if (isBuildMode == Field.isBuildCamMode) return;
        if (isBuildMode)
        {
            walkingDistance = distance;
            site = avatar.Node.Position;
        }
        Field.isBuildCamMode = isBuildMode;
        distance = isBuildMode ? BuildDistance : walkingDistance;
        pan = default;
        spin = 0;
    }

    /// <summary>Looks at the place where something is being built.</summary>
    public void BuildCameraRound(Vector3 pos)
    {
        if (pos != site)
        {
            site = pos;
            pan = default;
        }
    }

    /// <summary>Moves the view of the site sideways and ahead, but not out of the zone.</summary>
    public void buildMovePos(float x, float y)
    {
        var moved = pan + Node.Right * x + Vector3.Cross(Node.Right, Vector3.UnitY) * y;
        if (mLocationMgr.IsCheckFieldZone(site + moved)) pan = moved;
    }

    /// <summary>A step nearer with 0, further with all else.</summary>
    public void Zoom(int z) => ComeNearer(z == 0 ? 1 : -1);

    void ComeNearer(float steps) => distance = Math.Clamp(distance - 5 * steps, Nearest, Field.isBuildCamMode ? 3 * Farthest : Farthest);

    protected override void OnUpdate()
    {
        if (Field.TakesTaps) Listen(); else fingerStartPos = null;
        degree += spin * SpinSpeed * Clock.Delta;
        spin -= Math.Clamp(spin, -Clock.Delta / SpinSeconds, Clock.Delta / SpinSeconds);
        if (goal is not { } wanted) return;
        float left = MathF.IEEERemainder(wanted - degree, 360);
        float step = TurnSpeed * Clock.Delta;
        if (Math.Abs(left) > step) degree += Math.Sign(left) * step;
        else
        {
            degree = wanted;
            goal = null;
        }
    }

    void Listen()
    {
        if (Pointer.Over == null && Pointer.WheelTurn != 0) ComeNearer(Pointer.WheelTurn);
        if (Field.isBuildCamMode && UIJoystick.Direction * PanSpeed * Clock.Delta is var way) buildMovePos(way.X, way.Y);
        if (Pointer.Pressed && Pointer.Over == null)
        {
            fingerStartPos = Pointer.Position;
            prePosTouch = Pointer.Position;
            fingerStartTime = Clock.RealTime;
            dragged = 0;
            spin = 0;
            isDragging = false;
        }
        if (fingerStartPos is not { } start) return;

        float travel = Vector2.Distance(start, Pointer.Position);
        if (isDragging |= travel > 2 * FieldTaps.Slack) Drag();
        if (Pointer.IsDown) return;
        fingerStartPos = null;
        if (travel > minSwipeDist && Clock.RealTime - fingerStartTime < maxSwipeTime) spin = Math.Sign(dragged);
    }

    /// <summary>The ground turns about the avatar with the finger, on whichever side of them it is.</summary>
    void Drag()
    {
        var feet = Get<Camera>()!.WorldToViewport(avatar.Node.Position + off);
        Vector2 way = Pointer.Position - prePosTouch;
        Vector2 side = Pointer.Position - new Vector2((feet.X - 0.5f) * Camera.ScreenWidth, (feet.Y - 0.5f) * 1920);
        float turn = DragTurn * (Math.Abs(way.X) >= Math.Abs(way.Y) ? side.Y > 0 ? way.X : -way.X : side.X < 0 ? way.Y : -way.Y);
        degree += turn;
        dragged += turn;
        prePosTouch = Pointer.Position;
        goal = null;
    }

    /// <summary>Half the height of what is seen one unit away, in a view of so many degrees.</summary>
    static float HalfHeight(float degrees) => MathF.Tan(degrees * Turns.ToRadians / 2);

    protected override void OnLateUpdate()
    {
        off = Smooth.Follow(off, Field.isBuildCamMode ? site + pan - avatar.Node.Position : default, ref offSpeed, 0.2f, Clock.Delta);
        shownDistance = Smooth.Follow(shownDistance, distance, ref distanceSpeed, 0.15f, Clock.Delta);
        var (sin, cos) = MathF.SinCos(degree * Turns.ToRadians);
        var middle = avatar.Body.Position + off;
        Node.Position = middle + new Vector3(sin, 1, -cos) * shownDistance;
        var seen = middle + Vector3.UnitY * lookat;
        Node.LookAt(seen);
        // in a wide window a wide angle would stretch what is at its sides: it looks from farther off through a narrower one
        var eye = Get<Camera>()!;
        eye.FieldOfView = Camera.IsWide ? NarrowView : uprightView;
        if (Camera.IsWide) Node.Position = seen + (Node.Position - seen) * (HalfHeight(uprightView) / HalfHeight(NarrowView));
        if (m_srtCompassNiddle != null) m_srtCompassNiddle.LocalEuler = new(0, 0, -degree);
    }
}
