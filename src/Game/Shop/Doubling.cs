namespace Game;

/// <summary>A price that doubles with each purchase, up to a number of times: what the pages say, and what the server takes.</summary>
public static class Doubling
{
    /// <summary>How often the price of a revival doubles in one battle.</summary>
    public const int OfRevivals = 4;

    public static int Price(int first, long bought, int doublings) =>
        (int)Math.Min((long)first << (int)Math.Clamp(bought, 0, Math.Clamp(doublings, 0, 30)), int.MaxValue);
}
