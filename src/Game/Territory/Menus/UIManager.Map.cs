namespace Game;

// The map of territories as a lobby: its frame, and the lobby's pages over it.
public partial class UIManager
{
    public void ResetGoogleUI()
    {
        HideUI(EUIPage.UIMyInfo);
        ShowFrame(EUIPage.UIGoogleMap, EUIPage.UIGoogleMapBottom, EUIPage.UIGoogleMapTop);
    }

    void PageShownOnMap(UIBase page)
    {
        GetUI(EUIPage.UIMyInfo)?.Show(true);
        GetUI<UIGoogleMapTop>()?.SetButtonTab(page.Tab);
    }
}
