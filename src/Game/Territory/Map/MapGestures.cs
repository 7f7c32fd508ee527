using System.Numerics;
using Engine;
using Game.Country;

namespace Game;

/// <summary>
/// The hand on the map: a drag slides it and lets it glide on, the wheel zooms towards the pointer; taps and held
/// presses are passed on.
/// </summary>
public sealed class MapGestures : Component, IPointerTarget
{
    const float HoldSeconds = 0.5f, LevelsPerNotch = 0.5f, ZoomPace = 14, GlideLeftAfterSecond = 0.02f;
    const float FastestGlide = 6000;

    MapView view = null!;
    Vector2 pressedAt, speed, zoomAt;
    float levelsToGo;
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
            pressedAt = Pointer.Position;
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
            levelsToGo = 0;
        }
        var before = (view.Centre, view.Zoom);
        Slide(delta);
        Zoom(delta);
        if ((view.Centre, view.Zoom) != before) Moved?.Invoke();
    }

    void Slide(float delta)
    {
        if (dragging)
        {
            // from where it was pressed, so that the ground stays under the hand
            var way = Pointer.Position - pressedAt;
            view.Slide(way);
            pressedAt = Pointer.Position;
            speed = Vector2.Lerp(speed, way / delta, Math.Min(1, 20 * delta));
        }
        else if (speed.Length() is > 10 and var pace)
        {
            speed *= Math.Min(1, FastestGlide / pace) * MathF.Pow(GlideLeftAfterSecond, delta);
            view.Slide(speed * delta);
        }
    }

    void Zoom(float delta)
    {
        if (Pointer.WheelTurn != 0 && ReferenceEquals(Pointer.Over, view))
        {
            levelsToGo += Pointer.WheelTurn * LevelsPerNotch;
            zoomAt = Pointer.Position;
        }
        if (levelsToGo == 0) return;
        float step = Math.Abs(levelsToGo) < 0.002f ? levelsToGo : levelsToGo * Math.Min(1, ZoomPace * delta);
        levelsToGo -= step;
        view.ZoomAt(zoomAt, step);
    }
}
