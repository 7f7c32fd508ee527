namespace Game;

/// <summary>Shows the player's decks of one kind before a battle. The tabs select the deck that will fight.</summary>
public class DeckEditor : DeckView
{
    [Text] const int HasSetEffect = 9100;

    public void Show(ERorazDeckType type, EntryLimit limit = default)
    {
        tabs.Chosen = Data.GetCurDeckIndex(type);
        if (Data.GetCurrentDeck(type) is not { } deck) return;
        bool hadNoSet = deck == Deck && !ShowsSet;
        deck.CheckSetEffect();
        Show(deck, limit);
        if (hadNoSet && ShowsSet) Screens.ShowMessagePopup(HasSetEffect);
    }

    void OnClickRorazGroup(int index)
    {
        if (Deck is null) return;
        Data.SetCurrentDeck(Deck.eDeckType, index);
        GameManagerContainer.Instance.m_SettingInfo.SetLastDeck(Deck.eDeckType, index);
    }
}
