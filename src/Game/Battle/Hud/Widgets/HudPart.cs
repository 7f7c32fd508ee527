using Engine;

namespace Game;

/// <summary>A piece of the overlay of one battle. It reads the rules, and hears what happens when the picture shows it.</summary>
public abstract class HudPart : Component
{
    const float LightTime = 0.25f;

    protected BattleManager Battle { get; private set; } = null!;
    protected BattleView View { get; private set; } = null!;

    protected override void OnCreate()
    {
        Battle = BattleManager.Instance;
        View = BattleView.Instance;
        View.Shown += Hear;
    }

    protected override void OnDestroy() => View.Shown -= Hear;

    void Hear(BattleEvent e, UnitPicture? picture)
    {
        if (this != null) Show(e, picture);
    }

    protected virtual void Show(BattleEvent e, UnitPicture? picture) { }

    /// <summary>Lets a light come slowly and go at once, or it would flash between two skills of auto battle.</summary>
    /// <param name="pale">What is left of it while it is out.</param>
    public static void Light(Widget widget, bool isOn, float pale = 0)
    {
        float step = (1 - pale) * Clock.RealDelta / LightTime;
        widget.Alpha = isOn ? Math.Min(1, widget.Alpha + step) : pale;
    }
}
