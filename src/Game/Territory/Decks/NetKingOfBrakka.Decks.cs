namespace Game;

// Changes of the territory decks.
public partial class NetKingOfBrakka
{
    [Text] const int GuardIsBack = 81015, IsOnGuard = 104001;

    void RegisterDeckHandlers()
    {
        On<CResKingUpdateDeck>(OnRecvBrakkaDeckUpdate);
        On<CResKingDeckRemoveRoraz>(OnRecvBrakkaRorazReleaseInDeck);
        On<CResKingUpdateDeckSkillOrder>(OnRecvBrakkaDeckSkillOrder);
    }

    /// <summary>
    /// Returns whether a change was accepted. After a refusal the decks are reloaded: the page must have been out of
    /// date, as it offers only what is allowed.
    /// </summary>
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
        foreach (var vo in reply.data.deckVo) Data.UpdateBrakkaDeck(vo, onlySkillOrder: false);
        ReloadHoldChance(reply.request.deck_index);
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
        ReloadHoldChance(deck.nIndex);
        if (Data.GetInvenRoraz(sid) is not { } roraz) return;
        if (roraz.m_bInGuardDeck) Screens.ShowActionMessage(TableManager.GetString(GuardIsBack), isBrakkaKing: true);
        roraz.m_nBrakkaDeckIndex = -1;
        roraz.m_bInGuardDeck = false;
    }

    /// <summary>
    /// Reloads the areas if the deck's guards will have a rematch: their chance to win it depends on the deck.
    /// </summary>
    internal static void ReloadHoldChance(int deckIndex)
    {
        bool hasRematch = Data.GetBrakkaAreaList()
            .Exists(area => area.nGuardDeckIndex == deckIndex && area.nHoldPercent > 0);
        if (hasRematch) Net.RequestKingAreaList();
    }

    void OnRecvBrakkaDeckSkillOrder(CResKingUpdateDeckSkillOrder reply)
    {
        if (DeckChanged(reply.data)) Data.UpdateBrakkaDeck(reply.data.deckVo, onlySkillOrder: true);
    }
}
