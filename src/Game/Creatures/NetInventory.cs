/*
 * Applies the server's replies about decks to the player's data. RegisterHandlers ties the deck
 * replies to their handlers and adds those for monsters and boosters through
 * RegisterGrowthHandlers. Changes to a single existing deck go through EditDeck, which finds it by
 * sid and renews the deck marks, while a reply that brings a whole deck goes to Data.UpdateDeck.
 */
namespace Game;

/// <summary>Handles the replies about decks, monsters and boosters.</summary>
public partial class NetInventory() : NetBase(ENetAPI_ID.INVEN)
{
    protected override void RegisterHandlers()
    {
        On<CResInvenResetAllDeck>(OnRecvDeckAllClear);
        On<CResInvenResetDeck>(OnRecvResetDeck);
        On<CResInvenUpdateDeck>(OnRecvUpdateDeck);
        On<CResInvenRemoveDeck>(OnRecvRemoveRorazInDeck);
        On<CResInvenUpdateDeckSkillOrder>(OnRecvDeckSkillOrder);
        RegisterGrowthHandlers();
    }

    void OnRecvDeckAllClear(CResInvenResetAllDeck reply)
    {
        if (Succeeded(reply.data)) Data.DeckAllClear();
    }

    void OnRecvResetDeck(CResInvenResetDeck reply)
    {
        if (Succeeded(reply.data)) EditDeck(reply.request.deck_sid, static deck => deck.Reset());
    }

    void OnRecvUpdateDeck(CResInvenUpdateDeck reply)
    {
        if (!Succeeded(reply.data)) return;
        Data.UpdateDeck(reply.data.deckVo);
        Data.CheckInDeckRorazAll();
    }

    void OnRecvRemoveRorazInDeck(CResInvenRemoveDeck reply)
    {
        if (Succeeded(reply.data))
            EditDeck(reply.request.deck_sid, deck => deck.Remove(reply.request.roraz_inven_sid));
    }

    void OnRecvDeckSkillOrder(CResInvenUpdateDeckSkillOrder reply)
    {
        if (!Succeeded(reply.data)) return;
        // The sid and the order come from the reply, not the request, so the deck takes what the
        // server answered.
        var vo = reply.data.deckVo;
        EditDeck(vo.sid,
            deck => deck.SetSkillOrder(vo.repeat, vo.skill_order1, vo.skill_order2, vo.skill_order3, vo.skill_order4));
    }

    /// <summary>Edits a deck and updates the deck marks of its old and new members.</summary>
    static void EditDeck(long deckSid, Action<CRorazDeckData> edit)
    {
        if (Data.GetDeck(deckSid) is not { } deck) return;
        // The marks are cleared while the deck still lists its old members. After the edit, a
        // removed monster could not be reached through the deck and would keep its mark.
        deck.Mark(isInDeck: false);
        edit(deck);
        Data.CheckInDeckRorazAll();
        Data.Changed(EData.Decks);
    }
}
