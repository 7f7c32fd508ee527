using Game;
using QZO.TBL;

namespace Server;

/// <summary>The decks that win and guard land, numbered from 1. A monster can be in one of them at most.</summary>
[Stored("guard-decks")]
sealed class GuardDecks
{
    [KeyOf<table_deckshop>] const int BasicDeck = 1;

    public List<AccountKingDeckVO> List = [];

    /// <summary>Returns the decks for changing. Those on guard get the current name of their land.</summary>
    public static GuardDecks Of(Player player)
    {
        var decks = player.Edit<GuardDecks>();
        if (decks.List.Count == 0) decks.AddFirst(player);
        foreach (var deck in decks.List) deck.deck_name = "";
        foreach (var land in Land.Of(player))
            if (land.GuardDeck(decks) is { } guards) guards.deck_name = land.Name;
        return decks;
    }

    /// <summary>Adds the first deck, which is free, with the monsters of the first altar deck.</summary>
    void AddFirst(Player player)
    {
        var first = Append(player, BasicDeck);
        if (player.Read<Decks>().Of(ERorazDeckType.Altar) is [var altar, ..])
        {
            SetMembers(first, Decks.Members(altar));
            SetOrder(first, [altar.skill_order1, altar.skill_order2, altar.skill_order3, altar.skill_order4],
                altar.repeat);
        }
    }

    /// <summary>Adds an empty deck of this kind.</summary>
    public static AccountKingDeckVO Add(Player player, int kind) => Of(player).Append(player, kind);

    AccountKingDeckVO Append(Player player, int kind)
    {
        List.Add(new() { account_sid = player.Sid, deck_index = List.Count + 1, kingdeck_key = kind });
        return List[^1];
    }

    public AccountKingDeckVO this[int index] =>
        List.Find(deck => deck.deck_index == index) ?? throw new RefusedException(eResult.NotExist);

    public static long[] Members(AccountKingDeckVO deck) =>
        [deck.roraz1_inven_sid, deck.roraz2_inven_sid, deck.roraz3_inven_sid, deck.roraz4_inven_sid];

    /// <summary>
    /// Sets the members of a deck. Monsters that stay keep their turn in the order of skills. If there is an order,
    /// new ones get the first free turn: nobody plays these decks by hand, so without one they would never use their
    /// skill.
    /// </summary>
    public static void SetMembers(AccountKingDeckVO deck, long[] members)
    {
        var former = Members(deck);
        int[] formerTurns = [deck.skill_order1, deck.skill_order2, deck.skill_order3, deck.skill_order4];
        bool IsNew(long member) => member != 0 && !former.Contains(member);
        var turns = Array.ConvertAll(members,
            member => member == 0 || IsNew(member) ? 0 : formerTurns[Array.IndexOf(former, member)]);
        if (formerTurns.Any(static turn => turn > 0))
            for (int slot = 0; slot < turns.Length; slot++)
                if (IsNew(members[slot])) turns[slot] = Enumerable.Range(1, Decks.Size).Except(turns).First();
        deck.roraz1_inven_sid = members[0];
        deck.roraz2_inven_sid = members[1];
        deck.roraz3_inven_sid = members[2];
        deck.roraz4_inven_sid = members[3];
        SetOrder(deck, turns, deck.repeat);
    }

    /// <summary>Removes a monster from a deck, if it is in there.</summary>
    public static void RemoveMonster(AccountKingDeckVO deck, long sid)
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
