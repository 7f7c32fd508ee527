using Game;
using QZO.TBL;

namespace Server;

/// <summary>A player's decks for territory, numbered from 1. A monster stands in one of them at most.</summary>
[Stored("guard-decks")]
sealed class GuardDecks
{
    [KeyOf<table_deckshop>] const int PlainDeck = 1;

    public List<AccountKingDeckVO> List = [];

    /// <summary>To change, or to be told to the player. One on guard is called by the land's name as it is now.</summary>
    public static GuardDecks Of(Player player)
    {
        var decks = player.Own<GuardDecks>();
        if (decks.List.Count == 0) decks.AddFirst(player);
        foreach (var deck in decks.List) deck.deck_name = "";
        foreach (var land in Land.Of(player))
            if (land.GuardDeck(decks) is { } guards) guards.deck_name = land.Name;
        return decks;
    }

    /// <summary>The first deck is a present, and begins with those who defend the player at the altar.</summary>
    void AddFirst(Player player)
    {
        var first = Append(player, PlainDeck);
        if (player.Read<Decks>().Of(ERorazDeckType.Altar) is [var altar, ..])
        {
            SetMembers(first, Decks.Members(altar));
            SetOrder(first, [altar.skill_order1, altar.skill_order2, altar.skill_order3, altar.skill_order4], altar.repeat);
        }
    }

    /// <summary>One more deck of a kind, empty.</summary>
    public static AccountKingDeckVO Add(Player player, int kind) => Of(player).Append(player, kind);

    AccountKingDeckVO Append(Player player, int kind)
    {
        List.Add(new() { account_sid = player.Sid, deck_index = List.Count + 1, kingdeck_key = kind });
        return List[^1];
    }

    public AccountKingDeckVO this[int index] => List.Find(deck => deck.deck_index == index) ?? throw new Refusal(eResult.NotExist);

    public static long[] Members(AccountKingDeckVO deck) =>
        [deck.roraz1_inven_sid, deck.roraz2_inven_sid, deck.roraz3_inven_sid, deck.roraz4_inven_sid];

    /// <summary>
    /// Who stays keeps their turn in the order of skills. Where there is an order, who is new gets its first free turn:
    /// nobody commands these decks, so without one they would never use their skill.
    /// </summary>
    public static void SetMembers(AccountKingDeckVO deck, long[] members)
    {
        var former = Members(deck);
        int[] before = [deck.skill_order1, deck.skill_order2, deck.skill_order3, deck.skill_order4];
        bool IsNew(long member) => member != 0 && !former.Contains(member);
        var turns = Array.ConvertAll(members, member => member == 0 || IsNew(member) ? 0 : before[Array.IndexOf(former, member)]);
        if (before.Any(static turn => turn > 0))
            for (int place = 0; place < turns.Length; place++)
                if (IsNew(members[place])) turns[place] = Enumerable.Range(1, Decks.Size).Except(turns).First();
        deck.roraz1_inven_sid = members[0];
        deck.roraz2_inven_sid = members[1];
        deck.roraz3_inven_sid = members[2];
        deck.roraz4_inven_sid = members[3];
        SetOrder(deck, turns, deck.repeat);
    }

    /// <summary>Empties the place of who stands in the deck, if anywhere there.</summary>
    public static void Dismiss(AccountKingDeckVO deck, long sid)
    {
        if (Members(deck).Contains(sid)) SetMembers(deck, Decks.Without(sid, Members(deck)));
    }

    public static void SetOrder(AccountKingDeckVO deck, int[] turns, bool repeat)
    {
        deck.skill_order1 = turns[0];
        deck.skill_order2 = turns[1];
        deck.skill_order3 = turns[2];
        deck.skill_order4 = turns[3];
        deck.repeat = repeat;
    }
}
