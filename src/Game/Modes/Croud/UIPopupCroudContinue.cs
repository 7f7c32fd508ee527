using Engine;

namespace Game;

/// <summary>
/// Asks whether to resume an unfinished run, which costs some of its time, or to end it. Closing the popup ends it
/// too.
/// </summary>
public class UIPopupCroudContinue : UIBase
{
    [Text] const int ResumingCosts = 712, RoomsSoFar = 713;

    [Linked] Label m_txtMsg1 = null!, m_txtMsg2 = null!;

    public override void Show(bool show)
    {
        base.Show(show);
        if (show) Open();
    }

    protected override EData Shows => EData.Modes;

    /// <summary>Closes the popup if the run has ended with its season: resuming it would start a new one.</summary>
    protected override void Refresh() { if (m_DataManager.GetAccount().nCroudPoint == 0) Show(false); }

    void Open()
    {
        var account = m_DataManager.GetAccount();
        long penalty = CroudRun.ResumePenalty(account.nCroudSaveCount);
        m_txtMsg1.Text = penalty == 0 ? "" : CommonUtil.Format(ResumingCosts, penalty);
        m_txtMsg2.Text = CommonUtil.Format(RoomsSoFar, account.nCroudPoint);
        if (!CroudRun.IsOver(account.nCroudLostSecond, account.nCroudSaveCount)) return;
        m_NetManager.RequestCroudBattleFinish(0, CroudRun.TimeLimit, win: false);
        Show(false);
    }

    void OnClickContinue()
    {
        m_UIManager.m_cSceneReturn = null; // otherwise closing the bag would lead out of the castle
        Show(false);
        CroudRun.StartOrResume(this, needsRoom: false);
    }

    public override void EscapeProc() => m_NetManager.RequestCroudContinueCancel(0);

    public override void OnClickClose()
    {
        EscapeProc();
        Show(false);
    }
}
