using Engine;

namespace Game;

/// <summary>Turns the model of its view slowly, except under the pointer and for a while after it.</summary>
public sealed class Turntable : Component, IPointerTarget
{
    const float DegreesPerSecond = 20, Pause = 3;

    double restsUntil;

    public void Press(bool down) => restsUntil = down ? double.MaxValue : Clock.Time + Pause;

    protected override void OnUpdate() { if (Clock.Time >= restsUntil) Get<ModelView>()!.Angle += DegreesPerSecond * Clock.Delta; }
}
