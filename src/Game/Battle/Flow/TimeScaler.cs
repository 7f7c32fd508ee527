using Engine;

namespace Game;

/// <summary>The battle's requests to the <see cref="Clock"/>, where the slowest holds. They end with the battle.</summary>
public sealed class TimeScaler : Component
{
    const string Speed = "battle speed";
    const string SlowMotion = "battle slow motion";
    const string WindUp = "skill wind-up";
    const string Box = "battle box";

    /// <summary>The speed at which the battle runs while nothing slows it.</summary>
    public float DefaultTimeScale
    {
        get;
        set => Clock.Ask(Speed, field = value);
    } = 1;

    /// <summary>A skill's opening plays while all else stands still.</summary>
    public bool IsWindingUp { get; set => Hold(WindUp, field = value); }

    /// <summary>A box is open: what counts real time in the battle stands still too.</summary>
    public bool IsPaused { get; set => Hold(Box, field = value); }

    /// <summary>The real seconds of this frame that count for the battle.</summary>
    public float RealDelta => IsPaused ? 0 : Clock.RealDelta;

    /// <summary>Holds a slower scale for some real seconds and then comes back from it evenly. Pauses do not count.</summary>
    public void Set_ForDuration_Slowly(float timeScale, float hold, float ramp = 0, Action? callback = null)
    {
        StopAllRoutines();
        StartRoutine(Return(timeScale, hold, ramp, callback));
    }

    IEnumerator<Wait> Return(float timeScale, float hold, float ramp, Action? callback)
    {
        for (float elapsed = 0; elapsed <= hold + ramp; elapsed += IsWindingUp ? 0 : RealDelta)
        {
            Clock.Ask(SlowMotion, elapsed <= hold ? timeScale : float.Lerp(timeScale, DefaultTimeScale, (elapsed - hold) / ramp));
            yield return Wait.Frame;
        }
        Clock.Release(SlowMotion);
        callback?.Invoke();
    }

    static void Hold(string name, bool hold)
    {
        if (hold) Clock.Ask(name, 0);
        else Clock.Release(name);
    }

    protected override void OnDestroy()
    {
        foreach (string name in (ReadOnlySpan<string>)[Speed, SlowMotion, WindUp, Box]) Clock.Release(name);
    }
}
