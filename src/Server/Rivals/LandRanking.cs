using Game;
using static Game.AccountMailboxVO;

namespace Server;

/// <summary>
/// The rankings of the territory. Rivals are ranked by the land that they own near the viewer's home, and by an
/// estimate of what it has earned them.
/// </summary>
static class LandRanking
{
    /// <summary>How often a day the busiest rivals collect tax and harvest; others at least half as often.</summary>
    const double VisitsPerDay = 1.5;

    public static Ranking Of(Player viewer, ELandRanking list, DateTime day)
    {
        viewer = viewer.AtEndOf(day);
        var rivals = viewer.Rivals;
        var areaCounts = Land.CountOwnedNear(viewer);
        double today = rivals.ElapsedFraction(day, 1);
        double days = 1 + rivals.Age + today;
        return new(viewer,
            rival => (long)(areaCounts.GetValueOrDefault(rival.Sid) * FigurePerArea(rival)),
            player => Figure(player, list, day));

        double Activity(Rival rival, int date = 0) =>
            VisitsPerDay * (1 + rivals.Chance(Purpose.Harvest, rival.Number, date)) / 2;
        double FigurePerArea(Rival rival) => list switch
        {
            ELandRanking.DailyCoin => rival.ScaleByLevel(SystemValues.HourlyTax) * SystemValues.TaxHours
                * Activity(rival, Rivals.DayNumber(day)) * today,
            ELandRanking.TotalCoin =>
                rival.ScaleByLevel(SystemValues.HourlyTax) * SystemValues.TaxHours * Activity(rival) * days,
            ELandRanking.TotalKolva => SystemValues.HarvestKolva * Activity(rival) * days,
            _ => 1,
        };
    }

    static int Figure(Figures player, ELandRanking list, DateTime day) => player.ResultOf((Board)list, day) ?? list switch
    {
        ELandRanking.DailyCoin => player.CoinsOn(day),
        ELandRanking.TotalCoin => player.Coins,
        ELandRanking.TotalKolva => player.Kolva,
        _ => player.Lands,
    };

    public static KingMyRankingVO ToRankingRecord(this Ranking.Row row) => new()
    {
        account_sid = row.Person.Sid,
        account_name = row.Person.Name,
        account_level = row.Person.Level,
        avatar_key = row.Person.Avatar,
        ranking = row.Rank,
        game_point = row.Figure,
    };

    /// <summary>Mails the prizes of the rankings whose season has ended with this day.</summary>
    public static void EndSeasons(Player player, DateTime day)
    {
        var own = Standing.ComputeFigures(player.World, player.Sid);
        foreach (var list in Enum.GetValues<ELandRanking>().Where(list => list.Season().BeginsOn(player.Today)))
        {
            int figure = Figure(own, list, day);
            // recording it again would remove the results of later weeks
            if (own.ResultOf((Board)list, day) is null) Result.Save(player, (Board)list, day, figure);
            if (figure > 0 && player.HasPlayedThisWeek)
                Ranking.MailPrize(player, MailOf(list), list.Rewards(), Of(player, list, day).Mine.Rank);
        }
    }

    /// <summary>Keeps a new player out of last week's rankings, by which others may still be paid.</summary>
    public static void ExcludeNewPlayer(Player player)
    {
        var day = player.Today.AddDays(-1);
        while (!ESeason.Week.BeginsOn(day.AddDays(1))) day = day.AddDays(-1);
        foreach (var list in Enum.GetValues<ELandRanking>()) Result.Save(player, (Board)list, day, 0);
    }

    /// <summary>
    /// Call this before a player loses land. It records how much they owned at the end of the weeks since their last
    /// visit, for which they are only paid later.
    /// </summary>
    public static void RecordEndedWeeks(Player loser)
    {
        var settled = loser.ReadOrBlank<Visits>().Settled;
        if (settled == default) return; // the document is damaged, which must not block anybody else
        var own = Standing.ComputeFigures(loser.World, loser.Sid);
        var first = Player.DayOf(settled);
        var ended = Enumerable.Range(0, Math.Max(0, (loser.Today - first).Days)).Select(days => first.AddDays(days))
            .Where(day => ESeason.Week.BeginsOn(day.AddDays(1)))
            .Take(Result.MaxPerBoard)
            .Where(day => own.ResultOf(Board.Lands, day) is null);
        foreach (var day in ended) Result.Save(loser, Board.Lands, day, own.Lands);
    }

    static int MailOf(ELandRanking list) => list switch
    {
        ELandRanking.DailyCoin => MAILBOX_TYPE_KING_REWARD_KING_DAILY_COIN,
        ELandRanking.TotalCoin => MAILBOX_TYPE_KING_REWARD_KING_ACC_COIN,
        ELandRanking.TotalKolva => MAILBOX_TYPE_KING_REWARD_KING_ACC_KOLVA,
        _ => MAILBOX_TYPE_KING_REWARD_KING,
    };
}
