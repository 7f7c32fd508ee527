using Engine;

namespace Game;

/// <summary>One line of the book at any grade, awakening and level of its skills, with the three rewards for raising it.</summary>
public class UIPopupArchiveRoraz : UIBase
{
    enum EStep { Grade, Awakening, Skill, LeaderSkill }

    [Linked] ModelView m_texRender = null!;
    [Linked] Sprite m_sprAttribute = null!, m_sprStance = null!;
    [Linked] Label m_txtName = null!, m_txtCost = null!, m_txtScore = null!;
    [Linked] Node rays = null!;
    [Linked] Stars m_GridGrade = null!;
    [Linked] RorazStats m_Stats = null!;
    [Linked] RorazSkills m_Skills = null!;
    [Linked] RorazDetails m_Details = null!;
    [Linked] ArchiveStep[] m_Steps = [];
    [Linked] ArchiveReward[] m_Rewards = [];

    CArchiveRoraz? m_cGroup;
    /// <summary>By <see cref="EStep"/>; the grade is a place among the group's members.</summary>
    readonly int[] m_nStep = new int[4];

    public void SetRorazData(CArchiveRoraz group)
    {
        m_cGroup = group;
        Array.Fill(m_nStep, int.MaxValue); // it opens at its best
        m_texRender.Clear();
        ShowDetails(false);
        Show(true);
    }

    protected override EData Shows => EData.Book;

    protected override void Refresh()
    {
        if (m_cGroup is null) return;
        var group = m_DataManager.GetArchiveList().Find(one => one.nKey == m_cGroup.nKey)!;
        foreach (var (i, reward) in m_Rewards.Index()) reward.Show(group, i);

        var roraz = new CRorazData(group.listRorazKey[Step(EStep.Grade, 0, group.listRorazKey.Count - 1)], 0);
        int best = (int)roraz.m_fRandomCount;
        int awakening = Step(EStep.Awakening, 0, roraz.m_nGrade);
        List<CRorazAwakening> rolls = [.. Enumerable.Repeat(new CRorazAwakening(best, best, best), awakening)];
        roraz.UpdateAwakeningScore(awakening, rolls, 0);
        roraz.UpdateAwakeningStat(rolls);
        roraz.SetSkillLevel(Step(EStep.Skill, 1, roraz.m_nMaxSkillLevel), Step(EStep.LeaderSkill, 1, roraz.m_nMaxLeaderBuffLevel));

        string model = roraz.m_strModelPath;
        if (m_texRender.Model == null || m_texRender.Model.Name != model) m_texRender.ShowRoraz(model);
        rays.SetActive(m_cGroup.IsFullyGrown);
        m_txtName.Text = roraz.m_strName;
        m_txtCost.Text = $"{roraz.GetDeckCost()}";
        m_txtScore.Text = $"{roraz.m_nAwakeningScore:N0}";
        m_sprAttribute.Image = CommonUtil.GetAttributeIcon(roraz.m_eAttribute);
        m_sprStance.Image = $"Stance{(int)roraz.m_eClass}";
        m_GridGrade.Show(roraz);
        m_Stats.Show(roraz);
        m_Skills.Show(roraz, activeSkill: true);
        m_Details.Show(roraz);
    }

    /// <summary>Shows one of the steppers and returns its value, limited to what the shown monster allows.</summary>
    int Step(EStep step, int least, int most)
    {
        int now = m_nStep[(int)step] = Math.Clamp(m_nStep[(int)step], least, Math.Max(least, most));
        m_Steps[(int)step].Show(now > least, now < most, by =>
        {
            m_nStep[(int)step] += by;
            Refresh();
        });
        return now;
    }

    void ShowDetails(bool show)
    {
        m_Details.Node.SetActive(show);
        m_Skills.Node.SetActive(!show);
    }

    void OnClickDetailInfo() => ShowDetails(m_Skills.Node.Active);
    void OnClick() => m_texRender.Cheer();
}

/// <summary>A value with a button on each side to lower and to raise it.</summary>
public class ArchiveStep : Component
{
    [Linked] UICustomButton less = null!, more = null!;

    Action<int> step = null!;

    public void Show(bool bLess, bool bMore, Action<int> step)
    {
        this.step = step;
        less.SetEnable(true, bLess);
        more.SetEnable(true, bMore);
    }

    void OnClickStep(int by) => step(by);
}

/// <summary>One reward of a line: still to be earned, waiting, or received.</summary>
public class ArchiveReward : ListRow
{
    [Linked] Amount kolva = null!;
    [Linked] Node received = null!, waiting = null!;

    Action? receive;

    public void Show(CArchiveRoraz group, int reward)
    {
        bool pending = group.IsPending(reward);
        SetLook(golden: pending, faded: !pending);
        kolva.Show(EGoodsType.Kolva, group.arrReward[reward]);
        received.SetActive(group.bRecvReward[reward]);
        waiting.SetActive(pending);
        receive = pending ? () => NetManager.Instance.RequestArchiveRorazReward(group.nKey, reward + 1) : null;
    }

    void OnClickReward() => receive?.Invoke();
}
