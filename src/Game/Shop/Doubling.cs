namespace Game;

/// <summary>Computes prices that double with each purchase up to a limit, for the pages and the server.</summary>
public static class Doubling
{
    /// <summary>How many times the price of a revival can double in one battle.</summary>
    public const int OfRevivals = 4;

    public static int Price(int first, long bought, int doublings) =>
        (int)Math.Min((long)first << (int)Math.Clamp(bought, 0, Math.Clamp(doublings, 0, 30)), int.MaxValue);
}
