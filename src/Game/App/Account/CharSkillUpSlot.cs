using Engine;
using QZO.TBL;

namespace Game;

/// <summary>One skill of a summoner with its level.</summary>
public class CharSkillUpSlot : Component
{
    [Linked] Label m_txtName = null!, m_txtLevel = null!, m_txtDesc = null!;
    [Linked] UICustomButton m_BtnSkillUp = null!;
    public Action? m_OnCallback;

    public void Init(int nSkillKey, int nLevel, int nMaxLevel)
    {
        if (table_roraz_skill.Data.GetItem(nSkillKey) is { } skill)
            (m_txtName.Text, m_txtDesc.Text) = (TableManager.GetString(skill._name_key), CommonUtil.GetRorazSkillDesc(nSkillKey, nLevel));
        m_txtLevel.Text = $"LV.{nLevel} (LV.{nMaxLevel})";
        m_BtnSkillUp.SetEnable(nLevel != nMaxLevel);
    }

    public void OnClickSkillUp() => m_OnCallback?.Invoke();
}
