using Engine;

namespace Game;

/// <summary>
/// The battle's requests to the <see cref="Clock"/> for time scales. The slowest one counts, and all are released with
/// the battle.
/// </summary>
public sealed class TimeScaler : Component
{
    const string Speed = "battle speed";
    const string SlowMotion = "battle slow motion";
    const string WindUp = "skill wind-up";
    const string Dialog = "battle dialog";

    /// <summary>The speed of the battle while nothing slows it down.</summary>
    public float DefaultTimeScale
    {
        get;
        set => Clock.RequestScale(Speed, field = value);
    } = 1;

    /// <summary>True while a unit charges its skill and everything else stands still.</summary>
    public bool IsWindingUp { get; set => SetStopped(WindUp, field = value); }

    /// <summary>True while a dialog is open. Whatever runs in real time in the battle is stopped too.</summary>
    public bool IsPaused { get; set => SetStopped(Dialog, field = value); }

    /// <summary>The real seconds of this frame, or 0 while the battle is paused.</summary>
    public float RealDelta => IsPaused ? 0 : Clock.RealDelta;

    /// <summary>
    /// Slows the battle down for some real seconds (hold), then returns to its normal speed linearly (ramp). Pauses
    /// and the charging of skills do not count.
    /// </summary>
    public void Set_ForDuration_Slowly(float timeScale, float hold, float ramp = 0, Action? callback = null)
    {
        StopAllRoutines();
        StartRoutine(SlowDown(timeScale, hold, ramp, callback));
    }

    IEnumerator<Wait> SlowDown(float timeScale, float hold, float ramp, Action? callback)
    {
        for (float elapsed = 0; elapsed <= hold + ramp; elapsed += IsWindingUp ? 0 : RealDelta)
        {
            float current = elapsed <= hold
                ? timeScale
                : float.Lerp(timeScale, DefaultTimeScale, (elapsed - hold) / ramp);
            Clock.RequestScale(SlowMotion, current);
            yield return Wait.Frame;
        }
        Clock.ReleaseScale(SlowMotion);
        callback?.Invoke();
    }

    static void SetStopped(string name, bool isStopped)
    {
        if (isStopped) Clock.RequestScale(name, 0);
        else Clock.ReleaseScale(name);
    }

    protected override void OnDestroy()
    {
        foreach (string name in (ReadOnlySpan<string>)[Speed, SlowMotion, WindUp, Dialog]) Clock.ReleaseScale(name);
    }
}
