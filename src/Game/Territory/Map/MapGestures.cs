using System.Numerics;
using Engine;
using Game.Country;

namespace Game;

/// <summary>
/// Mouse and touch input of the map. Dragging moves it with momentum, the wheel zooms towards the pointer, and taps
/// and long presses raise events.
/// </summary>
public sealed class MapGestures : Component, IPointerTarget
{
    const float HoldSeconds = 0.5f, LevelsPerNotch = 0.5f, ZoomSpeed = 14, SpeedKeptPerSecond = 0.02f;
    const float MaxGlideSpeed = 6000;

    MapView view = null!;
    Vector2 lastPosition, speed, zoomCentre;
    float remainingLevels;
    double? pressedSince;
    bool dragging;

    public event Action<Geo>? Tapped, Held;
    public event Action? Moved;

    public bool TakesDrag => true;

    protected override void OnCreate() => view = Get<MapView>()!;

    public void Press(bool down)
    {
        pressedSince = down ? Clock.RealTime : null;
        if (down)
        {
            lastPosition = Pointer.Position;
            speed = default;
        }
    }

    public void Click() => Tapped?.Invoke(view.ToGeo(Pointer.Position));

    public void DragStart()
    {
        dragging = true;
        pressedSince = null;
    }
    public void DragEnd() => dragging = false;

    protected override void OnUpdate()
    {
        float delta = Math.Max(Clock.RealDelta, 0.001f);
        if (pressedSince + HoldSeconds <= Clock.RealTime)
        {
            pressedSince = null;
            Pointer.CancelClick();
            Held?.Invoke(view.ToGeo(Pointer.Position));
        }
        if (view.IsFlying)
        {
            speed = default;
            remainingLevels = 0;
        }
        var previousView = (view.Centre, view.Zoom);
        Slide(delta);
        Zoom(delta);
        if ((view.Centre, view.Zoom) != previousView) Moved?.Invoke();
    }

    void Slide(float delta)
    {
        if (dragging)
        {
            // includes the movement before the drag began, so that the ground stays under the finger
            var movement = Pointer.Position - lastPosition;
            view.Pan(movement);
            lastPosition = Pointer.Position;
            speed = Vector2.Lerp(speed, movement / delta, Math.Min(1, 20 * delta));
        }
        else if (speed.Length() is > 10 and var length)
        {
            speed *= Math.Min(1, MaxGlideSpeed / length) * MathF.Pow(SpeedKeptPerSecond, delta);
            view.Pan(speed * delta);
        }
    }

    void Zoom(float delta)
    {
        if (Pointer.WheelDelta != 0 && ReferenceEquals(Pointer.Over, view))
        {
            remainingLevels += Pointer.WheelDelta * LevelsPerNotch;
            zoomCentre = Pointer.Position;
        }
        if (remainingLevels == 0) return;
        float step = Math.Abs(remainingLevels) < 0.002f
            ? remainingLevels
            : remainingLevels * Math.Min(1, ZoomSpeed * delta);
        remainingLevels -= step;
        view.ZoomAt(zoomCentre, step);
    }
}
