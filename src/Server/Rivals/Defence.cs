using Game;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Server;

/// <summary>Who meets the player's altar deck: on most days a rival, and other people whenever they have found the player.</summary>
/// <remarks>The mail about it has coins for the kind of its attachment, and mana for the key.</remarks>
static class Defence
{
    const double Often = 0.6;
    const int Swing = 20;

    [Stored("attacks", CanBeginAnew = true)]
    sealed class Attacks
    {
        /// <summary>Those of other people since the player's last request.</summary>
        public List<Attack> News = [];

        /// <summary>The day of the last one that has moved points and goods.</summary>
        public DateTime Counted;
    }

    /// <param name="Points">The attacker's before the battle.</param>
    sealed record Attack(long Attacker, DateTime At, int Points, bool Holds, bool IsRevenge);

    /// <summary>Has another person's battle against the player's deck booked and told at the player's next request.</summary>
    public static void Await(Player player, Player attacker, bool holds, bool isRevenge)
    {
        var news = player.Own<Attacks>().News;
        if (news.Count == Player.MostMails) news.RemoveAt(0); // its mail would find no place
        news.Add(new(attacker.Sid, attacker.Now, Altar.Rating(attacker), holds, isRevenge));
    }

    public static IEnumerable<Happening> Of(Player player, DateTime day)
    {
        foreach (var attack in player.Read<Attacks>().News)
            yield return new(Timeline.AtLast(player, attack.At), then => Hear(then, attack));
        if (player.Rivals.Chance(Purpose.Defence, player.Sid, Rivals.DayOf(day)) < Often)
            yield return new(player.Rivals.Hour(day, Purpose.Defence, player.Sid), Fight);
    }

    static void Hear(Player player, Attack attack)
    {
        player.Own<Attacks>().News.Remove(attack);
        if (player.Find(attack.Attacker) is { } attacker) Book(player, attacker, attack.Points, attack.Holds, attack.IsRevenge);
    }

    static void Fight(Player player)
    {
        int points = player.AltarPoint;
        if (points == 0 || !player.IsAround) return;
        double Chance(int draw) => player.Rivals.Chance(Purpose.Defence, player.Sid, Rivals.DayOf(player.Today), draw);

        var attacker = Rivals.Pick(Altar.Nearest(player.Rivals.All, points), Chance(1));
        bool holds = Chance(2) < Strength.Chance(player.Power, attacker.Power);
        Book(player, attacker, attacker.AltarPoint, holds);
    }

    /// <summary>
    /// What is lost is gone at once; what is won comes with the mail. Only one battle a day moves anything, and none while
    /// the player is away for days: of the others there is only the news.
    /// </summary>
    static void Book(Player player, IPerson attacker, int points, bool holds, bool isRevenge = false)
    {
        var attacks = player.Own<Attacks>();
        var (mana, coins) = (0, 0);
        if (player.AltarPoint > 0 && player.IsAround && player.IsOver(attacks.Counted))
        {
            attacks.Counted = player.Today;
            player.Set(GOODS_TYPE_ALTAR_POINT, Altar.PointsAfter(player.AltarPoint, points, holds, Swing));
            (mana, coins) = holds ? Altar.Stakes(points) : Altar.Forfeit(player, points);
        }
        int news = holds ? MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS
            : isRevenge ? MAILBOX_TYPE_BATTLE_DEFENSE_REVENGE
            : MAILBOX_TYPE_BATTLE_DEFENSE_FAIL;
        player.SendMail(news, coins, mana).From(attacker);
    }
}
