using Engine;

namespace Game;

/// <summary>
/// Greets the player who has left a run unfinished: it goes on for some of its time, or ends. Closing the message ends
/// it too.
/// </summary>
public class UIPopupCroudContinue : UIBase
{
    [Text] const int CostsSeconds = 712, RoomsSoFar = 713;

    [Linked] Label m_txtMsg1 = null!, m_txtMsg2 = null!;

    public override void Show(bool show)
    {
        base.Show(show);
        if (show) Open();
    }

    protected override EData Shows => EData.Modes;

    /// <summary>A run that has ended with its season meanwhile must not turn into a new one.</summary>
    protected override void Refresh() { if (m_DataManager.GetAccount().nCroudPoint == 0) Show(false); }

    void Open()
    {
        var account = m_DataManager.GetAccount();
        long penalty = CroudRun.Penalty(account.nCroudSaveCount);
        m_txtMsg1.Text = penalty == 0 ? "" : CommonUtil.Format(CostsSeconds, penalty);
        m_txtMsg2.Text = CommonUtil.Format(RoomsSoFar, account.nCroudPoint);
        if (!CroudRun.IsOver(account.nCroudLostSecond, account.nCroudSaveCount)) return;
        m_NetManager.RequestCroudBattleFinish(0, CroudRun.Limit, win: false);
        Show(false);
    }

    void OnClickContinue()
    {
        m_UIManager.m_cSceneReturn = null; // or the way back from the bag would lead past the castle
        Show(false);
        CroudRun.SetOut(this, needsRoom: false);
    }

    public override void EscapeProc() => m_NetManager.RequestCroudContinueCancel(0);

    public override void OnClickClose()
    {
        EscapeProc();
        Show(false);
    }
}
