/*
 * Keeps a row of tabs in step with the current page. SetButtonTab moves the highlight, while a
 * click asks the UI manager for another page or goes home. m_bActiveButton records which tabs are
 * raised, so that SetActiveButton animates on a change alone. Init must run before Show, because
 * it fills that array and the resting height.
 */
using Engine;

namespace Game;

/// <summary>The tab bar at the bottom of the lobby. The current tab is raised.</summary>
public class UIMenuBottom : UIBase
{
    const float RaisedBy = 35, RaisedScale = 1.25f, m_fButtonActTime = 0.2f;

    /// <summary>
    /// Indexed by tab, so the order must match the indices that the buttons pass to
    /// OnClickMenuItem.
    /// </summary>
    static readonly EUIPage[] pages =
    [
        EUIPage.UILobby, EUIPage.UIArchives, EUIPage.UIDeckViewAll, EUIPage.UIInven, EUIPage.UICraft, EUIPage.UIShop,
    ];

    [Linked] Sprite[] m_sprMenuItems = [];
    [Linked] Node m_goCraftComplete = null!, m_goArchiveNew = null!, m_tfCurrent = null!;

    int m_nCurMenuIndex;
    float m_fOriginBtnPosY;
    bool[] m_bActiveButton = [];

    public override void Init()
    {
        base.Init();
        // Starting with true makes the first Show lower every tab; with false, SetActiveButton
        // would return early.
        m_bActiveButton = [.. m_sprMenuItems.Select(static _ => true)];
        m_fOriginBtnPosY = m_sprMenuItems[0].Node.LocalPosition.Y;
    }

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) return;
        for (int i = 0; i < m_sprMenuItems.Length; i++) SetActiveButton(i, false);
        m_nCurMenuIndex = 0;
        SetActiveButton(0, true);
    }

    protected override EData Shows => EData.Craft | EData.Book | EData.Creatures;

    protected override void Refresh()
    {
        m_goCraftComplete.SetActive(m_DataManager.IsCraftComplete());
        m_goArchiveNew.SetActive(m_DataManager.IsArchiveReward());
    }

    /// <summary>Highlights a page's tab. Lobby, the default, highlights none.</summary>
    public void SetButtonTab(EMenuTab tab)
    {
        Refresh(); // a craft order may have finished since the last refresh
        // The old tab goes first: both calls switch m_tfCurrent, and the later one decides whether
        // it is visible.
        SetActiveButton(m_nCurMenuIndex, false);
        m_nCurMenuIndex = (int)tab;
        if (m_nCurMenuIndex != 0) SetActiveButton(m_nCurMenuIndex, true);
    }

    void SetActiveButton(int index, bool active)
    {
        if (m_bActiveButton[index] == active) return;
        m_bActiveButton[index] = active;
        m_tfCurrent.SetActive(active);
        if (active) Tween.MoveX(m_tfCurrent, m_sprMenuItems[index].Node.Parent!.LocalPosition.X, m_fButtonActTime).With(Ease.OutQuad);
        var tab = m_sprMenuItems[index].Node;
        Tween.Stop(tab);
        // The targets are absolute, so a tween stopped halfway causes no drift. With a resting
        // height of 10, a raised tab ends at 45.
        Tween.MoveY(tab, active ? m_fOriginBtnPosY + RaisedBy : m_fOriginBtnPosY, m_fButtonActTime)
            .With(Ease.InOutSine);
        Tween.Scale(tab, new(active ? RaisedScale : 1), m_fButtonActTime).With(Ease.OutBack);
    }

    public void OnClickMenuItem(int index)
    {
        // A click on the current tab does nothing, except on tab 0, which goes home each time.
        if (!CommonUtil.CheckIndex(pages.Length, index) || index != 0 && index == m_nCurMenuIndex) return;
        if (index != 0) m_UIManager.ShowUIPage(pages[index], stack: true);
        else GoHome();
    }

    protected virtual void GoHome()
    {
        m_UIManager.m_cSceneReturn = null;
        m_UIManager.HideAllUI(stackClear: true);
        m_UIManager.ResetLobbyUI();
    }
}
