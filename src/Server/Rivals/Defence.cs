using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Server;

/// <summary>On most days a rival meets the player's altar deck.</summary>
/// <remarks>The mail about it has coins for the kind of its attachment, and mana for the key.</remarks>
static class Defence
{
    const double Often = 0.6;
    const int Swing = 20;

    public static IEnumerable<Happening> Of(Player player, DateTime day) =>
        player.Rivals.Chance(Purpose.Defence, player.Sid, Rivals.DayOf(day)) < Often
            ? [new(player.Rivals.Hour(day, Purpose.Defence, player.Sid), Fight)]
            : [];

    /// <summary>What is lost is gone at once; what is won comes with the mail.</summary>
    static void Fight(Player player)
    {
        int points = player.AltarPoint;
        if (points == 0 || !player.IsAround) return;
        double Chance(int draw) => player.Rivals.Chance(Purpose.Defence, player.Sid, Rivals.DayOf(player.Today), draw);

        var attacker = Rivals.Pick(Altar.Nearest(player.Rivals.All, points), Chance(1));
        bool holds = Chance(2) < Strength.Chance(player.Power, attacker.Power);
        player.Set(GOODS_TYPE_ALTAR_POINT, Altar.PointsAfter(points, attacker.AltarPoint, holds, Swing));
        var (mana, coins) = holds ? Altar.Stakes(attacker.AltarPoint) : Altar.Forfeit(player, attacker.AltarPoint);
        player.SendMail(holds ? MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS : MAILBOX_TYPE_BATTLE_DEFENSE_FAIL, coins, mana).From(attacker);
    }
}
