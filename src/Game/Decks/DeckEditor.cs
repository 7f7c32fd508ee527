namespace Game;

/// <summary>The player's decks of one kind before a battle: the tabs choose the one that fights.</summary>
public class DeckEditor : DeckView
{
    [Text] const int HasSetEffect = 9100;

    public void Show(ERorazDeckType eType, EntryLimit limit = default)
    {
        tabs.Chosen = Data.GetCurDeckIndex(eType);
        if (Data.GetCurrentDeck(eType) is not { } deck) return;
        bool bHadNoSet = deck == Deck && !ShowsSet;
        deck.CheckSetEffect();
        Show(deck, limit);
        if (bHadNoSet && ShowsSet) Screens.ShowMessagePopup(HasSetEffect);
    }

    void OnClickRorazGroup(int nIndex)
    {
        if (Deck is null) return;
        Data.SetCurrentDeck(Deck.eDeckType, nIndex);
        GameManagerContainer.Instance.m_SettingInfo.SetLastDeck(Deck.eDeckType, nIndex);
    }
}
