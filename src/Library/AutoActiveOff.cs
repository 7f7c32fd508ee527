using Engine;

namespace QizoUtilities;

/// <summary>Deactivates its node after <see cref="maxTime_"/> seconds of activity.</summary>
public sealed class AutoActiveOff : Component
{
    public float maxTime_ = 0.5f;
    float time;

    protected override void OnUpdate()
    {
        time += Clock.Delta;
        if (time <= maxTime_) return;
        time = 0;
        Node.SetActive(false);
    }
}
