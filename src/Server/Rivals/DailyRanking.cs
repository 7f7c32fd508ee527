using Game;
using QZO.TBL;

namespace Server;

/// <summary>The ranking by the points of one day.</summary>
static class DailyRanking
{
    const int MinPoints = 30, PointRange = 1100, AveragedDays = 7;

    /// <summary>Two rivals, others each day, reach at least the player's average points times these factors.</summary>
    static readonly double[] pacerFactors = [1.05, 0.9];

    /// <summary>A player's results in past days and seasons.</summary>
    [Stored("daily-points")]
    internal sealed class PastDays
    {
        public Dictionary<DateTime, int> Points = [];

        /// <summary>Final results in the other rankings.</summary>
        public List<Result> Results = [];
    }

    public static Ranking Of(Player viewer, DateTime day)
    {
        var rivals = viewer.Rivals;
        int dayNumber = Rivals.DayNumber(day);
        double average = viewer.ReadOrBlank<PastDays>().Points
            .Where(past => past.Key < day)
            .OrderBy(past => past.Key)
            .TakeLast(AveragedDays)
            .Select(past => past.Value).DefaultIfEmpty().Average();
        int firstPacer = (int)(rivals.Chance(Purpose.Pacer, dayNumber) * Rivals.Count);
        double elapsed = rivals.ElapsedFraction(day, 1);
        return new(viewer, rival => (long)(FinalPoints(rival) * elapsed), player => player.PointsOn(day));

        double FinalPoints(Rival rival)
        {
            // half of a rival's activity is constant, and the other half changes each day
            double activity = (rivals.Chance(Purpose.DailyPoints, rival.Number)
                + rivals.Chance(Purpose.DailyPoints, rival.Number, dayNumber)) / 2;
            return Math.Max(MinPoints + PointRange * Math.Pow(activity, 3),
                average * pacerFactors.ElementAtOrDefault((firstPacer + rival.Number) % Rivals.Count));
        }
    }

    /// <summary>A player's points by day: past days, and the last one played, which may not be over yet.</summary>
    public static List<Figures.DayPoints> DaysOf(World world, long player)
    {
        var past = world.ReadOrBlank<PastDays>(player).Points;
        var purse = world.ReadOrBlank<DayPurse>(player);
        List<Figures.DayPoints> days = [.. past.Select(day => new Figures.DayPoints(day.Key, day.Value))];
        if (purse.Counts.GetValueOrDefault(AccountGoodsVO.GOODS_TYPE_DAILY_RANKING_POINT) is > 0 and var points
            && !past.ContainsKey(purse.Date))
        {
            days.Add(new(purse.Date, (int)points));
        }
        return days;
    }

    /// <summary>Removes results that were recorded while the clock was ahead, for days that have not ended.</summary>
    public static void RemoveFutureResults(Player player)
    {
        var past = player.Edit<PastDays>();
        foreach (var day in past.Points.Keys.Where(day => day >= player.Today).ToList()) past.Points.Remove(day);
        // the pond's result is recorded during the day, so today's is right
        past.Results = past.Results.FindAll(one =>
            one.Day < player.Today || one.Day == player.Today && one.Board == Board.Pond);
    }

    public static void EndDay(Player player, DateTime day)
    {
        if (Standing.ComputeFigures(player.World, player.Sid).PointsOn(day) is not (> 0 and var points)) return;
        var past = player.Edit<PastDays>().Points;
        past[day] = points;
        if (past.Count > AveragedDays + 1) past.Remove(past.Keys.Min());

        int rank = Of(player, day).Mine.Rank;
        if (table_daily_rank.Data._list.Find(row => row._rank_min <= rank && rank <= row._rank_max) is { } prize)
            player.SendMail(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_DAILY_RANK, prize._reward_type, 0,
                prize._reward_value);
    }
}
