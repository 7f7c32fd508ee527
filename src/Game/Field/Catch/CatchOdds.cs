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
    /// <summary>The power of the tamest, in grades of a deck's creatures, and by how much each grade and each rarity is stronger.</summary>
    const float Tamest = 13.2f, PerGrade = 1.4f, PerRarity = 1.8f;

    public static int PowerOf(table_roraz.Data.Values kind) =>
        (int)(SystemValues.PowerPerGrade * Tamest * MathF.Pow(PerGrade, kind._grade - 1) * MathF.Pow(PerRarity, kind._roraz_rarity - 1));

    /// <summary>The chance before the fight. Equal powers make it even.</summary>
    public static int Percent(bool inReach, bool wideRing, int fightPoint, int power)
    {
        float ours = (float)fightPoint * fightPoint;
        float theirs = (float)power * power;
        return (int)Math.Clamp(100 * ours / Math.Max(1, ours + theirs) - (inReach ? 0 : 5) + (wideRing ? 5 : 0), Least, Most);
    }

    /// <summary>A full gauge brings 15 % to 60, and 65 % to 95.</summary>
    public static int AfterFight(int percent, int rating) => Math.Min(Most, percent + (500 - 3 * percent) * rating / (10 * BestRating));
}

/// <summary>Rises with every tap and sinks by itself, however many friends are on their way.</summary>
public sealed class TapGauge
{
    const float Gain = 0.06f, LossPerSecond = 0.1f;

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
    public void Pass(float seconds) => Value = Math.Max(0, Value - LossPerSecond * seconds);
}
