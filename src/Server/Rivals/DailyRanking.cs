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
    internal sealed class PastDays
    {
        public Dictionary<DateTime, int> Points = [];

        /// <summary>The same for the other rankings.</summary>
        public List<Result> Results = [];
    }

    public static Ranking Of(Player viewer, DateTime day)
    {
        var rivals = viewer.Rivals;
        var date = Rivals.DayOf(day);
        double usual = viewer.Glance<PastDays>().Points.Where(past => past.Key < day).OrderBy(past => past.Key).TakeLast(DaysKept)
            .Select(past => past.Value).DefaultIfEmpty().Average();
        int firstPacer = (int)(rivals.Chance(Purpose.Pacer, date) * Rivals.Count);
        return new(viewer, rival => (long)(Aim(rival) * rivals.Passed(day, 1)), player => player.PointsOn(day));

        double Aim(Rival rival)
        {
            double zeal = (rivals.Chance(Purpose.DailyPoints, rival.Number) + rivals.Chance(Purpose.DailyPoints, rival.Number, date)) / 2;
            return Math.Max(Least + Spread * Math.Pow(zeal, 3),
                usual * paces.ElementAtOrDefault((firstPacer + rival.Number) % Rivals.Count));
        }
    }

    /// <summary>The days that are over, and the one that the player last played.</summary>
    public static List<Figures.DayPoints> DaysOf(World world, long player)
    {
        var past = world.Glance<PastDays>(player).Points;
        var purse = world.Glance<DayPurse>(player);
        List<Figures.DayPoints> days = [.. past.Select(day => new Figures.DayPoints(day.Key, day.Value))];
        if (purse.Counts.GetValueOrDefault(AccountGoodsVO.GOODS_TYPE_DAILY_RANKING_POINT) is > 0 and var points
            && !past.ContainsKey(purse.Date))
        {
            days.Add(new(purse.Date, (int)points));
        }
        return days;
    }

    /// <summary>Forgets the results of days that only a clock has ended that was ahead: those are yet to come.</summary>
    public static void ForgetAhead(Player player)
    {
        var past = player.Own<PastDays>();
        foreach (var day in past.Points.Keys.Where(day => day >= player.Today).ToList()) past.Points.Remove(day);
        // the pond's is kept while its day lasts
        past.Results = past.Results.FindAll(one =>
            one.Day < player.Today || one.Day == player.Today && one.Board == Board.Pond);
    }

    public static void End(Player player, DateTime day)
    {
        if (Standing.Of(player.World, player.Sid).PointsOn(day) is not (> 0 and var points)) return;
        var past = player.Own<PastDays>().Points;
        past[day] = points;
        if (past.Count > DaysKept + 1) past.Remove(past.Keys.Min());

        int place = Of(player, day).Mine.Place;
        if (table_daily_rank.Data._list.Find(row => row._rank_min <= place && place <= row._rank_max) is { } prize)
            player.SendMail(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_DAILY_RANK, prize._reward_type, 0, prize._reward_value);
    }
}
