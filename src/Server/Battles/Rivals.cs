using Game;

namespace Server;

/// <summary>Other players as opponents: who is there, and with whom they fight.</summary>
static class Rivals
{
    /// <summary>The computer's players, the best first.</summary>
    public static List<Player> All(Player viewer) =>
        [.. viewer.Everybody.Where(other => other.IsComputer).OrderByDescending(other => other.AltarPoint)];

    /// <summary>The first altar deck that has a leader. Who has none is defended by their oldest monsters.</summary>
    static AccountDeckVO Defence(Player player)
    {
        if (player.Glance<Decks>().Of(ERorazDeckType.Altar).Find(deck => deck.roraz1_inven_sid != 0) is { } chosen) return chosen;
        var deck = new AccountDeckVO { account_sid = player.Sid, deck_type = AccountDeckVO.DECK_TYPE_ARENA_1 };
        Decks.Fill(deck, [.. player.Glance<Monsters>().List.Select(monster => monster.sid)]);
        return deck;
    }

    /// <summary>Whom a player is met with, and in which order they use their skills.</summary>
    public static AccountDeckRorazVO Deck(Player player)
    {
        var deck = Defence(player);
        AccountInventoryRorazVO Member(long sid, int order)
        {
            if (player.Glance<Monsters>().List.Find(monster => monster.sid == sid) is not { } monster) return new();
            var copy = Json.Read<AccountInventoryRorazVO>(Json.Write(monster));
            (copy.skill_order, copy.repeat) = (order, deck.repeat);
            return copy;
        }
        return new()
        {
            sid = deck.sid, account_sid = player.Sid, deck_type = deck.deck_type, repeat = deck.repeat,
            voRoraz1 = Member(deck.roraz1_inven_sid, deck.skill_order1), skill_order1 = deck.skill_order1,
            voRoraz2 = Member(deck.roraz2_inven_sid, deck.skill_order2), skill_order2 = deck.skill_order2,
            voRoraz3 = Member(deck.roraz3_inven_sid, deck.skill_order3), skill_order3 = deck.skill_order3,
            voRoraz4 = Member(deck.roraz4_inven_sid, deck.skill_order4), skill_order4 = deck.skill_order4,
        };
    }

    /// <summary>The same as a list without gaps.</summary>
    public static List<AccountInventoryRorazVO> Team(Player player)
    {
        var deck = Deck(player);
        return [.. new[] { deck.voRoraz1, deck.voRoraz2, deck.voRoraz3, deck.voRoraz4 }.Where(monster => monster.sid != 0)];
    }

    /// <summary>A measure for matching teams: it grows as attack, defence and health do.</summary>
    public static double Strength(IEnumerable<AccountInventoryRorazVO> team) => team.Select(Player.Described).Sum(monster =>
    {
        var (own, cards) = (monster.m_cStat, monster.m_cAddStat);
        return Math.Pow(Math.Pow(own.nAtk + cards.nAtk, 2) * (own.nDef + cards.nDef) * (own.nHP + cards.nHP), 0.25);
    });

    /// <summary>By chance one of the few who come nearest.</summary>
    public static Player? OneOfNearest(IEnumerable<Player> players, int few, Func<Player, double> distance) =>
        players.OrderBy(distance).Take(few).ToList() is { Count: > 0 } nearest ? nearest[Lots.Source.Next(nearest.Count)] : null;
}
