namespace Game;

/// <summary>A slot in one of the player's decks, with the rules for the monsters in it.</summary>
public readonly record struct DeckSlot(CRorazDeckData Deck, int Index, EntryLimit Limit = default)
{
    /// <summary>The monster in the slot; null if there is none, or if it no longer exists.</summary>
    public CRorazData? Member => Deck.Slots[Index];

    public bool Admits(CRorazData roraz) => Limit.Admits(roraz) && Deck.Kind?.Admits(roraz) != false;

    /// <summary>
    /// True if the deck's cost limit allows the monster in this slot. Moving a member is always allowed.
    /// </summary>
    public bool CanAfford(CRorazData roraz) => !Deck.HasCostLimit || Deck.listRorazSid.Contains(roraz.m_nSID)
        || Deck.Cost - (Member?.GetDeckCost() ?? 0) + roraz.GetDeckCost() <= Deck.CostLimit;

    /// <summary>Returns the keys of the sets that the deck would have with this monster in the slot.</summary>
    public List<int> SetsWith(CRorazData roraz)
    {
        if (Deck.eDeckType == ERorazDeckType.Croud)
            return DeckTexts.FindSets(GetCroudDeckRoraz(roraz).ConvertAll(DataManager.Instance.GetInvenRoraz),
                Deck.eDeckType);
        var slots = Deck.Slots;
        if (slots.IndexOf(roraz) is >= 0 and var from) slots[from] = slots[Index];
        slots[Index] = roraz;
        return DeckTexts.FindSets(slots, Deck.eDeckType);
    }

    /// <summary>Asks the server to put a monster into the slot.</summary>
    public void Put(CRorazData roraz, Engine.Component sender, Action onDone)
    {
        var net = NetManager.Instance;
        if (Deck.bTerritory) net.RequestKingDeckUpdate(Deck.nIndex, roraz.m_nSID, Index).Then(sender, _ => onDone());
        else if (Deck.eDeckType == ERorazDeckType.Croud)
            net.RequestCroudDeckUpdate(GetCroudDeckRoraz(roraz)).Then(sender, _ => onDone());
        else net.RequestInvenDeckUpdate(Deck.nSID, roraz.m_nSID, Index).Then(sender, _ => onDone());
    }

    /// <summary>Asks the server to empty the slot.</summary>
    public void Clear()
    {
        var net = NetManager.Instance;
        var sid = Deck.listRorazSid[Index];
        if (Deck.bTerritory) net.RequestKingDeckReleaseRoraz(Deck.nIndex, sid, Index);
        else if (Deck.eDeckType == ERorazDeckType.Croud)
            net.RequestCroudDeckUpdate(Deck.listRorazSid.ConvertAll(other => other == sid ? 0 : other));
        else net.RequestInvenRemoveRorazInDeck(Deck.nSID, sid, Index, deckRorazRemoveAll: false);
    }

    /// <summary>
    /// Returns all members of the castle deck with this monster in the slot, as the deck is sent as a whole. If the
    /// monster was in another slot, the two slots are swapped. Another one of its line and attribute is removed.
    /// </summary>
    public List<long> GetCroudDeckRoraz(CRorazData roraz)
    {
        List<long> sids = [.. Deck.listRorazSid];
        int duplicate = Deck.Slots.FindIndex(other =>
            other?.m_nBase == roraz.m_nBase && other.m_eAttribute == roraz.m_eAttribute);
        if (duplicate >= 0) sids[duplicate] = sids[duplicate] == roraz.m_nSID ? sids[Index] : 0;
        sids[Index] = roraz.m_nSID;
        return sids;
    }

    public void Show(RorazSlot tile)
    {
        if (Index >= Deck.UsableSlots) tile.SetClosed();
        else if (Member is not { } roraz) tile.SetEmpty(Open);
        else
        {
            tile.SetData(roraz, Open);
            tile.SetDim(!Limit.Admits(roraz)); // a member that has outgrown a territory deck's rules still fights
        }
        tile.SetLeader(Index == 0 && Deck.eDeckType != ERorazDeckType.Attack);
    }

    /// <summary>Handles a tap on the slot: opens the page of its monster, or the picker if it is empty.</summary>
    public void Open()
    {
        // the monster in the slot no longer exists
        if (Deck.bTerritory && Member is null && Deck.listRorazSid[Index] != 0) Clear();
        if (Member is { } roraz) UIPopupRorazInfo.Open(roraz, hideButton: false).SetDeckData(this);
        else UIPopupRorazEntry.Page.OpenEntry(this);
    }
}
