namespace Game;

/// <summary>Computes prices that double with each purchase up to a limit, for the pages and the server.</summary>
public static class Doubling
{
    /// <summary>How many times the price of a revival can double in one battle.</summary>
    public const int MaxRevivalDoublings = 4;

    public static int Price(int basePrice, long purchases, int maxDoublings)
    {
        // at most 30 doublings, so that the price fits into a long
        int doublings = (int)Math.Clamp(purchases, 0, Math.Clamp(maxDoublings, 0, 30));
        return (int)Math.Min((long)basePrice << doublings, int.MaxValue);
    }
}
