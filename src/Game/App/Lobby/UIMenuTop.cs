using Engine;

namespace Game;

/// <summary>The menu at the sides of the lobby. It folds away.</summary>
public class UIMenuTop : UIBase
{
    const string RankEffect = "ef_ui_036";
    const float SlideTime = 0.25f, SlideWay = 360;

    [Linked] Node m_goTopGroup = null!, m_goToggleNewMark = null!, m_goMailNewMark = null!, m_goMissionNewMark = null!, m_tfRankEff = null!;

    bool m_bTopMenuEnable = true;
    (Node Item, float Place)[] m_uiTweenPos = [];

    public override void Init()
    {
        base.Init();
        m_uiTweenPos = [.. m_goTopGroup.Children.Select(static item => (item, item.LocalPosition.X))];
        if (Device.Language == Language.Korean) return;
        // the pages of the community are in Korean
        m_goTopGroup.Child("MenuNotice")?.SetActive(false);
        m_goTopGroup.Child("Help")?.SetActive(false);
    }

    public override void Show(bool bShow)
    {
        bool bComes = bShow && !m_bShow;
        base.Show(bShow);
        m_goTopGroup.SetActive(m_bTopMenuEnable);
        ShowRankEffect(bShow && m_bTopMenuEnable);
        if (bComes) SlideIn();
    }

    void ShowRankEffect(bool bShow)
    {
        if (bShow) m_EffManager.SetActiveUIPageEffect(RankEffect, m_tfRankEff.Position, true);
        else m_EffManager.SetInactiveEffect(RankEffect);
    }

    protected override EData Shows => EData.Mail | EData.Missions;

    protected override void Refresh()
    {
        bool bMail = m_DataManager.GetMailList().Count > 0;
        m_goToggleNewMark.SetActive(bMail);
        m_goMailNewMark.SetActive(bMail);
        m_goMissionNewMark.SetActive(m_DataManager.IsMissionReward());
    }

    public void OnClickMenuToggle()
    {
        m_bTopMenuEnable = !m_bTopMenuEnable;
        m_goTopGroup.SetActive(m_bTopMenuEnable);
        ShowRankEffect(m_bTopMenuEnable);
        if (m_bTopMenuEnable) SlideIn();
    }

    /// <summary>Every item from the edge that is nearer to it.</summary>
    void SlideIn()
    {
        foreach (var (item, fPlace) in m_uiTweenPos)
        {
            Tween.Stop(item);
            Tween.MoveX(item, fPlace, SlideTime).From(new(fPlace + MathF.CopySign(SlideWay, fPlace))).With(Ease.OutBack);
        }
    }

    public void OnPressMenuItems(int nIndex)
    {
        switch (nIndex)
        {
            case 0: m_UIManager.OpenPopup(EUIPage.UIPopupRanking); break;
            case 1: m_UIManager.OpenPopup(EUIPage.UIPopupMission); break;
            case 2: m_UIManager.OpenPopup(EUIPage.UIOption); break;
            case 3: m_UIManager.ShowWebPage("notice.html"); break;
            case 4: m_UIManager.OpenPopup(EUIPage.UIMailBox); break;
            case 5: m_UIManager.ShowWebPage("guide.html"); break;
            case 6: m_UIManager.ShowUIPage(EUIPage.UICommunity, true); break;
        }
    }
}
