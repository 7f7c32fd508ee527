/*
 * Folds a group of menu buttons in and out and opens the page behind each button. Init records how
 * far each item is from its nearer screen edge, and SlideIn uses these distances to bring the
 * items in from outside when the menu appears or is unfolded. m_bTopMenuEnable keeps the folded
 * state while the menu is hidden and shown again. OpenService is static, so it works without an
 * instance of the menu.
 */
using Engine;

namespace Game;

public enum ETopMenuButton { Ranking, Mission, Option, Notice, Mailbox, Help, Community }

/// <summary>The menu on both sides of the lobby, which can be folded away.</summary>
public class UIMenuTop : UIBase
{
    const string RankEffect = "ef_ui_036";
    const float SlideTime = 0.25f, SlideDistance = 360;

    [Linked] Node m_goTopGroup = null!, m_goToggleNewMark = null!, m_goMailNewMark = null!, m_goMissionNewMark = null!;
    [Linked] Node m_tfRankEff = null!;

    bool m_bTopMenuEnable = true;
    /// <summary>The menu items, each with its signed distance from the nearer edge of the screen.</summary>
    (Node Item, float FromEdge)[] m_uiTweenPos = [];

    public override void Init()
    {
        base.Init();
        float edge = Get<Widget>()!.Width / 2;
        // The sign tells the side, provided that the item lies within the edges. With a width of
        // 1280, edge is 640: an item at -600 gets 40 (left), one at 600 gets -40 (right).
        m_uiTweenPos = [.. m_goTopGroup.Children.Select(item => (item, FromEdge(item.LocalPosition.X)))];

        float FromEdge(float x) => x - MathF.CopySign(edge, x);
    }

    public override void Show(bool show)
    {
        // Taken before base.Show, so that it compares with the previous state and a repeated
        // Show(true) does not replay the slide.
        bool isAppearing = show && !m_bShow;
        base.Show(show);
        m_goTopGroup.SetActive(m_bTopMenuEnable);
        ShowRankEffect(show && m_bTopMenuEnable);
        if (isAppearing) SlideIn();
    }

    void ShowRankEffect(bool show)
    {
        if (show) m_EffManager.SetActiveUIPageEffect(RankEffect, m_tfRankEff, true);
        else m_EffManager.SetInactiveEffect(RankEffect);
    }

    protected override EData Shows => EData.Mail | EData.Missions;

    protected override void Refresh()
    {
        m_goToggleNewMark.SetActive(m_DataManager.HasMail());
        m_goMailNewMark.SetActive(m_DataManager.HasMail());
        m_goMissionNewMark.SetActive(m_DataManager.IsMissionReward());
    }

    public void OnClickMenuToggle()
    {
        m_bTopMenuEnable = !m_bTopMenuEnable;
        m_goTopGroup.SetActive(m_bTopMenuEnable);
        ShowRankEffect(m_bTopMenuEnable);
        if (m_bTopMenuEnable) SlideIn();
    }

    /// <summary>Slides each item in from the nearer edge of the screen.</summary>
    void SlideIn()
    {
        foreach (var (item, fromEdge) in m_uiTweenPos)
        {
            Tween.Stop(item);
            // Puts the item at its starting point at once, so that it is not seen in its final
            // place before the tween begins.
            Move(SlideDistance);
            // With half a width of 640 and fromEdge at 40, a distance of 360 gives 40 - 1000 =
            // -960, beyond the left edge, and 0 gives -600, the position that Init read.
            Tween.Value(item, SlideDistance, 0, SlideTime, Move).With(Ease.OutBack);

            // the window's width may change during the animation
            void Move(float distance) => item.LocalPosition = item.LocalPosition with
            {
                X = fromEdge - MathF.CopySign(Get<Widget>()!.Width / 2 + distance, fromEdge),
            };
        }
    }

    public void OnPressMenuItems(ETopMenuButton button) => OpenService(button);

    public static void OpenService(ETopMenuButton button)
    {
        var screens = UIManager.Instance;
        switch (button)
        {
            case ETopMenuButton.Ranking: UIPopupRanking.Open(UIPopupRanking.ETabButton.Daily); break;
            case ETopMenuButton.Mission: screens.OpenPopup(EUIPage.UIPopupMission); break;
            case ETopMenuButton.Option: screens.OpenPopup(EUIPage.UIOption); break;
            case ETopMenuButton.Notice: screens.ShowWebPage("notice.html"); break;
            case ETopMenuButton.Mailbox: screens.OpenPopup(EUIPage.UIMailBox); break;
            case ETopMenuButton.Help: screens.ShowWebPage("guide.html"); break;
            case ETopMenuButton.Community: screens.ShowUIPage(EUIPage.UICommunity, stack: true); break;
        }
    }
}
