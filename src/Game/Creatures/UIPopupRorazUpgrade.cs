/*
 * Sets the monster beside the result of AtNextGrade in slots, stats and deck cost, then passes the
 * grade's cost and the callback to the inherited Offer, which OnClickUpgrade follows with Confirm.
 */
using Engine;

namespace Game;

/// <summary>Shows the next grade of a monster: its looks, its gains and the cost.</summary>
public class UIPopupRorazUpgrade : GrowthPopup
{
    [Linked] RorazSlot m_Before = null!, m_After = null!;
    [Linked] RorazStats m_Stats = null!;
    [Linked] Label m_txtCost = null!, m_txtBroken = null!;

    public void SetData(CRorazData data, Action OnCallback)
    {
        var next = data.AtNextGrade();
        m_Before.SetData(data);
        m_After.SetData(next);
        m_Stats.ShowChange(data.Snapshot().cStat, next.Snapshot().cStat);
        (m_txtCost.Text, m_txtBroken.Text) = DeckTexts.DescribeCostAfterGrowth(data, next.m_nKey);
        // Hidden when DescribeCostAfterGrowth returns an empty second text.
        m_txtBroken.Node.SetActive(m_txtBroken.Text != "");
        Offer(data, GrowthCost.OfGrade(data), OnCallback);
    }

    public void OnClickUpgrade() => Confirm();
}
