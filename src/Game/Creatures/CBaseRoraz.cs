namespace Game;

/// <summary>A kind of monster, with what lists show of it. The key is 0 if the tables do not contain it.</summary>
public class CBaseRoraz
{
    public int m_nKey;
    public EAttribute m_eAttribute;
    public ERorazRarity m_eRarity;
    public ERorazClass m_eClass;
    public int m_nGrade, m_nMaxGrade, m_nDeckCost;
    /// <summary>The number of awakenings, which is the monster's level.</summary>
    public int m_nAwakeningCount;
    public int m_nExpGroupKey, m_nCurExp;
    /// <summary>Experience needed for the next awakening; 0 if the monster's grade allows no more.</summary>
    public int m_nNextExp;
    public bool m_bLocked;
    public string m_strName = "", m_strIconName = "";
    /// <summary>True if the monster is in one of the player's decks. Territory decks do not count.</summary>
    public bool m_bInsertDeck;

    public CBaseRoraz() { }

    public CBaseRoraz(int rorazKey)
    {
        if (TableManager.GetRoraz(rorazKey) is not { } row) return;
        m_nKey = rorazKey;
        m_strName = TableManager.GetString(row._name_key);
        m_strIconName = row._icon;
        m_eAttribute = (EAttribute)row._attribute;
        m_eRarity = (ERorazRarity)row._roraz_rarity;
        m_eClass = (ERorazClass)row._roraz_class;
        m_nGrade = row._grade;
        m_nMaxGrade = row._max_grade;
        m_nDeckCost = row._deck_cost;
        m_nExpGroupKey = row._exp_group_key;
        m_nNextExp = ExpOfNextLevel();
    }

    protected int ExpOfNextLevel() => Experience.ToAwaken(m_nExpGroupKey, m_nAwakeningCount);
}
