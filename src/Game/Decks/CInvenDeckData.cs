namespace Game;

/// <summary>The player's decks of each kind, and the territory decks.</summary>
public class CInvenDeckData
{
    /// <summary>A kind without decks has no entry. The one of the croud castle does not come with the others and stays.</summary>
    public readonly Dictionary<ERorazDeckType, List<CRorazDeckData>> m_dicDeck = [];
    public readonly List<CRorazDeckData> m_listBrakkaDeck = [];

    /// <summary>The kind of a deck that the server numbers so; MAX when there is none.</summary>
    public static ERorazDeckType ConvertDeckType(int nDeckType) => nDeckType switch
    {
        >= AccountDeckVO.DECK_TYPE_NORMAL_1 and <= AccountDeckVO.DECK_TYPE_NORMAL_4 => ERorazDeckType.Stage,
        >= AccountDeckVO.DECK_TYPE_ARENA_1 and <= AccountDeckVO.DECK_TYPE_ARENA_4 => ERorazDeckType.Altar,
        >= AccountDeckVO.DECK_TYPE_MAHA_1 and <= AccountDeckVO.DECK_TYPE_MAHA_4 => ERorazDeckType.MahaClan,
        >= AccountDeckVO.DECK_TYPE_MOONPOND_1 and <= AccountDeckVO.DECK_TYPE_MOONPOND_4 => ERorazDeckType.PondMoon,
        AccountDeckVO.DECK_TYPE_ATTACK => ERorazDeckType.Attack,
        _ => ERorazDeckType.MAX,
    };

    public void InitDeck(List<AccountDeckVO> listDeck)
    {
        var croud = GetDeck(ERorazDeckType.Croud, 0) ?? new() { eDeckType = ERorazDeckType.Croud };
        m_dicDeck.Clear();
        m_dicDeck.Add(ERorazDeckType.Croud, [croud]);
        foreach (var vo in listDeck)
        {
            var eType = ConvertDeckType(vo.deck_type);
            if (eType == ERorazDeckType.MAX) continue;
            var deck = new CRorazDeckData { nSID = vo.sid, nType = vo.deck_type, eDeckType = eType };
            deck.SetMembers(vo.roraz1_inven_sid, vo.roraz2_inven_sid, vo.roraz3_inven_sid, vo.roraz4_inven_sid);
            deck.SetSkillOrder(vo.repeat, vo.skill_order1, vo.skill_order2, vo.skill_order3, vo.skill_order4);
            if (!m_dicDeck.TryGetValue(eType, out var decks)) m_dicDeck.Add(eType, decks = []);
            decks.Add(deck);
        }
    }

    public void Clear() => m_dicDeck.Clear();
    public List<CRorazDeckData>? GetDeckList(ERorazDeckType eType) => m_dicDeck.GetValueOrDefault(eType);
    public CRorazDeckData? GetDeck(ERorazDeckType eType, int nIndex) => GetDeckList(eType)?.ElementAtOrDefault(nIndex);
    public CRorazDeckData? GetDeck(ERorazDeckType eType, long nDeckSid) => GetDeckList(eType)?.Find(deck => deck.nSID == nDeckSid);

    public CRorazDeckData? GetDeck(long nDeckSid) =>
        Enum.GetValues<ERorazDeckType>().Select(eType => GetDeck(eType, nDeckSid)).FirstOrDefault(static deck => deck is not null);

    /// <summary>Takes over the members of an edited deck and marks them. Those who left keep their marks.</summary>
    public void UpdateDeck(ERorazDeckType eType, CRorazDeckData cDeckData)
    {
        if (GetDeck(eType, cDeckData.nSID) is not { } deck) return;
        deck.Update(cDeckData.listRorazSid);
        deck.Mark(true);
    }

    public void DeckAllClear()
    {
        foreach (var deck in m_dicDeck.Values.SelectMany(static decks => decks))
        {
            deck.Mark(false);
            deck.Reset();
        }
    }

    // ---- territory decks

    /// <summary>Adds a territory deck. The store marks its members.</summary>
    public void AddBrakkaDeck(AccountKingDeckVO cDeckVO)
    {
        if (GetBrakkaDeck(cDeckVO.deck_index) is null)
            m_listBrakkaDeck.Add(new() { bTerritory = true, nIndex = cDeckVO.deck_index, nKey = cDeckVO.kingdeck_key });
        UpdateBrakkaDeck(cDeckVO, bSkillOrder: false);
    }

    public CRorazDeckData? GetBrakkaDeck(int nDeckIndex) => m_listBrakkaDeck.Find(deck => deck.nIndex == nDeckIndex);
    public List<CRorazDeckData> GetBrakkaDeckList() => m_listBrakkaDeck;

    /// <param name="bSkillOrder">Leaves the members as they are.</param>
    public void UpdateBrakkaDeck(AccountKingDeckVO cDeckVO, bool bSkillOrder)
    {
        if (GetBrakkaDeck(cDeckVO.deck_index) is not { } deck) return;
        (deck.strDeckName, deck.bGuard) = (cDeckVO.deck_name, cDeckVO.use_deck);
        if (!bSkillOrder) deck.SetMembers(cDeckVO.roraz1_inven_sid, cDeckVO.roraz2_inven_sid, cDeckVO.roraz3_inven_sid, cDeckVO.roraz4_inven_sid);
        deck.SetSkillOrder(cDeckVO.repeat, cDeckVO.skill_order1, cDeckVO.skill_order2, cDeckVO.skill_order3, cDeckVO.skill_order4);
    }
}
