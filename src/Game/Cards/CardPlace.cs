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

    /// <summary>
    /// A card in another slot that gives the same at the same moment of a battle: then only the one in the later slot
    /// counts.
    /// </summary>
    public CBaseItem? RivalOf(int cardKey)
    {
        var (roraz, slot) = this;
        int first = slot == 0 ? cardKey : roraz.CardIn(0);
        var own = Passing(Played(cardKey));
        int rival = Enumerable.Range(0, CRorazData.CardSlots).Where(other => other != slot).Select(roraz.CardIn)
            .FirstOrDefault(other =>
                Passing(Played(other)).Exists(line =>
                    own.Exists(mine => (mine.strType, mine.nStartType) == (line.strType, line.nStartType))));
        return DataManager.Instance.GetBaseItem(rival);

        // a mirror stands for the card in the first slot
        int Played(int card) =>
            new CBaseOptionCard(card).listInfo.Exists(static line => line.strType == "account_card_copy") ? first : card;
    }

    /// <summary>What a card does for a while in a battle. All else adds up.</summary>
    static List<CCardInfo> Passing(int cardKey) =>
        new CBaseOptionCard(cardKey).listInfo.FindAll(static line =>
            !line.IsPermanent && Skills.Is<Modifier>(line.strType));

    /// <summary>What a tap on the slot does: a closer look at the card in it, else the list of those that fit.</summary>
    public void Open()
    {
        var screens = UIManager.Instance;
        UIPopupRorazInfo.StepAside();
        if (Card is null) screens.GetUI<UIPopupOptCardList>()!.SetInfo(this);
        else screens.GetUI<UIPopupItemInfo>()!.ShowCardChange(this);
    }
}
