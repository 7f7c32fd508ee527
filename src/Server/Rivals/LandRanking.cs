using Game;
using static Game.AccountMailboxVO;

namespace Server;

/// <summary>
/// The rankings of the territory. Rivals count with their land near the player's home, and earn from it as the player
/// would.
/// </summary>
static class LandRanking
{
    /// <summary>The busiest rivals come by so often a day for tax and harvest, the others half as often at least.</summary>
    const double Visits = 1.5;

    public static Ranking Of(Player viewer, ELandRanking list, DateTime day)
    {
        var rivals = viewer.Rivals;
        var held = Land.HeldNear(viewer);
        double today = rivals.Passed(day, 1);
        double days = 1 + rivals.Age + today;
        return new(viewer, rival => (long)(held.GetValueOrDefault(rival.Sid) * PerLand(rival)), player => Figure(player, list, day));

        double Zeal(Rival rival, int date = 0) => Visits * (1 + rivals.Chance(Purpose.Harvest, rival.Number, date)) / 2;
        double PerLand(Rival rival) => list switch
        {
            ELandRanking.DailyCoin => rival.Worth(SystemValues.HourlyTax) * SystemValues.TaxHours * Zeal(rival, Rivals.DayOf(day)) * today,
            ELandRanking.TotalCoin => rival.Worth(SystemValues.HourlyTax) * SystemValues.TaxHours * Zeal(rival) * days,
            ELandRanking.TotalKolva => SystemValues.HarvestKolva * Zeal(rival) * days,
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

    public static KingMyRankingVO AsKing(this Ranking.Row row) => new()
    {
        account_sid = row.Person.Sid,
        account_name = row.Person.Name,
        account_level = row.Person.Level,
        avatar_key = row.Person.Avatar,
        ranking = row.Place,
        game_point = row.Figure,
    };

    /// <summary>Pays the lists whose season has ended with this day.</summary>
    public static void End(Player player, DateTime day)
    {
        var own = Standing.Of(player.World, player.Sid);
        foreach (var list in Enum.GetValues<ELandRanking>().Where(list => list.Season().BeginsOn(player.Today)))
        {
            int figure = Figure(own, list, day);
            // keeping one anew would drop those of later weeks
            if (own.ResultOf((Board)list, day) is null) Result.Keep(player, (Board)list, day, figure);
            if (figure > 0 && player.HasPlayedThisWeek)
                Ranking.Pay(player, MailOf(list), list.Prizes(), Of(player, list, day).Mine.Place);
        }
    }

    /// <summary>Who joins the world has no part in the week before, whose prizes others are still to get.</summary>
    public static void Begin(Player player)
    {
        var day = player.Today.AddDays(-1);
        while (!ESeason.Week.BeginsOn(day.AddDays(1))) day = day.AddDays(-1);
        foreach (var list in Enum.GetValues<ELandRanking>()) Result.Keep(player, (Board)list, day, 0);
    }

    /// <summary>
    /// Whose land is taken before they have looked in counts with it for the weeks that have ended meanwhile.
    /// </summary>
    public static void KeepEnded(Player loser)
    {
        var settled = loser.Glance<Visits>().Settled;
        if (settled == default) return; // it cannot be read, which is to hold up nobody else
        var own = Standing.Of(loser.World, loser.Sid);
        var first = Player.DayOf(settled);
        var ended = Enumerable.Range(0, Math.Max(0, (loser.Today - first).Days)).Select(days => first.AddDays(days))
            .Where(day => ESeason.Week.BeginsOn(day.AddDays(1)))
            .Take(Result.Kept)
            .Where(day => own.ResultOf(Board.Lands, day) is null);
        foreach (var day in ended) Result.Keep(loser, Board.Lands, day, own.Lands);
    }

    static int MailOf(ELandRanking list) => list switch
    {
        ELandRanking.DailyCoin => MAILBOX_TYPE_KING_REWARD_KING_DAILY_COIN,
        ELandRanking.TotalCoin => MAILBOX_TYPE_KING_REWARD_KING_ACC_COIN,
        ELandRanking.TotalKolva => MAILBOX_TYPE_KING_REWARD_KING_ACC_KOLVA,
        _ => MAILBOX_TYPE_KING_REWARD_KING,
    };
}
