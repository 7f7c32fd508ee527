namespace Game;

/// <summary>The attendance calendar in the field, with a button to the mailbox, where the reward is.</summary>
public class UIPopupKingAttend : CalendarPopup
{
    [Text] const int AskMailbox = 81266;

    public override void Show(bool show)
    {
        if (show && !m_bShow) BrakkaAttackContainer.Instance.AddPopupOpen();
        else if (!show && m_bShow) BrakkaAttackContainer.Instance.RemovePopup();
        base.Show(show);
    }

    void OnClickPost()
    {
        string question = BrakkaAttackContainer.Instance.WithLeaveWarning(TableManager.GetString(AskMailbox));
        m_UIManager.Confirm(question, () =>
        {
            Show(false);
            m_UIManager.SetOpeningPopup(EUIPage.UIMailBox);
            m_UIManager.ChangeScene(eSCENE_TYPE.LOBBY);
        }, ButtonWords.ToTheMailbox);
    }
}
