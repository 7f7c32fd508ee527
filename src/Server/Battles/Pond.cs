using Game;

namespace Server;

/// <summary>A player's run and record at the Moon Pond.</summary>
[Stored("pond")]
sealed class Pond
{
    /// <summary>How much stronger opponents get each round, and the round in which they equal the player.</summary>
    const int PointsPerRound = 80, EvenRound = 7;

    /// <summary>One against one, class matters more than strength, so the rival's monster is weaker by this.</summary>
    const int DuelHandicap = 900;

    /// <summary>The best rival of a day has one of these numbers of wins in a row.</summary>
    static readonly int[] bestChains = [6, 7, 8, 9, 10];

    /// <summary>The most wins in a row that the player ever had.</summary>
    public int BestChain;

    /// <summary>The sid of the opponent in the current or next round; 0 for none.</summary>
    public long Opponent;

    /// <summary>The current run; null if there is none.</summary>
    public PondRun? Run;

    public static int OpponentPoints(int ownPoints, int round) => ownPoints + PointsPerRound * (round - EvenRound);

    /// <summary>A rival's team for a round.</summary>
    public static List<AccountInventoryRorazVO> TeamOf(Rival rival, int round, int ownPoints, int size) =>
        rival.Team(OpponentPoints(ownPoints, round) - (size == 1 ? DuelHandicap : 0), size, variant: round);

    /// <summary>Updates the records with a run's wins: the best ever, and the best of the day.</summary>
    public void UpdateRecords(Player player, PondRun run)
    {
        BestChain = Math.Max(BestChain, run.Wins);
        player.Edit<Record>().moonpond_max_win_count = BestChain;
        var day = player.EditDaily<PondDay>();
        if (run.Day != player.Today) return;
        day.BestChain = Math.Max(day.BestChain, run.Wins);
        Result.Save(player, Board.Pond, run.Day, day.BestChain);
    }

    /// <summary>Returns who had the most wins in a row on a day: a player, or the best rival of that day.</summary>
    public static Ranking.Row BestOf(Player viewer, DateTime day)
    {
        int nextDay = Rivals.DayNumber(day) + 1; // the day on which it is shown decides the random numbers
        var bestRival = Rivals.Pick(viewer.Rivals.All, viewer.Rivals.Chance(Purpose.Pond, nextDay));
        int wins = Rivals.Pick(bestChains, viewer.Rivals.Chance(Purpose.Pond, nextDay, roll: 1));
        var ranking = new Ranking(viewer,
            rival => rival.Sid == bestRival.Sid ? wins : 0,
            player => player.ResultOf(Board.Pond, day) ?? 0);
        return ranking.RowOf(ranking.Winner);
    }

    /// <summary>
    /// Ends the run, and returns the coins that were paid for it: all of them at a resting place, otherwise a part or
    /// none.
    /// </summary>
    public long EndRun(Player player)
    {
        if (Run is not { } run) return 0;
        UpdateRecords(player, run);
        long coins = PondRules.Coins(run.Wins, resting: run.State == PondState.Resting);
        player.Add(AccountGoodsVO.GOODS_TYPE_COIN, coins);
        Run = null;
        Opponent = 0;
        return coins;
    }
}

sealed class PondRun
{
    public DateTime Day;
    public PondState State;

    /// <summary>The wins in a row: now, and at the last resting place.</summary>
    public int Wins, Rested;

    /// <summary>True if the current round has used one of the day's challenges and is not decided yet.</summary>
    public bool HoldsChallenge;
}

/// <summary>In <see cref="Ready"/> the player has won the last round, or has paid to retry it.</summary>
enum PondState { Fighting = 0, Resting = 1, Lost = 2, Ready = 4 }

[Stored("pond-day")]
sealed class PondDay : Daily
{
    public int Games, BestChain;
    public bool IsMissionDone;
}
