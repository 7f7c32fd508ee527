using Game;
using Server.Operations;

namespace Server;

/// <summary>
/// Missions and rankings pay as a day begins: for the day before, on Mondays for the week, on the first of a month for
/// the month.
/// </summary>
static class Seasons
{
    public static IEnumerable<Happening> Of(Player player, DateTime day) => [new(Player.Dawn(day), Turn)];

    /// <remarks>The <see cref="Ladder"/> is everybody's, and ends its own weeks.</remarks>
    static void Turn(Player player)
    {
        var before = player.At(player.Now.AddSeconds(-1));
        before.MailMissions();
        FieldOperations.PayMissions(before);
        MoonPondOperations.MailMission(before);
        DailyRanking.End(player, player.Today.AddDays(-1));
        LandRanking.End(player, player.Today.AddDays(-1));
        if (ESeason.Week.BeginsOn(player.Today)) Castle.EndSeason(player);
        if (ESeason.Month.BeginsOn(player.Today)) Altar.EndSeason(player);
    }
}
