namespace Game;

/// <summary>Checks before a battle: the deck's cost, its leader, and room for new monsters.</summary>
public static class DeckReadiness
{
    [Text] const int DeckCostsTooMuch = 48, NoRoom = 576, ToTheBag = 577, NoLeader = 105, PondDecksNeedLeaders = 465;
    const int PondDecks = 4;

    static DataManager Data => DataManager.Instance;
    static UIManager Screens => UIManager.Instance;

    /// <summary>Returns true if the current deck can fight; otherwise shows the player the first reason.</summary>
    public static bool CanFight(ERorazDeckType type, bool needsRoom = true)
    {
        var deck = Data.GetCurrentDeck(type);
        if (deck is null || deck.HasCostLimit && deck.Cost > Data.GetAccount().nMaxDeckCost)
            return Refuse(TableManager.GetString(DeckCostsTooMuch));
        if (needsRoom && !HasRoom()) return false;
        return !deck.IsEmptyLeader() || Refuse(TableManager.GetString(NoLeader));
    }

    /// <summary>Returns true if there is room for new monsters; otherwise tells the player to make some.</summary>
    public static bool HasRoom() =>
        !Data.IsCheckInventoryFull(EItemCategory.Roraz, 0)
        || Refuse(TableManager.GetString(NoRoom), EUIPage.UIInven, ToTheBag);

    /// <summary>Returns true if all four pond decks have a leader; otherwise tells the player to choose one.</summary>
    public static bool HavePondLeaders() =>
        Enumerable.Range(0, PondDecks)
            .All(static index => Data.GetDeck(ERorazDeckType.PondMoon, index)?.IsEmptyLeader() == false)
        || Refuse(TableManager.GetString(PondDecksNeedLeaders));

    /// <summary>Shows the player the reason, and returns false.</summary>
    /// <param name="page">The page that the button opens, in the lobby or on the map; MAX for none.</param>
    public static bool Refuse(string reason, EUIPage page = EUIPage.MAX, int? button = null)
    {
        if (page != EUIPage.MAX && Screens.IsAtHome)
            Screens.Confirm(reason, () => Screens.ShowUIPage(page, stack: true), button);
        else Screens.Notice(reason);
        return false;
    }
}
