namespace Game;

/// <summary>A strip along the top of the map with the game's modes.</summary>
public class UIGoogleMap : ModeMenu
{
    [Text] const int DeckHasEmptySlot = 80002, FillIt = 80041, ToTheDeck = 85001, Ready = 80003, OffWeGo = 80036;
    [Text] const int SetOut = 85002;

    /// <summary>Loads the map again. It still knows the field position to which the player can return.</summary>
    protected override void SetKingOfBrakka() => m_UIManager.ChangeScene(eSCENE_TYPE.GOOGLEMAP);

    /// <summary>Says whether the field deck is full, and then opens the field, or the deck if it is not.</summary>
    public override void SetBrakkaRaid()
    {
        bool full = m_DataManager.GetDeck(ERorazDeckType.Attack, 0) is { } deck && !deck.listRorazSid.Contains(0);
        var (state, advice, button) = full ? (Ready, OffWeGo, SetOut) : (DeckHasEmptySlot, FillIt, ToTheDeck);
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strButton1 = TableManager.GetString(button);
        info.strMessage = TableManager.GetString(state) + "\n\n" + TextTint.Of(TableManager.GetString(advice), "soft");
        info.cbButtons[0] = _ => { if (full) EnterField(); else OpenAttackDeck(); };
        m_UIManager.LoadPopup(info);
    }

    void EnterField()
    {
        var progress = GameManagerContainer.Instance;
        bool lesson = progress.IsCheckTutorial(ETutorialType.NewBrakkaGo_1)
            || progress.IsCheckTutorial(ETutorialType.NewBrakkaGo_2);
        m_UIManager.ChangeScene(lesson ? eSCENE_TYPE.TUTORIALBRAKKAGO : eSCENE_TYPE.ATTACK);
    }

    void OpenAttackDeck()
    {
        m_UIManager.GetUI<UIDeckViewAll>()?.SetIsScrollToAttackDeck();
        m_UIManager.ShowUIPage(EUIPage.UIDeckViewAll, stack: true);
    }
}
