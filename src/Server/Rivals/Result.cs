namespace Server;

/// <summary>
/// The rankings that pay when a season ends, first those of the territory in their own order, and the pond, which names
/// the best of each day. Results are stored under their numbers.
/// </summary>
enum Board { Lands, DailyCoin, TotalCoin, TotalKolva, Castle, Altar, Pond }

/// <summary>
/// What a player had reached on a board when its season ended with a day. It stays: whoever is paid later is ranked
/// among the results, not among what the others have done since.
/// </summary>
readonly record struct Result(Board Board, DateTime Day, int Figure)
{
    /// <summary>Of each board.</summary>
    public const int Kept = 8;

    public static void Keep(Player player, Board board, DateTime day, int figure)
    {
        var past = player.Own<DailyRanking.PastDays>();
        var before = past.Results.Where(one => one.Board == board && one.Day < day);
        // a list of its own, as the old one belongs to the player's standing
        past.Results = [.. past.Results.Where(one => one.Board != board), .. before.TakeLast(Kept - 1), new(board, day, figure)];
    }
}
