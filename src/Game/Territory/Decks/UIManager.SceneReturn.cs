namespace Game;

// Leads from a territory page to a monster in the lobby's bag, and back.
public partial class UIManager
{
    [Text] const int NoLand = 81124;

    /// <summary>Reloads the player's areas and opens their list, or says that there are none.</summary>
    public void OpenIntegratedManagement()
    {
        if (DataManager.Instance.GetBrakkaAreaList().Count == 0)
        {
            m_cSceneReturn = null;
            UIPopupBrakkaMsg.Open(NoLand);
            return;
        }
        var page = UIPopupBrakkaIntegratedManagement.Page;
        NetManager.Instance.RequestKingAreaList().Then(page, _ => page.Open());
    }

    /// <summary>Opens the list of the player's areas; from other scenes, by way of the map.</summary>
    public void GoToLands()
    {
        if (m_eCurScene == eSCENE_TYPE.GOOGLEMAP) OpenIntegratedManagement();
        else
        {
            m_cSceneReturn = new() { eUIpage = EUIPage.UIPopupBrakkaIntegratedManagement };
            BrakkaKingToImperialScene(default);
        }
    }

    /// <summary>Remembers which territory pages are open, and goes to the bag.</summary>
    public void LeaveForBag(CSceneReturn cReturn)
    {
        cReturn.eScene = m_eCurScene;
        if (FindUI(EUIPage.UIPopupBrakkaDeckList) is UIPopupBrakkaDeckList { IsActivate: true } decks)
            cReturn.scrPos1.Y = decks.List.Offset; // cReturn.eUIpage is this list by default
        else if (FindUI(EUIPage.UIPopupBrakkaManagement) is UIPopupBrakkaManagement { IsActivate: true } area)
        {
            cReturn.eUIpage = area.Number;
            cReturn.nAreaX = area.m_nAreaX;
            cReturn.nAreaY = area.m_nAreaY;
            if (FindUI(EUIPage.UIPopupBrakkaIntegratedManagement) is
                UIPopupBrakkaIntegratedManagement { IsActivate: true } areas)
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
    /// Reopens the page from which the player went to the bag, and returns whether it did. The map and the field call
    /// this when they open. In the field the list of decks belongs to a challenge, which reopens it itself.
    /// </summary>
    public bool ResumeTerritoryPage()
    {
        switch (m_cSceneReturn)
        {
            case { eUIpage: EUIPage.UIPopupBrakkaIntegratedManagement }:
                OpenIntegratedManagement(); // the page then calls ResumeArea
                return true;
            case { eUIpage: EUIPage.UIPopupBrakkaManagement } cReturn:
                ResumeArea(cReturn);
                return true;
            case { eUIpage: EUIPage.UIPopupBrakkaDeckList } when m_eCurScene != eSCENE_TYPE.ATTACK:
                UIPopupBrakkaDeckList.Page.Open(); // calls ResumeRoraz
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

    /// <summary>Shows the monster again, on top of the picker if it was opened from there.</summary>
    public void ResumeRoraz(CSceneReturn cReturn)
    {
        m_cSceneReturn = null;
        var data = DataManager.Instance;
        if (data.GetInvenRoraz(cReturn.nSID) is not { } roraz) return;
        if (data.GetBrakkaDeck(cReturn.nDeckIndex) is not { } deck) return;
        var slot = new DeckSlot(deck, cReturn.nSlotIndex);
        if (cReturn.isPopupBrakkaRorazList)
        {
            UIPopupRorazEntry.Page.OpenEntry(slot);
            UIPopupRorazEntry.Page.List.SpringTo(cReturn.scrPos2.Y);
        }
        var popup = UIPopupRorazInfo.Open(roraz, hideButton: false);
        popup.SetDeckData(slot);
        popup.Resume(cReturn);
    }
}
