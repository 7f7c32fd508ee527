using Engine;

namespace Game;

// The clock until the field can be scattered anew for free.
public partial class BrakkaAttackContainer
{
    /// <summary>On the real clock, by which time passes also while the machine sleeps.</summary>
    double freeResetDue;
    Routine? coRemainFieldResetTime;
    Action? callbackRemainFieldResetTimeZero;

    /// <summary>In seconds.</summary>
    public int curRemainFieldResetTime
    {
        get => (int)Math.Ceiling(Math.Max(0, freeResetDue - Clock.RealTime));
        set => freeResetDue = Clock.RealTime + value;
    }

    public void SetCallbackRemainFieldResetTimeZero(Action? callback) => callbackRemainFieldResetTimeZero = callback;

    /// <summary>Lets the clock run on from where it stands.</summary>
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
