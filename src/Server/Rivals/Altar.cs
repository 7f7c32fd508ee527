using Game;
using QZO.TBL;

namespace Server;

/// <summary>The points and grades of the altar.</summary>
static class Altar
{
    const int Grandmaster = 10000, Silver = 60000, Bronze = 70000, KeysPerGrade = 10000;

    /// <summary>Opponents are drawn among so many.</summary>
    const int Few = 8;

    /// <summary>Beginners meet weaker opponents: by this share of the points that they still lack to silver.</summary>
    const double BeginnersEase = 0.75;

    /// <summary>Who leads by so many points is expected to win ten of eleven battles.</summary>
    const double TenToOne = 400;

    /// <summary>The most that one battle moves: more with each further win or loss in a row, up to a limit.</summary>
    const int Swing = 40, SwingPerStreak = 20, WidestSwing = 120;

    /// <summary>Points from which a master counts as grandmaster.</summary>
    public static int GrandmasterPoint => TableManager.GetAltarGrade(Grandmaster)?._min_point ?? 0;

    /// <summary>The key of the best grade that these points reach.</summary>
    public static int Grade(int points) =>
        table_pvp_altar.Data._list.Where(grade => grade._min_point <= points).Select(grade => grade._key).DefaultIfEmpty(Bronze).Min();

    /// <summary>The points by which a player is matched: who has never fought has none to show yet.</summary>
    public static int Rating(Player player) => player.AltarPoint > 0 ? player.AltarPoint : Strength.FirstPoints;

    public static double Expected(int own, int theirs) => Strength.Chance(own, theirs, TenToOne);

    /// <summary>The points around which opponents are sought: the farther a player is from silver, the more of them are weaker.</summary>
    public static int Aim(int points) =>
        points - (int)(BeginnersEase * Math.Max(0, TableManager.GetAltarGrade(Silver)!._min_point - points));

    public static List<T> Nearest<T>(IEnumerable<T> people, int points) where T : IPerson =>
        [.. people.OrderBy(person => Math.Abs(person.AltarPoint - points)).Take(Few)];

    /// <summary>Those among whom an opponent is drawn: nobody who was found lately or has never fought.</summary>
    public static List<IPerson> Opponents(Player player, List<long> foundLately)
    {
        int points = Aim(Rating(player));
        var players = player.World.Everybody.Figures
            .Where(other => other.Value.AltarPoint > 0 && other.Key != player.Sid && !foundLately.Contains(other.Key))
            .Select(other => (Distance: Math.Abs(other.Value.AltarPoint - points), Sid: other.Key))
            .First(Few, static (one, other) => one.CompareTo(other)).ConvertAll(other => player.Known(other.Sid));
        return Nearest(player.Rivals.All.Where(rival => !foundLately.Contains(rival.Sid)).Concat(players), points);
    }

    /// <param name="streak">Wins in a row with this battle; losses count below 0.</param>
    public static int PointsAfter(int own, int theirs, int streak) =>
        PointsAfter(own, theirs, streak > 0, Math.Min(WidestSwing, Swing + SwingPerStreak * (Math.Abs(streak) - 1)));

    /// <summary>The less a result was to be expected, the more it moves.</summary>
    public static int PointsAfter(int own, int theirs, bool won, int swing)
    {
        int change = Math.Max(1, (int)Math.Round(swing * (won ? Expected(theirs, own) : Expected(own, theirs))));
        return Math.Max(1, won ? own + change : own - change);
    }

    /// <summary>What a win over somebody with these points brings.</summary>
    public static (int Mana, int Coins) Stakes(int points) =>
        TableManager.GetAltarGrade(Grade(points)) is { } grade ? (grade._mana_piece, grade._coin) : (0, 0);

    /// <summary>What a defeat costs who has that much.</summary>
    public static (int Mana, int Coins) Penalty(int victorsPoints)
    {
        var (mana, coins) = Stakes(victorsPoints);
        return (mana / 2, coins / 2);
    }

    /// <summary>Takes what a defeat costs, as far as the player has it.</summary>
    public static (int Mana, int Coins) Forfeit(Player player, int victorsPoints)
    {
        var (mana, coins) = Penalty(victorsPoints);
        return (Take(AccountGoodsVO.GOODS_TYPE_MANABIT, mana), Take(AccountGoodsVO.GOODS_TYPE_COIN, coins));

        int Take(int goods, int most)
        {
            int taken = (int)Math.Min(most, player.Count(goods));
            player.Add(goods, -taken);
            return taken;
        }
    }

    public static int SearchPrice(int points) => AltarRules.PriceOfSearch((EAltarGrade)(Grade(points) / KeysPerGrade));

    public static Ranking Ranking(Player viewer) => Ranking(viewer, viewer.Today);

    static Ranking Ranking(Player viewer, DateTime day) =>
        new(viewer, rival => rival.AltarPoint, player => player.ResultOf(Board.Altar, day) ?? player.AltarPoint);

    /// <summary>Who joins the world has no part in the month before, whose prizes others are still to get.</summary>
    public static void Begin(Player player) =>
        Result.Keep(player, Board.Altar, player.Today.AddDays(-player.Today.Day), 0);

    /// <summary>Who has fought in the month gets the prize of their grade, the best three that of their place. Points stay.</summary>
    public static void EndSeason(Player player)
    {
        var lastDay = player.Today.AddDays(-1);
        Result.Keep(player, Board.Altar, lastDay, player.AltarPoint);
        if (!player.Read<Duels>().HasFought) return;
        var duels = player.Own<Duels>();
        duels.HasFought = false;
        duels.Streak = 0;
        if ((TableManager.GetAltarGrade(Ranking(player, lastDay).Mine.Place) ?? TableManager.GetAltarGrade(Grade(player.AltarPoint))) is { } prize)
            player.SendReward(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK, prize._raward_key);
    }
}

/// <summary>A player at the altar.</summary>
[Stored("altar")]
sealed class Duels
{
    /// <summary>Who was found and not yet fought, and who won the last battle; 0 for nobody.</summary>
    public long Opponent, Victor;

    /// <summary>The opponent waits for a rematch that has cost Kolva.</summary>
    public bool IsPaidFor;

    /// <summary>The opponent's, as they were shown.</summary>
    public int Points;

    /// <summary>The mail about a lost defence, if the battle is the revenge for it.</summary>
    public AccountMailboxVO? Grudge;

    public List<long> LastFound = [];

    /// <summary>What an abandoned battle has cost, until the player has heard of it.</summary>
    public Forfeit? Forfeit;

    /// <summary>Wins in a row; losses count below 0.</summary>
    public int Streak;

    /// <summary>In this month.</summary>
    public bool HasFought;

    public int StreakAfter(bool won) => won ? Math.Max(Streak, 0) + 1 : Math.Min(Streak, 0) - 1;

    /// <summary>A revenge also wins back what was lost.</summary>
    public (int Mana, int Coins) Prize =>
        (Altar.Stakes(Points).Mana + (Grudge?.mailbox_item_key ?? 0), Altar.Stakes(Points).Coins + (Grudge?.mailbox_item_type ?? 0));
}

sealed class Forfeit
{
    public long Mana, Coins;
}
