using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The field's camera. Drags and swipes turn it around the avatar, and the wheel zooms. While the player is building,
/// it looks at the building site instead, and the stick moves it over the zone.
/// </summary>
public sealed class GyroCamCtrl : Component
{
    /// <summary>Metres. The camera is as high as it is far away, and looks at a point above the avatar.</summary>
    const float MinDistance = 15, MaxDistance = 50, BuildDistance = 35, lookat = 8, PanSpeed = 40;
    /// <summary>Degrees per interface unit of a drag, and degrees per second.</summary>
    const float DragDegrees = 0.2f, SpinSpeed = 180, TurnSpeed = 240;
    const float WideWindowFieldOfView = 48;
    const float minSwipeDist = 100, maxSwipeTime = 0.3f, SpinSeconds = 1.5f;

    FieldAvatar avatar = null!;
    LocationManager mLocationMgr = null!;
    Node? m_srtCompassNiddle;
    Vector3 buildingSite, pan, lookVelocity;
    /// <summary>Offset from the avatar to the point that the camera looks at. It eases towards its target.</summary>
    Vector3 lookOffset;
    /// <summary>The camera's current distance, which eases towards <see cref="distance"/>.</summary>
    float currentDistance = MinDistance, distanceSpeed, walkingDistance = MinDistance;
    Vector2? fingerStartPos;
    Vector2 prePosTouch;
    double fingerStartTime;
    float dragged, spin;
    float? targetAngle;
    bool isDragging;
    float defaultFieldOfView;

    /// <summary>Angle around the avatar in degrees, anticlockwise from above. At 0 the camera looks north.</summary>
    public float degree { get; set => field = (value % 360 + 360) % 360; }
    public float distance { get; private set; } = MinDistance;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;

    protected override void OnStart()
    {
        avatar = Stage.Find<FieldAvatar>()!;
        mLocationMgr = Stage.Find<LocationManager>()!;
        defaultFieldOfView = Get<Camera>()!.FieldOfView;
    }

    /// <summary>Sets the needle that the camera keeps pointing north.</summary>
    public void SetCompass(Node compass) => m_srtCompassNiddle = compass;

    /// <summary>Turns back to look north.</summary>
    public void InitializeCompass() => TurnTo(0);

    public void TurnTo(float angle)
    {
        targetAngle = angle;
        spin = 0;
    }

    public void LookAlong(Vector3 direction) =>
        TurnTo(direction.Length() < 1 ? 0 : MathF.Atan2(-direction.X, direction.Z) * Rotations.ToDegrees);

    public void SetBuildCameraMode(bool isBuildMode)
    {
        if (isBuildMode == Field.isBuildCamMode) return;
        if (isBuildMode)
        {
            walkingDistance = distance;
            buildingSite = avatar.Node.Position;
        }
        Field.isBuildCamMode = isBuildMode;
        distance = isBuildMode ? BuildDistance : walkingDistance;
        pan = default;
        spin = 0;
    }

    /// <summary>Looks at the position where something is being built.</summary>
    public void BuildCameraRound(Vector3 pos)
    {
        if (pos != buildingSite)
        {
            buildingSite = pos;
            pan = default;
        }
    }

    /// <summary>Moves the view of the site sideways and ahead, but not out of the zone.</summary>
    public void buildMovePos(float x, float y)
    {
        var newPan = pan + Node.Right * x + Vector3.Cross(Node.Right, Vector3.UnitY) * y;
        if (mLocationMgr.IsCheckFieldZone(buildingSite + newPan)) pan = newPan;
    }

    /// <summary>Zooms by one step: in if 0, otherwise out.</summary>
    public void Zoom(int z) => ZoomBy(z == 0 ? 1 : -1);

    void ZoomBy(float steps) =>
        distance = Math.Clamp(distance - 5 * steps, MinDistance, Field.isBuildCamMode ? 3 * MaxDistance : MaxDistance);

    protected override void OnUpdate()
    {
        if (Field.TakesTaps) HandleInput(); else fingerStartPos = null;
        degree += spin * SpinSpeed * Clock.Delta;
        spin -= Math.Clamp(spin, -Clock.Delta / SpinSeconds, Clock.Delta / SpinSeconds);
        if (targetAngle is not { } angle) return;
        float remaining = MathF.IEEERemainder(angle - degree, 360);
        float step = TurnSpeed * Clock.Delta;
        if (Math.Abs(remaining) > step) degree += Math.Sign(remaining) * step;
        else
        {
            degree = angle;
            targetAngle = null;
        }
    }

    void HandleInput()
    {
        if (Pointer.Over == null && Pointer.WheelDelta != 0) ZoomBy(Pointer.WheelDelta);
        if (Field.isBuildCamMode)
        {
            var movement = UIJoystick.Direction * PanSpeed * Clock.Delta;
            buildMovePos(movement.X, movement.Y);
        }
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
        if (travel > 2 * FieldTaps.MaxTapMovement) isDragging = true;
        if (isDragging) Drag();
        if (Pointer.IsDown) return;
        fingerStartPos = null;
        if (travel > minSwipeDist && Clock.RealTime - fingerStartTime < maxSwipeTime) spin = Math.Sign(dragged);
    }

    /// <summary>Turns the camera so that the ground follows the finger, on whichever side of the avatar.</summary>
    void Drag()
    {
        var avatarPosition = Get<Camera>()!.WorldToViewport(avatar.Node.Position + lookOffset);
        Vector2 delta = Pointer.Position - prePosTouch;
        Vector2 fromAvatar = Pointer.Position - new Vector2((avatarPosition.X - 0.5f) * Camera.ScreenWidth,
            (avatarPosition.Y - 0.5f) * Camera.ScreenHeight);
        float angle = DragDegrees * (Math.Abs(delta.X) >= Math.Abs(delta.Y)
            ? fromAvatar.Y > 0 ? delta.X : -delta.X
            : fromAvatar.X < 0 ? delta.Y : -delta.Y);
        degree += angle;
        dragged += angle;
        prePosTouch = Pointer.Position;
        targetAngle = null;
    }

    /// <summary>Returns half the visible height at a distance of one unit, for a field of view in degrees.</summary>
    static float HalfHeight(float degrees) => MathF.Tan(degrees * Rotations.ToRadians / 2);

    protected override void OnLateUpdate()
    {
        lookOffset = DampedSpring.Follow(lookOffset,
            Field.isBuildCamMode ? buildingSite + pan - avatar.Node.Position : default,
            ref lookVelocity, 0.2f, Clock.Delta);
        currentDistance = DampedSpring.Follow(currentDistance, distance, ref distanceSpeed, 0.15f, Clock.Delta);
        var (sin, cos) = MathF.SinCos(degree * Rotations.ToRadians);
        var centre = avatar.Body.Position + lookOffset;
        Node.Position = centre + new Vector3(sin, 1, -cos) * currentDistance;
        var lookTarget = centre + Vector3.UnitY * lookat;
        Node.LookAt(lookTarget);
        // in a wide window, a wide field of view would distort the sides: use a narrower one from farther away
        var camera = Get<Camera>()!;
        camera.FieldOfView = Camera.IsWide ? WideWindowFieldOfView : defaultFieldOfView;
        if (Camera.IsWide)
            Node.Position = lookTarget
                + (Node.Position - lookTarget) * (HalfHeight(defaultFieldOfView) / HalfHeight(WideWindowFieldOfView));
        if (m_srtCompassNiddle != null) m_srtCompassNiddle.LocalEuler = new(0, 0, -degree);
    }
}
