namespace Game;

/// <summary>Handles the replies of monsters, decks and items.</summary>
public partial class NetInventory() : NetBase(ENetAPI_ID.INVEN)
{
    protected override void Handlers()
    {
        On<CResInvenResetAllDeck>(OnRecvDeckAllClear);
        On<CResInvenResetDeck>(OnRecvResetDeck);
        On<CResInvenUpdateDeck>(OnRecvUpdateDeck);
        On<CResInvenRemoveDeck>(OnRecvRemoveRorazInDeck);
        On<CResInvenUpdateDeckSkillOrder>(OnRecvDeckSkillOrder);
        GrowthHandlers();
    }

    void OnRecvDeckAllClear(CResInvenResetAllDeck cEvent)
    {
        if (Succeeded(cEvent.data)) Data.DeckAllClear();
    }

    void OnRecvResetDeck(CResInvenResetDeck cEvent)
    {
        if (Succeeded(cEvent.data)) EditDeck(cEvent.request.deck_sid, static deck => deck.Reset());
    }

    void OnRecvUpdateDeck(CResInvenUpdateDeck cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Data.UpdateDeck(cEvent.data.deckVo);
        Data.CheckInDeckRorazAll();
    }

    void OnRecvRemoveRorazInDeck(CResInvenRemoveDeck cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        EditDeck(cEvent.request.deck_sid, deck =>
        {
            deck.ResetSkillOrder();
            deck.listRorazSid[cEvent.request.roraz_position] = 0;
        });
    }

    void OnRecvDeckSkillOrder(CResInvenUpdateDeckSkillOrder cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var vo = cEvent.data.deckVo;
        EditDeck(vo.sid, deck => deck.SetSkillOrder(vo.repeat, vo.skill_order1, vo.skill_order2, vo.skill_order3, vo.skill_order4));
    }

    /// <summary>Whoever leaves the deck keeps the mark of one only by standing in another.</summary>
    static void EditDeck(long nDeckSid, Action<CRorazDeckData> edit)
    {
        if (Data.GetDeck(nDeckSid) is not { } deck) return;
        deck.Mark(false);
        edit(deck);
        Data.CheckInDeckRorazAll();
        Data.Changed(EData.Decks);
    }
}
