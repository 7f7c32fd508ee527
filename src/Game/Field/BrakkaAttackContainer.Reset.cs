using Engine;

namespace Game;

// The clock until the field can be scattered anew for free.
public partial class BrakkaAttackContainer
{
    public int curRemainFieldResetTime;
    Routine? coRemainFieldResetTime;
    Action? callbackRemainFieldResetTimeZero;

    public void SetCallbackRemainFieldResetTimeZero(Action? callback) => callbackRemainFieldResetTimeZero = callback;

    /// <summary>Lets the clock run on from where it stands.</summary>
    public void ResetRemainFieldResetTime()
    {
        StopPollingRemainFieldResetTime();
        coRemainFieldResetTime = StartRoutine(CountDownToReset());
    }

    public void StopPollingRemainFieldResetTime() => StopRoutine(coRemainFieldResetTime);

    public string GetRemainFieldResetTime() => Math.Max(0, curRemainFieldResetTime) is var left ? $"{left / 60:D2}:{left % 60:D2}" : "";

    IEnumerator<Wait> CountDownToReset()
    {
        while (curRemainFieldResetTime > 0)
        {
            yield return Wait.Seconds(1);
            if (--curRemainFieldResetTime == 0) callbackRemainFieldResetTimeZero?.Invoke();
        }
    }
}
