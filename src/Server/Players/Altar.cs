using Game;
using QZO.TBL;

namespace Server;

/// <summary>The grades of the altar.</summary>
static class Altar
{
    const int Grandmaster = 10000, Bronze = 70000;

    /// <summary>Points from which a master counts as grandmaster.</summary>
    public static int GrandmasterPoint => TableManager.GetAltarGrade(Grandmaster)?._min_point ?? 0;

    /// <summary>The key of the best grade that these points reach.</summary>
    public static int Grade(int points) =>
        table_pvp_altar.Data._list.Where(grade => grade._min_point <= points).Select(grade => grade._key).DefaultIfEmpty(Bronze).Min();

    /// <summary>All players with points, the best first.</summary>
    public static List<Player> Ranking(Player viewer) =>
        [.. viewer.Everybody.Where(other => other.AltarPoint > 0).OrderByDescending(other => other.AltarPoint)];
}
