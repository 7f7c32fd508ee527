namespace Game;

public partial class DataManager
{
    readonly CInvenDeckData m_RorazDeck = new();
    readonly int[] m_nCurDeckIndex = new int[(int)ERorazDeckType.MAX];

    /// <summary>The kind of deck that the next battle takes.</summary>
    public ERorazDeckType m_eCurDeckType;

    public void SetCurrentDeck(ERorazDeckType eType, int nIndex)
    {
        Changed(EData.Decks);
        m_eCurDeckType = eType;
        if (eType < ERorazDeckType.MAX) m_nCurDeckIndex[(int)eType] = nIndex;
    }

    public CRorazDeckData? GetCurrentDeck() => GetCurrentDeck(m_eCurDeckType);
    public CRorazDeckData? GetCurrentDeck(ERorazDeckType eType) => GetDeck(eType, GetCurDeckIndex(eType));
    public int GetCurDeckIndex(ERorazDeckType eType) => eType < ERorazDeckType.MAX ? m_nCurDeckIndex[(int)eType] : 0;

    public void InitRorazDeck(List<AccountDeckVO> decks)
    {
        Changed(EData.Decks);
        m_RorazDeck.InitDeck(decks);
    }

    public CRorazDeckData? GetDeck(long nDeckSid) => m_RorazDeck.GetDeck(nDeckSid);
    public CRorazDeckData? GetDeck(ERorazDeckType eType, int nIndex) => m_RorazDeck.GetDeck(eType, nIndex);
    public CRorazDeckData? GetDeck(ERorazDeckType eType, long nDeckSid) => m_RorazDeck.GetDeck(eType, nDeckSid);
    public int GetDeckListCount(ERorazDeckType eType) => m_RorazDeck.GetDeckList(eType)?.Count ?? 0;

    public void UpdateDeck(ERorazDeckType eType, CRorazDeckData cDeckData)
    {
        Changed(EData.Decks);
        m_RorazDeck.UpdateDeck(eType, cDeckData);
    }

    public void DeckAllClear()
    {
        Changed(EData.Decks);
        m_RorazDeck.DeckAllClear();
    }

    /// <summary>Replaces the members of a deck. <see cref="CheckInDeckRorazAll"/> then marks the new ones.</summary>
    public void UpdateDeck(AccountDeckVO cDeckVO)
    {
        Changed(EData.Decks);
        if (GetDeck(CInvenDeckData.ConvertDeckType(cDeckVO.deck_type), cDeckVO.sid) is not { } deck) return;
        deck.Mark(false);
        deck.Reset();
        deck.Update(cDeckVO.roraz_inven_sid_list);
    }

    /// <summary>Replaces the members of the croud castle deck and tells which slots changed.</summary>
    public List<int> UpdateCroudDeck(AccountCrowdDeckVO cDeckVO)
    {
        Changed(EData.Decks);
        if (GetDeck(ERorazDeckType.Croud, 0) is not { } deck) return [];
        deck.Mark(false);
        var sids = cDeckVO.roraz_inven_sid_list;
        List<int> changed = [.. Enumerable.Range(0, sids.Length).Where(slot => sids[slot] != deck.listRorazSid.ElementAtOrDefault(slot))];
        deck.SetMembers(sids);
        CheckInDeckRorazAll();
        return changed;
    }

    /// <summary>Marks every monster that stands in a deck. It takes no mark away.</summary>
    public void CheckInDeckRorazAll()
    {
        for (var eType = ERorazDeckType.Stage; eType < ERorazDeckType.MAX; eType++)
            foreach (var deck in m_RorazDeck.GetDeckList(eType) ?? [])
                deck.Mark(true);
    }
}
