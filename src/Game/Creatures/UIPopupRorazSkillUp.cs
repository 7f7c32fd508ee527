using System.Text.RegularExpressions;
using Engine;

namespace Game;

/// <summary>The next level of a monster's skill, or of what it gives as a leader.</summary>
public partial class UIPopupRorazSkillUp : GrowthPopup
{
    [Linked] Label m_txtSkillName = null!, m_txtCurLevel = null!, m_txtNextLevel = null!, m_txtSkillDesc1 = null!, m_txtSkillDesc2 = null!;
    [Linked] Node m_goTooltip = null!;

    public void OpenSkillUp(CRorazData cData, ESkillKind eKind, Action OnCallback)
    {
        int nLevel = cData.LevelOf(eKind);
        m_txtSkillName.Text = eKind == ESkillKind.Active ? cData.m_strSkillName : cData.m_strLeaderSkillName;
        (m_txtCurLevel.Text, m_txtNextLevel.Text) = ($"Lv.{nLevel}", $"Lv.{nLevel + 1}");
        (m_txtSkillDesc1.Text, m_txtSkillDesc2.Text) = (At(nLevel), MarkGains(At(nLevel), At(nLevel + 1)));
        m_goTooltip.SetActive(false);
        Offer(cData, GrowthCost.OfSkill(cData, eKind), OnCallback);

        string At(int nAt) => eKind == ESkillKind.Active
            ? CommonUtil.GetRorazSkillDesc(cData.m_nSkillKey, nAt) : CommonUtil.GetRorazBuffDesc(cData.m_nLeaderBuffKey, nAt);
    }

    /// <summary>Both are the same sentence: the numbers that differ turn green.</summary>
    static string MarkGains(string strBefore, string strAfter)
    {
        var before = new Queue<Match>(Figures().Matches(strBefore));
        return Figures().Replace(strAfter, number => TextTint.ByChange(number.Value, before.Dequeue().Value == number.Value ? 0 : 1));
    }

    [GeneratedRegex(@"\d+(\.\d+)?%?")]
    private static partial Regex Figures();

    void OnPressTooltip(bool bDown) => m_goTooltip.SetActive(bDown);

    public void OnClickSkillUp() => Confirm();
}
