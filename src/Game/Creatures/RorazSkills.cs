/*
 * Fills the skill section of a monster's page: the active or helper skill at the top, then the
 * leader skill, then the set or the description. The caller of Show chooses between active and
 * helper skill. Sparkle is separate, and UIPopupRorazInfo calls it after a skill has been raised.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>
/// Shows a monster's active skill or helper skill, its leader skill, and its set; without a set, its description.
/// </summary>
public class RorazSkills : Component
{
    [Text] const int AsHelper = 7102, About = 7103, SetOfThree = 7104;

    [Linked] Label m_txtActiveSkill = null!, m_txtActiveDesc = null!, m_txtSkillCool = null!, m_txtSkillMP = null!;
    [Linked] Label m_txtLeaderSkill = null!, m_txtLeaderDesc = null!, m_txtSet = null!, m_txtSetDesc = null!;
    [Linked] Node m_goActiveLabel = null!, m_goClassLabel = null!, m_goLimitMark = null!;
    [Linked] Sparkle m_ActiveSparkle = null!, m_LeaderSparkle = null!;

    public void Show(CRorazData roraz, bool activeSkill)
    {
        m_goActiveLabel.SetActive(activeSkill);
        m_goClassLabel.SetActive(!activeSkill);
        // The cooldown is held in hundredths: 1250 shows as 12.5.
        m_txtSkillCool.Text = $"{roraz.m_nSkillCoolTime / 100f:0.#}";
        m_txtSkillMP.Text = $"{roraz.m_nSkillCost:0.#}";
        // A monster whose helper skill is not in the table falls through to its active skill, so
        // the texts are filled either way.
        if (!activeSkill && table_roraz_skill.Data.GetItem(roraz.m_nHelperSkillKey) is { } helperSkill)
        {
            m_txtActiveSkill.Text = CommonUtil.Format(AsHelper, TableManager.GetString(helperSkill._name_key));
            m_txtActiveDesc.Text = roraz.HelperSkillDesc;
        }
        else
        {
            m_txtActiveSkill.Text = $"{NumberFormat.Level(roraz.m_nSkillLevel)} {roraz.m_strSkillName}";
            m_txtActiveDesc.Text = roraz.m_strSkillDesc;
        }

        m_txtLeaderSkill.Text = $"{NumberFormat.Level(roraz.m_nLeaderSkillLevel)} {roraz.m_strLeaderSkillName}";
        m_txtLeaderDesc.Text = roraz.m_strLeaderSkillDesc;
        // The mark appears on monsters whose leader skill has a single level and so cannot grow.
        m_goLimitMark.SetActive(roraz.m_nMaxLeaderBuffLevel == 1);

        // Takes the first matching row, so a monster that belonged to several sets would show just
        // one.
        var set = table_setdeck.Data._list.Find(row => SDeckSetEffect.Belongs(roraz, row));
        m_txtSet.Text = set is null
            ? TableManager.GetString(About)
            : CommonUtil.Format(SetOfThree, TableManager.GetString(set._name_key));
        m_txtSetDesc.Text = set is null ? roraz.m_strDesc : TableManager.GetString(set._desc_key);
    }

    public void Sparkle(ESkillKind kind) => (kind == ESkillKind.Active ? m_ActiveSparkle : m_LeaderSparkle).Play();
}
