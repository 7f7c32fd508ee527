using Engine;

namespace Game;

/// <summary>A part of a battle's HUD. Reads the battle logic, but receives events when the view shows them.</summary>
public abstract class HudPart : Component
{
    const float LightTime = 0.25f;

    protected BattleManager Battle { get; private set; } = null!;
    protected BattleView View { get; private set; } = null!;

    protected override void OnCreate()
    {
        Battle = BattleManager.Instance;
        View = BattleView.Instance;
        View.Shown += ForwardEvent;
    }

    protected override void OnDestroy() => View.Shown -= ForwardEvent;

    void ForwardEvent(BattleEvent e, UnitView? unitView)
    {
        if (this != null) OnShown(e, unitView); // a destroyed part gets events until OnDestroy runs
    }

    protected virtual void OnShown(BattleEvent e, UnitView? unitView) { }

    /// <summary>Fades a light in, but not out, so that it does not flash between two automatic skills.</summary>
    /// <param name="offAlpha">Its opacity while it is off.</param>
    public static void FadeLight(Widget widget, bool isOn, float offAlpha = 0)
    {
        float step = (1 - offAlpha) * Clock.RealDelta / LightTime;
        widget.Alpha = isOn ? Math.Min(1, widget.Alpha + step) : offAlpha;
    }
}
