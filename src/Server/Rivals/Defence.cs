using Game;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Server;

/// <summary>Attacks on a player's altar deck: by a rival on most days, and by other players at any time.</summary>
/// <remarks>Their mails have the number of coins in mailbox_item_type, and that of mana in mailbox_item_key.</remarks>
static class Defence
{
    const double DailyAttackChance = 0.6;
    const int KFactor = 20;

    [Stored("attacks", IsExpendable = true)]
    sealed class Attacks
    {
        /// <summary>Attacks by other players, which this player's next request has to book.</summary>
        public List<Attack> News = [];

        /// <summary>The last day on which an attack changed the player's points and goods.</summary>
        public DateTime Counted;
    }

    /// <param name="Points">The attacker's points before the battle.</param>
    sealed record Attack(long Attacker, DateTime At, int Points, bool Holds, bool IsRevenge);

    /// <summary>Queues another player's attack. The defender's next request books it and sends the mail.</summary>
    public static void QueueAttack(Player player, Player attacker, bool holds, bool isRevenge)
    {
        var queue = player.Edit<Attacks>().News;
        if (queue.Count == Player.MaxMails) queue.RemoveAt(0); // the mailbox could not hold more mails than this
        queue.Add(new(attacker.Sid, attacker.Now, Altar.Rating(attacker), holds, isRevenge));
    }

    public static IEnumerable<TimelineEvent> EventsOf(Player player, DateTime day)
    {
        foreach (var attack in player.Read<Attacks>().News)
            yield return new(Timeline.NowOrLater(player, attack.At), playerThen => BookQueued(playerThen, attack));
        if (player.Rivals.Chance(Purpose.Defence, player.Sid, Rivals.DayNumber(day)) < DailyAttackChance)
            yield return new(player.Rivals.RandomTime(day, Purpose.Defence, player.Sid), SimulateAttack);
    }

    static void BookQueued(Player player, Attack attack)
    {
        player.Edit<Attacks>().News.Remove(attack);
        if (player.Find(attack.Attacker) is { } attacker)
            Book(player, attacker, attack.Points, attack.Holds, attack.IsRevenge);
    }

    static void SimulateAttack(Player player)
    {
        int points = player.AltarPoint;
        if (points == 0 || !player.IsActive) return;
        double Chance(int roll) =>
            player.Rivals.Chance(Purpose.Defence, player.Sid, Rivals.DayNumber(player.Today), roll);

        var attacker = Rivals.Pick(Altar.Nearest(player.Rivals.All, points), Chance(1));
        bool holds = Chance(2) < Strength.Chance(player.Power, attacker.Power);
        Book(player, attacker, attacker.AltarPoint, holds);
    }

    /// <summary>
    /// Books an attack: losses are taken immediately, winnings are attached to the mail. Only the first attack of a
    /// day changes points and goods, and none while the player is away for days. The others only send a mail.
    /// </summary>
    static void Book(Player player, IPerson attacker, int points, bool holds, bool isRevenge = false)
    {
        var attacks = player.Edit<Attacks>();
        var (mana, coins) = (0, 0);
        if (player.AltarPoint > 0 && player.IsActive && player.IsNewDaySince(attacks.Counted))
        {
            attacks.Counted = player.Today;
            player.Set(GOODS_TYPE_ALTAR_POINT, Altar.PointsAfter(player.AltarPoint, points, holds, KFactor));
            (mana, coins) = holds ? Altar.WinReward(points) : Altar.TakePenalty(player, points);
        }
        int mailType = holds ? MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS
            : isRevenge ? MAILBOX_TYPE_BATTLE_DEFENSE_REVENGE
            : MAILBOX_TYPE_BATTLE_DEFENSE_FAIL;
        player.SendMail(mailType, coins, mana).From(attacker);
    }
}
