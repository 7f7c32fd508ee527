namespace Game;

// Changes of the territory decks.
public partial class NetKingOfBrakka
{
    [Text] const int GuardIsBack = 81015, IsOnGuard = 104001;

    void DeckHandlers()
    {
        On<CResKingUpdateDeck>(OnRecvBrakkaDeckUpdate);
        On<CResKingDeckRemoveRoraz>(OnRecvBrakkaRorazReleaseInDeck);
        On<CResKingUpdateDeckSkillOrder>(OnRecvBrakkaDeckSkillOrder);
    }

    /// <summary>The pages offer nothing that they know to be refused: after a refusal the decks are read anew.</summary>
    static bool DeckChanged(ResBase reply)
    {
        if (reply.result != eResult.Success) Net.RefreshKingDeckList();
        if (reply.result != eResult.KingInUseDeck) return Accepted(reply);
        UIPopupBrakkaMsg.Open(IsOnGuard);
        return false;
    }

    void OnRecvBrakkaDeckUpdate(CResKingUpdateDeck cEvent)
    {
        if (!DeckChanged(cEvent.data)) return;
        foreach (var vo in cEvent.data.deckVo) Data.UpdateBrakkaDeck(vo, bSkillOrder: false);
    }

    void OnRecvBrakkaRorazReleaseInDeck(CResKingDeckRemoveRoraz cEvent)
    {
        long nSid = cEvent.request.roraz_inven_sid;
        if (!DeckChanged(cEvent.data) || Data.GetBrakkaDeck(cEvent.request.deck_index) is not { } deck || !deck.listRorazSid.Contains(nSid)) return;
        deck.Update(deck.listRorazSid.ConvertAll(nMember => nMember == nSid ? 0 : nMember));
        deck.ResetSkillOrder();
        Data.Changed(EData.Decks);
        if (Data.GetInvenRoraz(nSid) is not { } roraz) return;
        if (roraz.m_bInGuardDeck) Screens.ShowActionMessage(TableManager.GetString(GuardIsBack), isBrakkaKing: true);
        (roraz.m_nBrakkaDeckIndex, roraz.m_bInGuardDeck) = (-1, false);
    }

    void OnRecvBrakkaDeckSkillOrder(CResKingUpdateDeckSkillOrder cEvent)
    {
        if (DeckChanged(cEvent.data)) Data.UpdateBrakkaDeck(cEvent.data.deckVo, bSkillOrder: true);
    }
}
