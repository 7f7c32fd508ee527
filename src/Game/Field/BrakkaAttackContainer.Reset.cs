using Engine;

namespace Game;

// The countdown until the field can be reset for free.
public partial class BrakkaAttackContainer
{
    /// <summary>When the next free reset is due, in real time: that also passes while the machine sleeps.</summary>
    double freeResetDue;
    Routine? coRemainFieldResetTime;
    Action? callbackRemainFieldResetTimeZero;

    /// <summary>Seconds until the next free reset.</summary>
    public int curRemainFieldResetTime
    {
        get => (int)Math.Ceiling(Math.Max(0, freeResetDue - Clock.RealTime));
        set => freeResetDue = Clock.RealTime + value;
    }

    public void SetCallbackRemainFieldResetTimeZero(Action? callback) => callbackRemainFieldResetTimeZero = callback;

    /// <summary>Restarts the countdown without changing the remaining time.</summary>
    public void ResetRemainFieldResetTime()
    {
        StopPollingRemainFieldResetTime();
        coRemainFieldResetTime = StartRoutine(CountDownToReset());
    }

    public void StopPollingRemainFieldResetTime() => StopRoutine(coRemainFieldResetTime);

    public string GetRemainFieldResetTime() => $"{curRemainFieldResetTime / 60:D2}:{curRemainFieldResetTime % 60:D2}";

    IEnumerator<Wait> CountDownToReset()
    {
        yield return Wait.Until(() => curRemainFieldResetTime == 0);
        callbackRemainFieldResetTimeZero?.Invoke();
    }
}
