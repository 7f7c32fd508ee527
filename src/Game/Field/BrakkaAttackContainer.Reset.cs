using Engine;

namespace Game;

// What is scattered over the field, and the clock until that can be had anew for free.
public partial class BrakkaAttackContainer
{
    /// <summary>What is left in the zones that the player has seen, and until when it stays there.</summary>
    readonly Dictionary<(int X, int Y), (DateTime End, List<DeployVO> Markers)> scattered = [];

    /// <summary>
    /// What the player finds in the zone that the last reply told about. Who leaves and comes back finds the same for as
    /// long as one waits for a fresh field.
    /// </summary>
    /// <param name="placed">The markers of the server.</param>
    public List<DeployVO> MarkersOf((int X, int Y) zone, List<DeployVO> placed)
    {
        var now = CommonUtil.GetNowDate();
        foreach (var (old, _) in scattered.Where(one => one.Value.End <= now).ToList()) scattered.Remove(old);
        if (!scattered.TryGetValue(zone, out var known))
        {
            known = (now.AddSeconds(SystemValues.FieldResetSeconds), Scatter.Markers(zone, IsPrivateZone, findsLeft));
            scattered[zone] = known;
        }
        known.Markers.RemoveAll(marker => marker.isSpecial || Scatter.LeftOf(findsLeft, marker.type) is { deploy_count: 0 });
        known.Markers.AddRange(Scatter.Placed(placed));
        return known.Markers;
    }

    /// <summary>The zone is scattered anew when the player asks for it next.</summary>
    public void Clear((int X, int Y) zone) => scattered.Remove(zone);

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
