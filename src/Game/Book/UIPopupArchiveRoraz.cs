/*
 * Previews a kind of monster at values the player picks, whether or not they own it, and lets them
 * collect its rewards. SetRorazData stores the kind and resets the steppers, then Refresh builds a
 * temporary monster from the stepper values and hands it to the parts of the popup. Each
 * ArchiveStep button changes one entry of m_nStep and refreshes again, while each ArchiveReward
 * sends its own request to the server.
 */
using Engine;

namespace Game;

/// <summary>Shows a kind of monster at any grade, awakening and skill level, with its three rewards.</summary>
public class UIPopupArchiveRoraz : UIBase
{
    /// <summary>
    /// The values index both m_nStep and m_Steps, so their order must match the linked steppers.
    /// </summary>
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

    CArchiveRoraz? m_cKind;
    /// <summary>The selected values, by <see cref="EStep"/>. The grade is an index, from 0.</summary>
    readonly int[] m_nStep = new int[4];

    public void SetRorazData(CArchiveRoraz kind)
    {
        m_cKind = kind;
        Array.Fill(m_nStep, int.MaxValue); // start at the highest values; ShowStepper() limits them
        m_texRender.Clear();
        ShowDetails(false);
        Show(true);
    }

    protected override EData Shows => EData.Book;

    protected override void Refresh()
    {
        if (m_cKind is null) return;
        // A CArchiveRoraz computes its reward flags when it is built, so the one passed in can be
        // outdated after a reward is received. The current one is looked up by key.
        var kind = m_DataManager.GetArchiveList().Find(one => one.nKey == m_cKind.nKey)!;
        foreach (var (i, reward) in m_Rewards.Index()) reward.Show(kind, i);

        // The grade must be settled first: it selects the monster, whose own grade and maximum
        // levels then limit the other three steppers.
        var roraz = new CRorazData(kind.listRorazKey[ShowStepper(EStep.Grade, 0, kind.listRorazKey.Count - 1)], 0);
        int maxRoll = (int)roraz.m_fRandomCount;
        int awakening = ShowStepper(EStep.Awakening, 0, roraz.m_nGrade);
        var bestAwakening = new CRorazAwakening(maxRoll, maxRoll, maxRoll);
        // One entry per awakening, each with the highest roll in all three places: awakening 3
        // gives three equal entries, and 0 an empty list.
        List<CRorazAwakening> rolls = [.. Enumerable.Repeat(bestAwakening, awakening)];
        roraz.UpdateAwakeningScore(awakening, rolls, 0);
        roraz.UpdateAwakeningStat(rolls);
        roraz.SetSkillLevel(
            ShowStepper(EStep.Skill, 1, roraz.m_nMaxSkillLevel),
            ShowStepper(EStep.LeaderSkill, 1, roraz.m_nMaxLeaderBuffLevel));

        string model = roraz.m_strModelPath;
        // Loads a model only when its name differs, so changing a skill level leaves the present
        // one in place.
        if (m_texRender.Model == null || m_texRender.Model.Name != model) m_texRender.ShowRoraz(model);
        rays.SetActive(kind.IsFullyGrown);
        m_txtName.Text = roraz.m_strName;
        m_txtCost.Text = $"{roraz.GetDeckCost()}";
        m_txtScore.Text = $"{roraz.m_nAwakeningScore:N0}";
        m_sprAttribute.Image = CommonUtil.GetAttributeIcon(roraz.m_eAttribute);
        m_sprStance.Image = $"Stance{(int)roraz.m_eClass}";
        m_GridGrade.Show(roraz);
        ShowTwinkle(awakening);
        m_Stats.Show(roraz);
        m_Skills.Show(roraz, activeSkill: true);
        m_Details.Show(roraz);
    }

    /// <summary>Lets the awakened stars twinkle at different times.</summary>
    void ShowTwinkle(int awakening)
    {
        foreach (var (i, star) in m_GridGrade.Node.Children.Index())
        {
            // Runs for each star, including those above the awakening, so old effects neither pile
            // up on a refresh nor stay after the value is lowered.
            star.DestroyChildren();
            if (i >= awakening) continue;
            var twinkle = ResourceManager.LoadEffectPrefab("ef_ui_015_RedstarLoop")!.Instantiate(star)
                .Get<Particles>()!;
            // With a duration of 4, the first four stars start at 0, 1.5, 3 and 0.5.
            twinkle.Advance(i * 1.5f % twinkle.Duration);
        }
    }

    /// <summary>Shows one of the steppers and returns its value, limited to what the shown monster allows.</summary>
    int ShowStepper(EStep step, int min, int max)
    {
        // Math.Max keeps Clamp from throwing if max is below min: a maximum of 0 with a minimum of
        // 1 gives 1.
        int value = Math.Clamp(m_nStep[(int)step], min, Math.Max(min, max));
        // Storing the limited value replaces int.MaxValue before a button can add to it. It also
        // means that an awakening cut from 5 to 4 by a lower grade stays at 4 when the grade goes
        // up again.
        m_nStep[(int)step] = value;
        m_Steps[(int)step].Show(value > min, value < max, delta =>
        {
            m_nStep[(int)step] += delta;
            Refresh();
        });
        return value;
    }

    /// <summary>
    /// Details and skills take turns: exactly one of them is active, which is why OnClickDetailInfo
    /// can use the state of the skills as its toggle.
    /// </summary>
    void ShowDetails(bool show)
    {
        m_Details.Node.SetActive(show);
        m_Skills.Node.SetActive(!show);
    }

    void OnClickDetailInfo() => ShowDetails(m_Skills.Node.Active);
    void OnClick() => m_texRender.Cheer();
}

/// <summary>The buttons that lower and raise a value.</summary>
public class ArchiveStep : Component
{
    [Linked] UICustomButton less = null!, more = null!;

    Action<int> step = null!;

    public void Show(bool bLess, bool bMore, Action<int> step)
    {
        this.step = step;
        less.SetEnable(enableCollider: true, bLess);
        more.SetEnable(enableCollider: true, bMore);
    }

    void OnClickStep(int delta) => step(delta);
}

/// <summary>One reward for a kind of monster: not earned yet, ready to collect, or received.</summary>
public class ArchiveReward : ListRow
{
    [Linked] Amount kolva = null!;
    [Linked] Node received = null!, waiting = null!;

    Action? receive;

    public void Show(CArchiveRoraz kind, int reward)
    {
        bool pending = kind.CanCollect(reward);
        // Unearned and received rewards are both faded; the received node tells them apart.
        SetStyle(golden: pending, faded: !pending);
        kolva.Show(EGoodsType.Kolva, kind.arrReward[reward]);
        received.SetActive(kind.bRecvReward[reward]);
        waiting.SetActive(pending);
        // Rewards count from 0 here but from 1 in the request, so the first is sent as 1. Null
        // makes a tap do nothing unless the reward can be collected.
        receive = pending ? () => NetManager.Instance.RequestArchiveRorazReward(kind.nKey, reward + 1) : null;
    }

    void OnClickReward() => receive?.Invoke();
}
