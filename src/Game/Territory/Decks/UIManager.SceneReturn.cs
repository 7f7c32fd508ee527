namespace Game;

// From a territory page to a monster in the lobby's bag, and back to where the player was.
public partial class UIManager
{
    [Text] const int TextNoLand = 81124;

    /// <summary>Leads to the player's territories as they are now, or says that there are none.</summary>
    public void OpenIntegratedManagement()
    {
        if (DataManager.Instance.GetBrakkaAreaList().Count == 0)
        {
            m_cSceneReturn = null;
            UIPopupBrakkaMsg.Open(TextNoLand);
            return;
        }
        var overview = UIPopupBrakkaIntegratedManagement.Page;
        NetManager.Instance.RequestKingAreaList().Then(overview, _ => overview.Open());
    }

    /// <summary>Leads to the player's territories from the lobby too, whose way there is over the map.</summary>
    public void GoToLands()
    {
        if (m_eCurScene == eSCENE_TYPE.GOOGLEMAP) OpenIntegratedManagement();
        else
        {
            m_cSceneReturn = new() { eUIpage = EUIPage.UIPopupBrakkaIntegratedManagement };
            BrakkaKingToImperialScene(default);
        }
    }

    /// <summary>Notes which pages lie under the monster, and leaves.</summary>
    public void LeaveForBag(CSceneReturn cReturn)
    {
        cReturn.eScene = m_eCurScene;
        if (FindUI(EUIPage.UIPopupBrakkaDeckList) is UIPopupBrakkaDeckList { IsActivate: true } decks)
            cReturn.scrPos1.Y = decks.List.Offset;
        else if (FindUI(EUIPage.UIPopupBrakkaManagement) is UIPopupBrakkaManagement { IsActivate: true } area)
        {
            cReturn.eUIpage = area.Number;
            cReturn.nAreaX = area.m_nAreaX;
            cReturn.nAreaY = area.m_nAreaY;
            if (FindUI(EUIPage.UIPopupBrakkaIntegratedManagement) is UIPopupBrakkaIntegratedManagement { IsActivate: true } areas)
            {
                cReturn.eUIpage = areas.Number;
                cReturn.scrPos1.Y = areas.List.Offset;
            }
        }
        if (FindUI(EUIPage.UIPopupRorazEntry) is UIPopupRorazEntry { IsActivate: true } picker)
        {
            cReturn.isPopupBrakkaRorazList = true;
            cReturn.scrPos2.Y = picker.List.Offset;
        }
        m_cSceneReturn = cReturn;
        SetReservePage(EUIPage.UIInven);
        ChangeScene(eSCENE_TYPE.LOBBY);
    }

    /// <summary>
    /// For the map and the field when they begin: opens the page that was left for the bag; false when none was.
    /// In the field the list of decks belongs to a challenge, which opens it itself.
    /// </summary>
    public bool ResumeTerritoryPage()
    {
        switch (m_cSceneReturn)
        {
            case { eUIpage: EUIPage.UIPopupBrakkaIntegratedManagement }:
                OpenIntegratedManagement();
                return true;
            case { eUIpage: EUIPage.UIPopupBrakkaManagement } cReturn:
                ResumeArea(cReturn);
                return true;
            case { eUIpage: EUIPage.UIPopupBrakkaDeckList } when m_eCurScene != eSCENE_TYPE.ATTACK:
                UIPopupBrakkaDeckList.Page.Open();
                return true;
            default:
                return false;
        }
    }

    public void ResumeArea(CSceneReturn cReturn)
    {
        m_cSceneReturn = null;
        if (DataManager.Instance.GetArea(cReturn.nAreaX, cReturn.nAreaY) is not { IsMine: true } area) return;
        UIPopupBrakkaManagement.Page.Open(area);
        ResumeRoraz(cReturn);
    }

    /// <summary>Shows the monster again, over the picker if it was reached from there.</summary>
    public void ResumeRoraz(CSceneReturn cReturn)
    {
        m_cSceneReturn = null;
        var data = DataManager.Instance;
        if (data.GetInvenRoraz(cReturn.nSID) is not { } roraz || data.GetBrakkaDeck(cReturn.nDeckIndex) is not { } deck) return;
        var place = new DeckPlace(deck, cReturn.nSlotIndex);
        if (cReturn.isPopupBrakkaRorazList)
        {
            UIPopupRorazEntry.Page.OpenEntry(place);
            UIPopupRorazEntry.Page.List.SpringTo(cReturn.scrPos2.Y);
        }
        var popup = UIPopupRorazInfo.Open(roraz, hideButton: false);
        popup.SetDeckData(place);
        popup.Resume(cReturn);
    }
}
