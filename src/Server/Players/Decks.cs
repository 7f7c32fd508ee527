using Game;
using static Game.AccountDeckVO;

namespace Server;

/// <summary>A player's decks: always all of them, in this order.</summary>
[Stored("decks")]
sealed class Decks
{
    static readonly int[] types =
    [
        DECK_TYPE_NORMAL_1, DECK_TYPE_NORMAL_2, DECK_TYPE_NORMAL_3, DECK_TYPE_NORMAL_4,
        DECK_TYPE_ARENA_1, DECK_TYPE_ARENA_2, DECK_TYPE_ARENA_3, DECK_TYPE_ARENA_4,
        DECK_TYPE_MAHA_1, DECK_TYPE_MAHA_2, DECK_TYPE_MAHA_3, DECK_TYPE_MAHA_4,
        DECK_TYPE_MOONPOND_1, DECK_TYPE_MOONPOND_2, DECK_TYPE_MOONPOND_3, DECK_TYPE_MOONPOND_4,
        DECK_TYPE_ATTACK,
    ];

    public List<AccountDeckVO> List = [];

    public static void Create(Player player, long[] first)
    {
        var decks = player.Own<Decks>();
        foreach (int type in types) decks.List.Add(new() { sid = player.World.NewSid(), account_sid = player.Sid, deck_type = type });
        // the pond takes part only with four teams
        foreach (var deck in decks.List.Where(deck => deck.deck_type % 10 is 1 or 0 || deck.deck_type / 10 == DECK_TYPE_MOONPOND_1 / 10)) Fill(deck, first);
    }

    static void Fill(AccountDeckVO deck, long[] monsters)
    {
        (deck.roraz1_inven_sid, deck.roraz2_inven_sid, deck.roraz3_inven_sid, deck.roraz4_inven_sid) = (monsters[0], monsters[1], monsters[2], monsters[3]);
        (deck.skill_order1, deck.skill_order2, deck.skill_order3, deck.skill_order4) = (1, 2, 3, 4);
    }
}
