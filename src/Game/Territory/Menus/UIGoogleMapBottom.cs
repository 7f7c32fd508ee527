/*
 * Connects the buttons over the map with the current map object, and keeps their look in step with
 * it. Clicks arrive as numbers in OnClickMenuItem, which passes them on to the map or opens
 * another screen. The look is not set there, except for the icons button: OnUpdate reads the map's
 * state again in every frame, so changes made elsewhere show up too. The drawer has no flag of its
 * own; whether its node is active is its state.
 */
using Engine;

namespace Game;

/// <summary>The buttons of the map, and a drawer with the lobby's services.</summary>
public class UIGoogleMapBottom : UIBase
{
    public enum EBottomMenuButtons
    {
        /// <summary>
        /// OnClickMenuItem casts a plain index to these values, from Home = 0 to ShowIcons = 8, so
        /// changing the order changes what an index does.
        /// </summary>
        Home, ReturnToMyPosition, GoToCrownGrid, GoToColorGrid, GoToMiddleGrid,
        GoToLargeGrid, GoToManagement, WarpBrakkaGo, ShowIcons
    }

    [Text] const int WarpHint = 103002;
    /// <summary>
    /// At this zoom of the view, an area (a cell of zoom 15) is 270 * 2 = 540 interface units wide.
    /// </summary>
    const int StreetZoom = 16;

    [Linked] Node m_goTopGroup = null!, m_goToggleNewMark = null!, m_goMailNewMark = null!, m_goMissionNewMark = null!;
    [Linked] Node warpEffect = null!;
    [Linked] Sprite CrownGrid = null!, MiddleGrid = null!, LargeGrid = null!, WarpBrakkaGo = null!, showIcons = null!;

    protected override EData Shows => EData.Mail | EData.Missions;

    protected override void Refresh()
    {
        m_goMailNewMark.SetActive(m_DataManager.HasMail());
        m_goMissionNewMark.SetActive(m_DataManager.IsMissionReward());
        // Must come after the other two marks, as it is derived from their new state.
        m_goToggleNewMark.SetActive(m_goMailNewMark.Active || m_goMissionNewMark.Active);
    }

    protected override void OnUpdate()
    {
        if (GoogleMap_BrakkaKing.Inst is not { } map) return;
        Highlight(CrownGrid, eGridLevel.normal);
        Highlight(MiddleGrid, eGridLevel.middle);
        Highlight(LargeGrid, eGridLevel.large);
        WarpBrakkaGo.Image = map.IsMovableBrakkaGo ? "Btn_Move_On" : "Btn_Move";
        warpEffect.SetActive(map.IsMovableBrakkaGo);
        // Only a press on the map view itself counts, so a press on a button in the drawer does
        // not close it here.
        if (Pointer.Pressed && ReferenceEquals(Pointer.Over, map.View)) CloseDrawer();

        void Highlight(Sprite button, eGridLevel level)
        {
            // If the map is at none of the three levels, all three buttons are grey.
            bool isCurrent = map.gridLevel == level;
            button.Grey = !isCurrent;
            button.Alpha = isCurrent ? 1 : 0.6f;
        }
    }

    public void OnClickMenuItem(int index)
    {
        if (GoogleMap_BrakkaKing.Inst is not { } map) return;
        switch ((EBottomMenuButtons)index)
        {
            case EBottomMenuButtons.Home: m_UIManager.ChangeScene(eSCENE_TYPE.LOBBY); break;
            case EBottomMenuButtons.ReturnToMyPosition: map.ReturnToMyPosition(); break;
            case EBottomMenuButtons.GoToCrownGrid: map.GoToGrid(map.View.Centre); break;
            case EBottomMenuButtons.GoToColorGrid: map.GoToGrid(map.View.Centre, StreetZoom); break;
            case EBottomMenuButtons.GoToMiddleGrid: map.GoToOverview(eGridLevel.middle); break;
            case EBottomMenuButtons.GoToLargeGrid: map.GoToOverview(eGridLevel.large); break;
            case EBottomMenuButtons.GoToManagement: OpenMyAreas(); break;
            case EBottomMenuButtons.WarpBrakkaGo:
                map.IsMovableBrakkaGo = !map.IsMovableBrakkaGo;
                // The hint appears only when the mode is switched on, and not while the map
                // reports a popup.
                if (map.IsMovableBrakkaGo && !map.IsShowPOPUP)
                    m_UIManager.ShowActionMessage(TableManager.GetString(WarpHint), isBrakkaKing: true);
                break;
            case EBottomMenuButtons.ShowIcons: showIcons.Grey = !map.ProcessShowIcons(); break;
        }
    }

    /// <summary>Opens the player's areas. An empty list is reloaded first: loading may have failed before.</summary>
    void OpenMyAreas()
    {
        // The callback does not check the list, so the page also opens for a player without areas.
        if (m_DataManager.GetBrakkaAreaList().Count > 0) m_UIManager.OpenIntegratedManagement();
        else m_NetManager.RequestKingAreaList().Then(this, _ => m_UIManager.OpenIntegratedManagement());
    }

    public void OnClickMenuToggle() => m_goTopGroup.SetActive(!m_goTopGroup.Active);

    /// <summary>Closes the drawer, and returns whether it was open.</summary>
    public bool CloseDrawer()
    {
        // Read before the node is hidden, otherwise the result would be false every time.
        bool open = m_goTopGroup.Active;
        m_goTopGroup.SetActive(false);
        return open;
    }

    public void OnPressMenuItems(ETopMenuButton button)
    {
        CloseDrawer();
        UIMenuTop.OpenService(button);
    }

    public void OnClickBrakkaDeckLIst() => UIPopupBrakkaDeckList.Page.Open();
    public void OnClickBrakkaRanking() => m_UIManager.OpenPopup(EUIPage.UIPopupBrakkaRanking);

    public void OnClickBrakkaHelp()
    {
        CloseDrawer();
        m_UIManager.OpenPopup(EUIPage.UIPopupGoogleHelp);
    }
}
