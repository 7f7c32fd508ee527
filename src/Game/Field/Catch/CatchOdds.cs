namespace Game;

public static class CatchOdds
{
    public const int BestRating = 80;

    /// <summary>The chance of a catch before its fight; it may lie below 0 and above 100. Double precision would round otherwise.</summary>
    public static int Percent(bool inReach, bool wideRing, int fightPoint, int power) =>
        (int)((inReach ? 45 : 40) + (wideRing ? 5 : 0) + (fightPoint * 0.00064724917f + power * -0.0044444446f));
}

/// <summary>Rises with every tap, and sinks the faster the more friends are on their way.</summary>
public sealed class TapGauge
{
    const float Gain = 0.1f, LossPerSecond = 0.06f;

    public float Value { get; private set; }
    public int Runners { get; private set; }
    public int Rating => (int)(Value * CatchOdds.BestRating);

    /// <summary>One more friend sets off, and the gauge begins anew.</summary>
    public void Join() => (Runners, Value) = (Runners + 1, 0);

    public void Tap() { if (Runners > 0) Value = Math.Min(1, Value + Gain); }
    public void Pass(float seconds) => Value = Math.Max(0, Value - Runners * LossPerSecond * seconds);
}
