using Engine;

namespace QizoUtilities;

/// <summary>Switches its node off after so many seconds of activity.</summary>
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
