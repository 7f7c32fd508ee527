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

    /// <summary>The lobby's pages need its lists. Who has not been there since they signed in opens the page there.</summary>
    bool LeftMapFor(EUIPage uiPage)
    {
        if (m_eCurScene != eSCENE_TYPE.GOOGLEMAP || NetManager.Instance.InitCraftItem) return false;
        SetReservePage(uiPage);
        ChangeScene(eSCENE_TYPE.LOBBY);
        return true;
    }
}
