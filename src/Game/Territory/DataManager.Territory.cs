namespace Game;

public partial class DataManager
{
    [KeptAtLogout] readonly List<CBrakkaArea> m_listBrakkaArea = [];
    int m_curDeckIdx = -1;

    // ---- areas

    public List<CBrakkaArea> GetBrakkaAreaList() => m_listBrakkaArea;
    public CBrakkaArea? GetArea(int x, int y) => m_listBrakkaArea.Find(area => area.AREA_X == x && area.AREA_Y == y);

    /// <summary>Adds an area, unless it is known already.</summary>
    public void AddBrakkaArea(CBrakkaArea area)
    {
        Changed(EData.Areas);
        if (GetArea(area.AREA_X, area.AREA_Y) is null) m_listBrakkaArea.Add(area);
    }

    /// <summary>Removes an area from the list. The deck that guarded it is free again, with its monsters.</summary>
    public void ReleaseBrakkaArea(CBrakkaArea area)
    {
        Changed(EData.Areas);
        m_listBrakkaArea.Remove(area);
        if (!area.IsMine || GetBrakkaDeck(area.nGuardDeckIndex) is not { } deck) return;
        deck.bGuard = false;
        SetBrakkaDeck(deck.nIndex, reset: false);
    }

    public void UpdateBrakkaArea(KingAreaVO vo) => GetOrAddArea(vo.area_x, vo.area_y).Init(vo);
    public void UpdateBrakkaArea(KingAreaJoinVO vo) => GetOrAddArea(vo.area_x, vo.area_y).Init(vo);

    CBrakkaArea GetOrAddArea(int x, int y)
    {
        Changed(EData.Areas);
        if (GetArea(x, y) is { } known) return known;
        var area = new CBrakkaArea();
        m_listBrakkaArea.Add(area);
        return area;
    }

    // ---- decks; each monster knows its deck and whether it is on guard

    /// <summary>Updates the list of decks. Known ones are updated in place, as a popup may be open on one.</summary>
    public void InitBrakkaDeck(List<AccountKingDeckVO> decks)
    {
        Changed(EData.Decks);
        foreach (var deck in GetBrakkaDeckList()) SetBrakkaDeck(deck.nIndex, reset: true);
        GetBrakkaDeckList().RemoveAll(deck =>
            !decks.Exists(vo => vo.deck_index == deck.nIndex && vo.kingdeck_key == deck.nKey));
        foreach (var vo in decks) AddBrakkaDeck(vo);
    }

    public void AddBrakkaDeck(AccountKingDeckVO deckVO)
    {
        m_RorazDeck.AddBrakkaDeck(deckVO);
        SetBrakkaDeck(deckVO.deck_index, reset: false);
    }

    public List<CRorazDeckData> GetBrakkaDeckList() => m_RorazDeck.GetBrakkaDeckList();
    public CRorazDeckData? GetBrakkaDeck(int deckIndex) => m_RorazDeck.GetBrakkaDeck(deckIndex);
    public CRorazDeckData? GetBrakkaDeck() => GetBrakkaDeck(m_curDeckIdx);

    /// <summary>Selects the deck with which the player fights in the field or guards an area.</summary>
    public void SetBrakkaDeckIndex(int deckIndex) => m_curDeckIdx = deckIndex;

    public void UpdateBrakkaDeckGuard(int deckIndex)
    {
        if (GetBrakkaDeck(deckIndex) is { } deck) deck.bGuard = true;
        SetBrakkaDeck(deckIndex, reset: false);
    }

    public bool IsCheckGuardian(long rorazSid) =>
        GetBrakkaDeckList().Exists(deck => deck.bGuard && deck.listRorazSid.Contains(rorazSid));

    /// <summary>Updates the marks on a deck's monsters: which deck they are in, and whether it is on guard.</summary>
    /// <param name="reset">True to remove the marks, and to take the deck off guard.</param>
    public void SetBrakkaDeck(int deckIndex, bool reset)
    {
        Changed(EData.Decks);
        if (GetBrakkaDeck(deckIndex) is not { } deck) return;
        if (reset) deck.bGuard = false;
        foreach (var roraz in deck.Members)
        {
            roraz.m_nBrakkaDeckIndex = reset ? -1 : deckIndex;
            roraz.m_bInGuardDeck = deck.bGuard;
        }
    }

    public void UpdateBrakkaDeck(AccountKingDeckVO deckVO, bool onlySkillOrder)
    {
        SetBrakkaDeck(deckVO.deck_index, reset: true);
        m_RorazDeck.UpdateBrakkaDeck(deckVO, onlySkillOrder);
        // a monster that was removed may already be in another deck
        foreach (var deck in GetBrakkaDeckList()) SetBrakkaDeck(deck.nIndex, reset: false);
    }
}
