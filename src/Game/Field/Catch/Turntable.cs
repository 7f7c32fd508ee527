using Engine;

namespace Game;

/// <summary>Slowly rotates the model of its view. Pauses while it is pressed, and for a moment after.</summary>
public sealed class Turntable : Component, IPointerTarget
{
    const float DegreesPerSecond = 20, Pause = 3;

    double pausedUntil;

    public void Press(bool down) => pausedUntil = down ? double.MaxValue : Clock.Time + Pause;

    protected override void OnUpdate()
    {
        if (Clock.Time >= pausedUntil) Get<ModelView>()!.Angle += DegreesPerSecond * Clock.Delta;
    }
}
