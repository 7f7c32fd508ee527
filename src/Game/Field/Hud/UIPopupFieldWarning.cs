namespace Game;

/// <summary>
/// Warns the player that the field deck has an empty slot, and leads to their decks; or, in GPS mode, that they are
/// about to walk in the real world.
/// </summary>
public class UIPopupFieldWarning : UIPopupFieldEnter
{
    public enum eWarningType { eEnterPopup, eDeck }

    [Text] const int DeckHasEmptySlot = 80002, EditDeck = 35, AskEnter = 80005, Enter = 85003;
    /// <summary>Scroll position of the field deck on the page with all decks.</summary>
    const float FieldDeckScroll = 1304;

    eWarningType warningType;

    public void SetMessage(bool isAutoClose, eWarningType warningType, Action? eventDismissCallback)
    {
        this.warningType = warningType;
        var (message, button) = warningType == eWarningType.eDeck ? (DeckHasEmptySlot, EditDeck) : (AskEnter, Enter);
        SetMessage(isAutoClose, TableManager.GetString(message), TableManager.GetString(button), eventDismissCallback);
    }

    public override void Click_Confirm()
    {
        if (warningType != eWarningType.eDeck)
        {
            Dismiss();
            return;
        }
        m_UIManager.m_vecPageScrollPoint = new(0, FieldDeckScroll, 0);
        m_UIManager.SetReservePage(EUIPage.UIDeckViewAll);
        Field.LeaveForLobby();
    }

    protected override void Dismiss()
    {
        base.Dismiss();
        UIPopupFieldDailyMission.Open();
    }
}
