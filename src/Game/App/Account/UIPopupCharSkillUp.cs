/*
 * Open loads the skill's current level and texts, and the step and maximum buttons then change
 * m_nSkillPoint. Both button handlers end in DisplaySkillPoint, which redraws the count and the
 * resulting level.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Lets the player choose how many points to spend on a summoner's skill.</summary>
/// <remarks>The game does not use this popup at present.</remarks>
public class UIPopupCharSkillUp : UIBase
{
    [Text] const int FromLevelToLevel = 87;

    [Linked] Label m_txtName = null!, m_txtDesc = null!, m_txtValue = null!, m_txtResult = null!;
    int m_nCurSkillLevel, m_nMaxSkillLevel, m_nSkillPoint = 1;

    /// <summary>
    /// Bounded by the points owned and the levels left: 4 points at level 3 of 5 give Math.Min(4,
    /// 2) = 2.
    /// </summary>
    int MaxPoints => Math.Min(m_DataManager.GetAccount().nSkillPoint, m_nMaxSkillLevel - m_nCurSkillLevel);

    public void Open(int index, int skillKey, int maxLevel)
    {
        m_nCurSkillLevel = m_DataManager.GetAccount().listSkillLevel[index];
        m_nMaxSkillLevel = maxLevel;
        if (table_roraz_skill.Data.GetItem(skillKey) is { } skill)
        {
            m_txtName.Text = TableManager.GetString(skill._name_key);
            m_txtDesc.Text = CommonUtil.GetRorazSkillDesc(skillKey, m_nCurSkillLevel);
        }
        DisplaySkillPoint();
        Show(true);
    }

    void DisplaySkillPoint()
    {
        m_txtValue.Text = $"{m_nSkillPoint}";
        m_txtResult.Text = CommonUtil.Format(FromLevelToLevel, m_nCurSkillLevel, m_nCurSkillLevel + m_nSkillPoint);
    }

    public void OnClickSkillPoint(int step)
    {
        int points = m_nSkillPoint + step;
        // Only the bound in the direction of the step is applied: from 1, a step of -1 stays at 1.
        m_nSkillPoint = step < 0 ? Math.Max(points, 1) : Math.Min(points, MaxPoints);
        DisplaySkillPoint();
    }

    public void OnClickSkillMax()
    {
        m_nSkillPoint = MaxPoints;
        DisplaySkillPoint();
    }
}
