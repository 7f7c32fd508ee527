namespace Game;

/// <summary>The rewards of a run at the Moon Pond.</summary>
public static class PondRules
{
    public const int NoMissionLeft = 99999;

    /// <summary>From this battle of a run on, stopping pays a bonus, and a defeat no longer takes all coins.</summary>
    const int LongRun = 6;

    /// <summary>
    /// Returns the wins up to the last resting place. An interval of -1 means one after every win, 0 means none.
    /// </summary>
    public static int SavedWins(int wins) =>
        SystemValues.PondSaveInterval.Value is not 0 and var interval ? wins - wins % interval : 0;

    /// <summary>
    /// Returns the coins for a run. At a resting place all wins pay; after a defeat only some of the saved ones, or
    /// none.
    /// </summary>
    public static long Coins(int wins, bool resting)
    {
        if (resting) return Pay(wins, wins >= LongRun ? SystemValues.PondWonPercent : 100);
        int lostBattle = wins + 1;
        return lostBattle >= LongRun ? Pay(SavedWins(wins), SystemValues.PondLostPercent) : 0;
    }

    static long Pay(int wins, int percent) => (long)wins * SystemValues.PondCoins * percent / 100;
}
