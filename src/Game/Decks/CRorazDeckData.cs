using QZO.TBL;

namespace Game;

/// <summary>A row of monsters for battle. The first slot leads; an empty one holds 0.</summary>
public class CRorazDeckData
{
    public long nSID;
    /// <summary>The server's number of the deck's type.</summary>
    public int nType;
    /// <summary>A territory deck, which is found by its index.</summary>
    public bool bTerritory;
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

    /// <summary>Who stands in each slot, if anybody.</summary>
    public List<CRorazData?> Slots => listRorazSid.ConvertAll(DataManager.Instance.GetInvenRoraz);

    /// <summary>The monsters of the deck that the player holds.</summary>
    public IEnumerable<CRorazData> Members => Slots.OfType<CRorazData>();

    /// <summary>Who may join a territory deck, and what it gives them; other decks have no kind.</summary>
    public table_deckshop.Data.Values? Kind => table_deckshop.Data.GetItem(nKey);

    public bool HasCostLimit =>
        eDeckType is ERorazDeckType.Stage or ERorazDeckType.MahaClan or ERorazDeckType.Altar || Kind?._deck_cost > 0;

    /// <summary>What it may cost, if it has a limit: by its kind, or else by the player's level.</summary>
    public int CostLimit => Kind?._deck_cost ?? DataManager.Instance.GetAccount().nMaxDeckCost;

    /// <summary>The decks of the pond have one place, two, three and four.</summary>
    public int Places => eDeckType == ERorazDeckType.PondMoon ? nType - AccountDeckVO.DECK_TYPE_MOONPOND_1 + 1 : listRorazSid.Count;

    public int Cost => Members.Sum(static roraz => roraz.GetDeckCost());

    /// <summary>Writes into the members whether they stand in a deck.</summary>
    public void Mark(bool insertDeck)
    {
        foreach (var roraz in Members) roraz.m_bInsertDeck = insertDeck;
    }

    /// <summary>Fills the slots from the first one on; their number stays.</summary>
    public void Update(IReadOnlyList<long> arrDeck)
    {
        for (int i = 0; i < Math.Min(arrDeck.Count, listRorazSid.Count); i++) listRorazSid[i] = arrDeck[i];
    }

    public void UpdateCroud(AccountCrowdDeckRorazVO deckVO)
    {
        nSID = deckVO.sid;
        SetMembers(
            deckVO.voRoraz1.sid, deckVO.voRoraz2.sid, deckVO.voRoraz3.sid, deckVO.voRoraz4.sid, deckVO.voRoraz5.sid,
            deckVO.voRoraz6.sid, deckVO.voRoraz7.sid, deckVO.voRoraz8.sid, deckVO.voRoraz9.sid, deckVO.voRoraz10.sid);
    }

    public void SetMembers(params ReadOnlySpan<long> sids)
    {
        listRorazSid.Clear();
        listRorazSid.AddRange(sids);
    }

    public void SetSkillOrder(bool repeat, params ReadOnlySpan<int> order)
    {
        bOrderRepeat = repeat;
        listSkillOrder.Clear();
        listSkillOrder.AddRange(order);
    }

    public void Reset()
    {
        for (int i = 0; i < listRorazSid.Count; i++) listRorazSid[i] = 0;
        ResetSkillOrder();
    }

    /// <summary>
    /// Empties the place of a member. That ends the order of skills, but in a territory deck the others keep their
    /// turns.
    /// </summary>
    public void Remove(long sid)
    {
        int place = listRorazSid.IndexOf(sid);
        if (place < 0) return;
        listRorazSid[place] = 0;
        if (bTerritory) listSkillOrder[place] = 0; else ResetSkillOrder();
    }

    public void ResetSkillOrder() => SetSkillOrder(false);
    public bool IsEmpty() => listRorazSid.TrueForAll(static sid => sid == 0);
    public bool IsEmptyLeader() => listRorazSid.FirstOrDefault() == 0;

    public void CheckSetEffect() => SDeckSetEffect.Find(Slots, eDeckType, listSetDeckEffect);
}
