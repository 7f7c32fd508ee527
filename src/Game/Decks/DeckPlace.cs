namespace Game;

/// <summary>One slot of one of the player's decks, and who may stand there.</summary>
public readonly record struct DeckPlace(CRorazDeckData Deck, int Slot, EntryLimit Limit = default)
{
    public CRorazData? Holder => Deck.Slots[Slot];

    public bool Admits(CRorazData roraz) => Limit.Admits(roraz) && Deck.Kind?.Admits(roraz) != false;

    /// <summary>A member only moves, which costs nothing more.</summary>
    public bool CanAfford(CRorazData roraz) => !Deck.HasCostLimit || Deck.listRorazSid.Contains(roraz.m_nSID)
        || Deck.Cost - (Holder?.GetDeckCost() ?? 0) + roraz.GetDeckCost() <= Deck.CostLimit;

    /// <summary>The keys of the sets that the deck would have with this monster there.</summary>
    public List<int> SetsWith(CRorazData roraz)
    {
        if (Deck.eDeckType == ERorazDeckType.Croud)
            return DeckWords.Sets(GetCroudDeckRoraz(roraz).ConvertAll(DataManager.Instance.GetInvenRoraz), Deck.eDeckType);
        var slots = Deck.Slots;
        if (slots.IndexOf(roraz) is >= 0 and var from) slots[from] = slots[Slot];
        slots[Slot] = roraz;
        return DeckWords.Sets(slots, Deck.eDeckType);
    }

    /// <summary>Asks the server to put a monster there.</summary>
    public void Put(CRorazData roraz, Engine.Component asker, Action done)
    {
        var net = NetManager.Instance;
        if (Deck.bTerritory) net.RequestKingDeckUpdate(Deck.nIndex, roraz.m_nSID, Slot).Then(asker, _ => done());
        else if (Deck.eDeckType == ERorazDeckType.Croud) net.RequestCroudDeckUpdate(GetCroudDeckRoraz(roraz)).Then(asker, _ => done());
        else net.RequestInvenDeckUpdate(Deck.nSID, roraz.m_nSID, Slot).Then(asker, _ => done());
    }

    /// <summary>Asks the server to empty the slot.</summary>
    public void Clear()
    {
        var net = NetManager.Instance;
        var sid = Deck.listRorazSid[Slot];
        if (Deck.bTerritory) net.RequestKingDeckReleaseRoraz(Deck.nIndex, sid, Slot);
        else if (Deck.eDeckType == ERorazDeckType.Croud)
            net.RequestCroudDeckUpdate(Deck.listRorazSid.ConvertAll(other => other == sid ? 0 : other));
        else net.RequestInvenRemoveRorazInDeck(Deck.nSID, sid, Slot, deckRorazRemoveAll: false);
    }

    /// <summary>The castle's deck is sent whole. A member changes places; another of the same line and attribute has to leave.</summary>
    public List<long> GetCroudDeckRoraz(CRorazData roraz)
    {
        List<long> sids = [.. Deck.listRorazSid];
        int like = Deck.Slots.FindIndex(other => other?.m_nBase == roraz.m_nBase && other.m_eAttribute == roraz.m_eAttribute);
        if (like >= 0) sids[like] = sids[like] == roraz.m_nSID ? sids[Slot] : 0;
        sids[Slot] = roraz.m_nSID;
        return sids;
    }

    public void Show(RorazSlot tile)
    {
        if (Slot >= Deck.Places) tile.SetClosed();
        else if (Holder is not { } roraz) tile.SetEmpty(Open);
        else
        {
            tile.SetData(roraz, Open);
            tile.SetDim(!Limit.Admits(roraz)); // who has outgrown the terms of a territory deck still fights
        }
        tile.SetLeader(Slot == 0 && Deck.eDeckType != ERorazDeckType.Attack);
    }

    /// <summary>What a tap on the slot does: a closer look at who stands there, else the picker.</summary>
    public void Open()
    {
        if (Deck.bTerritory && Holder is null && Deck.listRorazSid[Slot] != 0) Clear(); // who stood there is gone
        if (Holder is { } roraz) UIPopupRorazInfo.Open(roraz, hideButton: false).SetDeckData(this);
        else UIPopupRorazEntry.Page.OpenEntry(this);
    }
}
