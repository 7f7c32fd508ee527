namespace Game;

/// <summary>One of the slots for option cards on one of the player's monsters.</summary>
public readonly record struct CardPlace(CRorazData Roraz, int Slot)
{
    public CBaseItem? Card => DataManager.Instance.GetBaseItem(Roraz.CardIn(Slot));

    /// <summary>The held cards that could go there, in the order of the bag.</summary>
    public List<CBaseItem> Candidates()
    {
        var (roraz, slot) = this;
        return DataManager.Instance.GetInvenItemList(EItemCategory.Card)
            .FindAll(card => roraz.Fits(slot, card.nType) && card.nKey != roraz.CardIn(slot));
    }

    /// <summary>What a tap on the slot does: a closer look at the card in it, else the list of those that fit.</summary>
    public void Open()
    {
        var screens = UIManager.Instance;
        UIPopupRorazInfo.StepAside();
        if (Card is null) screens.GetUI<UIPopupOptCardList>(EUIPage.UIPopupOptCardList)!.SetInfo(this);
        else screens.GetUI<UIPopupItemInfo>(EUIPage.UIPopupItemInfo)!.ShowCardChange(this);
    }
}
