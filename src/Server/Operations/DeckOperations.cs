/*
 * Edits the player's decks: the ones found by deck_sid, and the separate castle deck. For the
 * former, Decks.Members gives the slots as an array in which 0 is an empty slot; methods change
 * that array and hand it back through Decks.SetMembers. The castle deck is an array of monster ids
 * in Decks.Castle that is replaced as a whole. Requests that break a rule end in a
 * RefusedException.
 */
using Game;

namespace Server.Operations;

/// <summary>Editing decks.</summary>
static class DeckOperations
{
    public static ResInvenGetDeckList List(Player player, ReqInvenGetDeckList request) =>
        new() { deck_list = player.Read<Decks>().List };

    /// <summary>Puts a monster into a slot. If it was in another one of this deck, the two are swapped.</summary>
    public static ResInvenUpdateDeck PutMonster(Player player, ReqInvenUpdateDeck request)
    {
        var deck = player.Edit<Decks>()[request.deck_sid];
        var slot = request.roraz_position;
        var monster = request.roraz_inven_sid;
        var members = Decks.Members(deck);
        RefusedException.ThrowIf(slot < 0 || slot >= Decks.SlotCount(deck));
        RefusedException.ThrowIf(!player.Read<Monsters>().List.Exists(owned => owned.sid == monster),
            eResult.NotExistRoraz);

        int formerSlot = Array.IndexOf(members, monster);
        // The monster that held the target slot moves to the former one. With members A, B, C,
        // putting C into slot 0 gives C, B, A; if the target slot was empty, the former slot
        // becomes 0.
        if (formerSlot >= 0) members[formerSlot] = members[slot];
        members[slot] = monster;
        // This comes before the check of the price because CanAfford is given the deck, not the
        // array. A swap skips that check, since the deck keeps the same monsters.
        Decks.SetMembers(deck, members);
        // a refusal rolls back the change above
        RefusedException.ThrowIf(formerSlot < 0 && !player.CanAfford(deck));
        // The switch index is -1 if nothing was swapped: IndexOf gives that for a newcomer, and a
        // monster put into its own slot is mapped to it.
        return new()
        {
            deckVo = deck, update_deck_index = slot,
            update_switch_deck_index = formerSlot == slot ? -1 : formerSlot,
        };
    }

    public static ResInvenRemoveDeck Remove(Player player, ReqInvenRemoveDeck request)
    {
        var deck = player.Edit<Decks>()[request.deck_sid];
        var members = Decks.Members(deck);
        // A position outside the deck yields 0 here, so the next check refuses it like an empty
        // slot, and the index used after that is in range.
        long member = members.ElementAtOrDefault(request.roraz_position);
        RefusedException.ThrowIf(member == 0 || member != request.roraz_inven_sid, eResult.NotExistRoraz);
        members[request.roraz_position] = 0;
        Decks.SetMembers(deck, members);
        return new();
    }

    public static ResInvenResetDeck Clear(Player player, ReqInvenResetDeck request)
    {
        Decks.SetMembers(player.Edit<Decks>()[request.deck_sid], []);
        return new();
    }

    public static ResInvenResetAllDeck ClearAll(Player player, ReqInvenResetAllDeck request)
    {
        var decks = player.Edit<Decks>();
        foreach (var deck in decks.List) Decks.SetMembers(deck, []);
        // With 0 in the first slot, a castle run can be neither started nor continued until a
        // leader is set again.
        decks.Castle = new long[Decks.CastleSize];
        return new();
    }

    public static ResInvenUpdateDeckSkillOrder SetSkillOrder(Player player, ReqInvenUpdateDeckSkillOrder request)
    {
        var deck = player.Edit<Decks>()[request.deck_sid];
        int[] turns = [request.skill_order1, request.skill_order2, request.skill_order3, request.skill_order4];
        // The turns are checked against the current members, so the deck has to be filled before
        // its order is set.
        RefusedException.ThrowIf(!Decks.IsValidOrder(turns, Decks.Members(deck)));
        Decks.SetOrder(deck, turns, request.repeat);
        return new() { deckVo = deck };
    }

    /// <summary>Sets the castle deck. Of two monsters of the same kind and attribute, it keeps the first.</summary>
    public static ResInvenUpdateCrowdDeck SetCastleDeck(Player player, ReqInvenUpdateCrowdDeck request)
    {
        long[] members =
        [
            request.roraz1_crowd_sid, request.roraz2_crowd_sid, request.roraz3_crowd_sid, request.roraz4_crowd_sid,
            request.roraz5_crowd_sid, request.roraz6_crowd_sid, request.roraz7_crowd_sid, request.roraz8_crowd_sid,
            request.roraz9_crowd_sid, request.roraz10_crowd_sid,
        ];
        player.Edit<Decks>().Castle = members;
        var kinds = new HashSet<(int, EAttribute)>();
        // Empty slots are skipped, or the second one would look up a monster with id 0. If slots 1
        // and 4 match in kind and attribute, slot 4 becomes 0 and later monsters do not move up.
        foreach (var (slot, sid) in members.Index().Where(member => member.Item != 0))
        {
            var monster = Player.ToRorazData(player.Read<Monsters>().List.Find(owned => owned.sid == sid)
                ?? throw new RefusedException(eResult.NotExistRoraz));
            if (!kinds.Add((monster.m_nBase, monster.m_eAttribute))) members[slot] = 0;
        }
        return new()
        {
            deckVo = new()
            {
                account_sid = player.Sid,
                roraz1_crowd_sid = members[0], roraz2_crowd_sid = members[1], roraz3_crowd_sid = members[2], roraz4_crowd_sid = members[3],
                roraz5_crowd_sid = members[4], roraz6_crowd_sid = members[5], roraz7_crowd_sid = members[6], roraz8_crowd_sid = members[7],
                roraz9_crowd_sid = members[8], roraz10_crowd_sid = members[9],
            },
        };
    }
}
