using System.Text.RegularExpressions;
using Engine;

namespace Game;

/// <summary>The next level of a monster's skill, or of what it gives as a leader.</summary>
public partial class UIPopupRorazSkillUp : GrowthPopup
{
    [Linked] Label m_txtSkillName = null!, m_txtCurLevel = null!, m_txtNextLevel = null!, m_txtSkillDesc1 = null!;
    [Linked] Label m_txtSkillDesc2 = null!;
    [Linked] Node m_goTooltip = null!;

    public void OpenSkillUp(CRorazData data, ESkillKind kind, Action OnCallback)
    {
        int level = data.LevelOf(kind);
        m_txtSkillName.Text = kind == ESkillKind.Active ? data.m_strSkillName : data.m_strLeaderSkillName;
        m_txtCurLevel.Text = Numbers.Level(level);
        m_txtNextLevel.Text = Numbers.Level(level + 1);
        m_txtSkillDesc1.Text = At(level);
        m_txtSkillDesc2.Text = MarkGains(At(level), At(level + 1));
        m_goTooltip.SetActive(false);
        Offer(data, GrowthCost.OfSkill(data, kind), OnCallback);

        string At(int at) => kind == ESkillKind.Active
            ? CommonUtil.GetRorazSkillDesc(data.m_nSkillKey, at) : CommonUtil.GetRorazBuffDesc(data.m_nLeaderBuffKey, at);
    }

    /// <summary>Both are the same sentence: the numbers that differ turn green.</summary>
    static string MarkGains(string strBefore, string after)
    {
        var before = new Queue<Match>(Figures().Matches(strBefore));
        return Figures().Replace(after, number => TextTint.ByChange(number.Value, before.Dequeue().Value == number.Value ? 0 : 1));
    }

    [GeneratedRegex(@"\d+(\.\d+)?%?")]
    private static partial Regex Figures();

    void OnPressTooltip(bool down) => m_goTooltip.SetActive(down);

    public void OnClickSkillUp() => Confirm();
}
