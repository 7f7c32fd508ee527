/*
 * Handles the buttons on the page of the player's own monster: growth, skills, cards, locking and
 * release. ShowButtons dims what is not possible, and the click handlers read that state through
 * CheckAvailable, so it must have run for the monster now shown. Handlers that pass open a popup,
 * whose callback sends the request. The replies are stored by NetInventory; what is chained with
 * Then here only adds sound and effects.
 */
using Engine;

namespace Game;

// The buttons for the player's own monsters. A click on a dimmed one explains why it is not available.
public partial class UIPopupRorazInfo
{
    /// <summary>
    /// The values are indexes into m_RorazButtons, so their order must match the linked buttons.
    /// </summary>
    enum EButtonGroup { Grade, Exp, AwakeDown, AwakeReset, Active, Leader }

    /// <summary>An item that can be used on the monster, and the texts of the confirmation.</summary>
    sealed record UsableItem(int nItemKey, int nTitle, int nMessage, int nButton, int nLacking);

    [Text] const int NotAwakened = 621, HighestGrade = 622, HighestAwakening = 623, HighestLevel = 625;
    [Text] const int AwakenTitle = 579, AwakenAsk = 580, NoFruit = 631;
    [Text] const int RewindTitle = 589, RewindAsk = 590, RewindButton = 591, NoPotion = 632;
    [Text] const int CannotBeReleased = 633, Owned = 107103;

    [Linked] UICustomButton[] m_RorazButtons = [];
    [Linked] UICustomButton m_btnReturn = null!;
    [Linked] Node m_goToggleLeft = null!, m_goToggleRight = null!;

    void ShowButtons(CRorazData roraz)
    {
        Enable(EButtonGroup.Grade, roraz.m_nGrade < roraz.m_nMaxGrade);
        // The grade limits the awakenings: at grade 3 the button is bright with 2 awakenings and
        // dimmed with 3, until the grade rises.
        Enable(EButtonGroup.Exp, roraz.m_nAwakeningCount < roraz.m_nGrade);
        Enable(EButtonGroup.AwakeDown, roraz.m_nAwakeningCount > 0);
        Enable(EButtonGroup.Active, roraz.m_nSkillLevel < roraz.m_nMaxSkillLevel);
        Enable(EButtonGroup.Leader, roraz.m_nLeaderSkillLevel < roraz.m_nMaxLeaderBuffLevel);
        // The collider stays on, so a click on the dimmed button reaches OnClickReturn, which
        // explains the refusal.
        m_btnReturn.SetEnable(enableCollider: true, !roraz.m_bLocked);

        void Enable(EButtonGroup button, bool enable) =>
            m_RorazButtons[(int)button].SetEnable(enableCollider: true, enable);
    }

    /// <summary>Returns true if a button is not dimmed. Otherwise shows the reason.</summary>
    bool CheckAvailable(EButtonGroup button, int reason)
    {
        // Reads the button instead of repeating the conditions of ShowButtons, so a limit needs
        // changing in one place only.
        bool dim = m_RorazButtons[(int)button].m_IsDim;
        if (dim) Notice(reason);
        return !dim;
    }

    static void Notice(int text) => UIPopupInvenConfirm.Notice(TableManager.GetString(text));

    void OpenDrawer(Node? drawer)
    {
        // Opening one drawer closes the other, and null closes both because neither node equals
        // it.
        m_goToggleLeft.SetActive(drawer == m_goToggleLeft);
        m_goToggleRight.SetActive(drawer == m_goToggleRight);
    }

    public void OnClickToggleGrowth() => OpenDrawer(m_goToggleLeft.Active ? null : m_goToggleLeft);
    public void OnClickToggleSkill() => OpenDrawer(m_goToggleRight.Active ? null : m_goToggleRight);

    // ---- growth

    public void OnClickGradeUp()
    {
        if (CheckAvailable(EButtonGroup.Grade, HighestGrade))
            m_UIManager.GetUI<UIPopupRorazUpgrade>()!
                .SetData(m_cData, () => m_NetManager.RequestUpgradeRoraz(m_cData.m_nSID));
    }

    public void OnClickExpUp()
    {
        // The button is dimmed for two reasons, each with its own text: the monster is fully
        // awakened, or its awakenings have caught up with its present grade.
        if (CheckAvailable(EButtonGroup.Exp, m_cData.IsFullyAwakened ? FullyAwakened : HighestAwakening))
            Offer(new(CRorazData.AwakeningFruit, AwakenTitle, AwakenAsk, ButtonWords.Feed, NoFruit),
                m_NetManager.RequestAwakeningLevelUp);
    }

