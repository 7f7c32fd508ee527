using Engine;

namespace Game;

/// <summary>The tabs at the bottom of the lobby; the current one stands out.</summary>
public class UIMenuBottom : UIBase
{
    const float RaisedBy = 35, RaisedScale = 1.25f, m_fButtonActTime = 0.2f;

    static readonly EUIPage[] pages = [EUIPage.UILobby, EUIPage.UIArchives, EUIPage.UIDeckViewAll, EUIPage.UIInven, EUIPage.UICraft, EUIPage.UIShop];

    [Linked] Sprite[] m_sprMenuItems = [];
    [Linked] Node m_goCraftComplete = null!, m_goArchiveNew = null!, m_tfCurrent = null!;

    int m_nCurMenuIndex;
    float m_fOriginBtnPosY;
    bool[] m_bActiveButton = [];

    public override void Init()
    {
        base.Init();
        m_bActiveButton = [.. m_sprMenuItems.Select(static _ => true)];
        m_fOriginBtnPosY = m_sprMenuItems[0].Node.LocalPosition.Y;
    }

    public override void Show(bool bShow)
    {
        base.Show(bShow);
        if (!bShow) return;
        for (int i = 0; i < m_sprMenuItems.Length; i++) SetActiveButton(i, false);
        m_nCurMenuIndex = 0;
        SetActiveButton(0, true);
    }

    protected override EData Shows => EData.Craft | EData.Book;

    protected override void Refresh()
    {
        m_goCraftComplete.SetActive(m_DataManager.IsCraftComplete());
        m_goArchiveNew.SetActive(m_DataManager.IsArchiveReward());
    }

    /// <summary>Marks the tab that a page belongs to.</summary>
    public void SetButtonTab(EMenuTab eTab)
    {
        Refresh(); // work in the workshop ends by the clock
        SetActiveButton(m_nCurMenuIndex, false);
        m_nCurMenuIndex = (int)eTab;
        if (m_nCurMenuIndex != 0) SetActiveButton(m_nCurMenuIndex, true);
    }

    void SetActiveButton(int nIndex, bool bActive)
    {
        if (m_bActiveButton[nIndex] == bActive) return;
        m_bActiveButton[nIndex] = bActive;
        m_tfCurrent.SetActive(bActive);
        if (bActive) Tween.MoveX(m_tfCurrent, m_sprMenuItems[nIndex].Node.Parent!.LocalPosition.X, m_fButtonActTime).With(Ease.OutQuad);
        var tab = m_sprMenuItems[nIndex].Node;
        Tween.Stop(tab);
        Tween.MoveY(tab, bActive ? m_fOriginBtnPosY + RaisedBy : m_fOriginBtnPosY, m_fButtonActTime).With(Ease.InOutSine);
        Tween.Scale(tab, new(bActive ? RaisedScale : 1), m_fButtonActTime).With(Ease.OutBack);
    }

    public void OnClickMenuItem(int nIndex)
    {
        if (!CommonUtil.CheckIndex(pages.Length, nIndex) || nIndex != 0 && nIndex == m_nCurMenuIndex) return;
        if (nIndex != 0) m_UIManager.ShowUIPage(pages[nIndex], true);
        else GoHome();
    }

    protected virtual void GoHome()
    {
        m_UIManager.HideAllUI(true);
        m_UIManager.ResetLobbyUI();
    }
}
