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

    void OnRecvBrakkaDeckUpdate(CResKingUpdateDeck reply)
    {
        if (!DeckChanged(reply.data)) return;
        foreach (var vo in reply.data.deckVo) Data.UpdateBrakkaDeck(vo, skillOrder: false);
        AskForTheirChance(reply.request.deck_index);
    }

    void OnRecvBrakkaRorazReleaseInDeck(CResKingDeckRemoveRoraz reply)
    {
        long sid = reply.request.roraz_inven_sid;
        if (!DeckChanged(reply.data)
            || Data.GetBrakkaDeck(reply.request.deck_index) is not { } deck
            || !deck.listRorazSid.Contains(sid))
        {
            return;
        }
        deck.Remove(sid);
        Data.Changed(EData.Decks);
        AskForTheirChance(deck.nIndex);
        if (Data.GetInvenRoraz(sid) is not { } roraz) return;
        if (roraz.m_bInGuardDeck) Screens.ShowActionMessage(TableManager.GetString(GuardIsBack), isBrakkaKing: true);
        roraz.m_nBrakkaDeckIndex = -1;
        roraz.m_bInGuardDeck = false;
    }

    /// <summary>How likely beaten guards hold their land comes with the lands, and changes with the guards.</summary>
    internal static void AskForTheirChance(int deckIndex)
    {
        bool isAtStake = Data.GetBrakkaAreaList()
            .Exists(area => area.nGuardDeckIndex == deckIndex && area.nHoldPercent > 0);
        if (isAtStake) Net.RequestKingAreaList();
    }

    void OnRecvBrakkaDeckSkillOrder(CResKingUpdateDeckSkillOrder reply)
    {
        if (DeckChanged(reply.data)) Data.UpdateBrakkaDeck(reply.data.deckVo, skillOrder: true);
    }
}
