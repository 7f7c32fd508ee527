/*
 * Shows the job of one crafting slot and lets the player finish, collect or cancel it. Open stores
 * only the slot's index, and Job looks the job up again at each use, so the popup follows changes
 * in the data. A routine calls Refresh every half second, which hides the popup once the slot has
 * no job. Both click handlers lead to EndJob, which picks the request by the time left.
 */
using Engine;

namespace Game;

/// <summary>A running job: its remaining time, and the falling price in Kolva for finishing it immediately.</summary>
public class UIPopupCraftItemImmediate : UIBase
{
    [Text] const int Done = 123, AskCancel = 125, FinishNow = 107101, Collect = 107102, Stop = 107105;
    const float RefreshInterval = 0.5f;

    [Linked] Label m_txtItemName = null!, m_txtItemValue = null!, m_txtTimer = null!, m_txtButton = null!;
    [Linked] Sprite m_texItemIcon = null!;
    [Linked] ProgressBar m_TimeGauge = null!;
    [Linked] PriceButton m_btnImmediate = null!;
    [Linked] Node m_goCancel = null!;

    int m_nIndex;

    CCraftSlotData? Job => m_DataManager.GetCraftSlot(m_nIndex);

    /// <param name="index">The index of the job's slot.</param>
    public void Open(int index)
    {
        m_nIndex = index;
        Show(true);
        // Without this, opening the popup again while the routine runs would leave two refresh
        // loops.
        StopAllRoutines();
        StartRoutine(RefreshRegularly());
    }

    IEnumerator<Wait> RefreshRegularly()
    {
        while (true)
        {
            yield return Wait.RealSeconds(RefreshInterval);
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
        int remaining = Math.Max(0, job.GetRemainTime());
        m_txtItemName.Text = item.strName;
        m_texItemIcon.Image = item.strIcon;
        m_txtItemValue.Text = NumberFormat.Times(job.nVolume);
        // The share of time left, so the bar empties: 30 of 120 gives 0.25, where integer division
        // would give 0. A finished job shows a full bar.
        m_TimeGauge.Value = remaining > 0 ? (float)remaining / job.nTotalTime : 1;
        m_txtTimer.Text = remaining > 0 ? Countdown.InDigits(remaining) : TableManager.GetString(Done);
        m_txtButton.Text = TableManager.GetString(remaining > 0 ? FinishNow : Collect);
        bool isFree = m_UIManager.m_bTutorial && job.nItemID == CBaseItem.Blanket;
        m_btnImmediate.Show(EGoodsType.Kolva, isFree ? 0 : Crafting.FinishNowPrice(remaining));
        m_goCancel.SetActive(remaining > 0);
    }

    public void OnClickImmediate()
    {
        Show(false);
        EndJob(job => m_NetManager.RequestCraftImmediate(job.nIndex, job.nItemID));
    }

    /// <summary>
    /// The job and its time are read when the player confirms, not when the question opens, so a
    /// job that finished in between is collected instead of cancelled.
    /// </summary>
    void OnClickCraftCancelConfirm()
    {
        Show(false);
        UIPopupInvenConfirm.ConfirmIrreversible(AskCancel, "", Stop,
            () => EndJob(job => m_NetManager.RequestCraftCancel(job.nIndex)));
    }

    /// <summary>Ends the job early, or collects its product if it is done by now.</summary>
    void EndJob(Action<CCraftSlotData> endEarly)
    {
        if (Job is not { } job) return;
        if (job.GetRemainTime() > 0) endEarly(job);
        else m_NetManager.RequestCraftComplete(job.nIndex);
    }
}
