namespace Game;

/// <summary>An option card slot of one of the player's monsters.</summary>
public readonly record struct CardSlot(CRorazData Roraz, int Index)
{
    public CBaseItem? Card => DataManager.Instance.GetBaseItem(Roraz.CardKeyIn(Index));

    /// <summary>Returns the player's cards that could be put into the slot, in the order of the bag.</summary>
    public List<CBaseItem> Candidates()
    {
        var (roraz, index) = this;
        return DataManager.Instance.GetInvenItemList(EItemCategory.Card)
            .FindAll(card => roraz.Fits(index, card.nType) && card.nKey != roraz.CardKeyIn(index));
    }

    /// <summary>
    /// Returns a card in another slot that has the same effect at the same moment of a battle, or null. Of two such
    /// cards only the one in the later slot counts.
    /// </summary>
    public CBaseItem? FindConflictingCard(int cardKey)
    {
        var (roraz, index) = this;
        int firstCard = index == 0 ? cardKey : roraz.CardKeyIn(0);
        var effects = TemporaryEffects(EffectiveCard(cardKey));
        int conflicting = Enumerable.Range(0, CRorazData.CardSlots)
            .Where(slot => slot != index)
            .Select(roraz.CardKeyIn)
            .FirstOrDefault(card => TemporaryEffects(EffectiveCard(card)).Exists(HasSameEffect));
        return DataManager.Instance.GetBaseItem(conflicting);

        bool HasSameEffect(CCardInfo other) =>
            effects.Exists(effect => (effect.strType, effect.nStartType) == (other.strType, other.nStartType));

        // a copying card acts like the card in the first slot
        int EffectiveCard(int card) =>
            new CBaseOptionCard(card).listInfo.Exists(static effect => effect.strType == "account_card_copy")
                ? firstCard
                : card;
    }

    /// <summary>Returns the effects of a card that last for a while in battle. All others add up.</summary>
    static List<CCardInfo> TemporaryEffects(int cardKey) =>
        new CBaseOptionCard(cardKey).listInfo.FindAll(static effect =>
            !effect.IsPermanent && Skills.Is<Modifier>(effect.strType));

    /// <summary>Handles a tap on the slot: shows its card, or the list of cards that fit if it is empty.</summary>
    public void Open()
    {
        var screens = UIManager.Instance;
        UIPopupRorazInfo.HideForPopup();
        if (Card is null) screens.GetUI<UIPopupOptCardList>()!.SetInfo(this);
        else screens.GetUI<UIPopupItemInfo>()!.ShowCardChange(this);
    }
}
