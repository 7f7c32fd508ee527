namespace Game;

/// <summary>The player's decks of each kind, and the territory decks.</summary>
public class CInvenDeckData
{
    public readonly Dictionary<ERorazDeckType, List<CRorazDeckData>> m_dicDeck = [];
    public readonly List<CRorazDeckData> m_listBrakkaDeck = [];

    /// <summary>The kind of a deck that the server numbers so; MAX when there is none.</summary>
    public static ERorazDeckType ConvertDeckType(int nDeckType) => throw new NotImplementedException();

    public void InitDeck(List<AccountDeckVO> listDeck) => throw new NotImplementedException();
    public void Clear() => throw new NotImplementedException();
    public List<CRorazDeckData>? GetDeckList(ERorazDeckType eType) => throw new NotImplementedException();
    public CRorazDeckData? GetDeck(ERorazDeckType eType, int nIndex) => throw new NotImplementedException();
    public CRorazDeckData? GetDeck(long nDeckSid) => throw new NotImplementedException();
    public CRorazDeckData? GetDeck(ERorazDeckType eType, long nDeckSid) => throw new NotImplementedException();
    public void UpdateDeck(ERorazDeckType eType, CRorazDeckData cDeckData) => throw new NotImplementedException();
    public void DeckAllClear() => throw new NotImplementedException();

    /// <summary>Adds a territory deck. The store marks its members.</summary>
    public void AddBrakkaDeck(AccountKingDeckVO cDeckVO) => throw new NotImplementedException();
    public CRorazDeckData? GetBrakkaDeck(int nDeckIndex) => throw new NotImplementedException();
    public List<CRorazDeckData> GetBrakkaDeckList() => m_listBrakkaDeck;
    public void UpdateBrakkaDeck(AccountKingDeckVO cDeckVO, bool bSkillOrder) => throw new NotImplementedException();
}
