/*
 * Fills one row of the achievement list from a single step, and SetData sets each linked part
 * anew, so nothing from an earlier step remains.
 */
using Engine;

namespace Game;

/// <summary>A row with one step of an achievement chain: its task, progress and reward.</summary>
public class AchievementSlot : ListRow
{
    [Linked] PrizeTile prize = null!;
    [Linked] Label title = null!, task = null!;
    [Linked] Gauge progress = null!;
    [Linked] Node receive = null!, tick = null!;

    public void SetData(CAchievement step)
    {
        SetStyle(golden: step.CanCollect, faded: !step.bRewardAble);
        var icon = step.GetItemIcon();
        // A reward of 50 goods passes 50 twice; for another icon type it passes 1, then 50.
        prize.Show(new CItemIcon(icon, step.strIconName, icon == EItemIconType.Goods ? step.nReward : 1, step.nReward));
        title.Text = step.strName;
        task.Text = step.strDesc;
        // Caps the count at the goal, so 12 of 10 shows as 10 of 10.
        progress.Show(Math.Min(step.nCurCount, step.nCompleteCount), step.nCompleteCount);
        receive.SetActive(step.CanCollect);
        tick.SetActive(!step.bRewardAble);
    }
}
