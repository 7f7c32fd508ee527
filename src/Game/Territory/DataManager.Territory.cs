namespace Game;

public partial class DataManager
{
    readonly List<CBrakkaArea> m_listBrakkaArea = [];
    int m_curDeckIdx = -1;

    // ---- areas

    public List<CBrakkaArea> GetBrakkaAreaList() => m_listBrakkaArea;
    public CBrakkaArea? GetArea(int nX, int nY) => m_listBrakkaArea.Find(area => area.AREA_X == nX && area.AREA_Y == nY);

    /// <summary>Keeps the area that is known already.</summary>
    public void AddBrakkaArea(CBrakkaArea cArea)
    {
        Changed(EData.Areas);
        if (GetArea(cArea.AREA_X, cArea.AREA_Y) is null) m_listBrakkaArea.Add(cArea);
    }

    /// <summary>The deck that has guarded it is free again, and keeps its members.</summary>
    public void ReleaseBrakkaArea(CBrakkaArea cArea)
    {
        Changed(EData.Areas);
        m_listBrakkaArea.Remove(cArea);
        if (!cArea.IsMine || GetBrakkaDeck(cArea.nGuardDeckIndex) is not { } deck) return;
        deck.bGuard = false;
        SetBrakkaDeck(deck.nIndex, bReset: false);
    }

    public void UpdateBrakkaArea(KingAreaVO vo) => AreaAt(vo.area_x, vo.area_y).Init(vo);
    public void UpdateBrakkaArea(KingAreaJoinVO vo) => AreaAt(vo.area_x, vo.area_y).Init(vo);

    CBrakkaArea AreaAt(int nX, int nY)
    {
        Changed(EData.Areas);
        if (GetArea(nX, nY) is { } known) return known;
        var area = new CBrakkaArea();
        m_listBrakkaArea.Add(area);
        return area;
    }

    // ---- decks; their monsters know the deck and whether it guards

    /// <summary>A deck that is listed again stays the same record, for a popup may be open on it.</summary>
    public void InitBrakkaDeck(List<AccountKingDeckVO> decks)
    {
        Changed(EData.Decks);
        foreach (var deck in GetBrakkaDeckList()) SetBrakkaDeck(deck.nIndex, bReset: true);
        GetBrakkaDeckList().RemoveAll(deck => !decks.Exists(vo => vo.deck_index == deck.nIndex && vo.kingdeck_key == deck.nKey));
        foreach (var vo in decks) AddBrakkaDeck(vo);
    }

    public void AddBrakkaDeck(AccountKingDeckVO cDeckVO)
    {
        m_RorazDeck.AddBrakkaDeck(cDeckVO);
        SetBrakkaDeck(cDeckVO.deck_index, bReset: false);
    }

    public List<CRorazDeckData> GetBrakkaDeckList() => m_RorazDeck.GetBrakkaDeckList();
    public CRorazDeckData? GetBrakkaDeck(int nDeckIndex) => m_RorazDeck.GetBrakkaDeck(nDeckIndex);
    public CRorazDeckData? GetBrakkaDeck() => GetBrakkaDeck(m_curDeckIdx);

    /// <summary>The deck chosen in the field.</summary>
    public void SetBrakkaDeckIndex(int nDeckIndex) => m_curDeckIdx = nDeckIndex;

    public void UpdateBrakkaDeckGuard(int nDeckIndex)
    {
        if (GetBrakkaDeck(nDeckIndex) is { } deck) deck.bGuard = true;
        SetBrakkaDeck(nDeckIndex, bReset: false);
    }

    public bool IsCheckGuardian(long nRorazSid) => GetBrakkaDeckList().Exists(deck => deck.bGuard && deck.listRorazSid.Contains(nRorazSid));

    /// <summary>Marks the monsters of a deck.</summary>
    /// <param name="bReset">Takes the marks away, and the deck from its guard.</param>
    public void SetBrakkaDeck(int nDeckIndex, bool bReset)
    {
        Changed(EData.Decks);
        if (GetBrakkaDeck(nDeckIndex) is not { } deck) return;
        if (bReset) deck.bGuard = false;
        foreach (var roraz in deck.Members)
            (roraz.m_nBrakkaDeckIndex, roraz.m_bInGuardDeck) = (bReset ? -1 : nDeckIndex, deck.bGuard);
    }

    public void UpdateBrakkaDeck(AccountKingDeckVO cDeckVO, bool bSkillOrder)
    {
        SetBrakkaDeck(cDeckVO.deck_index, bReset: true);
        m_RorazDeck.UpdateBrakkaDeck(cDeckVO, bSkillOrder);
        // one who has left may stand in another deck already
        foreach (var deck in GetBrakkaDeckList()) SetBrakkaDeck(deck.nIndex, bReset: false);
    }
}
