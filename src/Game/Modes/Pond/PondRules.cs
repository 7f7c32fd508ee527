namespace Game;

/// <summary>What a chain at the pond of moon is worth.</summary>
public static class PondRules
{
    public const int NoMissionLeft = 99999;

    /// <summary>From this battle on, stopping pays a bonus and a defeat leaves something.</summary>
    const int LongRun = 6;

    /// <summary>The wins up to the last place to rest. An interval of -1 rests after every win, 0 never.</summary>
    public static int Saved(int wins) => SystemValues.PondSaveInterval.Value is not 0 and var interval ? wins - wins % interval : 0;

    /// <summary>All wins pay when the run stops at a place to rest; after a defeat a part of the saved ones, or nothing.</summary>
    public static long Coins(int wins, bool resting)
    {
        if (resting) return Pay(wins, wins >= LongRun ? SystemValues.PondWonPercent : 100);
        int lostBattle = wins + 1;
        return lostBattle >= LongRun ? Pay(Saved(wins), SystemValues.PondLostPercent) : 0;
    }

    static long Pay(int wins, int percent) => (long)wins * SystemValues.PondCoins * percent / 100;
}
