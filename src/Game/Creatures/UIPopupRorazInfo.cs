using Engine;

namespace Game;

/// <summary>
/// The page of a monster, with buttons for all that changes it. <see cref="Open"/> resets the page. For a deck slot or
/// a helper, call <see cref="SetDeckData"/> or <see cref="ShowHelperEntry"/> after it.
/// </summary>
public partial class UIPopupRorazInfo : UIBase
{
    [Text] const int GradeUpToAwaken = 7100, FullyAwakened = 7101;

    [Linked] ModelView m_texRender = null!;
    [Linked] Sprite m_sprAttribute = null!, m_sprStance = null!, m_sprLocked = null!;
    [Linked] Label m_txtName = null!, m_txtCost = null!, m_txtScore = null!, m_txtExpValue = null!;
    [Linked] Gauge m_sldExpGauge = null!;
    [Linked] Stars m_GridGrade = null!;
    [Linked] RorazStats m_Stats = null!;
    [Linked] RorazSkills m_Skills = null!;
    [Linked] RorazDetails m_Details = null!;
    [Linked] COptionCardSlot[] m_goCardSlot = [];
    [Linked] Node m_goBtnLock = null!, m_goButtons = null!, m_goSkillRoot = null!;

    CRorazData m_cData = new();
    bool m_bButtonHide, m_bActiveSkill, m_bHiddenForPopup;

    /// <summary>Called when the page is closed, to return to the scene that the player came from.</summary>
    public Action? m_cbSceneReturn;

    static UIPopupRorazInfo Page => UIManager.Instance.GetUI<UIPopupRorazInfo>()!;

    /// <param name="hideButton">True to hide the buttons that change the monster, as for other players' ones.</param>
    public static UIPopupRorazInfo Open(CRorazData data, bool hideButton)
    {
        Page.SetRorazInfo(data, hideButton);
        return Page;
    }

    void SetRorazInfo(CRorazData data, bool hideButton)
    {
        m_cData = data;
        m_bButtonHide = hideButton;
        m_bActiveSkill = true;
        m_Slot = null;
        m_bHelperEntry = false;
        m_cbSceneReturn = null;
        m_texRender.Clear();
        ShowDetails(false);
        OpenDrawer(null);
        Show(true);
    }

    /// <param name="activeSkill">True to show the active skill; false for what the monster does as a helper.</param>
    public void SetDisplaySkillLabel(bool activeSkill)
    {
        m_bActiveSkill = activeSkill;
        m_Skills.Show(m_cData, activeSkill);
    }

    // ---- what it shows

    protected override EData Shows => EData.Creatures;

    protected override void Refresh()
    {
        var roraz = m_bButtonHide ? m_cData : m_DataManager.GetInvenRoraz(m_cData.m_nSID);
        if (roraz is null)
        {
            OnClickClose(); // the monster has been released
            return;
        }
        m_cData = roraz;
        ShowPortrait(roraz);
        // also shows experience that cannot be used before the next grade
        int needed = roraz.IsFullyAwakened ? 0 : Experience.ToAwaken(roraz.m_nExpGroupKey, roraz.m_nAwakeningCount);
        m_sldExpGauge.Show(Math.Min(roraz.m_nCurExp, needed), needed);
        if (roraz.m_nAwakeningCount >= roraz.m_nGrade)
        {
            int text = roraz.m_nGrade < roraz.m_nMaxGrade ? GradeUpToAwaken : FullyAwakened;
            m_txtExpValue.Text = TableManager.GetString(text);
        }
        m_Stats.Show(roraz);
        m_Skills.Show(roraz, m_bActiveSkill);
        m_Details.Show(roraz);
        ShowButtons(roraz);
        ShowEntry();
    }

    void ShowPortrait(CRorazData roraz)
    {
        if (m_texRender.Model == null || m_texRender.Model.Name != roraz.m_strModelPath)
            m_texRender.ShowRoraz(roraz.m_strModelPath);
        m_txtName.Text = roraz.m_strName;
        m_txtCost.Text = $"{roraz.GetDeckCost()}";
        m_txtScore.Text = roraz.m_nAwakeningCount == 0 ? "–" : $"{roraz.m_nAwakeningScore:N0}";
        m_sprAttribute.Image = CommonUtil.GetAttributeIcon(roraz.m_eAttribute);
        m_sprStance.Image = $"Stance{(int)roraz.m_eClass}";
        m_sprLocked.Image = roraz.m_bLocked ? "StageLocked" : "Locked";
        m_GridGrade.Show(roraz);
        foreach (var (i, slot) in m_goCardSlot.Index())
            slot.Show(m_DataManager.GetBaseItem(roraz.CardKeyIn(i)), canFill: !m_bButtonHide);
    }

    void ShowDetails(bool show)
    {
        m_Details.Node.SetActive(show);
        m_goSkillRoot.SetActive(!show);
    }

    public void OnClickDetailInfo()
    {
        OpenDrawer(null); // an open drawer would cover the details
        ShowDetails(m_goSkillRoot.Active);
    }

    void OnClick()
    {
        if (m_texRender.Cheer()) m_SoundManager.PlaySFX(m_cData.m_strSoundRoraz, isAlone: true);
    }

    // ---- opening and closing

    public override void Show(bool show)
    {
        m_bHiddenForPopup = false;
        base.Show(show);
    }

    /// <summary>
    /// Hides the page, as it would cover a popup that is opened from it. Does nothing while pages are shown side by
    /// side.
    /// </summary>
    public static void HideForPopup()
    {
        if (OpenBook.IsSpread) return;
        if (UIManager.Instance.FindUI(EUIPage.UIPopupRorazInfo) is not UIPopupRorazInfo { IsActivate: true } page) return;
        page.Show(false);
        page.m_bHiddenForPopup = true;
    }

    /// <summary>Shows the page again, if <see cref="HideForPopup"/> has hidden it.</summary>
    public static void ShowAfterPopup()
    {
        if (UIManager.Instance.FindUI(EUIPage.UIPopupRorazInfo) is UIPopupRorazInfo { m_bHiddenForPopup: true } page)
            page.Show(true);
    }

    public override void OnClickClose()
    {
        Show(false);
        m_cbSceneReturn?.Invoke();
    }

    public override void EscapeProc() => OnClickClose();
}
