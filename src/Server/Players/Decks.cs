using Game;
using static Game.AccountDeckVO;

namespace Server;

/// <summary>A player's decks, one of each type, in the order of the list below. An empty slot is 0.</summary>
[Stored("decks")]
sealed class Decks
{
    /// <summary>The number of monsters in a deck, and in that for the castle, which has reserves.</summary>
    public const int Size = 4, CastleSize = 10;

    static readonly int[] types =
    [
        DECK_TYPE_NORMAL_1, DECK_TYPE_NORMAL_2, DECK_TYPE_NORMAL_3, DECK_TYPE_NORMAL_4,
        DECK_TYPE_ARENA_1, DECK_TYPE_ARENA_2, DECK_TYPE_ARENA_3, DECK_TYPE_ARENA_4,
        DECK_TYPE_MAHA_1, DECK_TYPE_MAHA_2, DECK_TYPE_MAHA_3, DECK_TYPE_MAHA_4,
        DECK_TYPE_MOONPOND_1, DECK_TYPE_MOONPOND_2, DECK_TYPE_MOONPOND_3, DECK_TYPE_MOONPOND_4,
        DECK_TYPE_ATTACK,
    ];

    public List<AccountDeckVO> List = [];
    public long[] Castle = new long[CastleSize];

    public static void Create(Player player, long[] monsters)
    {
        var decks = player.Edit<Decks>();
        foreach (int type in types)
            decks.List.Add(new() { sid = player.World.NewSid(), account_sid = player.Sid, deck_type = type });
        // all four decks of the pond, since a run needs them, and the first of each other kind: its type ends in 1, or
        // in 0 for the field
        foreach (var deck in decks.List.Where(deck =>
            deck.deck_type % 10 is 1 or 0 || KindOf(deck) == ERorazDeckType.PondMoon))
        {
            Fill(deck, monsters);
        }
        monsters.CopyTo(decks.Castle, 0);
    }

    public List<AccountDeckVO> Of(ERorazDeckType kind) => List.FindAll(deck => KindOf(deck) == kind);

    public AccountDeckVO this[long sid] =>
        List.Find(deck => deck.sid == sid) ?? throw new RefusedException(eResult.NotExist);

    public static ERorazDeckType KindOf(AccountDeckVO deck) => CInvenDeckData.ConvertDeckType(deck.deck_type);

    /// <summary>The number of slots in a deck: 4, but 1, 2, 3 and 4 in the four decks of the pond.</summary>
    public static int SlotCount(AccountDeckVO deck) =>
        KindOf(deck) == ERorazDeckType.PondMoon ? deck.deck_type - DECK_TYPE_MOONPOND_1 + 1 : Size;

    public static long[] Members(AccountDeckVO deck) =>
        [deck.roraz1_inven_sid, deck.roraz2_inven_sid, deck.roraz3_inven_sid, deck.roraz4_inven_sid];

    /// <summary>Returns the members of a deck with an empty slot instead of this monster.</summary>
    public static long[] Without(long sid, long[] members) =>
        Array.ConvertAll(members, member => member == sid ? 0 : member);

    /// <summary>Sets the members of a deck, and clears its order of skills.</summary>
    public static void SetMembers(AccountDeckVO deck, long[] members)
    {
        long At(int slot) => slot < SlotCount(deck) ? members.ElementAtOrDefault(slot) : 0;
        deck.roraz1_inven_sid = At(0);
        deck.roraz2_inven_sid = At(1);
        deck.roraz3_inven_sid = At(2);
        deck.roraz4_inven_sid = At(3);
        SetOrder(deck, [0, 0, 0, 0], false);
    }

    /// <summary>True if an order of skills is valid: each member has its own turn from 1 to 4, or 0.</summary>
    public static bool IsValidOrder(int[] turns, long[] members)
    {
        return turns.Zip(members, IsValid).All(static isValid => isValid);

        bool IsValid(int turn, long member) => turn == 0
            || turn is >= 1 and <= Size && member != 0 && turns.Count(other => other == turn) == 1;
    }

    public static void SetOrder(AccountDeckVO deck, int[] turns, bool repeat)
    {
        deck.skill_order1 = turns[0];
        deck.skill_order2 = turns[1];
        deck.skill_order3 = turns[2];
        deck.skill_order4 = turns[3];
        deck.repeat = repeat;
    }

    /// <summary>Fills a deck with the first of these monsters, who use their skills in this order.</summary>
    public static void Fill(AccountDeckVO deck, long[] monsters)
    {
        SetMembers(deck, monsters);
        SetOrder(deck, [.. Members(deck).Select((member, slot) => member != 0 ? slot + 1 : 0)], false);
    }
}
