using Engine;

namespace Game;

// The buttons for a monster that was opened for a deck slot, or as the chosen helper.
public partial class UIPopupRorazInfo
{
    [Text] const int NotInSlot = 626, CostsTooMuch = 578;

    [Linked] Node m_goEntryRoot = null!, m_goEntryIn = null!, m_goEntryChange = null!;
    [Linked] UICustomButton m_btnEntryOut = null!;

    DeckSlot? m_Slot;
    bool m_bHelperEntry;

    /// <summary>
    /// Offers to put the monster into a deck slot, or to remove or replace it if it is there already.
    /// </summary>
    public void SetDeckData(DeckSlot slot)
    {
        m_Slot = slot;
        ShowEntry();
    }

    /// <summary>Offers to remove or replace the monster as the chosen helper.</summary>
    public void ShowHelperEntry()
    {
        m_bHelperEntry = true;
        SetDisplaySkillLabel(activeSkill: false);
        ShowEntry();
    }

    void ShowEntry()
    {
        bool isEntered = m_bHelperEntry || m_Slot?.Member == m_cData;
        m_goEntryRoot.SetActive(m_bHelperEntry || m_Slot is not null);
        m_goEntryIn.SetActive(!isEntered);
        m_goEntryChange.SetActive(isEntered);
        m_btnEntryOut.SetEnable(enableCollider: true, isEntered);
        ShowTerritory();
    }

    public void OnClickSetEntry()
    {
        if (m_Slot is not { } slot) return;
        if (!slot.CanAfford(m_cData))
        {
            Notice(CostsTooMuch);
            return;
        }
        slot.Put(m_cData, this, () =>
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
        if (m_Slot is { Deck.bGuard: true }) AskToRecall(); else Release();
    }

    void Release()
    {
        if (m_bHelperEntry) m_DataManager.SetHelper(null); else m_Slot?.Clear();
        OnClickClose();
    }

    public void OnClickOpenEntry()
    {
        Show(false);
        if (m_Slot is { } slot) UIPopupRorazEntry.Page.OpenEntry(slot);
        else UIPopupCommunityRorazEntry.Page.OpenHelper();
    }
}
