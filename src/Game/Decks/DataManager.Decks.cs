namespace Game;

public partial class DataManager
{
    readonly CInvenDeckData m_RorazDeck = new();
    readonly int[] m_nCurDeckIndex = new int[(int)ERorazDeckType.MAX];

    /// <summary>The kind of deck for the next battle.</summary>
    public ERorazDeckType m_eCurDeckType;

    /// <summary>Sets the kind of deck for the next battle, and keeps the deck chosen for this kind.</summary>
    public void SetCurrentDeck(ERorazDeckType type) => SetCurrentDeck(type, GetCurDeckIndex(type));

    public void SetCurrentDeck(ERorazDeckType type, int index)
    {
        Changed(EData.Decks);
        m_eCurDeckType = type;
        if (type < ERorazDeckType.MAX) m_nCurDeckIndex[(int)type] = index;
    }

    /// <summary>Chooses the decks that were used last on this device, or the first one where that is empty.</summary>
    void ChooseLastDecks()
    {
        foreach (var type in (ERorazDeckType[])[ERorazDeckType.Stage, ERorazDeckType.Altar, ERorazDeckType.Attack])
        {
            int last = LastDeckIndex(type);
            bool isEmpty = GetDeck(type, last)?.IsEmpty() != false; // it may have been chosen on another server
            m_nCurDeckIndex[(int)type] = isEmpty ? 0 : last;
        }
    }

    public CRorazDeckData? GetCurrentDeck() => GetCurrentDeck(m_eCurDeckType);
    public CRorazDeckData? GetCurrentDeck(ERorazDeckType type) => GetDeck(type, GetCurDeckIndex(type));
    public int GetCurDeckIndex(ERorazDeckType type) => type < ERorazDeckType.MAX ? m_nCurDeckIndex[(int)type] : 0;

    public void InitRorazDeck(List<AccountDeckVO> decks)
    {
        Changed(EData.Decks);
        m_RorazDeck.InitDeck(decks);
    }

    public CRorazDeckData? GetDeck(long deckSid) => m_RorazDeck.GetDeck(deckSid);
    public CRorazDeckData? GetDeck(ERorazDeckType type, int index) => m_RorazDeck.GetDeck(type, index);
    public CRorazDeckData? GetDeck(ERorazDeckType type, long deckSid) => m_RorazDeck.GetDeck(type, deckSid);
    public int GetDeckListCount(ERorazDeckType type) => m_RorazDeck.GetDeckList(type)?.Count ?? 0;

    public void UpdateDeck(ERorazDeckType type, CRorazDeckData deckData)
    {
        Changed(EData.Decks);
        m_RorazDeck.UpdateDeck(type, deckData);
    }

    public void DeckAllClear()
    {
        Changed(EData.Decks);
        m_RorazDeck.DeckAllClear();
        CheckInDeckRorazAll();
    }

    /// <summary>
    /// Replaces the members of a deck. <see cref="CheckInDeckRorazAll"/> must mark the new ones afterwards.
    /// </summary>
    public void UpdateDeck(AccountDeckVO deckVO)
    {
        Changed(EData.Decks);
        if (GetDeck(CInvenDeckData.ConvertDeckType(deckVO.deck_type), deckVO.sid) is not { } deck) return;
        deck.Mark(isInDeck: false);
        deck.Reset();
        deck.Update(deckVO.roraz_inven_sid_list);
    }

    /// <summary>Replaces the members of the croud castle deck and returns the slots that have changed.</summary>
    public List<int> UpdateCroudDeck(AccountCrowdDeckVO deckVO)
    {
        Changed(EData.Decks);
        if (GetDeck(ERorazDeckType.Croud, 0) is not { } deck) return [];
        deck.Mark(isInDeck: false);
        var sids = deckVO.roraz_inven_sid_list;
        List<int> changed =
        [
            .. Enumerable.Range(0, sids.Length)
                .Where(slot => sids[slot] != deck.listRorazSid.ElementAtOrDefault(slot)),
        ];
        deck.SetMembers(sids);
        CheckInDeckRorazAll();
        return changed;
    }

    /// <summary>Marks every monster in a deck, except a territory deck. Does not remove any marks.</summary>
    public void CheckInDeckRorazAll()
    {
        for (var type = ERorazDeckType.Stage; type < ERorazDeckType.MAX; type++)
            foreach (var deck in m_RorazDeck.GetDeckList(type) ?? [])
                deck.Mark(isInDeck: true);
    }
}
