namespace Game;

/// <summary>An option card slot of one of the player's monsters.</summary>
public readonly record struct CardSlot(CRorazData Roraz, int Slot)
{
    public CBaseItem? Card => DataManager.Instance.GetBaseItem(Roraz.CardIn(Slot));

    /// <summary>Returns the player's cards that could be put into the slot, in the order of the bag.</summary>
    public List<CBaseItem> Candidates()
    {
        var (roraz, slot) = this;
        return DataManager.Instance.GetInvenItemList(EItemCategory.Card)
            .FindAll(card => roraz.Fits(slot, card.nType) && card.nKey != roraz.CardIn(slot));
    }

    /// <summary>
    /// Returns a card in another slot that has the same effect at the same moment of a battle, or null. Of two such
    /// cards only the one in the later slot counts.
    /// </summary>
    public CBaseItem? FindConflictingCard(int cardKey)
    {
        var (roraz, slot) = this;
        int first = slot == 0 ? cardKey : roraz.CardIn(0);
        var own = TemporaryEffects(EffectiveCard(cardKey));
        int conflicting = Enumerable.Range(0, CRorazData.CardSlots).Where(other => other != slot).Select(roraz.CardIn)
            .FirstOrDefault(other =>
                TemporaryEffects(EffectiveCard(other)).Exists(line =>
                    own.Exists(mine => (mine.strType, mine.nStartType) == (line.strType, line.nStartType))));
        return DataManager.Instance.GetBaseItem(conflicting);

        // a copying card acts like the card in the first slot
        int EffectiveCard(int card) =>
            new CBaseOptionCard(card).listInfo.Exists(static line => line.strType == "account_card_copy") ? first : card;
    }

    /// <summary>Returns the effects of a card that last for a while in battle. All others add up.</summary>
    static List<CCardInfo> TemporaryEffects(int cardKey) =>
        new CBaseOptionCard(cardKey).listInfo.FindAll(static line =>
            !line.IsPermanent && Skills.Is<Modifier>(line.strType));

    /// <summary>Handles a tap on the slot: shows its card, or the list of cards that fit if it is empty.</summary>
    public void Open()
    {
        var screens = UIManager.Instance;
        UIPopupRorazInfo.HideForPopup();
        if (Card is null) screens.GetUI<UIPopupOptCardList>()!.SetInfo(this);
        else screens.GetUI<UIPopupItemInfo>()!.ShowCardChange(this);
    }
}
