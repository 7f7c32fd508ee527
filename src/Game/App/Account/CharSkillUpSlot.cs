/*
 * Fills one row with a skill's name, description and level, and hands a click on its button to
 * whatever callback the owner has put in m_OnCallback.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>One skill of a summoner with its level.</summary>
public class CharSkillUpSlot : Component
{
    [Linked] Label m_txtName = null!, m_txtLevel = null!, m_txtDesc = null!;
    [Linked] UICustomButton m_BtnSkillUp = null!;
    public Action? m_OnCallback;

    public void Init(int skillKey, int level, int maxLevel)
    {
        if (table_roraz_skill.Data.GetItem(skillKey) is { } skill)
        {
            m_txtName.Text = TableManager.GetString(skill._name_key);
            m_txtDesc.Text = CommonUtil.GetRorazSkillDesc(skillKey, level);
        }
        m_txtLevel.Text = $"{NumberFormat.Level(level)} ({NumberFormat.Level(maxLevel)})";
        // At level 5 of 5 the button is disabled; any other level leaves it enabled.
        m_BtnSkillUp.SetEnable(level != maxLevel);
    }

    public void OnClickSkillUp() => m_OnCallback?.Invoke();
}
