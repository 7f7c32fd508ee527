using Engine;

namespace Game;

/// <summary>
/// Its button takes no touch for a moment after it appears, so that the double click which opened a popup spends
/// nothing.
/// </summary>
public class Hesitation : Component
{
    const float Seconds = 0.4f;

    double until;

    protected override void OnEnabled()
    {
        Get<Button>()!.Touch = false;
        until = Clock.RealTime + Seconds;
    }
    protected override void OnUpdate() { if (Clock.RealTime >= until) Get<Button>()!.Touch = true; }
    protected override void OnDisabled() => Get<Button>()?.Touch = true;
}
