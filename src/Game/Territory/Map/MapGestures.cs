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
    const float LongPressSeconds = 0.5f, LevelsPerNotch = 0.5f, ZoomSpeed = 14;
    /// <summary>Speeds after a drag in interface units per second, and the fraction left after each second.</summary>
    const float MinGlideSpeed = 10, MaxGlideSpeed = 6000, SpeedKeptPerSecond = 0.02f;

    MapView view = null!;
    Vector2 lastPosition, velocity, zoomCentre;
    float remainingLevels;
    double? pressedSince;
    bool dragging;

    public event Action<Geo>? Tapped, LongPressed;
    public event Action? Moved;

    public bool TakesDrag => true;

    protected override void OnCreate() => view = Get<MapView>()!;

    public void Press(bool down)
    {
        pressedSince = down ? Clock.RealTime : null;
        if (down)
        {
            lastPosition = Pointer.Position;
            velocity = default;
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
        if (pressedSince + LongPressSeconds <= Clock.RealTime)
        {
            pressedSince = null;
            Pointer.CancelClick();
            LongPressed?.Invoke(view.ToGeo(Pointer.Position));
        }
        if (view.IsFlying)
        {
            velocity = default;
            remainingLevels = 0;
        }
        var previousView = (view.Centre, view.Zoom);
        PanOrGlide(delta);
        Zoom(delta);
        if ((view.Centre, view.Zoom) != previousView) Moved?.Invoke();
    }

    void PanOrGlide(float delta)
    {
        if (dragging)
        {
            // includes the movement before the drag began, so that the ground stays under the finger
            var movement = Pointer.Position - lastPosition;
            view.Pan(movement);
            lastPosition = Pointer.Position;
            velocity = Vector2.Lerp(velocity, movement / delta, Math.Min(1, 20 * delta));
        }
        else if (velocity.Length() is > MinGlideSpeed and var speed)
        {
            velocity *= Math.Min(1, MaxGlideSpeed / speed) * MathF.Pow(SpeedKeptPerSecond, delta);
            view.Pan(velocity * delta);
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