    public void OnClickDownAwakeningLevel()
    {
        if (CheckAvailable(EButtonGroup.AwakeDown, NotAwakened))
            Offer(new(CRorazData.RewindPotion, RewindTitle, RewindAsk, RewindButton, NoPotion),
                m_NetManager.RequestAwakeningLevelDown);
    }

    /// <summary>
    /// Shared by the fruit and the potion, which each use up one item. The request is passed as a
    /// function, so that nothing is sent before the player confirms.
    /// </summary>
    void Offer(UsableItem item, Func<long, ReqBase> request)
    {
        int owned = m_DataManager.GetInvenItemVolume(EItemCategory.Item, item.nItemKey);
        var confirm = m_UIManager.GetUI<UIPopupConfirm>()!;
        confirm.Show(true);
        confirm.SetTitle(TableManager.GetString(item.nTitle));
        confirm.SetMessage($"{TableManager.GetString(item.nMessage)}\n{CommonUtil.Format(Owned, owned)}");
        confirm.SetConfirmName(TableManager.GetString(item.nButton));
        confirm.SetItemIcon(m_DataManager.GetBaseItem(item.nItemKey)!.strIcon);
        confirm.SetValue(1);
        confirm.SetConfirmState(owned > 0);
        // The callback keeps the count from when the popup opened. With 0 owned, confirming shows
        // the text about the lacking item and sends nothing.
        confirm.SetCallbackFunc(0, _ =>
        {
            if (owned > 0) request(m_cData.m_nSID);
            else Notice(item.nLacking);
        });
    }

    public void OnClickResetAwakeningScore() => m_UIManager.GetUI<UIPopupResetAwakening>()!.SetData(m_cData);

    public void OnClickActiveSkillUp() => OfferLevel(EButtonGroup.Active, ESkillKind.Active);
    public void OnClickLeaderBuffUp() => OfferLevel(EButtonGroup.Leader, ESkillKind.Leader);

    void OfferLevel(EButtonGroup button, ESkillKind kind)
    {
        if (!CheckAvailable(button, HighestLevel)) return;
        // The number of the kind goes into the request, and NetInventory reads it back from there
        // to report the right lesson step. The celebration is chained to the request because the
        // reply handler opens no popup for skills.
        m_UIManager.GetUI<UIPopupRorazSkillUp>()!.OpenSkillUp(m_cData, kind, () =>
            m_NetManager.RequestSkillLevelUp(m_cData.m_nSID, (int)kind).Then(this, _ =>
            {
                m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_levelup);
                m_Skills.Sparkle(kind);
                m_texRender.Cheer();
            }));
    }

    // ---- cards

    public void OnClickOptionCard(int index)
    {
        // The cards of a monster that is not in the player's bag cannot be opened from here.
        if (m_DataManager.GetInvenRoraz(m_cData.m_nSID) is null) return;
        var slot = new CardSlot(m_cData, index);
        // With the buttons hidden the page is only for viewing: a filled slot shows its card's
        // details and an empty one does nothing.
        if (!m_bButtonHide) slot.Open();
        else if (slot.Card is { } card) UIPopupBasicOptionCard.Open(card.nKey);
    }

    /// <summary>Celebrates a new card. Shows the page first, if it was hidden for a popup.</summary>
    public static void ShowNewCard(int slot)
    {
        // Must come before the effects, which would otherwise play on a hidden page.
        ShowAfterPopup();
        Page.m_goCardSlot[slot].Sparkle();
        Page.OnClick(); // as if its model was tapped: it jumps and makes its sound
    }

    // ---- locking and releasing

    public void OnClickLocked() =>
        m_NetManager.RequestInvenRorazLock(m_cData.m_nSID).Then(this, _ => m_SoundManager.PlaySFX(GameSoundManager.GameSound.ef_lock));

    public void OnClickReturn()
    {
        // ShowButtons dims the button only for a locked monster, so a guardian is turned away
        // here, with the same text.
        if (m_cData.m_bLocked || m_DataManager.IsCheckGuardian(m_cData.m_nSID)) Notice(CannotBeReleased);
        else Sale.Offer([m_cData]);
    }
}
