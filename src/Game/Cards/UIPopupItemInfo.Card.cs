using Engine;

namespace Game;

// An option card that was opened from a slot of a monster: it can be put on, swapped or taken off.
public partial class UIPopupItemInfo
{
    [Text] const int AskSwap = 582, Swap = 548, AskRelease = 583, Release = 547, NoTweezers = 627, StaysOn = 586;
    [Text] const int LaterCounts = 7062;

    [Linked] Node m_goBtnEquip = null!, m_goBtnChange = null!;
    [Linked] PriceButton m_goBtnRelease = null!;

    CardSlot m_Slot;

    public override void OnClickClose()
    {
        Show(false);
        if (m_goBtnChange.Active) UIPopupRorazInfo.ShowAfterPopup(); // it was opened from the monster's page
    }

    public override void EscapeProc() => OnClickClose();

    // ---- a card that could go into a slot

    public void ShowCardEquip(CBaseItem card, CardSlot slot)
    {
        Open(card);
        m_Slot = slot;
        if (slot.FindConflictingCard(card.nKey) is { } conflicting)
            m_txtDesc.Text += $"\n\n{TextTint.Of(CommonUtil.Format(LaterCounts, conflicting.strName), "warning")}";
        m_txtDesc.Text += $"\n\n{TextTint.Of(TableManager.GetString(StaysOn), "soft")}";
        ShowButtons(m_goBtnEquip);
    }

    public void OnClickCardEquip()
    {
        if (m_Slot.Card is null) Equip(); else Ask(AskSwap, Swap, Equip);
    }

    void Equip() => m_NetManager.RequestEquipCard(m_Slot.Roraz.m_nSID, m_Slot.Index, m_cItem.nKey).Then(this, _ =>
    {
        Show(false);
        m_UIManager.HideUI(EUIPage.UIPopupOptCardList);
        UIPopupRorazInfo.ShowNewCard(m_Slot.Index);
    });

    // ---- the card in a slot

    public void ShowCardChange(CardSlot slot)
    {
        Open(slot.Card!);
        m_Slot = slot;
        ShowButtons(m_goBtnRelease.Node, m_goBtnChange);
        ShowItemPrice(m_goBtnRelease, CRorazData.CardTweezers, 1, NoTweezers);
    }

    public void OnClickCardChange()
    {
        Show(false);
        m_UIManager.GetUI<UIPopupOptCardList>()!.SetInfo(m_Slot);
    }

    void OnClickCardRelease() =>
        Ask(AskRelease, Release, () =>
            m_NetManager.RequestUnequipCard(m_Slot.Roraz.m_nSID, m_Slot.Index).Then(this, _ => OnClickClose()));

    void Ask(int question, int button, Action onConfirmed) => m_UIManager.Confirm(question, onConfirmed, button);
}
