namespace Game;

/// <summary>A kind of monster as lists show it.</summary>
public class CBaseRoraz
{
    public int m_nKey;
    public EAttribute m_eAttribute;
    public ERorazRarity m_eRarity;
    public ERorazClass m_eClass;
    public int m_nGrade, m_nMaxGrade, m_nDeckCost;
    /// <summary>The monster's level.</summary>
    public int m_nAwakeningCount;
    public int m_nExpGroupKey, m_nCurExp, m_nNextExp;
    public bool m_bLocked;
    public string m_strName = "", m_strIconName = "";
    /// <summary>Stands in one of the player's decks.</summary>
    public bool m_bInsertDeck;

    public CBaseRoraz() { }

    public CBaseRoraz(int nRorazKey) => throw new NotImplementedException();
}
