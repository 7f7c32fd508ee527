namespace Server;

/// <summary>
/// Rankings whose final results are stored, by these numbers: never change their order. The first four are those of
/// <see cref="Game.ELandRanking"/>.
/// </summary>
enum Board { Lands, DailyCoin, TotalCoin, TotalKolva, Castle, Altar, Pond }

/// <summary>
/// A player's final figure in a ranking whose season ended with this day. It is kept because players are paid at their
/// next visit, which may be much later, and are then ranked by the figures of that day.
/// </summary>
readonly record struct Result(Board Board, DateTime Day, int Figure)
{
    /// <summary>The number of results that are kept for each ranking. Older ones are removed.</summary>
    public const int MaxPerBoard = 8;

    public static void Save(Player player, Board board, DateTime day, int figure)
    {
        var past = player.Edit<DailyRanking.PastDays>();
        var before = past.Results.Where(one => one.Board == board && one.Day < day);
        // a new list, because the player's Standing document still refers to the old one
        past.Results =
        [
            .. past.Results.Where(one => one.Board != board),
            .. before.TakeLast(MaxPerBoard - 1),
            new(board, day, figure),
        ];
    }
}
