namespace Game;

/// <summary>A row of monsters for battle. The first slot leads; an empty one holds 0.</summary>
public class CRorazDeckData
{
    public long nSID;
    /// <summary>The server's number of the deck's type.</summary>
    public int nType;
    /// <summary>Territory decks are found by index.</summary>
    public int nIndex;
    public string strDeckName = "";
    public int nKey;
    public ERorazDeckType eDeckType = ERorazDeckType.MAX;
    public readonly List<long> listRorazSid = [];
    /// <summary>Each slot's turn in the automatic skill order, 0 for none.</summary>
    public readonly List<int> listSkillOrder = [];
    public bool bOrderRepeat;
    /// <summary>Guards one of the player's areas.</summary>
    public bool bGuard;
    public readonly List<SDeckSetEffect> listSetDeckEffect = [];

    public int Cost => throw new NotImplementedException();

    public void Update(long[] arrDeck) => throw new NotImplementedException();
    public void UpdateCroud(AccountCrowdDeckRorazVO cDeckVO) => throw new NotImplementedException();
    public void Reset() => throw new NotImplementedException();
    public void ResetSkillOrder() => throw new NotImplementedException();
    public bool IsEmpty() => throw new NotImplementedException();
    public bool IsEmptyLeader() => throw new NotImplementedException();
    public void CheckSetEffect() => throw new NotImplementedException();
}
