namespace Game;

// The territory map as a lobby: its menus, and the lobby's pages on top of it.
public partial class UIManager
{
    public void ResetGoogleUI()
    {
        HideUI(EUIPage.UIMyInfo);
        ShowFrame(EUIPage.UIGoogleMap, EUIPage.UIGoogleMapBottom, EUIPage.UIGoogleMapTop);
    }

    void OnPageShownOnMap(UIBase page)
    {
        GetUI(EUIPage.UIMyInfo)?.Show(true);
        GetUI<UIGoogleMapTop>()?.SetButtonTab(page.Tab);
    }
}
