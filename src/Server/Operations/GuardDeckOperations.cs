using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>Editing the decks that win and guard land.</summary>
static class GuardDeckOperations
{
    [ForNameless]
    public static ResKingDeckList List(Player player, ReqKingDeckList request) =>
        new() { deck_list = GuardDecks.Of(player).List };

    /// <summary>
    /// Puts a monster into a slot of a deck. If it was in another slot of this deck, the two are swapped; if it was in
    /// another deck, it leaves that. Monsters on guard cannot be moved or replaced, but free slots among them can be
    /// filled.
    /// </summary>
    public static ResKingUpdateDeck PutMonster(Player player, ReqKingUpdateDeck request)
    {
        var decks = GuardDecks.Of(player);
        var deck = decks[request.deck_index];
        var slot = request.roraz_position;
        var sid = request.roraz_inven_sid;
        var members = GuardDecks.Members(deck);
        RefusedException.ThrowIf(slot is < 0 or >= Decks.Size);
        var monster = DataOf(player, sid) ?? throw new RefusedException(eResult.NotExistRoraz);
        var formerDeck = decks.List.Find(other => GuardDecks.Members(other).Contains(sid));
        RefusedException.ThrowIf(formerDeck is { use_deck: true } || deck.use_deck && members[slot] != 0,
            eResult.KingInUseDeck);
        var kind = table_deckshop.Data.GetItem(deck.kingdeck_key);
        RefusedException.ThrowIf(kind?.Admits(monster) == false);

        if (formerDeck == deck) members[Array.IndexOf(members, sid)] = members[slot];
        members[slot] = sid;
        RefusedException.ThrowIf(formerDeck != deck
            && kind?._deck_cost > 0
            && members.Sum(member => DataOf(player, member)?.GetDeckCost()) > kind._deck_cost);
        GuardDecks.SetMembers(deck, members);

        var reply = new ResKingUpdateDeck { deckVo = [deck], update_deck_index = deck.deck_index };
        if (formerDeck == null || formerDeck == deck) return reply;
        GuardDecks.RemoveMonster(formerDeck, sid);
        reply.deckVo.Add(formerDeck);
        reply.update_switch_deck_index = formerDeck.deck_index;
        return reply;
    }

    /// <summary>Removes a monster from a deck. On guard, that costs coins, and the leader has to stay.</summary>
    public static ResKingDeckRemoveRoraz Remove(Player player, ReqKingDeckRemoveRoraz request)
    {
        var deck = GuardDecks.Of(player)[request.deck_index];
        long member = GuardDecks.Members(deck).ElementAtOrDefault(request.roraz_position);
        RefusedException.ThrowIf(member == 0 || member != request.roraz_inven_sid, eResult.NotExistRoraz);
        // a monster may be missing if damaged data was restored from a backup
        if (deck.use_deck && DataOf(player, member) != null)
        {
            RefusedException.ThrowIf(request.roraz_position == 0, eResult.KingInUseDeck);
            player.Pay(AccountGoodsVO.GOODS_TYPE_COIN, SystemValues.RecallGuardCoins);
        }
        GuardDecks.RemoveMonster(deck, member);
        return new();
    }

    public static ResKingUpdateDeckSkillOrder SetSkillOrder(Player player, ReqKingUpdateDeckSkillOrder request)
    {
        var deck = GuardDecks.Of(player)[request.deck_index];
        int[] turns = [request.skill_order1, request.skill_order2, request.skill_order3, request.skill_order4];
        RefusedException.ThrowIf(!Decks.IsValidOrder(turns, GuardDecks.Members(deck)));
        GuardDecks.SetOrder(deck, turns, request.repeat);
        return new() { deckVo = deck };
    }

    /// <summary>Empties a deck that is not on guard.</summary>
    public static ResKingDeckReset Clear(Player player, ReqKingDeckReset request)
    {
        var deck = GuardDecks.Of(player)[request.deck_index];
        RefusedException.ThrowIf(deck.use_deck, eResult.KingInUseDeck);
        GuardDecks.SetMembers(deck, new long[Decks.Size]);
        deck.repeat = false;
        return new();
    }

    static CRorazData? DataOf(Player player, long sid) =>
        player.Read<Monsters>().List.Find(owned => owned.sid == sid) is { } monster
            ? Player.ToRorazData(monster)
            : null;
}
