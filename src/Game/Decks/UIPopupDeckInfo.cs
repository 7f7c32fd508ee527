/*
 * Opens in three modes that share one setup. OpenSingle fills the upper deck and hides the extra
 * parts, and OpenFriend and OpenMatch call it first and then switch on what they need. A match
 * popup may also count down in OnUpdate and close itself. Closing by button or by countdown goes
 * through OnClickClose, which runs the linked callback before hiding.
 */
using Engine;

namespace Game;

/// <summary>Shows another player's deck: alone, with buttons for a friend, or above the player's own deck.</summary>
public class UIPopupDeckInfo : UIBase
{
    [Text] const int AskDelete = 264, AskFriendlyGame = 434, HasNoDeck = 7025;

    [Linked] DeckInfoSlot m_UserDeck = null!, m_MyDeck = null!;
    [Linked] Node m_goRootMatch = null!, m_goRootFriend = null!;
    [Linked] UICustomButton m_uiBtnFriendlyGame = null!;

    CUserAccount m_cUser = new();
    CallbackFunc? m_OnEndCallback;
    /// <summary>Seconds until the popup closes automatically; 0 for never.</summary>
    float m_fTimeLeft;

    /// <summary>
    /// Blank entries have key 0, so a list of only those counts as no deck.
    /// </summary>
    bool CanFight => m_cUser.listRoraz.Exists(static roraz => roraz.m_nKey != 0);

    public void OpenSingle(CUserAccount user, bool hideGrade = false)
    {
        m_cUser = user;
        // Stops a countdown left from an earlier match.
        m_fTimeLeft = 0;
        m_goRootMatch.SetActive(false);
        m_goRootFriend.SetActive(false);
        Show(true);
        m_UserDeck.SetUserDeckInfo(user, deckIndex: 0, showsDetails: true);
        m_UserDeck.ShowReward(false);
        if (hideGrade) m_UserDeck.SetHideGrade();
    }

    public void OpenFriend(CUserAccount friend)
    {
        OpenSingle(friend);
        m_goRootFriend.SetActive(true);
        // The collider stays on without a deck, so that a tap still reaches OnClickFriendlyGame
        // and brings up the notice.
        m_uiBtnFriendlyGame.SetEnable(enableCollider: true, CanFight);
    }

    public void OpenMatch(CUserAccount user, ERorazDeckType type, int deckIndex, float seconds = 0)
    {
        OpenSingle(user);
        m_goRootMatch.SetActive(true);
        m_MyDeck.SetMyDeckInfo(type, deckIndex, showsDetails: true);
        // Set after OpenSingle, which would reset it to 0.
        m_fTimeLeft = seconds;
    }

    public void LinkEndProcess(CallbackFunc callback) => m_OnEndCallback = callback;

    protected override void OnUpdate()
    {
        if (m_fTimeLeft <= 0) return;
        m_fTimeLeft -= Clock.RealDelta;
        // Fires once: with 0.02 left and a frame of 0.03 the rest is -0.01, and the check at the
        // top ends later updates.
        if (m_fTimeLeft <= 0) OnClickClose();
    }

    public override void EscapeProc() => m_OnEndCallback?.Invoke(0);

    public override void OnClickClose()
    {
        EscapeProc();
        Show(false);
    }

    void OnClickDeleteFriend() => m_UIManager.Confirm(AskDelete, () =>
    {
        m_NetManager.RequestDeleteFriend(m_cUser.nSid);
        OnClickClose();
    }, ButtonWords.Remove);

    void OnClickFriendlyGame()
    {
        if (CanFight) m_UIManager.Confirm(AskFriendlyGame, Challenge, ButtonWords.Challenge);
        else m_UIManager.Notice(TableManager.GetString(HasNoDeck));
    }

    void Challenge()
    {
        UIAltarReady.Open(EBattleType.Friendly, m_cUser);
        OnClickClose();
    }
}
