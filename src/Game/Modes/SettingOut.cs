namespace Game;

/// <summary>What may keep a deck from setting out, in every mode.</summary>
public static class SettingOut
{
    [Text] const int DeckCostsTooMuch = 48, BagIsFull = 576, ToTheBag = 577, NoLeader = 105, NoPondLeader = 465;
    const int PondDecks = 4;

    static DataManager Data => DataManager.Instance;
    static UIManager Screens => UIManager.Instance;

    /// <summary>True when the current deck of that kind can go; otherwise the player reads the first reason why not.</summary>
    public static bool CanFight(ERorazDeckType type, bool needsRoom = true)
    {
        var deck = Data.GetCurrentDeck(type);
        if (deck is null || deck.HasCostLimit && deck.Cost > Data.GetAccount().nMaxDeckCost)
            return Refuse(TableManager.GetString(DeckCostsTooMuch));
        if (needsRoom && !HasRoom()) return false;
        return !deck.IsEmptyLeader() || Refuse(TableManager.GetString(NoLeader));
    }

    /// <summary>True when there is room for new monsters; otherwise the player reads why not.</summary>
    public static bool HasRoom() =>
        !Data.IsCheckInventoryFull(EItemCategory.Roraz, 0) || Refuse(TableManager.GetString(BagIsFull), EUIPage.UIInven, ToTheBag);

    /// <summary>The same for the decks that take turns at the pond.</summary>
    public static bool HavePondLeaders() =>
        Enumerable.Range(0, PondDecks)
            .All(static index => Data.GetDeck(ERorazDeckType.PondMoon, index)?.IsEmptyLeader() == false)
        || Refuse(TableManager.GetString(NoPondLeader));

    /// <summary>Tells the player the reason, and returns false.</summary>
    /// <param name="help">Where the button leads, if the player is at home.</param>
    public static bool Refuse(string reason, EUIPage help = EUIPage.MAX, int? button = null)
    {
        if (help != EUIPage.MAX && Screens.IsAtHome) Screens.Confirm(reason, () => Screens.ShowUIPage(help, true), button);
        else Screens.Notice(reason);
        return false;
    }
}
