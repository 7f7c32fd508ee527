using Engine;

namespace Game;

// The buttons of a monster that was opened for a slot of a deck, or as the chosen helper.
public partial class UIPopupRorazInfo
{
    [Text] const int NotInSlot = 626, CostsTooMuch = 578;

    [Linked] Node m_goEntryRoot = null!, m_goEntryIn = null!, m_goEntryChange = null!;
    [Linked] UICustomButton m_btnEntryOut = null!;

    DeckPlace? m_Place;
    bool m_bHelperEntry;

    /// <summary>The monster can be put into that slot; if it stands there, taken out or swapped.</summary>
    public void SetDeckData(DeckPlace place)
    {
        m_Place = place;
        ShowEntry();
    }

    /// <summary>The monster is the chosen helper, who can be left at home or swapped.</summary>
    public void ShowHelperEntry()
    {
        m_bHelperEntry = true;
        SetDisplaySkillLabel(activeSkill: false);
        ShowEntry();
    }

    void ShowEntry()
    {
        bool entryChange = m_bHelperEntry || m_Place?.Holder == m_cData;
        m_goEntryRoot.SetActive(m_bHelperEntry || m_Place is not null);
        m_goEntryIn.SetActive(!entryChange);
        m_goEntryChange.SetActive(entryChange);
        m_btnEntryOut.SetEnable(true, entryChange);
        ShowTerritory();
    }

    public void OnClickSetEntry()
    {
        if (m_Place is not { } place) return;
        if (!place.CanAfford(m_cData))
        {
            Notice(CostsTooMuch);
            return;
        }
        place.Put(m_cData, this, () =>
        {
            m_UIManager.HideUI(EUIPage.UIPopupRorazEntry);
            Show(false);
        });
    }

    public void OnClickReleaseEntry()
    {
        if (m_btnEntryOut.m_IsDim)
        {
            Notice(NotInSlot);
            return;
        }
        if (m_Place is { Deck.bGuard: true }) AskToRecall(); else Release();
    }

    void Release()
    {
        if (m_bHelperEntry) m_DataManager.SetHelper(null); else m_Place?.Clear();
        OnClickClose();
    }

    public void OnClickOpenEntry()
    {
        Show(false);
        if (m_Place is { } place) UIPopupRorazEntry.Page.OpenEntry(place);
        else UIPopupCommunityRorazEntry.Page.OpenHelper();
    }
}
