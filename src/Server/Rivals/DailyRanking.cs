using Game;
using QZO.TBL;

namespace Server;

/// <summary>The ranking by the points of one day.</summary>
static class DailyRanking
{
    const int Least = 30, Spread = 1100, DaysKept = 7;

    /// <summary>Two rivals, others each day, keep so near to what the player usually reaches.</summary>
    static readonly double[] paces = [1.05, 0.9];

    /// <summary>The points of the days that a player has lately played.</summary>
    [Stored("daily-points")]
    sealed class PastDays
    {
        public Dictionary<DateTime, int> Points = [];
    }

    public static Ranking Of(Player viewer, DateTime day)
    {
        var (rivals, date) = (viewer.Rivals, Rivals.DayOf(day));
        double usual = viewer.Glance<PastDays>().Points.Where(past => past.Key < day).OrderBy(past => past.Key).TakeLast(DaysKept)
            .Select(past => past.Value).DefaultIfEmpty().Average();
        int firstPacer = (int)(rivals.Chance(Purpose.Pacer, date) * Rivals.Count);
        return new(viewer, person => person is Rival rival ? (long)(Aim(rival) * rivals.Passed(day, 1)) : Points((Player)person, day));

        double Aim(Rival rival)
        {
            double zeal = (rivals.Chance(Purpose.DailyPoints, rival.Number) + rivals.Chance(Purpose.DailyPoints, rival.Number, date)) / 2;
            return Math.Max(Least + Spread * Math.Pow(zeal, 3), usual * paces.ElementAtOrDefault((firstPacer + rival.Number) % Rivals.Count));
        }
    }

    static int Points(Player player, DateTime day) =>
        player.Glance<PastDays>().Points.TryGetValue(day, out int points) ? points
        : player.Glance<DayPurse>() is var purse && purse.Date == day
            ? (int)purse.Counts.GetValueOrDefault(AccountGoodsVO.GOODS_TYPE_DAILY_RANKING_POINT)
        : 0;

    public static void End(Player player, DateTime day)
    {
        if (Points(player, day) is not (> 0 and var points)) return;
        var past = player.Own<PastDays>().Points;
        foreach (var ahead in past.Keys.Where(other => other > day).ToList()) past.Remove(ahead); // by a clock that was
        past[day] = points;
        if (past.Count > DaysKept + 1) past.Remove(past.Keys.Min());

        int place = Of(player, day).Mine.Place;
        if (table_daily_rank.Data._list.Find(row => row._rank_min <= place && place <= row._rank_max) is { } prize)
            player.SendMail(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_DAILY_RANK, prize._reward_type, 0, prize._reward_value);
    }
}
