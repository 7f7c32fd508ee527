namespace Game;

/// <summary>The game's modes in a strip along the top of the map.</summary>
public class UIGoogleMap : ModeMenu
{
    [Text] const int DeckHasRoom = 80002, FillIt = 80041, ToTheDeck = 85001, Ready = 80003, OffWeGo = 80036;
    [Text] const int SetOut = 85002;

    /// <summary>The map begins anew, and still knows the way back to the field.</summary>
    protected override void SetKingOfBrakka() => m_UIManager.ChangeScene(eSCENE_TYPE.GOOGLEMAP);

    /// <summary>Says first whether the attack deck is fit for the field.</summary>
    public override void SetBrakkaRaid()
    {
        bool full = m_DataManager.GetDeck(ERorazDeckType.Attack, 0) is { } deck && !deck.listRorazSid.Contains(0);
        var (state, advice, button) = full ? (Ready, OffWeGo, SetOut) : (DeckHasRoom, FillIt, ToTheDeck);
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strButton1 = TableManager.GetString(button);
        info.strMessage = TableManager.GetString(state) + "\n\n" + TextTint.Of(TableManager.GetString(advice), "soft");
        info.cbButtons[0] = _ => { if (full) EnterField(); else OpenAttackDeck(); };
        m_UIManager.LoadPopup(info);
    }

    void EnterField()
    {
        var progress = GameManagerContainer.Instance;
        bool lesson = progress.IsCheckTutorial(ETutorialType.NewBrakkaGo_1) || progress.IsCheckTutorial(ETutorialType.NewBrakkaGo_2);
        m_UIManager.ChangeScene(lesson ? eSCENE_TYPE.TUTORIALBRAKKAGO : eSCENE_TYPE.ATTACK);
    }

    void OpenAttackDeck()
    {
        m_UIManager.GetUI<UIDeckViewAll>()?.SetIsScrollToAttackDeck();
        m_UIManager.ShowUIPage(EUIPage.UIDeckViewAll, true);
    }
}
