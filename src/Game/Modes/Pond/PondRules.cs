namespace Game;

/// <summary>What a chain at the pond of moon is worth.</summary>
public static class PondRules
{
    public const int NoMissionLeft = 99999;

    /// <summary>From so many battles on a run's coins count by the percentages of a long run.</summary>
    const int LongRun = 6;

    /// <summary>The wins up to the last place to rest. An interval of -1 rests after every win, 0 never.</summary>
    public static int Saved(int wins) => SystemValues.PondSaveInterval.Value is not 0 and var interval ? wins - wins % interval : 0;

    /// <summary>All wins pay when the run stops at a place to rest; after a defeat a part of the saved ones, or nothing.</summary>
    public static long Coins(int wins, bool resting)
    {
        var (paid, percent) = resting ? (wins, wins < LongRun ? 100 : SystemValues.PondWonPercent)
            : (Saved(wins), wins + 1 < LongRun ? 0 : SystemValues.PondLostPercent);
        return (long)paid * SystemValues.PondCoins * percent / 100;
    }
}
