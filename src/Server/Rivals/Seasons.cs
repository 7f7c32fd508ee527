using Game;
using Server.Operations;

namespace Server;

/// <summary>
/// Mails the rewards of missions and rankings at the start of a day: for the day before, on Mondays also for the week,
/// and on the first of a month for the month.
/// </summary>
static class Seasons
{
    public static IEnumerable<TimelineEvent> EventsOf(Player player, DateTime day) =>
        [new(Player.DayStart(day), MailRewards)];

    /// <remarks>The <see cref="Ladder"/> is missing here: it is shared by all players, and pays them itself.</remarks>
    static void MailRewards(Player player)
    {
        var before = player.AtEndOf(player.Today.AddDays(-1));
        before.MailMissionRewards();
        FieldOperations.MailMissionReward(before);
        MoonPondOperations.MailMissionReward(before);
        DailyRanking.EndDay(player, player.Today.AddDays(-1));
        LandRanking.EndSeasons(player, player.Today.AddDays(-1));
        if (ESeason.Week.BeginsOn(player.Today)) Castle.EndSeason(player);
        if (ESeason.Month.BeginsOn(player.Today)) Altar.EndSeason(player);
    }
}
