namespace Game;

/// <summary>The player's decks of each kind, and the territory decks.</summary>
public class CInvenDeckData
{
    /// <summary>
    /// A kind without decks has no entry. The croud castle's deck is not in the server's list, so it is kept when the
    /// others are replaced.
    /// </summary>
    public readonly Dictionary<ERorazDeckType, List<CRorazDeckData>> m_dicDeck = [];
    public readonly List<CRorazDeckData> m_listBrakkaDeck = [];

    /// <summary>Converts the server's number of a deck type; MAX for an unknown one.</summary>
    public static ERorazDeckType ConvertDeckType(int deckType) => deckType switch
    {
        >= AccountDeckVO.DECK_TYPE_NORMAL_1 and <= AccountDeckVO.DECK_TYPE_NORMAL_4 => ERorazDeckType.Stage,
        >= AccountDeckVO.DECK_TYPE_ARENA_1 and <= AccountDeckVO.DECK_TYPE_ARENA_4 => ERorazDeckType.Altar,
        >= AccountDeckVO.DECK_TYPE_MAHA_1 and <= AccountDeckVO.DECK_TYPE_MAHA_4 => ERorazDeckType.MahaClan,
        >= AccountDeckVO.DECK_TYPE_MOONPOND_1 and <= AccountDeckVO.DECK_TYPE_MOONPOND_4 => ERorazDeckType.PondMoon,
        AccountDeckVO.DECK_TYPE_ATTACK => ERorazDeckType.Attack,
        _ => ERorazDeckType.MAX,
    };

    /// <summary>Replaces all decks. Known ones keep their objects, as pages refer to them.</summary>
    public void InitDeck(List<AccountDeckVO> listDeck)
    {
        var known = listDeck.ConvertAll(vo => GetDeck(ConvertDeckType(vo.deck_type), vo.sid));
        var croud = GetDeck(ERorazDeckType.Croud, index: 0) ?? new() { eDeckType = ERorazDeckType.Croud };
        m_dicDeck.Clear();
        m_dicDeck.Add(ERorazDeckType.Croud, [croud]);
        foreach (var (vo, old) in listDeck.Zip(known))
        {
            var type = ConvertDeckType(vo.deck_type);
            if (type == ERorazDeckType.MAX) continue;
            var deck = old ?? new() { nSID = vo.sid, nType = vo.deck_type, eDeckType = type };
            deck.SetMembers(vo.roraz1_inven_sid, vo.roraz2_inven_sid, vo.roraz3_inven_sid, vo.roraz4_inven_sid);
            deck.SetSkillOrder(vo.repeat, vo.skill_order1, vo.skill_order2, vo.skill_order3, vo.skill_order4);
            if (!m_dicDeck.TryGetValue(type, out var decks))
            {
                decks = [];
                m_dicDeck.Add(type, decks);
            }
            decks.Add(deck);
        }
    }

    public void Clear() => m_dicDeck.Clear();
    public List<CRorazDeckData>? GetDeckList(ERorazDeckType type) => m_dicDeck.GetValueOrDefault(type);
    public CRorazDeckData? GetDeck(ERorazDeckType type, int index) => GetDeckList(type)?.ElementAtOrDefault(index);
    public CRorazDeckData? GetDeck(ERorazDeckType type, long deckSid) =>
        GetDeckList(type)?.Find(deck => deck.nSID == deckSid);

    public CRorazDeckData? GetDeck(long deckSid) =>
        Enum.GetValues<ERorazDeckType>().Select(type => GetDeck(type, deckSid)).FirstOrDefault(static deck => deck is not null);

    /// <summary>Copies the members of an edited deck and marks them. Removed members keep their marks.</summary>
    public void UpdateDeck(ERorazDeckType type, CRorazDeckData deckData)
    {
        if (GetDeck(type, deckData.nSID) is not { } deck) return;
        deck.Update(deckData.listRorazSid);
        deck.Mark(isInDeck: true);
    }

    public void DeckAllClear()
    {
        foreach (var deck in m_dicDeck.Values.SelectMany(static kind => kind))
        {
            deck.Mark(isInDeck: false);
            deck.Reset();
        }
    }

    // ---- territory decks

    /// <summary>Adds or updates a territory deck. <see cref="DataManager"/> marks its members.</summary>
    public void AddBrakkaDeck(AccountKingDeckVO deckVO)
    {
        if (GetBrakkaDeck(deckVO.deck_index) is null)
            m_listBrakkaDeck.Add(new() { bTerritory = true, nIndex = deckVO.deck_index, nKey = deckVO.kingdeck_key });
        UpdateBrakkaDeck(deckVO, onlySkillOrder: false);
    }

    public CRorazDeckData? GetBrakkaDeck(int deckIndex) => m_listBrakkaDeck.Find(deck => deck.nIndex == deckIndex);
    public List<CRorazDeckData> GetBrakkaDeckList() => m_listBrakkaDeck;

    /// <param name="onlySkillOrder">True to leave the members as they are.</param>
    public void UpdateBrakkaDeck(AccountKingDeckVO deckVO, bool onlySkillOrder)
    {
        if (GetBrakkaDeck(deckVO.deck_index) is not { } deck) return;
        deck.strDeckName = deckVO.deck_name;
        deck.bGuard = deckVO.use_deck;
        if (!onlySkillOrder)
            deck.SetMembers(deckVO.roraz1_inven_sid, deckVO.roraz2_inven_sid, deckVO.roraz3_inven_sid,
                deckVO.roraz4_inven_sid);
        deck.SetSkillOrder(deckVO.repeat, deckVO.skill_order1, deckVO.skill_order2, deckVO.skill_order3,
            deckVO.skill_order4);
    }
}
