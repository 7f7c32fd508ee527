using QZO.TBL;

namespace Game;

/// <summary>A deck of monsters for battle. The first slot is the leader's. Empty slots hold 0.</summary>
public class CRorazDeckData
{
    public long nSID;
    /// <summary>The server's number of the deck's type.</summary>
    public int nType;
    /// <summary>True for a territory deck, which is identified by its index.</summary>
    public bool bTerritory;
    public int nIndex;
    public string strDeckName = "";
    /// <summary>The key of a territory deck's <see cref="Kind"/>; 0 for other decks.</summary>
    public int nKey;
    public ERorazDeckType eDeckType = ERorazDeckType.MAX;
    public readonly List<long> listRorazSid = [];
    /// <summary>Each slot's turn in the automatic skill order, 0 for none.</summary>
    public readonly List<int> listSkillOrder = [];
    public bool bOrderRepeat;
    /// <summary>True if the deck guards one of the player's areas.</summary>
    public bool bGuard;
    public readonly List<SDeckSetEffect> listSetDeckEffect = [];

    /// <summary>The monster in each slot; null for an empty one.</summary>
    public List<CRorazData?> Slots => listRorazSid.ConvertAll(DataManager.Instance.GetInvenRoraz);

    /// <summary>The monsters in the deck, without empty slots.</summary>
    public IEnumerable<CRorazData> Members => Slots.OfType<CRorazData>();

    /// <summary>The kind of a territory deck, with its entry rules and its bonus; null for other decks.</summary>
    public table_deckshop.Data.Values? Kind => table_deckshop.Data.GetItem(nKey);

    public bool HasCostLimit =>
        eDeckType is ERorazDeckType.Stage or ERorazDeckType.MahaClan or ERorazDeckType.Altar || Kind?._deck_cost > 0;

    /// <summary>The maximum cost, if it is limited: from the deck's kind, or else from the player's level.</summary>
    public int CostLimit => Kind?._deck_cost ?? DataManager.Instance.GetAccount().nMaxDeckCost;

    /// <summary>The number of usable slots. The four decks of the pond have one, two, three and four.</summary>
    public int UsableSlots =>
        eDeckType == ERorazDeckType.PondMoon ? nType - AccountDeckVO.DECK_TYPE_MOONPOND_1 + 1 : listRorazSid.Count;

    public int Cost => Members.Sum(static roraz => roraz.GetDeckCost());

    /// <summary>Sets or removes the members' mark of being in a deck.</summary>
    public void Mark(bool isInDeck)
    {
        foreach (var roraz in Members) roraz.m_bInsertDeck = isInDeck;
    }

    /// <summary>Replaces the members, starting with the first slot. The number of slots does not change.</summary>
    public void Update(IReadOnlyList<long> sids)
    {
        for (int i = 0; i < Math.Min(sids.Count, listRorazSid.Count); i++) listRorazSid[i] = sids[i];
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
    /// Removes a monster from its slot. This resets the skill order, except in a territory deck, where the others keep
    /// their turns.
    /// </summary>
    public void Remove(long sid)
    {
        int slot = listRorazSid.IndexOf(sid);
        if (slot < 0) return;
        listRorazSid[slot] = 0;
        if (bTerritory) listSkillOrder[slot] = 0; else ResetSkillOrder();
    }

    public void ResetSkillOrder() => SetSkillOrder(false);
    public bool IsEmpty() => listRorazSid.TrueForAll(static sid => sid == 0);
    public bool IsEmptyLeader() => listRorazSid.FirstOrDefault() == 0;

    public void CheckSetEffect() => SDeckSetEffect.Find(Slots, eDeckType, listSetDeckEffect);
}
