/*
 * Puts a skill's current level and description beside those of the next level, for the active or
 * the leader skill. OpenSkillUp fills the labels and hands the cost and callback to the inherited
 * Offer; OnClickSkillUp then only calls Confirm.
 */
using System.Text.RegularExpressions;
using Engine;

namespace Game;

/// <summary>Shows the next level of a monster's active skill or leader skill, and its cost.</summary>
public partial class UIPopupRorazSkillUp : GrowthPopup
{
    [Linked] Label m_txtSkillName = null!, m_txtCurLevel = null!, m_txtNextLevel = null!, m_txtSkillDesc1 = null!;
    [Linked] Label m_txtSkillDesc2 = null!;
    [Linked] Node m_goTooltip = null!;

    public void OpenSkillUp(CRorazData data, ESkillKind kind, Action OnCallback)
    {
        int level = data.LevelOf(kind);
        m_txtSkillName.Text = kind == ESkillKind.Active ? data.m_strSkillName : data.m_strLeaderSkillName;
        m_txtCurLevel.Text = NumberFormat.Level(level);
        m_txtNextLevel.Text = NumberFormat.Level(level + 1);
        m_txtSkillDesc1.Text = DescriptionAt(level);
        m_txtSkillDesc2.Text = MarkGains(DescriptionAt(level), DescriptionAt(level + 1));
        m_goTooltip.SetActive(false);
        Offer(data, GrowthCost.OfSkill(data, kind), OnCallback);

        string DescriptionAt(int skillLevel) => kind == ESkillKind.Active
            ? CommonUtil.GetRorazSkillDesc(data.m_nSkillKey, skillLevel)
            : CommonUtil.GetRorazBuffDesc(data.m_nLeaderBuffKey, skillLevel);
    }

    /// <summary>
    /// Returns the second text with the changed numbers coloured. The texts may only differ in numbers.
    /// </summary>
    static string MarkGains(string strBefore, string after)
    {
        // Numbers are paired by position: with 120% before and 135% after, the two differ as text,
        // so 1 is passed and not 0. A drop also passes 1. Dequeue throws if the new text has more
        // numbers.
        var before = new Queue<Match>(Numbers().Matches(strBefore));
        return Numbers().Replace(after, number =>
            TextTint.ByChange(number.Value, before.Dequeue().Value == number.Value ? 0 : 1));
    }

    /// <summary>
    /// Decimals and the percent sign belong to the match, so 12.5% is one number, but 1,200 would
    /// be two.
    /// </summary>
    [GeneratedRegex(@"\d+(\.\d+)?%?")]
    private static partial Regex Numbers();

    void OnPressTooltip(bool down) => m_goTooltip.SetActive(down);

    public void OnClickSkillUp() => Confirm();
}
