using Game;

namespace Server;

/// <summary>A player at the pond of moon.</summary>
[Stored("pond")]
sealed class Pond
{
    /// <summary>Opponents gain so many points a round, and in one round they are a match for the player.</summary>
    const int PointsPerRound = 80, EvenRound = 7;

    /// <summary>Between two single creatures the classes decide more than strength does, so the rival's is this much weaker.</summary>
    const int DuelHandicap = 900;

    /// <summary>Among these the best rival of a day has one.</summary>
    static readonly int[] bestChains = [6, 7, 8, 9, 10];

    public int BestChain;

    /// <summary>Whom the next or the present round is against.</summary>
    public long Opponent;

    /// <summary>The run that has not ended yet.</summary>
    public PondRun? Run;

    public static int Aim(int ownPoints, int round) => ownPoints + PointsPerRound * (round - EvenRound);

    /// <summary>Whom a rival brings against the deck of a round.</summary>
    public static List<AccountInventoryRorazVO> TeamOf(Rival rival, int round, int against, int places) =>
        rival.Team(Aim(against, round) - (places == 1 ? DuelHandicap : 0), places, variant: round);

    /// <summary>Keeps the chain of a run if it is the best ever, or of the day.</summary>
    public void Note(Player player, PondRun run)
    {
        player.Own<Record>().moonpond_max_win_count = BestChain = Math.Max(BestChain, run.Wins);
        var day = player.Daily<PondDay>();
        if (run.Day != player.Today) return;
        day.BestChain = Math.Max(day.BestChain, run.Wins);
        Result.Keep(player, Board.Pond, run.Day, day.BestChain);
    }

    /// <summary>Who had the longest chain on a day: somebody who played, or the rival who was best then.</summary>
    public static Ranking.Row BestOf(Player viewer, DateTime day)
    {
        int next = Rivals.DayOf(day) + 1; // the draw is named by the day that tells of it
        var pacer = Rivals.Pick(viewer.Rivals.All, viewer.Rivals.Chance(Purpose.Pond, next));
        int chain = Rivals.Pick(bestChains, viewer.Rivals.Chance(Purpose.Pond, next, draw: 1));
        var ranking = new Ranking(viewer,
            rival => rival.Sid == pacer.Sid ? chain : 0,
            player => player.ResultOf(Board.Pond, day) ?? 0);
        return ranking.Of(ranking.Winner);
    }

    /// <summary>Pays the run and tells how many coins: all when it stops at a place to rest, a part or nothing otherwise.</summary>
    public long EndRun(Player player)
    {
        if (Run is not { } run) return 0;
        Note(player, run);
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

    /// <summary>The chain, and what it was at the last rest.</summary>
    public int Wins, Rested;

    /// <summary>The round has taken one of the day's challenges, and has not been decided.</summary>
    public bool HoldsChallenge;
}

/// <summary>
/// In <see cref="Retrying"/> the next round costs nothing: it was paid for after a defeat, or the last one was won.
/// </summary>
enum PondState { Fighting = 0, Resting = 1, Lost = 2, Retrying = 4 }

[Stored("pond-day")]
sealed class PondDay : Daily
{
    public int Games, BestChain;
    public bool IsMissionDone;
}
