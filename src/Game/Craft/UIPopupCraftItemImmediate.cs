using Engine;

namespace Game;

/// <summary>A job at work: how long it still takes, and the Kolva for finishing it at once, which fall as it runs.</summary>
public class UIPopupCraftItemImmediate : UIBase
{
    [Text] const int Done = 123, AskCancel = 125, FinishNow = 107101, Collect = 107102, Stop = 107105;
    const float Tick = 0.5f;

    [Linked] Label m_txtItemName = null!, m_txtItemValue = null!, m_txtTimer = null!, m_txtButton = null!;
    [Linked] Sprite m_texItemIcon = null!;
    [Linked] ProgressBar m_TimeGauge = null!;
    [Linked] PriceButton m_btnImmediate = null!;
    [Linked] Node m_goCancel = null!;

    int m_nIndex;

    CCraftSlotData? Job => m_DataManager.GetCraftSlot(m_nIndex);

    /// <param name="index">The position of its bench.</param>
    public void Open(int index)
    {
        m_nIndex = index;
        Show(true);
        StopAllRoutines();
        StartRoutine(FollowClock());
    }

    IEnumerator<Wait> FollowClock()
    {
        while (true)
        {
            yield return Wait.RealSeconds(Tick);
            Refresh();
        }
    }

    protected override void Refresh()
    {
        if (Job is not { } job || m_DataManager.GetBaseItem(job.nItemID) is not { } item)
        {
            Show(false);
            return;
        }
        int left = Math.Max(0, job.GetRemainTime());
        m_txtItemName.Text = item.strName;
        m_texItemIcon.Image = item.strIcon;
        m_txtItemValue.Text = Numbers.Times(job.nVolume);
        m_TimeGauge.Value = left > 0 ? (float)left / job.nTotalTime : 1;
        m_txtTimer.Text = left > 0 ? Countdown.InDigits(left) : TableManager.GetString(Done);
        m_txtButton.Text = TableManager.GetString(left > 0 ? FinishNow : Collect);
        bool isFree = m_UIManager.m_bTutorial && job.nItemID == CBaseItem.Blanket;
        m_btnImmediate.Show(EGoodsType.Kolva, isFree ? 0 : Crafting.HurryPrice(left));
        m_goCancel.SetActive(left > 0);
    }

    public void OnClickImmediate()
    {
        Show(false);
        End(job => m_NetManager.RequestCraftImmediate(job.nIndex, job.nItemID));
    }

    void OnClickCraftCancelConfirm()
    {
        Show(false);
        UIPopupInvenConfirm.AskLoss(AskCancel, "", Stop,
            () => End(job => m_NetManager.RequestCraftCancel(job.nIndex)));
    }

    /// <summary>Ends the job early, or collects what it has made if it is done by now.</summary>
    void End(Action<CCraftSlotData> early)
    {
        if (Job is not { } job) return;
        if (job.GetRemainTime() > 0) early(job);
        else m_NetManager.RequestCraftComplete(job.nIndex);
    }
}
