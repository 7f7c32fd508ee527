using QZO.TBL;

namespace Game;

/// <summary>The chance to catch a wild creature: by its power, the deck's power, the distance and the taps.</summary>
public static class CatchOdds
{
    public const int BestRating = 80;

    /// <summary>Limits of the chance in percent, so that no catch is impossible or certain.</summary>
    const int MinPercent = 5, MaxPercent = 95;

    /// <summary>
    /// Returns the percentage before the fight, which can be below 0 or above 100. It must be calculated in single
    /// precision: with doubles, some results would be truncated to another integer.
    /// </summary>
    public static int Percent(bool inReach, bool wideRing, int deckPower, int wildPower) =>
        (int)((inReach ? 45 : 40) + (wideRing ? 5 : 0) + (deckPower * 0.00064724917f + wildPower * -0.0044444446f));

    /// <summary>Returns the percentage after the fight. Taps add less for rare or high-grade creatures.</summary>
    public static int AfterFight(int percent, int rating, table_roraz.Data.Values? kind)
    {
        int toughness = 3 + (kind?._roraz_rarity ?? 0) + (kind?._grade ?? 0);
        return Math.Clamp(percent + (100 - percent) * rating / (20 * toughness), MinPercent, MaxPercent);
    }
}

/// <summary>A gauge that rises with every tap and falls over time, faster with every friend in the fight.</summary>
public sealed class TapGauge
{
    const float GainPerTap = 0.1f, LossPerSecond = 0.06f;

    public float Value { get; private set; }
    public int Friends { get; private set; }
    public int Rating => (int)(Value * CatchOdds.BestRating);

    /// <summary>Counts one more friend who starts running, and empties the gauge.</summary>
    public void AddFriend()
    {
        Friends++;
        Value = 0;
    }

    public void Tap() { if (Friends > 0) Value = Math.Min(1, Value + GainPerTap); }
    public void Decay(float seconds) => Value = Math.Max(0, Value - Friends * LossPerSecond * seconds);
}
