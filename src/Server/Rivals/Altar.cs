using Game;
using QZO.TBL;

namespace Server;

/// <summary>The rules of the altar (the arena): points, grades, opponents, stakes and monthly prizes.</summary>
static class Altar
{
    const int Grandmaster = 10000, Silver = 60000, Bronze = 70000, KeysPerGrade = 10000;

    /// <summary>The number of candidates from which an opponent is drawn.</summary>
    const int CandidateCount = 8;

    /// <summary>Below silver, opponents are weaker by this fraction of the points missing to silver.</summary>
    const double BeginnerDiscount = 0.75;

    /// <summary>
    /// The most points that one battle can move (Elo's K-factor), what each further win or loss in a row adds to that,
    /// and the limit.
    /// </summary>
    const int KFactor = 40, KFactorPerStreak = 20, MaxKFactor = 200;

    /// <summary>The points needed for grandmaster, the best grade.</summary>
    public static int GrandmasterPoint => TableManager.GetAltarGrade(Grandmaster)?._min_point ?? 0;

    /// <summary>The key of the best grade that these points reach.</summary>
    public static int GradeKey(int points) =>
        table_pvp_altar.Data._list
            .Where(grade => grade._min_point <= points)
            .Select(grade => grade._key)
            .DefaultIfEmpty(Bronze)
            .Min();

    /// <summary>The points for matchmaking; a player who has never fought gets those of a beginner.</summary>
    public static int Rating(Player player) => player.AltarPoint > 0 ? player.AltarPoint : Strength.StartPoints;

    /// <summary>The points near which opponents are sought: fewer than the player's own, below silver.</summary>
    public static int TargetPoints(int points) =>
        points - (int)(BeginnerDiscount * Math.Max(0, TableManager.GetAltarGrade(Silver)!._min_point - points));

    /// <summary>
    /// The team that an opponent sends against a player with these points. It is weaker than their own if even the
    /// weakest rivals are too strong for the player.
    /// </summary>
    public static List<AccountInventoryRorazVO> TeamAgainst(int points, IPerson opponent)
    {
        int handicap = Rival.MinPower - TargetPoints(points);
        return opponent is Rival rival && handicap > 0 ? rival.Team(rival.Power - handicap) : opponent.Team();
    }

    public static List<T> Nearest<T>(IEnumerable<T> people, int points) where T : IPerson =>
        [.. people.OrderBy(person => Math.Abs(person.AltarPoint - points)).Take(CandidateCount)];

    /// <summary>The candidates for the next opponent: not found recently, and no players who never fought.</summary>
    public static List<IPerson> Opponents(Player player, List<long> recent)
    {
        int points = TargetPoints(Rating(player));
        var players = player.World.PlayerStats.Figures
            .Where(other => other.Value.AltarPoint > 0 && other.Key != player.Sid && !recent.Contains(other.Key))
            .Select(other => (Distance: Math.Abs(other.Value.AltarPoint - points), Sid: other.Key))
            .TakeSorted(CandidateCount, static (one, other) => one.CompareTo(other))
            .ConvertAll(other => player.FindRequired(other.Sid));
        return Nearest(player.Rivals.All.Where(rival => !recent.Contains(rival.Sid)).Concat(players), points);
    }

    /// <param name="streak">Wins in a row, including this battle; negative for losses.</param>
    public static int PointsAfter(int own, int theirs, int streak)
    {
        int kFactor = Math.Min(MaxKFactor, KFactor + KFactorPerStreak * (Math.Abs(streak) - 1));
        return PointsAfter(own, theirs, streak > 0, kFactor);
    }

    /// <summary>The Elo rating after a battle: the less a result was expected, the more it changes.</summary>
    public static int PointsAfter(int own, int theirs, bool won, int kFactor)
    {
        double surprise = won ? Strength.Chance(theirs, own) : Strength.Chance(own, theirs);
        int change = Math.Max(1, (int)Math.Round(kFactor * surprise));
        return Math.Max(1, won ? own + change : own - change);
    }

