using QZO.TBL;

namespace Game;

/// <summary>
/// How likely a wild creature is to stay: by its power against the deck's, and by what taps have put into the gauge of
/// the fight.
/// </summary>
public static class CatchOdds
{
    public const int BestRating = 80;

    /// <summary>No try is in vain, and none is certain.</summary>
    const int Least = 5, Most = 95;

    /// <summary>
    /// The chance before the fight, which may lie below 0 and above 100. In double precision some would be cut to
    /// another number.
    /// </summary>
    public static int Percent(bool inReach, bool wideRing, int fightPoint, int power) =>
        (int)((inReach ? 45 : 40) + (wideRing ? 5 : 0) + (fightPoint * 0.00064724917f + power * -0.0044444446f));

    /// <summary>The gauge wins less of what is missing from a rare and from a grown creature.</summary>
    public static int AfterFight(int percent, int rating, table_roraz.Data.Values? kind)
    {
        int toughness = 3 + (kind?._roraz_rarity ?? 0) + (kind?._grade ?? 0);
        return Math.Clamp(percent + (100 - percent) * rating / (20 * toughness), Least, Most);
    }
}

/// <summary>Rises with every tap, and sinks the faster the more friends are on their way.</summary>
public sealed class TapGauge
{
    const float Gain = 0.1f, LossPerSecond = 0.06f;

    public float Value { get; private set; }
    public int Runners { get; private set; }
    public int Rating => (int)(Value * CatchOdds.BestRating);

    /// <summary>One more friend sets off, and the gauge begins anew.</summary>
    public void Join()
    {
        Runners++;
        Value = 0;
    }

    public void Tap() { if (Runners > 0) Value = Math.Min(1, Value + Gain); }
    public void Pass(float seconds) => Value = Math.Max(0, Value - Runners * LossPerSecond * seconds);
}
