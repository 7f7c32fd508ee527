using Engine;
using Game;

namespace Library;

/// <summary>Calls back once after a delay in game time, then removes itself from its node.</summary>
public sealed class ATimer : Component
{
    public delegate void OnTimer(string key);

    string timerKey = "";
    OnTimer? delegateOnTimer;
    float delayTime;
    double elapsed;
    double? runningSince;

    public void start(float second, string key, OnTimer funcOnTimer)
    {
        stop();
        delayTime = second;
        timerKey = key;
        delegateOnTimer = funcOnTimer;
        resume();
    }

    public void pause()
    {
        CancelCall(Finish);
        elapsed += Clock.RealTime - runningSince ?? 0;
        runningSince = null;
    }

    /// <summary>Continues with the remaining delay. The time before the pause was measured in real time.</summary>
    public void resume()
    {
        if (delegateOnTimer is null || runningSince is not null) return;
        CallAfter(delayTime - (float)elapsed, Finish);
        runningSince = Clock.RealTime;
    }

    public void stop()
    {
        pause();
        delayTime = 0;
        elapsed = 0;
        timerKey = "";
        delegateOnTimer = null;
    }

    void Finish()
    {
        delegateOnTimer?.Invoke(timerKey);
        Destroy();
    }

    protected override void OnDestroy() => stop();
}