    /// <summary>The reward for a win over an opponent with these points.</summary>
    public static (int Mana, int Coins) WinReward(int points) =>
        TableManager.GetAltarGrade(GradeKey(points)) is { } grade ? (grade._mana_piece, grade._coin) : (0, 0);

    /// <summary>What a defeat costs at most: a player with less only loses what they have.</summary>
    public static (int Mana, int Coins) Penalty(int victorsPoints)
    {
        var (mana, coins) = WinReward(victorsPoints);
        return (mana / 2, coins / 2);
    }

    /// <summary>Takes the penalty for a defeat, as far as the player has it, and returns what was taken.</summary>
    public static (int Mana, int Coins) TakePenalty(Player player, int victorsPoints)
    {
        var (mana, coins) = Penalty(victorsPoints);
        return (Take(AccountGoodsVO.GOODS_TYPE_MANABIT, mana), Take(AccountGoodsVO.GOODS_TYPE_COIN, coins));

        int Take(int goods, int max)
        {
            int taken = (int)Math.Min(max, player.Count(goods));
            player.Add(goods, -taken);
            return taken;
        }
    }

    public static int SearchPrice(int points) =>
        AltarRules.SearchPrice((EAltarGrade)(GradeKey(points) / KeysPerGrade));

    public static Ranking Ranking(Player viewer) => Ranking(viewer, viewer.Today);

    static Ranking Ranking(Player viewer, DateTime day) =>
        new(viewer.AtEndOf(day), rival => rival.AltarPoint,
            player => player.ResultOf(Board.Altar, day) ?? player.AltarPoint);

    /// <summary>Keeps a new player out of last month's ranking, by which others may still be paid.</summary>
    public static void ExcludeNewPlayer(Player player) =>
        Result.Save(player, Board.Altar, player.Today.AddDays(-player.Today.Day), 0);

    /// <summary>
    /// Mails the reward for the past month if the player has fought in it: by rank for the best three, otherwise by
    /// grade. Points are not reset.
    /// </summary>
    public static void EndSeason(Player player)
    {
        var lastDay = player.Today.AddDays(-1);
        Result.Save(player, Board.Altar, lastDay, player.AltarPoint);
        if (!player.Read<Duels>().HasFought) return;
        var duels = player.Edit<Duels>();
        duels.HasFought = false;
        duels.Streak = 0;
        // in the table, the best three ranks have rows of their own, with the rank as their key
        var prize = TableManager.GetAltarGrade(Ranking(player, lastDay).Mine.Rank)
            ?? TableManager.GetAltarGrade(GradeKey(player.AltarPoint));
        if (prize != null)
            player.SendReward(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK, prize._raward_key);
    }
}

/// <summary>A player's opponent and streak at the altar.</summary>
[Stored("altar")]
sealed class Duels
{
    /// <summary>
    /// The opponent who was found and not fought yet, and the one who beat the player in the last battle, for a
    /// rematch. 0 for none.
    /// </summary>
    public long Opponent, Victor;

    /// <summary>True if the next battle is a rematch, for which the player has paid Kolva.</summary>
    public bool IsPaidFor;

    /// <summary>The opponent's points when they were found. The battle is scored by these.</summary>
    public int Points;

    /// <summary>If the battle is a revenge, the mail about the lost defence; otherwise null.</summary>
    public AccountMailboxVO? Grudge;

    public List<long> LastFound = [];

    /// <summary>What an abandoned battle has cost, until the client is told of it; otherwise null.</summary>
    public Forfeit? Forfeit;

    /// <summary>Wins in a row; negative for losses.</summary>
    public int Streak;

    /// <summary>True if the player has fought this month.</summary>
    public bool HasFought;

    public int StreakAfter(bool won) => won ? Math.Max(Streak, 0) + 1 : Math.Min(Streak, 0) - 1;

    /// <summary>The reward for a win. A revenge also returns what the lost defence has cost.</summary>
    public (int Mana, int Coins) Prize
    {
        get
        {
            var (mana, coins) = Altar.WinReward(Points);
            return (mana + (Grudge?.mailbox_item_key ?? 0), coins + (Grudge?.mailbox_item_type ?? 0));
        }
    }
}

sealed class Forfeit
{
    public long Mana, Coins;
}
