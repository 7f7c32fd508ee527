using Engine;

namespace QizoUtilities;

/// <summary>Destroys its node once <see cref="time"/> seconds have passed.</summary>
public sealed class AutoDestroy : Component
{
    public float time;

    protected override void OnUpdate()
    {
        time -= Clock.Delta;
        if (time < 0) Node.Destroy();
    }
}
