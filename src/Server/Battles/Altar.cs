using Game;
using QZO.TBL;

namespace Server;

/// <summary>The points and grades of the altar.</summary>
static class Altar
{
    const int Grandmaster = 10000, Bronze = 70000, KeysPerGrade = 10000, FirstPoints = 1000;

    /// <summary>The most that one battle moves: more with each further win or loss in a row, up to a limit.</summary>
    const int Swing = 40, SwingPerStreak = 20, WidestSwing = 120;

    /// <summary>A lead of so many points wins ten of eleven battles.</summary>
    const double TenToOne = 400;

    /// <summary>Points from which a master counts as grandmaster.</summary>
    public static int GrandmasterPoint => TableManager.GetAltarGrade(Grandmaster)?._min_point ?? 0;

    /// <summary>The key of the best grade that these points reach.</summary>
    public static int Grade(int points) =>
        table_pvp_altar.Data._list.Where(grade => grade._min_point <= points).Select(grade => grade._key).DefaultIfEmpty(Bronze).Min();

    /// <summary>The points by which a player is matched: who has never fought has none to show yet.</summary>
    public static int Rating(Player player) => player.AltarPoint > 0 ? player.AltarPoint : FirstPoints;

    /// <summary>The less a result was to be expected, the more it moves.</summary>
    /// <param name="streak">Wins in a row with this battle; losses count below 0.</param>
    public static int PointsAfter(int own, int theirs, int streak)
    {
        double expected = 1 / (1 + Math.Pow(10, (theirs - own) / TenToOne));
        int swing = Math.Min(WidestSwing, Swing + SwingPerStreak * (Math.Abs(streak) - 1));
        return Math.Max(1, own + Math.Sign(streak) * Math.Max(1, (int)Math.Round(swing * (streak > 0 ? 1 - expected : expected))));
    }

    /// <summary>What a win over somebody with these points brings.</summary>
    public static (int Mana, int Coins) Stakes(int points) =>
        TableManager.GetAltarGrade(Grade(points)) is { } grade ? (grade._mana_piece, grade._coin) : (0, 0);

    public static int SearchPrice(int points) =>
        SystemValues.AltarSearchPrices[Math.Clamp(Grade(points) / KeysPerGrade, 1, SystemValues.AltarSearchPrices.Length) - 1];

    /// <summary>All players with points, the best first.</summary>
    public static List<Player> Ranking(Player viewer) =>
        [.. viewer.Everybody.Where(other => other.AltarPoint > 0).OrderByDescending(other => other.AltarPoint)];
}
