using Engine;

namespace Game;

/// <summary>The next grade of a monster: how it will look, what it gains and what that costs.</summary>
public class UIPopupRorazUpgrade : GrowthPopup
{
    [Linked] RorazSlot m_Before = null!, m_After = null!;
    [Linked] RorazStats m_Stats = null!;

    public void SetData(CRorazData cData, Action OnCallback)
    {
        var next = cData.AtNextGrade();
        m_Before.SetData(cData);
        m_After.SetData(next);
        m_Stats.ShowChange(cData.Snapshot().cStat, next.Snapshot().cStat);
        Offer(cData, GrowthCost.OfGrade(cData), OnCallback);
    }

    public void OnClickUpgrade() => Confirm();
}
